/*
 * Runs customer and supplier invoices and their refunds from draft to open, paid or cancelled. New
 * invoices and lines are completed with journals and accounts that follow from the invoice type.
 * Opening an invoice drafts a balanced journal entry, posts it, and copies the entry's name back
 * as the invoice number. Cancelling removes the entry, after which the invoice can return to draft
 * and be opened again. The amounts still due and the signed amounts are derived from the state,
 * the sign and the settlements.
 */
import type { Area } from '../area.ts';
import { hoursAfter, today } from '../orm/dates.ts';
import type { Env } from '../orm/env.ts';
import { refuse } from '../orm/errors.ts';
import { onRecords } from '../orm/methods.ts';
import type { Rule } from '../orm/registry.ts';
import { salesDocuments, shared } from '../orm/rules.ts';
import type { Row } from '../orm/store.ts';
import { draftEntry, postEntry, removeEntry } from './entries.ts';
import { cents, lineAmounts, sum, totals } from './trade/amounts.ts';
import { COMPANY, CURRENCY, isAccountant, linesOf, ofCompany, RESPONSIBLE } from './trade/company.ts';
import { button, derived, Doc } from './trade/doc.ts';

const INVOICE = 'account.invoice';
const LINE = 'account.invoice.line';
const UNPOSTED = ['draft', 'proforma', 'proforma2'];

/**
 * The journal, partner, line and tax values complete the reference names that ofCompany looks up,
 * such as journal.sale. The side is the sign of the partner's line in the entry: 1 puts an
 * ordinary sale in debit, -1 a purchase in credit.
 */
const SOLD = { journal: 'sale', partner: 'receivable', line: 'income', tax: 'tax_due', voucher: 'Venta', side: 1 };
const BOUGHT = {
  journal: 'purchase',
  partner: 'payable',
  line: 'expense',
  tax: 'tax_paid',
  voucher: 'Compra',
  side: -1,
};
/**
 * Types other than the two supplier ones, a missing type included, fall to the sales books.
 */
const booksOf = (type: unknown) => (type === 'in_invoice' || type === 'in_refund' ? BOUGHT : SOLD);

const TITLES: Record<string, string> = {
  out_invoice: 'Factura',
  in_invoice: 'Factura de proveedor',
  out_refund: 'Nota de crédito',
  in_refund: 'Nota de crédito de proveedor',
};

/** Outside accounting, customers' invoices are seen as their orders are. */
const rule: Rule = (env, mode) => {
  if (isAccountant(env)) return [];
  // When salesDocuments refuses access, its false value is passed on; otherwise the type condition
  // is added to its domain.
  const own = salesDocuments(env, mode);
  return own && [['type', 'in', ['out_invoice', 'out_refund']], ...own];
};

/**
 * Needs type and company_id in the values already, because the journal and account depend on them.
 * The given values are spread last, so what the caller set wins over what is worked out here.
 */
function completeInvoice(env: Env, values: Row): Row {
  const [books, company] = [booksOf(values.type), values.company_id as number];
  // Without a numeric partner id this is false, and spreading it below adds no partner fields.
  const partner = typeof values.partner_id === 'number' && new Doc(env, 'res.partner', values.partner_id);
  return {
    journal_id: ofCompany(env, `journal.${books.journal}`, company),
    account_id: ofCompany(env, `account.${books.partner}`, company),
    tipo_factura: String(values.type).endsWith('refund') ? 'Nota de crédito' : 'Factura',
    ...(partner && {
      commercial_partner_id: partner.get('parent_id') || partner.id,
      fiscal_position_id: partner.get('property_account_position_id'),
    }),
    ...values,
  };
}

function completeLine(env: Env, values: Row): Row {
  // A line keeps an account it was given, and one without an invoice has no type or company from
  // which to find one.
  if (!values.invoice_id || values.account_id) return {};
  const invoice = new Doc(env, INVOICE, values.invoice_id as number);
  return { account_id: ofCompany(env, `account.${booksOf(invoice.get('type')).line}`, invoice.get('company_id')) };
}

/** Gives the invoice its number, its dates and its journal entry. */
export function openInvoice(invoice: Doc) {
  if (!invoice.is('state', ...UNPOSTED)) throw refuse.user('Solo se puede validar una factura en borrador o proforma.');
  const lines = invoice.list('invoice_line_ids');
  if (!lines.length) throw refuse.user('Añade alguna línea a la factura.');
  const { env } = invoice;
  const books = booksOf(invoice.get('type'));
  // A refund turns its books around: a customer invoice gives 1, a customer refund -1, a supplier
  // invoice -1 and a supplier refund 1.
  const side = books.side * invoice.get('sign');
  const date = invoice.text('date_invoice') || today();
  const term = invoice.get('payment_term_id.days') || 0;
  // A due date already on the invoice wins. Otherwise the term's days are added to the invoice
  // date: 2024-01-31 with 30 days gives 2024-03-01.
  const due = invoice.text('date_due') || hoursAfter(`${date} 00:00:00`, term * 24).slice(0, 10);
  const [untaxed, tax] = [sum(lines, 'price_subtotal'), sum(lines, 'price_tax')];
  // The balances cancel out: a customer invoice with lines of 100 and 50 and tax of 22.50 gives
  // 172.50 for the partner, then -100, -50 and -22.50. An invoice opened before passes on its
  // move_name, so the new entry is drafted under the earlier number.
  const entry = draftEntry(
    env,
    {
      date,
      name: invoice.get('move_name') || '/',
      journal_id: invoice.get('journal_id'),
      partner_id: invoice.get('commercial_partner_id'),
      ref: invoice.get('reference') || invoice.get('origin'),
      tipo_comprobante: books.voucher,
    },
    [
      {
        account_id: invoice.get('account_id'),
        name: TITLES[invoice.text('type')]!,
        balance: side * cents(untaxed + tax),
        date_maturity: due,
      },
      ...lines.map((line) => ({
        account_id: line.get('account_id'),
        name: line.text('name'),
        analytic_account_id: line.get('account_analytic_id'),
        balance: -side * line.get('price_subtotal'),
      })),
      {
        account_id: ofCompany(env, `account.${books.tax}`, invoice.get('company_id')),
        name: 'IVA',
        balance: -side * tax,
      },
    ],
  );
  postEntry(entry, invoice.get('sign') < 0 ? 'NC' : '');
  // Read after posting, so that the invoice takes the name the entry has by then and not the one
  // it was drafted with.
  const number = entry.text('name');
  // An invoice that totals zero has nothing left to collect and goes straight to paid. Keeping the
  // number in move_name as well lets it outlast a cancellation.
  invoice.write({
    state: untaxed + tax ? 'open' : 'paid',
    move_id: entry.id,
    number,
    move_name: number,
    name: invoice.get('name') || number,
    date_invoice: date,
    date_due: due,
  });
}

function cancel(invoice: Doc) {
  if (!invoice.is('state', ...UNPOSTED, 'open'))
    throw refuse.user('Solo se puede cancelar una factura en borrador, proforma o abierta.');
  // Settlements have to go first, since removing the entry would leave them paying an invoice that
  // is no longer in the books.
  if (invoice.list('settlement_ids').length)
    throw refuse.user('No se puede cancelar una factura pagada en parte. Primero hay que cancelar sus pagos.');
  removeEntry(invoice);
  // The number is cleared here but move_name is left out of the write, as openInvoice uses it when
  // the invoice is opened again.
  invoice.write({ state: 'cancel', number: false });
}

function reset(invoice: Doc) {
  if (!invoice.is('state', 'cancel')) throw refuse.user('Solo una factura cancelada puede volver a borrador.');
  invoice.write({ state: 'draft' });
}

/**
 * Invoices in other states owe nothing here. An open one of 1000 with settlements of 400 and 100
 * still owes 500.
 */
const residual = (invoice: Doc) =>
  invoice.is('state', 'open') ? cents(invoice.get('amount_total') - sum(invoice.list('settlement_ids'), 'amount')) : 0;
/**
 * Refunds come out negative, so a refund of 250 lowers a sum of signed totals by 250.
 */
const signed = (field: string) => derived(INVOICE, (invoice) => cents(invoice.get(field) * invoice.get('sign')));

export default {
  models: {
    [INVOICE]: {
      order: 'date_invoice desc, number desc, id desc',
      names: ['number', 'name'],
      rule,
      complete: completeInvoice,
      fields: {
        ...totals(INVOICE, 'invoice_line_ids'),
        invoice_line_ids: { inverse: 'invoice_id' },
        type: { default: 'out_invoice' },
        state: { default: 'draft' },
        partner_id: { required: true },
        user_id: RESPONSIBLE,
        company_id: COMPANY,
        currency_id: CURRENCY,
        company_currency_id: { related: 'currency_id' },
        sign: derived(INVOICE, (invoice) => (invoice.is('type', 'out_refund', 'in_refund') ? -1 : 1), {
          type: 'integer',
        }),
        residual: derived(INVOICE, residual),
        residual_signed: signed('residual'),
        amount_total_signed: signed('amount_total'),
        reconciled: derived(INVOICE, (invoice) => invoice.is('state', 'paid')),
        display_name: derived(INVOICE, (invoice) => invoice.get('number') || TITLES[invoice.text('type')], {
          stored: false,
        }),
      },
      methods: {
        action_invoice_open: onRecords('', (env, ids) => {
          // The user's own rights are checked for the whole batch before the loop goes on under
          // sudo, where opening also writes entries and looks up accounts.
          env.check(INVOICE, 'write', ids);
          env.check('account.move', 'create');
          for (const id of ids) openInvoice(new Doc(env.sudo(), INVOICE, id));
          return false;
        }),
        action_invoice_cancel: button(INVOICE, cancel, false),
        action_invoice_draft: button(INVOICE, reset, false),
      },
    },
    [LINE]: {
      rule: linesOf('invoice_id', rule),
      complete: completeLine,
      fields: {
        ...lineAmounts(LINE, { quantity: 'quantity', taxes: 'invoice_line_tax_ids', discount: 'discount' }),
        name: { required: true },
        quantity: { default: 1 },
        company_id: { related: 'invoice_id.company_id' },
        currency_id: { related: 'invoice_id.currency_id' },
      },
    },
    'account.payment.term': { fields: { name: { type: 'char' }, days: { type: 'integer' } }, rule: shared },
  },
} satisfies Area;
