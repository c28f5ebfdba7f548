import { Component, inject } from '@angular/core';
import { Pages } from '../../navigation/pages';
import { crmReading } from '../../records/crm/crm';
import { type CrmRecord, type CrmRow, crmListModel } from '../../records/crm/crm.fields';
import { nameOf } from '../../server/types';
import { person } from '../../ui/list/list-row';
import { addButton } from '../../ui/page/page-bar';
import { dataUtcToLocalStandard } from '../../ui/pipes/date-pipes';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { crmRow } from './crm-list';

/** All opportunities, without the tools of their own list. */
@Component({
  selector: 'app-crm',
  imports: [OfficeListScreen],
  template: '<app-office-list [list]="list" />',
})
export class CrmPage {
  private readonly pages = inject(Pages);

  protected readonly list = new OfficeList<CrmRow>({
    title: 'CRM_TITLE',
    menu: true,
    buttons: () => [addButton(() => this.pages.push('CrmEditPage'))],
    model: 'crm.lead',
    fields: crmListModel,
    domain: [['type', '=', 'opportunity']],
    search: ['name'],
    searchFirst: true,
    searchContext: { show_sale: true, bin_size: true },
    row: (lead, translate) => {
      const row = crmRow(lead, translate, dataUtcToLocalStandard(translate, lead.create_date));
      return {
        ...row,
        lines: [
          person(lead.partner_id),
          lead.stage_id && { label: 'CRM_LABEL_STAGE', value: nameOf(lead.stage_id) },
          ...(row.lines?.slice(1) ?? []),
        ],
      };
    },
    open: { ...crmReading, open: (pages, data: CrmRecord) => pages.push('CrmViewPage', { data }) },
    leadsTo: 'CrmViewPage',
    steps: false,
  });
}
