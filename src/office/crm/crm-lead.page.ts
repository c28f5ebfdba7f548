import { Component, inject } from '@angular/core';
import { onEnter } from '../../navigation/on-enter';
import { Pages } from '../../navigation/pages';
import { Settling } from '../../navigation/settling';
import { RecordOpener } from '../../ui/record/record-opener';
import { type CrmRow, crmListModel } from '../../records/crm/crm.fields';
import type { Domain } from '../../server/types';
import { LocalConfigProvider, storageKeyObject_CRMLead_LoadOpportunity } from '../../storage/local-config';
import { dateFilters } from '../../ui/list/date-tool';
import { addButton } from '../../ui/page/page-bar';
import { dataUtcToLocalStandard } from '../../ui/pipes/date-pipes';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { OfficeUser, SALES_DOCUMENTS } from '../blocks/office-user';
import { crmOrders, crmRow } from './crm-list';
import { onCRMLeadSelected, onCRMOPPORTYNITYSelected } from './get-data-crm';

const LEADS: Domain = ['|', ['type', '=', 'lead'], ['type', '=', false]];

@Component({
  selector: 'app-crm-lead',
  imports: [OfficeListScreen],
  template: '<app-office-list [list]="list" />',
})
export class CrmLeadPage {
  private readonly config = inject(LocalConfigProvider);
  private readonly opener = inject(RecordOpener);
  private readonly settling = inject(Settling);
  private readonly pages = inject(Pages);
  private readonly user = inject(OfficeUser);

  protected readonly list = new OfficeList<CrmRow>({
    title: 'CRM_DASHBOARD_LEAD',
    buttons: () => [addButton(() => this.pages.push('CrmEditPage', { type: 'lead' }))],
    model: 'crm.lead',
    fields: crmListModel,
    domain: LEADS,
    own: SALES_DOCUMENTS,
    search: ['name'],
    orders: crmOrders,
    filters: [
      { name: 'CRM_FILTER_MYLEADS', domain: [['user_id', '=', this.user.uid]] },
      { name: 'CRM_FILTER_UNASSIGNED', domain: [['user_id', '=', false]] },
      { name: 'CRM_FILTER_UNREADMESSAGES', domain: [['message_needaction', '=', true]] },
      { name: 'CRM_FILTER_ARCHIVED', domain: [['active', '=', false]] },
      { name: 'CRM_FILTER_EXCLUDEOPTOUT', domain: [['opt_out', '=', false]] },
      ...dateFilters('create_date', 'datetime'),
    ],
    groups: {
      by: [
        { name: 'INVOICES_SALESPERSON', parameter: 'user_id' },
        { name: 'INVOICES_SALETEAM', parameter: 'team_id' },
        { name: 'CLIENT_VIEW_TITLE', parameter: 'partner_id' },
        { name: 'CRM_CAMPAIGN', parameter: 'campaign_id' },
        { name: 'INVOICES_ORIGEN', parameter: 'source_id' },
        { name: 'CRM_FILTER_MEDIA', parameter: 'medium_id' },
        { name: 'CRM_FILTER_COMPANIES', parameter: 'company_id' },
      ],
      fields: ['create_date', 'name', 'contact_name', 'city', 'country_id', 'email_from', 'phone', 'team_id'],
    },
    row: (lead, translate) => crmRow(lead, translate, dataUtcToLocalStandard(translate, lead.create_date)),
    open: onCRMLeadSelected,
    leadsTo: 'CrmLeadViewPage',
  });

  constructor() {
    onEnter(() => this.openConverted());
  }

  /** A lead that has just become an opportunity opens as one, once. */
  private async openConverted(): Promise<void> {
    const id = Number.parseInt(this.config.getObject<string>(storageKeyObject_CRMLead_LoadOpportunity) ?? '', 10);
    if (!id) return;
    this.config.setObject(storageKeyObject_CRMLead_LoadOpportunity, '');
    await this.opener.open(onCRMOPPORTYNITYSelected, id, { failure: 'CRM_CONVERTED_UNOPENED' });
    this.settling.begin(); // "won" stands where "convert" was
  }
}
