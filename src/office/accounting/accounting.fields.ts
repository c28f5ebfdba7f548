import type { Many2one } from '../../server/types';

type Text = string | false;

/** Money from a customer or to a vendor, as the server reads it. */
export interface Payment {
  id: number;
  amount: number;
  amount_total: number;
  approvals_ids: number[];
  communication: Text;
  company_id: Many2one;
  currency_id: Many2one;
  journal_id: Many2one;
  message_ids: number[];
  name: Text;
  partner_id: Many2one;
  partner_type: Text;
  payment_date: Text;
  payment_method_id: Many2one;
  payment_transaction_id: Many2one;
  state: string;
}

export interface JournalEntry {
  id: number;
  amount: number;
  company_id: Many2one;
  currency_id: Many2one;
  date: Text;
  display_name: string;
  its_template: boolean;
  journal_id: Many2one;
  line_ids: number[];
  /** "/" until it is posted for the first time. */
  name: Text;
  narration: Text;
  no_comp: Text;
  other_info: Text;
  partner_id: Many2one;
  ref: Text;
  state: string;
  tipo_comprobante: Text;
}

export interface JournalItem {
  id: number;
  account_id: Many2one;
  amount_currency: number;
  analytic_account_id: Many2one;
  analytic_distribution_id: Many2one;
  company_currency_id: Many2one;
  credit: number;
  currency_id: Many2one;
  date_maturity: Text;
  debit: number;
  name: Text;
  partner_id: Many2one;
}

// prettier-ignore
export const PaymentListModel = [
  'message_ids', 'approvals_ids', 'communication', 'payment_date', 'name', 'journal_id', 'payment_method_id',
  'partner_id', 'amount', 'state', 'company_id', 'currency_id', 'partner_type', 'payment_transaction_id', 'amount_total',
] satisfies (keyof Payment)[];

// prettier-ignore
export const JournalEntriesModel = [
  'date', 'id', 'tipo_comprobante', 'no_comp', 'name', 'partner_id', 'ref', 'journal_id', 'amount', 'state', 'currency_id',
] satisfies (keyof JournalEntry)[];

// prettier-ignore
export const JournalEntriesViewModel = [
  'company_id', 'currency_id', 'narration', 'journal_id', 'state', 'ref', 'tipo_comprobante', 'other_info', 'date',
  'no_comp', 'name', 'amount', 'its_template', 'line_ids', 'display_name',
] satisfies (keyof JournalEntry)[];

// prettier-ignore
export const JournalEntriesIdsModel = [
  'account_id', 'partner_id', 'name', 'analytic_account_id', 'analytic_distribution_id', 'amount_currency',
  'company_currency_id', 'currency_id', 'debit', 'credit', 'date_maturity',
] satisfies (keyof JournalItem)[];

export type JournalEntryRow = Pick<JournalEntry, (typeof JournalEntriesModel)[number]>;

/** The row of the list at first, until the whole entry and its items are read. */
export type ShownEntry = Pick<JournalEntry, 'id' | 'state'> &
  Partial<JournalEntry> & { ids?: { orderLines?: JournalItem[] } };
