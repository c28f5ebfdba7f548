import { Component, inject, input } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { printOutline } from 'ionicons/icons';
import { Pages } from '../../navigation/pages';
import { BaseOnClickEvents } from '../../records/link-router';
import { byModel, relatedBy } from '../../records/reads';
import { knownMoney } from '../../records/totals';
import { nameOf } from '../../server/types';
import { Download } from '../../ui/page/download';
import { editButton } from '../../ui/page/page-bar';
import { dateMultiFormat } from '../../ui/pipes/date-pipes';
import { contractState } from '../../ui/pipes/selection-pipes';
import { trueFalse, twoDecimals } from '../../ui/pipes/value-pipes';
import { type FactRows, type InfoRow, separator } from '../../ui/record/info-rows';
import { RecordView } from '../../ui/record/record-view';
import { RecordViewScreen } from '../../ui/record/record-view-screen';
import { stateTone } from '../../ui/record/state-tone';
import { NO_RECORDS, type ServerAction, Workflow, actionDomain, actionId } from '../blocks/workflow';
import { CONTRACT, type ShownContract, contractViewModel } from './contract.fields';

type Answer = ServerAction | false;

const REPORT = 'multi_project_contract.report_analytic_contract';

@Component({
  selector: 'app-contract-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class ContractViewPage {
  readonly data = input<ShownContract>();
  readonly itemsPages = input<readonly number[] | null>();

  private readonly download = new Download();
  private readonly links = inject(BaseOnClickEvents);
  private readonly pages = inject(Pages);
  private readonly workflow = inject(Workflow);

  protected readonly record: RecordView<ShownContract> = new RecordView<ShownContract>({
    title: 'SALES_CONTRACT_TITLE',
    buttons: (data) => [
      {
        label: 'COMUN_PRINT',
        icon: 'print-outline',
        harmless: true,
        tap: () => this.download.report(REPORT, data.id, data.name ?? ''),
      },
      editButton(() => this.pages.push('ContractEditPage', { data })),
    ],
    data: this.data,
    closesWithoutRecord: true,
    itemsPages: this.itemsPages,
    reading: { read: byModel(CONTRACT, contractViewModel) },
    later: { reads: { tags: relatedBy('tag_ids', 'account.analytic.tag', ['display_name', 'color']) } },
    reread: 'shown',
    messages: { model: CONTRACT, reader: 'message_format' },
    head: ({ name, state }, translate) => ({ name, state: contractState(translate, state), tone: stateTone(state) }),
    rows: (contract, translate) => [...this.counters(contract), ...this.facts(contract, translate)],
    actionsInHead: true,
    actions: ({ state }) => [
      { text: 'SALES_CONTRACT_START_PROJECT', show: state === 'draft', handler: () => this.move('action_process') },
      { text: 'SALES_CONTRACT_FINISH', show: state === 'process', handler: () => this.move('action_done') },
      {
        text: 'SALE_VIEW_BUTTON_CANCEL',
        role: 'destructive',
        show: state === 'process',
        handler: () => this.move('action_cancel'),
      },
    ],
  });

  constructor() {
    addIcons({ printOutline });
  }

  private counters({ project_count, invoice_count, payment_count }: ShownContract): InfoRow[] {
    const counter = (label: string, count: number | undefined, method: string, open: (answer: Answer) => unknown) => ({
      label,
      count,
      tap: count ? () => this.record.run(({ id }) => this.press(method, id), open) : undefined,
    });
    const named = (answer: Answer) => ({ client: actionDomain(answer) ?? NO_RECORDS });
    return [
      counter('PROJECTS_TITLE', project_count, 'projects_action', (answer) => {
        const data = actionId(answer);
        return data && this.pages.push('TaskPage', { data });
      }),
      counter('INVOICES_TITLE', invoice_count, 'action_view_invoices', (answer) =>
        this.pages.push('InvoicesPage', named(answer)),
      ),
      counter('MYPLANS_FILTER_PAYMENT', payment_count, 'action_view_payments', (answer) =>
        this.pages.push('PaymentPage', named(answer)),
      ),
    ];
  }

  /** What the list's row lacks is not known yet, rather than 0 or "no". */
  private facts(contract: ShownContract, translate: TranslateService): FactRows {
    const { partner_id, allow_more_billable_hours: allowsMore } = contract;
    const day = (date: string | false | undefined) => dateMultiFormat(translate, date, 'DD/MM/YYYY');
    const hours = (value: number | undefined) => value !== undefined && twoDecimals(value);
    return [
      { label: 'JOURNALENTRIES_REFERENCE', value: contract.code },
      {
        label: 'CLIENT_VIEW_TITLE',
        value: nameOf(partner_id),
        tap: this.links.tapOn(this.links.onClick_accionclient, partner_id, 'client'),
      },
      { label: 'COMUN_SALESPERSON', value: nameOf(contract.user_id) },
      { label: 'SALES_CONTRACT_MANAGER', value: nameOf(contract.project_manager_id) },
      { label: 'RPT_START_DATE', value: day(contract.date_start) },
      { label: 'SALE_VIEW_LABEL_VALIDITYDATE', value: day(contract.date_end) },
      { label: 'PROJECT_TYPE', value: nameOf(contract.project_type_id) },
      { label: 'SALES_CONTRACT_CONTRACTED', value: hours(contract.hours_contracted) },
      { label: 'SALES_CONTRACT_COSTHOUR', value: knownMoney(contract.hour_cost) },
      { label: 'SALES_CONTRACT_EXECUTEDHOURS', value: hours(contract.hours_executed) },
      {
        label: 'SALES_CONTRACT_ALLOWMORE_BILLABLEHOURS',
        value: allowsMore !== undefined && trueFalse(translate, allowsMore),
      },
      { label: 'CRM_VIEW_LABEL_TAGS', tags: contract.ids?.tags },
      separator(),
      { label: 'SALES_CONTRACT_TOTAL_INVOICED', value: knownMoney(contract.total_invoiced) },
      { label: 'SALES_CONTRACT_TOTAL_CHARGED', value: knownMoney(contract.total_charged) },
      { label: 'SALES_CONTRACT_TOTAL_AMOUNT', value: knownMoney(contract.total_amount), strong: true },
    ];
  }

  private move(method: string): Promise<boolean> {
    return this.record.act(({ id }) => this.press(method, id));
  }

  private press(method: string, id: number): Promise<Answer> {
    return this.workflow.press(CONTRACT, method, id, { search_default_upcoming: 1 });
  }
}
