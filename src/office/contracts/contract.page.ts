import { Component, inject } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import { Pages } from '../../navigation/pages';
import { type Domain, nameOf } from '../../server/types';
import { DateTool, dateFilters } from '../../ui/list/date-tool';
import { type ListRow, dayBox } from '../../ui/list/list-row';
import { addButton } from '../../ui/page/page-bar';
import { dateMultiFormat } from '../../ui/pipes/date-pipes';
import { contractState } from '../../ui/pipes/selection-pipes';
import { money, twoDecimals } from '../../ui/pipes/value-pipes';
import { stateTone } from '../../ui/record/state-tone';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { OfficeUser } from '../blocks/office-user';
import { CONTRACT, type ContractRow, contractGroupFields, contractListModel } from './contract.fields';

/** The user's own contracts, whatever his groups. */
@Component({
  selector: 'app-contract',
  imports: [OfficeListScreen],
  template: '<app-office-list [list]="list" />',
})
export class ContractPage {
  private readonly pages = inject(Pages);
  private readonly user = inject(OfficeUser);

  protected readonly list = new OfficeList<ContractRow>({
    title: 'SALES_CONTRACTS_TITLE',
    buttons: () => [addButton(() => this.pages.push('ContractEditPage'))],
    model: CONTRACT,
    fields: contractListModel,
    domain: () => [
      ['type', '=', 'contract'],
      ['user_id', '=', this.user.uid],
    ],
    search: ['name'],
    orders: [
      { name: 'CRM_ORDERBY_LABEL_NAMEAZ', orderby: 'name ASC' },
      { name: 'CRM_ORDERBY_LABEL_NAMEZA', orderby: 'name DESC' },
      { name: 'LAWFIRMS_ORDERBY_LABEL_MORERECENT', orderby: 'date_start DESC' },
      { name: 'LAWFIRMS_ORDERBY_LABEL_LESSRECENT', orderby: 'date_start ASC' },
    ],
    filters: [
      { name: 'EVENT_FILTER_ARCHIVED', domain: [['active', '=', false]] },
      { name: 'SALES_CONTRACT_STATE_DRAFT', domain: [['state', '=', 'draft']] },
      { name: 'CRM_FILTER_PROCESS', domain: [['state', '=', 'process']] },
      { name: 'SALES_CONTRACT_STATE_DONE', domain: [['state', '=', 'done']] },
      { name: 'SALE_VIEW_STATUS_CANCEL', domain: [['state', '=', 'cancel']] },
      {
        name: 'CRM_FILTER_UPCOMING',
        domain: (): Domain => ['&', ['state', '!=', 'cancel'], ['date_start', '>=', DateTool.getThisDayNoHour()]],
      },
      ...dateFilters('create_date', 'datetime'),
    ],
    groups: {
      kind: 'contract',
      by: [
        { name: 'SALES_CONTRACT_PARTNER', parameter: 'partner_id' },
        { name: 'SALES_CONTRACT_STATE', parameter: 'state' },
        { name: 'PROJECT_MANAGER', parameter: 'project_manager_id' },
        { name: 'PROJECT_TYPE', parameter: 'project_type_id' },
        { name: 'COMUN_SALESPERSON', parameter: 'user_id' },
        { name: 'PAYMENT_CLIENT', parameter: 'partner_id' },
        { name: 'SALES_CONTRACT_BY_DAY', parameter: 'create_date:day' },
        { name: 'SALES_CONTRACT_BY_WEEK', parameter: 'create_date:week' },
        { name: 'SALES_CONTRACT_BY_YEAR', parameter: 'create_date:year' },
      ],
      fields: contractGroupFields,
    },
    row: contractRow,
    open: (data, itemsPages) => this.pages.push('ContractViewPage', { data, itemsPages }),
    leadsTo: 'ContractViewPage',
  });
}

function contractRow(contract: ContractRow, translate: TranslateService): ListRow {
  const { name, state, partner_id, project_manager_id } = contract;
  const day = (date: string | false) => dayBox((pattern) => dateMultiFormat(translate, date, pattern));
  return {
    title: name,
    lines: [
      project_manager_id && { label: 'TASK_REASSIGN_RESPONSIBLE', value: nameOf(project_manager_id) },
      partner_id && { label: 'CLIENT_VIEW_TITLE', value: nameOf(partner_id) },
      partner_id && { label: 'SALES_CONTRACT_HOURS', value: twoDecimals(contract.hours_contracted) },
      partner_id && { label: 'SALES_CONTRACT_COSTHOUR', value: money(contract.hour_cost) },
    ],
    period: [day(contract.date_start), day(contract.date_end)],
    state: { text: contractState(translate, state), tone: stateTone(state) },
  };
}
