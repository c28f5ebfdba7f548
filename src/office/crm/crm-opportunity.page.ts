import { formatNumber } from '@angular/common';
import { Component, inject, input } from '@angular/core';
import { Pages } from '../../navigation/pages';
import { type CrmRow, crmListModel } from '../../records/crm/crm.fields';
import { nameOf } from '../../server/types';
import { DateTool, dateFilters } from '../../ui/list/date-tool';
import { addButton } from '../../ui/page/page-bar';
import { dataUtcToLocalNoHours } from '../../ui/pipes/date-pipes';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { OfficeUser, SALES_DOCUMENTS } from '../blocks/office-user';
import { crmOrders, crmRow } from './crm-list';
import { onCRMOPPORTYNITYSelected } from './get-data-crm';

@Component({
  selector: 'app-crm-opportunity',
  imports: [OfficeListScreen],
  template: '<app-office-list [list]="list" />',
})
export class CrmOpportunityPage {
  /** A partner whose opportunities are listed, with those of its contacts. */
  readonly client = input<number>();

  private readonly pages = inject(Pages);
  private readonly user = inject(OfficeUser);

  protected readonly list = new OfficeList<CrmRow>({
    title: 'CRM_DASHBOARD_OPPORTUNITY',
    menu: true,
    buttons: () => [addButton(() => this.pages.push('CrmEditPage', { type: 'opportunity' }))],
    model: 'crm.lead',
    fields: crmListModel,
    domain: () => {
      const client = this.client();
      return [['type', '=', 'opportunity'], ...(client ? [['partner_id', 'child_of', client] as const] : [])];
    },
    own: SALES_DOCUMENTS,
    search: ['name'],
    orders: crmOrders,
    filters: [
      {
        name: 'ORDERSNETWORK_STATE_WON',
        domain: [
          ['stage_id.probability', '=', 100],
          ['stage_id.fold', '=', true],
        ],
      },
      { name: 'CRM_FILTER_MYOPPORTUNITYS', domain: [['user_id', '=', this.user.uid]] },
      {
        name: 'CRM_FILTER_TOQUOTE',
        domain: [
          ['additional_requests_state', '!=', 'quoted'],
          ['additional_requests', '=', true],
        ],
      },
      {
        name: 'CRM_FILTER_QUOTED',
        domain: [
          ['additional_requests_state', '=', 'quoted'],
          ['additional_requests', '=', true],
        ],
      },
      { name: 'CRM_FILTER_UNASSIGNED', domain: [['user_id', '=', false]] },
      { name: 'CRM_FILTER_ACTIVITIES_TODAY', domain: () => [['date_action', '=', DateTool.getThisDayNoHour()]] },
      { name: 'CRM_FILTER_ACTIVITIES_WEEK', domain: () => DateTool.getDomain_ThisWeek('date_action') },
      { name: 'CRM_FILTER_OVERDUEACTIVITIES', domain: () => [['date_action', '<', DateTool.getThisDayNoHour()]] },
      { name: 'CRM_FILTER_OVERDUEOPORTUNITIES', domain: () => [['date_deadline', '<', DateTool.getThisDayNoHour()]] },
      { name: 'CRM_FILTER_UNREADMESSAGES', domain: [['message_needaction', '=', true]] },
      { name: 'CRM_FILTER_ARCHIVED', domain: [['active', '=', false]] },
      ...dateFilters('create_date', 'datetime'),
    ],
    groups: {
      hideEmpty: true,
      by: [
        { name: 'INVOICES_SALESPERSON', parameter: 'user_id' },
        { name: 'INVOICES_SALETEAM', parameter: 'team_id' },
        { name: 'PROFILE_VIEW_LABEL_ADDRESS_PH5', parameter: 'country_id' },
        { name: 'CRM_LABEL_STAGE', parameter: 'stage_id' },
        { name: 'CRM_PREFEASIBILITY', parameter: 'prefeasibility_id' },
        { name: 'CRM_CAMPAIGN', parameter: 'campaign_id' },
        { name: 'CRM_FILTER_MEDIA', parameter: 'medium_id' },
        { name: 'INVOICES_ORIGEN', parameter: 'source_id' },
        { name: 'CRM_CREATE_DATE', parameter: 'create_date:month' },
        { name: 'CRM_DEADLINE', parameter: 'date_deadline' },
        { name: 'CRM_LOST_REASON', parameter: 'lost_reason' },
      ],
      // prettier-ignore
      fields: [
        'create_date', 'name', 'partner_id', 'country_id', 'date_action', 'title_action', 'stage_id', 'planned_revenue',
        'sale_amount_total', 'probability', 'team_id', 'user_id', 'supervisory', 'company_id',
      ],
      title: ({ probability, planned_revenue }, translate) => ({
        note: `${translate.instant('CRM_LABEL_PROBABILITY') as string} ${formatNumber(Math.max(0, Number(probability) || 0), 'en-US', '1.2-2')} %`,
        amount: Number(planned_revenue) || 0,
      }),
    },
    row: (lead, translate, grouped) => {
      const row = crmRow(lead, translate, dataUtcToLocalNoHours(translate, lead.date_deadline));
      const supervisor = grouped && lead.supervisory && { label: 'CRM_SUPERVISORY', value: nameOf(lead.supervisory) };
      return { ...row, lines: row.lines?.toSpliced(1, 0, supervisor) };
    },
    totals: [
      { label: 'CRM_LABEL_PROBABILITY_PH', average: 'probability', unit: '%' },
      { label: 'CRM_EDIT_LABEL_REVENUE_PH', sum: 'planned_revenue' },
    ],
    open: onCRMOPPORTYNITYSelected,
    leadsTo: 'CrmOpportunityViewPage',
  });
}
