import { Component, computed, inject, input } from '@angular/core';
import type { Side } from '../../records/invoices/invoice-view';
import { idOf, type Values } from '../../server/types';
import { OfficeEditor } from '../blocks/office-editor';
import { OfficeEditorScreen } from '../blocks/office-editor-screen';
import { OfficeUser, partnersOf } from '../blocks/office-user';
import { SIDES } from './accounting';
import type { Payment } from './accounting.fields';
import { GetDataAccouting } from './get-data-accouting';

/** Every server begins with it: money that comes in and is entered by hand. */
const MANUAL_INBOUND = 1;

@Component({
  selector: 'app-payment-edit',
  imports: [OfficeEditorScreen],
  template: '<app-office-editor [editor]="editor" />',
})
export class PaymentEditPage {
  readonly data = input<Payment>();
  readonly payment_type = input<Side>('sales');

  private readonly accounting = inject(GetDataAccouting);
  private readonly user = inject(OfficeUser);
  private readonly side = computed(() => SIDES[this.payment_type()]);
  /** Asked once: a payment, its partner and its journal are of one company. */
  private readonly worksFor = this.user.company();

  protected readonly editor = new OfficeEditor<Payment>({
    title: () => (this.data() ? 'PAYMENT_EDIT_TITLE' : 'PAYMENT_ADD_TITLE'),
    model: 'account.payment',
    data: this.data,
    isOver: () => true, // its entry would keep the former amount
    start: () => ({ partner_type: this.side().partner_type, payment_type: this.side().payment_type }),
    fields: [
      {
        name: 'partner_id',
        label: () => this.side().partner,
        control: 'choice',
        required: true,
        early: true,
        options: {
          model: 'res.partner',
          args: async () => [['parent_id', '=', false], ...partnersOf(await this.company())],
          context: { default_customer: true, default_is_company: true, default_supplier: false },
        },
      },
      {
        name: 'journal_id',
        label: 'PAYMENT_JOURNAL',
        control: 'choice',
        required: true,
        options: {
          model: 'account.journal',
          args: async () => [
            [`at_least_one_${this.side().payment_type}`, '=', true],
            ['type', 'in', ['bank', 'cash']],
            ['company_id', '=', await this.company()],
          ],
        },
      },
      { name: 'amount', label: 'PAYMENT_AMOUNT', control: 'number', required: 'nonzero' },
      // the server dates a payment that comes without a date, but lets none lose it
      { name: 'payment_date', label: 'PAYMENT_PAYMENT_DATE', control: 'date', required: () => !!this.data() },
      { name: 'communication', label: 'PAYMENT_COMMUNICATION', control: 'text' },
      {
        name: 'payment_transaction_id',
        label: 'PAYMENT_TRANSACTION',
        control: 'choice',
        options: { model: 'payment.transaction' },
      },
    ],
    repair: (values) => this.accounting.repairPaymentToSave(values),
    extra: async (values) => ({
      company_id: this.data() ? undefined : await this.worksFor,
      payment_method_id: await this.method(values),
    }),
  });

  /** Without it there are no partners or journals to offer. */
  private async company(): Promise<number> {
    const company = await this.worksFor;
    if (!company) throw new Error('The company of the user is not known');
    return company;
  }

  /** Undefined where the payment keeps the one that it has. A vendor is paid in a way that the journal knows. */
  private async method({ journal_id }: Values): Promise<number | undefined> {
    const payment = this.data();
    if (this.payment_type() === 'sales') return payment ? undefined : MANUAL_INBOUND;
    if (!journal_id) return undefined;
    const methods = await this.accounting.getOutboundMethods(journal_id as number);
    return methods.some((id) => id === idOf(payment?.payment_method_id)) ? undefined : methods[0];
  }
}
