// What tickets and tasks have in common: each belongs to a team or a project, and is shown in the same way.
import { type Signal, computed, inject, signal } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import { dayjs } from '../../dates';
import { onEnter } from '../../navigation/on-enter';
import { firstOf } from '../../records/reads';
import { OdooProvider } from '../../server/odoo-provider';
import { serverAddress } from '../../server/server-address';
import { type Domain, type Many2one, idOf, nameOf, syncdateOf } from '../../server/types';
import type { LocalConfigProvider } from '../../storage/local-config';
import { type BarButton, editButton } from '../../ui/page/page-bar';
import { dateUtcToLocalMultiFormat } from '../../ui/pipes/date-pipes';
import { moment, noteAsked } from '../../ui/record/asked-at';
import type { InfoRow, Tag } from '../../ui/record/info-rows';
import { type Opening, RecordOpener } from '../../ui/record/record-opener';
import type { HeadFact, RecordData, RecordSegment } from '../../ui/record/record-view';
import type { RelatedRead } from '../../ui/record/related-reads';
import { stageTone } from '../../ui/record/state-tone';

export interface WorkItem extends RecordData {
  readonly name: string;
  readonly stage_id: Many2one;
  readonly user_id: Many2one;
  readonly priority_id: Many2one;
  readonly tag_ids: readonly number[];
  readonly date_deadline: string | false;
  readonly description?: string | false;
  readonly its_assign_user_logged?: boolean;
  readonly __last_update: string;
  readonly ids?: { readonly tags?: readonly Tag[] };
}

/** An id as pages are handed it: 0, "0", "" and false stand for none. */
export type GivenId = number | string | false;

export const givenId = (id: GivenId | undefined): number | undefined => Number(id) || undefined;

export const localTime = (translate: TranslateService, time: string | false | undefined): string =>
  dateUtcToLocalMultiFormat(translate, time, 'DD/MM/YYYY HH:mm:ss');

/** The icon of a priority or a type, where the item has one. Its address changes with the item. */
export function iconsOf(
  config: Pick<LocalConfigProvider, 'getServer'>,
  item: Pick<WorkItem, '__last_update'>,
  byModel: Readonly<Record<string, Many2one>>,
): string[] {
  const stamp = dayjs.utc(item.__last_update).format('YYYYMMDDhhmmss');
  return Object.entries(byModel).flatMap(([model, record]) =>
    record
      ? serverAddress(config.getServer(), `/web/image?model=${model}&field=icon&id=${record[0]}&unique=${stamp}`)
      : [],
  );
}

export const stageFact = (label: string, { stage_id }: WorkItem): HeadFact => ({
  label,
  value: nameOf(stage_id),
  badge: !!stage_id,
  tone: stageTone(idOf(stage_id)),
});

export const readTags =
  (model: string): RelatedRead =>
  (server, { tag_ids }) =>
    server.call(model, 'read', [tag_ids], {});

export const tagsRow = ({ ids }: WorkItem): InfoRow => ({ label: 'CLIENT_TAG', tags: ids?.tags });

export const DESCRIPTION: RecordSegment<WorkItem> = {
  title: 'PROFILE_DESC',
  items: ({ description }) => [[{ html: description }]],
};

/** Also an archived one. `active_test` in the context would do that, too, but it would list members who have left. */
const byId = (id: number): Domain => [['id', 'in', [id]], '|', ['active', '=', true], ['active', '=', false]];

/** The team or project that items belong to. It can be at hand for its editor, which asks how old it is. */
export const ownerReader =
  <T extends object>(model: string, fields: readonly string[]) =>
  async (server: OdooProvider, id: number): Promise<T | undefined> => {
    const asked = moment();
    const answer = await server.call<T[]>(model, 'search_read', [byId(id), fields], {});
    noteAsked(answer, asked, syncdateOf(answer));
    return firstOf(answer, answer);
  };

/** Edits the team or project whose items a list shows. It is read beside the list, each time that is shown. */
export function ownerEditor<T extends object>(editor: Opening<T>, id: Signal<number | undefined>): Signal<BarButton> {
  const opener = inject(RecordOpener);
  const server = inject(OdooProvider);
  const owner = signal<T | undefined>(undefined);
  onEnter(async () => {
    owner.set(undefined); // it may have changed
    const read = id() && editor.read(server, id()!);
    if (read) owner.set(await read.catch((error: unknown) => void console.warn('Not read beside the list:', error)));
  });
  return computed(() => editButton(() => opener.edit(editor, id()!, owner()), !!id()));
}
