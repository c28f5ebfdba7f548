import { Component, inject, input } from '@angular/core';
import { Pages } from '../../navigation/pages';
import type { Side } from '../../records/invoices/invoice-view';
import { byModel } from '../../records/reads';
import type { OdooProvider } from '../../server/odoo-provider';
import { nameOf } from '../../server/types';
import { editButton } from '../../ui/page/page-bar';
import { paymentState } from '../../ui/pipes/selection-pipes';
import { money } from '../../ui/pipes/value-pipes';
import { RecordView } from '../../ui/record/record-view';
import { RecordViewScreen } from '../../ui/record/record-view-screen';
import { stateTone } from '../../ui/record/state-tone';
import { OfficeUser } from '../blocks/office-user';
import { Workflow } from '../blocks/workflow';
import { accountingLinks, SIDES } from './accounting';
import { type Payment, PaymentListModel } from './accounting.fields';

const MODEL = 'account.payment';

@Component({
  selector: 'app-payment-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class PaymentViewPage {
  readonly data = input<Payment>();
  readonly payment_type = input<Side>('sales');
  readonly itemsPages = input<readonly number[] | null>();

  private readonly links = accountingLinks(this.payment_type);
  private readonly pages = inject(Pages);
  private readonly user = inject(OfficeUser);
  private readonly workflow = inject(Workflow);

  protected readonly record: RecordView<Payment> = new RecordView<Payment>({
    title: 'PAYMENT_ONE',
    // the journal entry of a posted payment would not follow a change
    buttons: (data) => [editButton(() => this.onClick_Edit(data), data.state === 'draft')],
    data: this.data,
    itemsPages: this.itemsPages,
    reading: { read: Object.assign(this.read.bind(this), { fields: PaymentListModel }) },
    reread: 'shown',
    alert: 'short',
    head: ({ state, name }, translate) => ({ state: paymentState(translate, state), tone: stateTone(state), name }),
    rows: ({ partner_id, journal_id, payment_transaction_id: transaction, ...payment }) => [
      {
        label: this.payment_type() === 'purchases' ? 'PAYMENT_VENDOR' : 'SALE_VIEW_LABEL_CUSTOMER',
        value: nameOf(partner_id),
        show: !!partner_id,
        tap: this.links.partner(partner_id),
      },
      { label: 'ACCOUNTING_PAYMENTJOURNAL', value: nameOf(journal_id), show: !!journal_id },
      { label: 'PAYMENT_AMOUNT', value: money(payment.amount), strong: true },
      { label: 'PAYMENT_PAYMENT_DATE', value: payment.payment_date },
      { label: 'PAYMENT_COMMUNICATION', value: payment.communication },
      { label: 'PAYMENT_TRANSACTION', value: nameOf(transaction), show: !!transaction },
    ],
    actionsOnceRead: true,
    actions: ({ state }) => [
      state === 'draft'
        ? { text: 'INVOICES_BUTTON_VALIDATE', handler: () => this.press('post') }
        : { text: 'SALE_VIEW_BUTTON_CANCEL', role: 'destructive', handler: () => this.press('cancel') },
    ],
  });

  /** The editor offers the partners and journals of the company that the user works for now. */
  private read(server: OdooProvider, id: number): Promise<Payment | undefined> {
    void this.user.refresh();
    return byModel<Payment>(MODEL, PaymentListModel)(server, id);
  }

  private onClick_Edit(data: Payment): unknown {
    return this.pages.push('PaymentEditPage', { payment_type: this.payment_type(), data });
  }

  private press(method: string): Promise<boolean> {
    const { partner_type, payment_type } = SIDES[this.payment_type()];
    const context = { default_partner_type: partner_type, default_payment_type: payment_type };
    return this.record.act(({ id }) => this.workflow.press(MODEL, method, id, context));
  }
}
