import { Component, inject, input } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import { byModel, relatedBy } from '../../records/reads';
import { nameOf } from '../../server/types';
import type { ListRow } from '../../ui/list/list-row';
import { Download } from '../../ui/page/download';
import { standardDay } from '../../ui/pipes/date-pipes';
import { journalEntriesState } from '../../ui/pipes/selection-pipes';
import { money, trueFalse } from '../../ui/pipes/value-pipes';
import { separator } from '../../ui/record/info-rows';
import { RecordView } from '../../ui/record/record-view';
import { RecordViewScreen } from '../../ui/record/record-view-screen';
import { withoutReason } from '../../ui/record/related-reads';
import { stateTone } from '../../ui/record/state-tone';
import { Workflow } from '../blocks/workflow';
import { entryName } from './accounting';
import {
  JournalEntriesIdsModel,
  JournalEntriesViewModel,
  type JournalItem,
  type ShownEntry,
} from './accounting.fields';

const MODEL = 'account.move';

const getJournalEntriesIds = withoutReason({
  orderLines: relatedBy('line_ids', 'account.move.line', JournalEntriesIdsModel),
});

const itemRow = (item: JournalItem, translate: TranslateService): ListRow => ({
  title: { label: 'JOURNALENTRIES_ACCOUNT', value: nameOf(item.account_id) },
  lines: [
    { label: 'JOURNALENTRIES_PARTNER', value: nameOf(item.partner_id) },
    { label: 'JOURNALENTRIES_LABEL', value: item.name },
    { label: 'JOURNALENTRIES_DEBIT', value: money(item.debit) },
    { label: 'JOURNALENTRIES_CREDIT', value: money(item.credit) },
    { label: 'JOURNALENTRIES_DUEDATE', value: standardDay(translate, item.date_maturity) },
  ],
});

@Component({
  selector: 'app-journal-entries-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class JournalEntriesViewPage {
  readonly data = input<ShownEntry>();
  /** In place of `data`. */
  readonly dataId = input<number>();
  readonly itemsPages = input<readonly number[] | null>();

  private readonly download = new Download();
  private readonly workflow = inject(Workflow);

  protected readonly record: RecordView<ShownEntry> = new RecordView<ShownEntry>({
    title: 'ACCOUTING_JOURNALENTRY',
    data: this.data,
    dataId: this.dataId,
    itemsPages: this.itemsPages,
    reading: { read: byModel(MODEL, JournalEntriesViewModel) },
    later: { reads: getJournalEntriesIds, tell: true },
    reread: 'shown',
    alert: 'short',
    head: ({ state, name }, translate) => ({
      state: journalEntriesState(translate, state),
      tone: stateTone(state),
      name: entryName(name, translate),
    }),
    rows: ({ journal_id, date, tipo_comprobante, no_comp, company_id, other_info, ...entry }, translate) => [
      { label: 'JOURNALENTRIES_TYPE', value: nameOf(journal_id), show: !!journal_id },
      { label: 'JOURNALENTRIES_TEMPLATE', value: trueFalse(translate, entry.its_template) },
      { label: 'COMUN_DATE', value: standardDay(translate, date), show: !!date },
      { label: 'JOURNALENTRIES_REFERENCE', value: entry.ref },
      { label: 'JOURNALENTRIES_VOUCHERTYPE', value: tipo_comprobante, show: !!tipo_comprobante },
      { label: 'JOURNALENTRIES_COMP', value: no_comp, show: !!no_comp },
      { label: 'MENU_LABEL_COMPANY', value: nameOf(company_id), show: !!company_id },
      separator(),
      { label: 'JOURNALENTRIES_OTHERINFO', text: other_info, show: !!other_info && other_info !== ' ' },
    ],
    segments: [
      {
        title: 'ACCOUTING_JOURNALITEMS',
        sections: [
          {
            of: 'orderLines',
            empty: '--',
            rows: ({ ids }, translate) => (ids?.orderLines ?? []).map((item) => itemRow(item, translate)),
          },
        ],
      },
    ],
    actions: (entry) => [
      { text: 'JOURNALENTRIES_POST', show: entry.state === 'draft', handler: () => this.press('post') },
      {
        text: 'JOURNALENTRIES_CANCEL',
        role: 'destructive',
        show: entry.state === 'posted',
        handler: () => this.press('button_cancel'),
      },
      { text: 'INVOICES_BUTTON_PRINT', harmless: true, handler: () => this.onClick_Print(entry) },
    ],
  });

  private press(method: string): Promise<boolean> {
    const context = { search_default_misc_filter: 1, uid: this.workflow.uid };
    return this.record.act(({ id }) => this.workflow.press(MODEL, method, id, context));
  }

  /** All drafts have the same name, so their files are named by id. */
  private onClick_Print({ id, name, state }: ShownEntry): Promise<void> {
    const file = `${(state !== 'draft' && name) || id}.pdf`;
    return this.download.report('multi_l10n_base.multi_account_move_report', id, file);
  }
}
