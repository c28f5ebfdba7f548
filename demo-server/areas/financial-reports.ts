/*
 * Builds PDF accounting reports from wizard records. Pressing a report button runs check_report,
 * which validates the dates, asks the report's body function for lines of tab-separated text, and
 * stores the resulting PDF as a file record that the returned window points to. The bodies draw on
 * ledgers, which pairs the company's accounts with their matching journal items, and then total,
 * filter or group those pairs. The wizards share reportWizard and differ in title, body and extra
 * fields.
 */
import type { Area } from '../area.ts';
import { pdf } from '../drawing/pdf.ts';
import { span, spanLabel, today } from '../orm/dates.ts';
import type { Env } from '../orm/env.ts';
import { refuse } from '../orm/errors.ts';
import type { Domain, ModelPart, Rule } from '../orm/registry.ts';
import { ownRecords } from '../orm/rules.ts';
import { money, sum } from './trade/amounts.ts';
import { companyOf, isAccountant } from './trade/company.ts';
import { action, Doc, only, window } from './trade/doc.ts';

const FILE = 'base.file.report';
const ITEM = 'account.move.line';

interface Ledger {
  account: Doc;
  items: Doc[];
}

/** The accounts of the user's company, each with the items that the wizard asks for. */
function ledgers(wizard: Doc, from: string, to: string, more: Domain = []): Ledger[] {
  const { env } = wizard;
  // A blank date adds no bound, and both bounds include their own day. The terms in more are added
  // to these, so a caller can narrow the search but not widen it.
  const asked = [
    ...(from ? [['date', '>=', from]] : []),
    ...(to ? [['date', '<=', to]] : []),
    ...(wizard.is('target_move', 'posted') ? [['move_id.state', '=', 'posted']] : []),
    ...more,
  ];
  // One search fetches the items for the whole report, and the filter below deals them out by
  // account. Filtering keeps the date and id order, which generalLedger relies on when it sorts.
  const items = env.search(ITEM, asked, { order: 'date, id' }).map((id) => new Doc(env, ITEM, id));
  return env.search('account.account', [['company_id', '=', companyOf(env)]]).map((id) => ({
    account: new Doc(env, 'account.account', id),
    items: items.filter((item) => item.is('account_id', id)),
  }));
}

/**
 * The filter takes any truthy value. With not_zero an account needs a balance other than zero, so
 * one with 100 debit and 100 credit is dropped; with all it stays even without items; otherwise it
 * needs at least one item.
 */
function shownLedgers(wizard: Doc, more?: Domain): Ledger[] {
  return ledgers(wizard, wizard.text('date_from'), wizard.text('date_to'), more).filter(({ items }) =>
    wizard.is('display_account', 'not_zero')
      ? sum(items, 'balance')
      : wizard.is('display_account', 'all') || items.length,
  );
}

const COLUMNS = '\tDebe\tHaber\tSaldo';
/**
 * Each figure brings its own leading tab, so the result is appended straight to a label and lines
 * up with COLUMNS.
 */
const figures = (items: Doc[]) => ['debit', 'credit', 'balance'].map((side) => `\t${money(sum(items, side))}`).join('');
const itemsOf = (found: Ledger[]) => found.flatMap(({ items }) => items);

function trialBalance(wizard: Doc): string[] {
  const found = shownLedgers(wizard);
  return [
    `Cuenta${COLUMNS}`,
    ...found.map(({ account, items }) => account.text('display_name') + figures(items)),
    `Total${figures(itemsOf(found))}`,
  ];
}

function generalLedger(wizard: Doc): string[] {
  const journals = wizard.get<number[]>('journal_ids');
  // Sorting by date gives the items one shared key, and since toSorted is stable they keep the
  // date and id order of the search. Otherwise journal code and then partner name decide, and ties
  // stay in date order.
  const rank = (item: Doc) =>
    wizard.is('sortby', 'sort_date') ? '' : `${item.text('move_id.journal_id.code')} ${item.text('partner_id.name')}`;
  const about = (item: Doc) =>
    ['date', 'move_id.display_name', 'partner_id.name'].map((path) => item.text(path)).join('  ');
  // An empty journal selection adds no condition, so items of every journal count. The totals of
  // an account stand above its items.
  return [
    `Cuenta${COLUMNS}`,
    ...shownLedgers(wizard, journals.length ? [['move_id.journal_id', 'in', journals]] : []).flatMap(
      ({ account, items }) => [
        '',
        account.text('display_name') + figures(items),
        ...items.toSorted((a, b) => rank(a).localeCompare(rank(b))).map((item) => about(item) + figures([item])),
      ],
    ),
  ];
}

/** The sections of a report, each with the accounts whose codes begin as it says. */
function statement(wizard: Doc, from: string, to: string): string[] {
  // a balance sheet tells how things stand, whenever they came about
  const all = ledgers(wizard, wizard.is('type_balance', 'bg') ? '' : from, to).filter(({ items }) => items.length);
  // The same list decides the header and the cells of a row, so the debit and credit columns
  // appear in both or in neither.
  const sides = wizard.get('debit_credit') ? ['debit', 'credit'] : [];
  // The sign turns the balance alone: with sign -1 a balance of -500 is shown as 500, while debit
  // and credit stay as summed.
  const row = (name: string, items: Doc[], sign: number) =>
    [name, ...sides.map((side) => money(sum(items, side))), money(sign * sum(items, 'balance'))].join('\t');
  const sections = wizard.list('account_report_id').flatMap((report) => report.list('children_ids'));
  return [
    sides.length ? COLUMNS : '\tSaldo',
    ...sections.flatMap((section) => {
      // Codes are prefixes parted by single spaces: "11 12" takes in accounts 1101 and 1205. An
      // account that fits two sections counts in both.
      const codes = section.text('account_codes').split(' ');
      const found = all.filter(({ account }) => codes.some((code) => account.text('code').startsWith(code)));
      // Hiding the detail drops the account rows but not their amounts, because the section's own
      // row is summed from found.
      const listed = section.is('display_detail', 'no_detail') ? [] : found;
      return [
        row(section.text('name').toUpperCase(), itemsOf(found), section.get('sign')),
        ...listed.map(({ account, items }) => row(account.text('display_name'), items, section.get('sign'))),
        '',
      ];
    }),
  ];
}

function financialReport(wizard: Doc): string[] {
  const to = wizard.text('date_to') || today();
  const from = wizard.text('date_from');
  const lines = statement(wizard, from, to);
  if (!wizard.get('monthly_comparison')) return lines;
  // The first month starts at the given date, or at the start of the year of the end date. From
  // 2024-01-15 to 2024-03-10 the steps are 15 to 31 January, the whole of February, and 1 to 10
  // March.
  for (let start = from || span(to, 'year')[0]; start <= to; start = span(start, 'month')[1]) {
    // The end that span gives is the first day after the month, so one millisecond less falls on
    // its last day: 2024-02-01 becomes 2024-01-31. The last month is cut at the end date below.
    const last = new Date(Date.parse(span(start, 'month')[1]) - 1).toISOString().slice(0, 10);
    lines.push(spanLabel(start, 'month', 'es_ES'), ...statement(wizard, start, last < to ? last : to));
  }
  return lines;
}

const rule: Rule = (env, mode) => isAccountant(env) && ownRecords(env, mode);

/** A wizard whose button makes a file, and answers where it is. */
const reportWizard = (
  model: string,
  title: (wizard: Doc) => string,
  body: (wizard: Doc) => string[],
  fields: ModelPart['fields'],
): Record<string, ModelPart> => ({
  [model]: {
    rule,
    fields: { target_move: { default: 'posted' }, ...fields },
    methods: {
      check_report: action(model, (wizard) => {
        const { env } = wizard;
        const [from, to] = [wizard.text('date_from'), wizard.text('date_to')];
        // The dates are compared as text, which works because year, month and day stand in that
        // order. A blank date skips the check.
        if (from && to && from > to) throw refuse.user('La fecha inicial no puede ser posterior a la final.');
        const company = env.get<string>('res.company', companyOf(env), 'name');
        const period = `Desde ${from || 'el inicio'} hasta ${to || 'hoy'}`;
        const file = pdf([title(wizard), company, period, '', ...body(wizard)]).toString('base64');
        return window(FILE, { res_id: env.create(FILE, { file, filename: `${title(wizard)}.pdf` }) });
      }),
    },
  },
});

/**
 * This default is neither of the values that shownLedgers tests for, so it selects the accounts
 * that have items.
 */
const SHOWN = { display_account: { default: 'movement' } };
const ownJournals = (env: Env) => only(env.search('account.journal', [['company_id', '=', companyOf(env)]]));

export default {
  models: {
    ...reportWizard('account.report.general.ledger', () => 'Libro mayor', generalLedger, {
      ...SHOWN,
      sortby: { default: 'sort_date' },
      journal_ids: { default: ownJournals },
    }),
    ...reportWizard('account.balance.report', () => 'Balance de comprobación', trialBalance, SHOWN),
    ...reportWizard('accounting.report', (wizard) => wizard.text('account_report_id.name'), financialReport, {
      account_report_id: { required: true },
    }),
    'account.financial.report': {
      fields: {
        children_ids: { type: 'one2many', relation: 'account.financial.report', inverse: 'parent_id' },
        account_codes: { type: 'char' },
        sign: { type: 'integer', default: 1 },
        display_detail: { type: 'selection', selection: ['no_detail', 'detail_flat'], default: 'detail_flat' },
      },
    },
    [FILE]: { rule: ownRecords, fields: { display_name: { related: 'filename' } } },
  },
} satisfies Area;
