import { openInvoice } from '../../areas/invoices.ts';
import { postPayment } from '../../areas/payments.ts';
import { cents } from '../../areas/trade/amounts.ts';
import { ofCompany } from '../../areas/trade/company.ts';
import { Doc, only } from '../../areas/trade/doc.ts';
import { ago, day } from '../../orm/dates.ts';
import { callMethod } from '../../orm/methods.ts';
import type { Row } from '../../orm/store.ts';

export function press({ env, model, id }: Doc, ...buttons: string[]) {
  for (const name of buttons) callMethod(env, model, name, [[id]]);
}

/** Validates an invoice as of so many days ago. */
export function issue(invoice: Doc, age: number, values: Row = {}): Doc {
  invoice.write({ date_invoice: day(-age), ...values });
  openInvoice(invoice);
  return invoice;
}

interface Paying {
  share?: number;
  journal?: 'bank' | 'cash';
  method?: string;
  state?: string;
}

/** Pays an open invoice, or a share of it, so many days ago. */
export function pay(invoice: Doc, age: number, { share = 1, journal = 'bank', method, state }: Paying = {}): Doc {
  const { env } = invoice;
  const payment_type = invoice.is('type', 'out_invoice', 'in_refund') ? 'inbound' : 'outbound';
  const payment = Doc.create(env, 'account.payment', {
    payment_type,
    partner_type: invoice.is('type', 'out_invoice', 'out_refund') ? 'customer' : 'supplier',
    partner_id: invoice.get('commercial_partner_id'),
    journal_id: ofCompany(env, `journal.${journal}`, invoice.get('company_id')),
    payment_method_id: env.ref(`payment_method.${method ?? payment_type}`),
    amount: cents(invoice.get('residual') * share),
    payment_date: day(-age),
    communication: invoice.get('number'),
    invoice_ids: only([invoice.id]),
  });
  if (state !== 'draft') postPayment(payment);
  if (state) payment.write({ state });
  return payment;
}

/** Notes of the last minutes on a record, by turns of Rafael and Lucía; with `unread`, she has not seen the first. */
export function talk({ env, model, id }: Doc, notes: string[], { unread = false } = {}) {
  const [rafael, lucia] = ['rafael.vega', 'lucia'].map((name) => env.ref(`partner.${name}@example.com`));
  notes.forEach((note, index) => {
    const date = ago({ minutes: 4 * (notes.length - index) });
    env.create('mail.message', {
      model,
      res_id: id,
      record_name: env.get(model, id, 'display_name'),
      author_id: index % 2 ? lucia : rafael,
      body: `<p>${note}</p>`,
      message_type: 'comment',
      subtype_id: env.ref('mail.mt_note'),
      needaction_partner_ids: only(unread && !index ? [lucia!] : []),
      date,
      create_date: date,
    });
  });
}

/** The age in days of the nth of a row of documents: many of the last weeks, and a few back into last year. */
export const ageOf = (index: number, count: number) => 1 + Math.round(420 * (1 - (index + 1) / count) ** 2.5);

/** A time of day at which offices in the Americas and in Europe are both open. */
export const atWork = (age: number, index: number) => `${day(-age)} ${14 + (index % 3)}:${10 + ((index * 7) % 50)}:00`;
