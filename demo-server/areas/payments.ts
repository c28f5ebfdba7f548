import type { Area } from '../area.ts';
import { today } from '../orm/dates.ts';
import { refuse } from '../orm/errors.ts';
import type { Row } from '../orm/store.ts';
import { draftEntry, postEntry, removeEntry } from './entries.ts';
import { cents } from './trade/amounts.ts';
import { accountants, CURRENCY, ofCompany } from './trade/company.ts';
import { button, derived, type Doc, nextName } from './trade/doc.ts';

const PAYMENT = 'account.payment';
/** How much of a payment went to an invoice. */
const SETTLEMENT = 'account.partial.reconcile';

const KINDS: Record<string, { series: string; voucher: string; side: number }> = {
  inbound: { series: 'COBRO/', voucher: 'Ingreso', side: 1 },
  outbound: { series: 'PAGO/', voucher: 'Egreso', side: -1 },
  transfer: { series: 'TRASPASO/', voucher: 'Diario', side: -1 },
};

function checkAmount({ amount }: Row) {
  if (!(Number(amount) > 0)) throw refuse.validation('El importe del pago debe ser mayor que cero.');
}

/** The account on the other side of the bank's or the till's. */
function counterpart(payment: Doc): number {
  if (payment.is('payment_type', 'transfer')) return payment.get('destination_journal_id.default_debit_account_id');
  const role = payment.is('partner_type', 'supplier') ? 'payable' : 'receivable';
  return ofCompany(payment.env, `account.${role}`, payment.get('company_id'));
}

function settle(payment: Doc) {
  let left = payment.get('amount');
  for (const invoice of payment.list('invoice_ids')) {
    const residual = invoice.get('residual');
    const amount = Math.min(left, residual);
    if (!amount) continue;
    payment.env.create(SETTLEMENT, { payment_id: payment.id, invoice_id: invoice.id, amount });
    if (amount === residual) invoice.write({ state: 'paid' });
    left = cents(left - amount);
  }
}

export function postPayment(payment: Doc) {
  if (!payment.is('state', 'draft')) throw refuse.user('Solo se puede validar un pago en borrador.');
  const { series, voucher, side } = KINDS[payment.text('payment_type')]!;
  const name = nextName(payment.env, series);
  const balance = side * payment.get('amount');
  const entry = draftEntry(
    payment.env,
    {
      ...payment.values('journal_id', 'partner_id'),
      date: payment.get('payment_date'),
      ref: payment.get('communication'),
      tipo_comprobante: voucher,
    },
    [
      { account_id: payment.get('journal_id.default_debit_account_id'), name, balance },
      { account_id: counterpart(payment), name: payment.text('communication') || name, balance: -balance },
    ],
  );
  postEntry(entry);
  payment.write({ state: 'posted', name, move_id: entry.id });
  settle(payment);
}

function cancel(payment: Doc) {
  removeEntry(payment);
  for (const settlement of payment.list('settlement_ids')) settlement.list('invoice_id')[0]?.write({ state: 'open' });
  payment.env.unlink(SETTLEMENT, payment.get('settlement_ids'));
  payment.write({ state: 'draft' });
}

const settlements = (inverse: string) => ({ type: 'one2many', relation: SETTLEMENT, inverse }) as const;

export default {
  models: {
    [PAYMENT]: {
      order: 'payment_date desc, name desc',
      rule: accountants,
      complete: (_env, values) => {
        checkAmount(values);
        return {};
      },
      guard: (_env, _id, values) => {
        if (values && 'amount' in values) checkAmount(values);
      },
      fields: {
        name: { default: 'Draft Payment' },
        state: { default: 'draft' },
        journal_id: { required: true },
        payment_method_id: { required: true },
        payment_type: { required: true },
        payment_date: { required: true, default: today },
        company_id: derived(PAYMENT, (payment) => payment.get('journal_id.company_id')),
        currency_id: CURRENCY,
        amount_total: derived(PAYMENT, (payment) => payment.get('amount')),
        destination_journal_id: { type: 'many2one', relation: 'account.journal' },
        move_id: { type: 'many2one', relation: 'account.move' },
        invoice_ids: { type: 'many2many', relation: 'account.invoice' },
        settlement_ids: settlements('payment_id'),
      },
      methods: { post: button(PAYMENT, postPayment, false), cancel: button(PAYMENT, cancel, false) },
    },
    [SETTLEMENT]: { fields: { amount: { type: 'monetary' } }, rule: accountants },
    'account.invoice': { fields: { settlement_ids: settlements('invoice_id') } },
    'payment.transaction': { fields: { name: { related: 'reference' } } },
  },
} satisfies Area;
