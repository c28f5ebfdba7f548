import { Component, inject } from '@angular/core';
import { Pages } from '../../navigation/pages';
import { nameOf } from '../../server/types';
import { dateFilters } from '../../ui/list/date-tool';
import { person } from '../../ui/list/list-row';
import { standardDay } from '../../ui/pipes/date-pipes';
import { purchasesRequisitionState } from '../../ui/pipes/selection-pipes';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { OfficeUser } from '../blocks/office-user';
import { type AgreementRow, PurchaseRequisitionModel } from './purchases.fields';

/** Purchase agreements, by their states. */
@Component({
  selector: 'app-purchase-requisition',
  imports: [OfficeListScreen],
  template: '<app-office-list [list]="list" />',
})
export class PurchaseRequisitionPage {
  private readonly pages = inject(Pages);
  private readonly user = inject(OfficeUser);

  protected readonly list = new OfficeList<AgreementRow>({
    title: 'PURCHASE_REQUISITION',
    menu: true,
    model: 'purchase.requisition',
    fields: PurchaseRequisitionModel,
    domain: [],
    search: ['name'],
    searchFirst: true,
    counter: 'always',
    orders: [
      { name: 'LAWFIRMS_ORDERBY_LABEL_MORERECENT', orderby: 'ordering_date DESC' },
      { name: 'LAWFIRMS_ORDERBY_LABEL_LESSRECENT', orderby: 'ordering_date ASC' },
      { name: 'CRM_ORDERBY_LABEL_NAMEAZ', orderby: 'name ASC' },
      { name: 'CRM_ORDERBY_LABEL_NAMEZA', orderby: 'name DESC' },
      { name: 'PURCHASE_ORDERBY_LABEL_VENDORAZ', orderby: 'vendor_id ASC' },
      { name: 'PURCHASE_ORDERBY_LABEL_VENDORZA', orderby: 'vendor_id DESC' },
      { name: 'CRM_ORDERBY_LABEL_STATUSAZ', orderby: 'state ASC' },
      { name: 'CRM_ORDERBY_LABEL_STATUSZA', orderby: 'state DESC' },
    ],
    filters: [
      { name: 'PURCHASE_MYREQUISITION', domain: [['user_id', '=', this.user.uid]] },
      { name: 'PURCHASE_REQUISITION_DRAFT', domain: [['state', '=', 'draft']] },
      { name: 'PURCHASE_REQUISITION_CONFIRMED', domain: [['state', 'in', ['in_progress', 'open']]] },
      { name: 'PURCHASE_REQUISITION_DONE', domain: [['state', '=', 'done']] },
      { name: 'PURCHASE_REQUISITION_UNASSIGNED', domain: [['user_id', '=', false]] },
      ...dateFilters('ordering_date', 'date'),
    ],
    filtered: ['PURCHASE_MYREQUISITION'],
    sections: { by: 'state', title: purchasesRequisitionState },
    row: (agreement, translate) => ({
      title: agreement.name,
      lines: [
        person(agreement.vendor_id),
        agreement.user_id && { label: 'TASK_REASSIGN_RESPONSIBLE', value: nameOf(agreement.user_id) },
        agreement.intercompany_reference && {
          label: 'PURCHASE_REQUISITION_LABEL_ORIGIN',
          value: agreement.intercompany_reference,
        },
      ],
      note: standardDay(translate, agreement.ordering_date),
    }),
    open: (data, itemsPages) => this.pages.push('PurchaseRequisitionViewPage', { data, itemsPages }),
    leadsTo: 'PurchaseRequisitionViewPage',
  });
}
