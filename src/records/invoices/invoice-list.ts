import type { Domain, Values } from '../../server/types';
import { DateTool, dateFilters } from '../../ui/list/date-tool';

const ofType = (...types: string[]) => ['type', 'in', types] as const;

export const CUSTOMER_INVOICES: Domain = [ofType('out_invoice', 'out_refund')];
export const VENDOR_BILLS: Domain = [ofType('in_invoice', 'in_refund')];

/** The context of `action_view_invoice`, the button with which an order names its invoices. */
export const viewInvoiceContext = (model: string): Values => ({ params: { model, _push_me: false }, show_sale: true });

/** What a list of invoices can be narrowed by. `kind` goes before the conditions on states and on today. */
export function invoiceFilters(uid: number, kind: Domain = []) {
  const today = DateTool.getThisDayNoHour;
  const open = ['state', '=', 'open'] as const;
  const issued = ['state', 'in', ['open', 'paid']] as const;
  const filter = (name: string, domain: () => Domain) => ({ name, domain: (): Domain => [...kind, ...domain()] });
  return [
    filter('INVOICES_STATUS_DRAFT', () => [['state', 'in', ['draft', 'proforma']]]),
    filter('INVOICES_STATUS_OPEN', () => [open]),
    filter('INVOICES_STATUS_CANCEL', () => [['state', '=', 'cancel']]),
    filter('INVOICES_TITLE', () => ['&', issued, ofType('out_invoice', 'in_invoice')]),
    filter('ACCOUTING_REFUNDS', () => ['&', issued, ofType('out_refund', 'in_refund')]),
    filter('ACCOUTING_NOTPAID', () => [open]),
    filter('INVOICES_STATUS_PAID', () => [['state', '=', 'paid']]),
    filter('ACCOUTING_OVERDUE', () => ['&', ['date_due', '<', today()], open]),
    { name: 'MYACCOUNT_LIST_INVOICES', domain: [['user_id', '=', uid]] as Domain },
    filter('FILTER_TODAY', () => [['date_invoice', '=', today()]]),
    ...dateFilters('date_invoice', 'date'),
  ];
}

/** What groups of invoices are read with, beside the grouped field. */
// prettier-ignore
export const invoiceGroupFields = [
  'partner_id', 'date_invoice', 'number', 'move_id', 'tipo_factura', 'num_retention', 'company_id', 'user_id',
  'date_due', 'origin', 'amount_total_signed', 'residual_signed', 'state',
];

/** What invoices can be grouped by. Each list has its own words for two of them; `dayFields` are read with groups of days. */
export const invoiceGroupings = (labels: { type: string; state: string }, dayFields = invoiceGroupFields) => [
  { name: 'JOURNALENTRIES_PARTNER', parameter: 'commercial_partner_id' },
  { name: 'PROFILE_VIEW_LABEL_FISCALPOSITION', parameter: 'fiscal_position_id' },
  { name: 'INVOICES_PAYMENTTERMS', parameter: 'payment_term_id' },
  { name: labels.type, parameter: 'type' },
  { name: 'INVOICES_ORIGEN', parameter: 'origin' },
  { name: 'MENU_LABEL_COMPANY', parameter: 'company_id' },
  { name: 'INVOICES_VOUCHER', parameter: 'tipo_factura' },
  { name: 'INVOICES_SALESPERSON', parameter: 'user_id' },
  { name: labels.state, parameter: 'state' },
  { name: 'INVOICES_SALETEAM', parameter: 'team_id' },
  { name: 'INVOICES_DATEINVOICE', parameter: 'date_invoice', fields: dayFields },
  { name: 'JOURNALENTRIES_DUEDATE', parameter: 'date_due', fields: dayFields },
];
