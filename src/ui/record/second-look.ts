import { inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { ChangedMeanwhile, isUnreachable } from '../../server/failures';
import { OdooProvider } from '../../server/odoo-provider';
import type { Values } from '../../server/types';
import { serverAlone } from './noting-stored';
import { RecordGone, readOwn } from './record-gone';
import type { RecordData, RecordOptions } from './record-options';
import { readRelated } from './related-reads';

/** In the lists of a record: who has looked at what they name, or likes it. */
const COUNTERS = ['views', 'likes', 'dislikes', 'iam_like', 'iam_dislike'];

/**
 * What is done to a record is done to whatever the server has by now: this holds that against what the user sees.
 * Make one where `inject` may be called.
 */
export class SecondLook<T extends RecordData> {
  private readonly odoo = inject(OdooProvider);
  private readonly translate = inject(TranslateService);

  constructor(private readonly options: RecordOptions<T>) {}

  /** Reads the record once more, and fails when the user would see something else then. */
  async take(shown: T): Promise<void> {
    const { reading, later } = this.options;
    if (!reading) return;
    const server = serverAlone(this.odoo);
    const now = await readOwn(server, (own) => reading.read(own, shown.id));
    if (!now) throw new RecordGone();
    const ids: Values = {};
    const related = Object.entries({ ...reading.related, ...later?.reads }).filter(([, read]) => !read.adorns);
    const reads = readRelated(server, now, Object.fromEntries(related), (key, rows) => (ids[key] = rows));
    await Promise.all(reads.map((read) => read.catch(unlessUnreachable)));
    if (!this.isAlike(shown, { ...now, ids })) throw new ChangedMeanwhile('RECORD_CHANGED');
  }

  /** What the server refuses, or has not come before, has not changed. */
  isAlike(shown: T, now: T): boolean {
    const before = this.seen({ ...now, ...shown, ids: { ...now.ids, ...shown.ids } });
    return before === this.seen({ ...now, ids: { ...shown.ids, ...now.ids } });
  }

  /** What the screen shows and offers of a record, whichever segment is chosen. */
  private seen(record: T): string {
    const { actions, head, rows, sections = [], segments = [] } = this.options;
    const lists = [...sections, ...segments.flatMap((segment) => segment.sections ?? [])].map(({ of, rows, facts }) =>
      of ? record.ids?.[of as keyof object] : [rows?.(record, this.translate), facts?.(record, this.translate)],
    );
    const facts = [head, rows, ...segments.map(({ items }) => items)].map((part) => part?.(record, this.translate));
    return JSON.stringify([actions?.(record), facts, lists], ofNoConcern);
  }
}

/** Leaves out what is no change: the names of a line's taxes, for one, come later than the line. */
function ofNoConcern(key: string, value: unknown): unknown {
  if (key === 'ids' || COUNTERS.includes(key)) return undefined;
  const isNamed = Array.isArray(value) && value.length === 2 && typeof value[1] === 'string';
  return isNamed && typeof value[0] === 'number' ? value[0] : value;
}

/** For a read whose refusal tells nothing new. */
function unlessUnreachable(error: unknown): void {
  if (isUnreachable(error) || isUnreachable((error as Error).cause)) throw error;
}
