import { Component, inject, input } from '@angular/core';
import { byModel, relatedBy } from '../../records/reads';
import { nameOf } from '../../server/types';
import { dateUtcToLocal, standardDateFormatNohour } from '../../ui/pipes/date-pipes';
import { purchasesRequisitionState } from '../../ui/pipes/selection-pipes';
import { money, noFalse } from '../../ui/pipes/value-pipes';
import type { InfoRow } from '../../ui/record/info-rows';
import { RecordView } from '../../ui/record/record-view';
import { RecordViewScreen } from '../../ui/record/record-view-screen';
import { withoutReason } from '../../ui/record/related-reads';
import { stateTone } from '../../ui/record/state-tone';
import { PurchaseLinks } from './purchase-links';
import {
  type Agreement,
  type AgreementLine,
  PurchaseRequisitionIdsModel,
  PurchaseRequisitionViewModel,
} from './purchases.fields';

const getPurchaseRequisitionIds = withoutReason({
  orderLines: relatedBy('line_ids', 'purchase.requisition.line', PurchaseRequisitionIdsModel),
});

const fact = (label: string, value: string | false | undefined): InfoRow => ({ label, value, show: !!value });

/** A purchase agreement, to be read only. */
@Component({
  selector: 'app-purchase-requisition-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class PurchaseRequisitionViewPage {
  readonly data = input<Agreement>();
  readonly dataId = input<number>();
  readonly itemsPages = input<readonly number[] | null>();

  private readonly links = inject(PurchaseLinks);

  protected readonly record = new RecordView<Agreement>({
    title: 'PURCHASE_REQUISITION_ONE',
    data: this.data,
    dataId: this.dataId,
    itemsPages: this.itemsPages,
    reading: {
      read: byModel('purchase.requisition', PurchaseRequisitionViewModel),
      related: getPurchaseRequisitionIds,
    },
    reread: 'shown',
    alert: 'short',
    head: ({ state, name }, translate) => ({
      state: purchasesRequisitionState(translate, state),
      tone: stateTone(state),
      name,
    }),
    rows: ({ date_end, ordering_date, schedule_date, ...agreement }, translate) => [
      fact('TASK_REASSIGN_RESPONSIBLE', nameOf(agreement.user_id)),
      fact('PURCHASE_REQUISITION_TYPE', nameOf(agreement.type_id)),
      this.links.vendorRow(agreement.vendor_id),
      fact('PURCHASE_REQUISITION_ORIGINREFERENCE', agreement.intercompany_reference),
      fact('PURCHASE_REQUISITION_ORIGIN', agreement.origin),
      fact('PURCHASE_REQUISITION_DEADLINE', date_end && dateUtcToLocal(translate, date_end)),
      fact('PURCHASE_REQUISITION_ORDERINGDATE', ordering_date && standardDateFormatNohour(translate, ordering_date)),
      fact('PURCHASE_REQUISITION_SCHEDULEDATE', schedule_date && standardDateFormatNohour(translate, schedule_date)),
      fact('MENU_LABEL_COMPANY', nameOf(agreement.company_id)),
    ],
    segments: [
      {
        title: 'CRM_FILTER_PRODUCTS',
        sections: [{ of: 'orderLines', rows: ({ ids }) => (ids?.orderLines ?? []).map((line) => this.lineRow(line)) }],
      },
    ],
  });

  private lineRow(line: AgreementLine) {
    return {
      ...this.links.productRow(line.product_id),
      lines: [
        { label: 'SALE_VIEW_LABEL_ORDENLINE_QTY', value: noFalse(line.product_qty) },
        { label: 'PURCHASE_REQUISITION_PRODUCTQUANTITIES', value: noFalse(line.qty_ordered) },
        { label: 'PURCHASE_REQUISITION_PRODUCTSCHEDULEDATE', value: line.schedule_date },
        { label: 'SALE_VIEW_LABEL_ORDENLINE_UNIT', value: nameOf(line.product_uom_id) },
        { label: 'SALE_VIEW_LABEL_ORDENLINE_PRICEUNIT', value: money(line.price_unit) },
      ],
    };
  }
}
