import type { Area } from '../area.ts';
import { today } from '../orm/dates.ts';
import type { Env } from '../orm/env.ts';
import { refuse } from '../orm/errors.ts';
import type { Row } from '../orm/store.ts';
import { money, sum } from './trade/amounts.ts';
import { accountants, COMPANY, CURRENCY } from './trade/company.ts';
import { button, created, derived, Doc, nextName } from './trade/doc.ts';
import { printed } from './trade/printing.ts';

const ENTRY = 'account.move';
const ITEM = 'account.move.line';
const UNNAMED = '/';

export interface Item extends Row {
  account_id: number;
  name: string;
  /** debit above zero, credit below */
  balance: number;
}

export const draftEntry = (env: Env, values: Row, items: Item[]) =>
  Doc.create(env, ENTRY, {
    ...values,
    line_ids: created(
      items
        .filter(({ balance }) => balance)
        .map(({ balance, ...item }) => ({
          partner_id: values.partner_id ?? false,
          date_maturity: values.date,
          ...item,
          debit: Math.max(balance, 0),
          credit: Math.max(-balance, 0),
        })),
    ),
  });

/** `series`: what stands before the journal's code in the name, as refunds are counted apart. */
export function postEntry(entry: Doc, series = '') {
  if (sum(entry.list('line_ids'), 'balance')) throw refuse.user('No se puede asentar un asiento descuadrado.');
  const name = entry.is('name', UNNAMED)
    ? nextName(entry.env, `${series}${entry.text('journal_id.code')}/`, 1001)
    : entry.text('name');
  entry.write({ state: 'posted', name, no_comp: entry.get('no_comp') || nextName(entry.env, 'C-') });
}

function cancelEntry(entry: Doc) {
  if (!entry.get('journal_id.update_posted'))
    throw refuse.user(
      `No se puede modificar un asiento asentado del diario «${entry.text('journal_id.name')}». Primero hay que permitir en el diario la cancelación de asientos.`,
    );
  entry.write({ state: 'draft' });
}

/** Takes the entry of an invoice or a payment out of the books, where its journal allows that. */
export function removeEntry(doc: Doc) {
  for (const entry of doc.list('move_id')) {
    cancelEntry(entry);
    doc.env.unlink(ITEM, entry.get('line_ids'));
    doc.env.unlink(ENTRY, [entry.id]);
  }
}

const methods = { type: 'many2many', relation: 'account.payment.method' } as const;
const atLeastOne = (field: string) =>
  derived('account.journal', (journal) => journal.list(field).length > 0, { type: 'boolean' });

export default {
  models: {
    'account.account': {
      order: 'code',
      fields: {
        code: { type: 'char' },
        name: { type: 'char' },
        company_id: COMPANY,
        display_name: derived('account.account', (account) => `${account.text('code')} ${account.text('name')}`),
      },
    },
    'account.journal': {
      fields: {
        code: { type: 'char' },
        update_posted: { type: 'boolean' },
        default_debit_account_id: { type: 'many2one', relation: 'account.account' },
        inbound_payment_method_ids: methods,
        outbound_payment_method_ids: methods,
        at_least_one_inbound: atLeastOne('inbound_payment_method_ids'),
        at_least_one_outbound: atLeastOne('outbound_payment_method_ids'),
      },
    },
    [ENTRY]: {
      order: 'date desc, id desc',
      rule: accountants,
      fields: {
        name: { default: UNNAMED },
        state: { default: 'draft' },
        date: { required: true, default: today },
        journal_id: { required: true },
        company_id: { related: 'journal_id.company_id' },
        currency_id: CURRENCY,
        line_ids: { inverse: 'move_id' },
        amount: derived(ENTRY, (entry) => sum(entry.list('line_ids'), 'debit')),
        display_name: derived(ENTRY, (entry) => (entry.is('state', 'draft') ? `* ${entry.id}` : entry.get('name'))),
      },
      methods: {
        post: button(ENTRY, (entry) => postEntry(entry), false),
        button_cancel: button(ENTRY, cancelEntry, false),
      },
    },
    [ITEM]: {
      rule: accountants,
      fields: {
        account_id: { required: true },
        company_currency_id: { related: 'move_id.currency_id' },
        date: { type: 'date', related: 'move_id.date' },
        balance: derived(ITEM, (item) => item.get('debit') - item.get('credit'), { type: 'monetary' }),
      },
    },
  },
  routes: printed('multi_l10n_base.multi_account_move_report', ENTRY, (entry) => {
    const items = entry.list('line_ids');
    const sides = (docs: Doc[]) => `\t${money(sum(docs, 'debit'))}\t${money(sum(docs, 'credit'))}`;
    return [
      `Asiento ${entry.text('display_name')}`,
      ...['company_id.name', 'journal_id.name', 'date', 'ref'].map((path) => entry.text(path)),
      'Cuenta\tDebe\tHaber',
      ...items.map((item) => `${item.text('account_id.display_name')}: ${item.text('name')}${sides([item])}`),
      `Total${sides(items)}`,
    ];
  }),
} satisfies Area;
