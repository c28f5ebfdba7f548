import { type Signal, computed, inject, linkedSignal, signal } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import { onEnter } from '../../navigation/on-enter';
import { type Opening, RecordOpener } from './record-opener';
import { OdooProvider } from '../../server/odoo-provider';
import { LocalConfigProvider } from '../../storage/local-config';
import type { FooterButton } from '../page/footer-buttons';
import type { InfoRow } from './info-rows';
import type { ListRow } from '../list/list-row';
import { Loadings } from '../../navigation/loadings';
import { NewMessage } from './new-message';
import { OneAtATime } from '../../navigation/one-at-a-time';
import type { BarButton } from '../page/page-bar';
import { PagedRows } from '../list/paged-rows';
import type { Face } from '../page/picture';
import type { RecordMessage } from './record-messages';
import { RecordStep } from './record-step';
import type { Tone } from './state-tone';

export interface RecordData {
  readonly id: number;
  readonly message_ids?: readonly number[];
  /** Set when the record comes from the phone. */
  readonly syncdate?: string;
}

/** Top of a record: its state as a badge, its name, and the figure that matters. */
export interface RecordHead {
  readonly state?: string | false;
  readonly tone?: Tone;
  /** A second badge, for what must not be overlooked. */
  readonly alert?: string | false;
  readonly name: string | false;
  readonly picture?: Face;
  readonly amount?: number | false;
  readonly detail?: string;
}

export interface RecordAction extends FooterButton {
  readonly show?: boolean;
}

/** Stands between the information and the messages; each item is a block of rows. */
export interface RecordSegment<T> {
  readonly title: string;
  readonly show?: () => boolean;
  readonly items?: (record: T, translate: TranslateService) => readonly (readonly InfoRow[])[];
  readonly sections?: readonly RecordSection<T>[];
}

/** Records that belong to this one, listed below its information. */
export interface RecordSection<T> {
  /** Needs none where the segment says it. */
  readonly title?: string;
  readonly rows: (record: T, translate: TranslateService) => readonly (ListRow & { readonly tap?: () => unknown })[];
  /** Stands there when there are none; without it, the section is left out. */
  readonly empty?: string;
}

/** All that makes one record screen different from the others. See docs/office.md. */
export interface RecordOptions<T extends RecordData> {
  readonly title: string | (() => string);
  readonly buttons?: (record: T) => readonly BarButton[];
  /** What the opener handed to the page. */
  readonly data: Signal<T | undefined>;
  readonly itemsPages?: Signal<readonly number[] | null | undefined>;
  readonly reading?: Pick<Opening<T>, 'read' | 'related'>;
  /**
   * When it is read again: on each showing; on each but the first, when the opener has just read it; or when a flag is set.
   * Without it, the record stays as it was handed over.
   */
  readonly reread?: 'shown' | 'shown again' | { readonly flag: string };
  /** Which model its messages are written to, and how they are read. */
  readonly messages?: { readonly model: string; readonly reader: 'read' | 'message_format' };
  readonly head: (record: T, translate: TranslateService) => RecordHead;
  readonly rows: (record: T, translate: TranslateService) => readonly InfoRow[];
  readonly sections?: readonly RecordSection<T>[];
  readonly segments?: readonly RecordSegment<T>[];
  readonly actions?: (record: T) => readonly RecordAction[];
  /** Runs for each record that comes on screen and after each reading: for lists that its actions offer. */
  readonly loaded?: (record: T) => unknown;
}

/**
 * A record on a screen of its own: its facts, messages and actions, and the way to its neighbours.
 * Make one as a field of the page and show it with `<app-record-view [record]="record" />`.
 */
export class RecordView<T extends RecordData> {
  readonly data = linkedSignal(() => this.options.data());
  readonly messages = new PagedRows<RecordMessage>(async () => ({ rows: await this.readMessages(), last: true }));
  readonly step = new RecordStep<T>(
    (id) => this.read(id),
    (record) => this.show(record),
  );
  readonly segment = signal('info');
  readonly working = new OneAtATime();
  readonly title = computed(() =>
    typeof this.options.title === 'function' ? this.options.title() : this.options.title,
  );
  readonly segments = computed(() => (this.options.segments ?? []).filter(({ show }) => show?.() ?? true));
  readonly buttons = computed(() => {
    const record = this.data();
    return record ? (this.options.buttons?.(record) ?? []) : [];
  });
  readonly actions = computed(() => {
    const record = this.data();
    return record ? (this.options.actions?.(record) ?? []).filter(({ show }) => show !== false) : [];
  });

  private readonly config = inject(LocalConfigProvider);
  private readonly loadings = inject(Loadings);
  private readonly newMessage = inject(NewMessage);
  private readonly odoo = inject(OdooProvider);
  private readonly opener = inject(RecordOpener);
  private readings = 0;

  constructor(readonly options: RecordOptions<T>) {
    onEnter(() => this.enter());
  }

  /** Does something to the record, one thing at a time, and reads it again. */
  async act(work: (record: T) => Promise<unknown>): Promise<void> {
    const record = this.data();
    if (!record) return;
    await this.working.run(async () => {
      await work(record);
      await this.readAgain();
    });
  }

  /** Reads the record again while it stays on screen; a failure is told. */
  async refresh(): Promise<boolean> {
    try {
      await this.readAgain();
      return true;
    } catch (error) {
      await this.loadings.showError(error);
      return false;
    }
  }

  async writeMessage(): Promise<void> {
    const { messages } = this.options;
    const record = this.data();
    if (!messages || !record) return;
    await this.newMessage.openNewMessage(record, messages.model);
    await this.refresh();
  }

  private async enter(): Promise<void> {
    const record = this.data();
    const first = !this.step.id();
    const stale = this.isStale(first);
    if (!record) return;
    if (first) this.step.start(record.id, this.options.itemsPages?.());
    const refreshed = stale && (await this.refresh());
    if (first && !refreshed) this.show(record);
  }

  private isStale(first: boolean): boolean {
    const { reread } = this.options;
    if (!reread) return false;
    if (typeof reread === 'string') return reread === 'shown' || !first;
    const stale = this.config.getFlag(reread.flag);
    if (stale) this.config.setFlag(reread.flag, false);
    return stale;
  }

  private async read(id: number): Promise<T> {
    const { reading } = this.options;
    const record = await reading?.read(this.odoo, id);
    if (!record) throw new Error(`There is no record ${id}`);
    return this.opener.complete(record, reading?.related);
  }

  /** An answer that comes late, or for a record that has gone from the screen, is dropped. */
  private async readAgain(): Promise<void> {
    const [id, reading] = [this.step.id(), ++this.readings];
    const record = await this.read(id);
    if (reading === this.readings && id === this.step.id()) this.show(record);
  }

  private show(record: T): void {
    const keep = record.id === this.data()?.id;
    this.data.set(record);
    if (this.options.messages) void this.messages.restart({ keep });
    this.options.loaded?.(record);
  }

  private async readMessages(): Promise<RecordMessage[]> {
    const ids = this.data()?.message_ids ?? [];
    const reader = this.options.messages?.reader ?? 'read';
    return ids.length ? this.odoo.call<RecordMessage[]>('mail.message', reader, [ids], {}) : [];
  }
}
