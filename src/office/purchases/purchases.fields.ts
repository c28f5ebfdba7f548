import type { Tax } from '../../records/taxes';
import type { Many2one } from '../../server/types';

type Text = string | false;

/** A request for quotation, or the purchase order that it becomes, as the server reads it. */
interface PurchaseOrder {
  id: number;
  amount_tax: number;
  amount_total: number;
  amount_untaxed: number;
  approvals_ids: number[];
  company_id: Many2one;
  date_order: Text;
  /** The earliest of its lines: the server computes it. */
  date_planned: Text;
  intercompany_reference: Text;
  invoice_count: number;
  message_ids: number[];
  name: string;
  order_line: number[];
  partner_id: Many2one;
  partner_ref: Text;
  req_notify_user_id: Many2one;
  requisition_id: Many2one;
  state: string;
}

export interface PurchaseLine {
  id: number;
  date_planned: Text;
  name: Text;
  price_subtotal: number;
  price_unit: number;
  product_id: Many2one;
  product_qty: number;
  taxes_id: Tax[];
}

/** An agreement with a vendor, or a call for tenders. */
interface PurchaseRequisition {
  id: number;
  account_analytic_id: Many2one;
  company_id: Many2one;
  date_end: Text;
  description: Text;
  display_name: string;
  intercompany_reference: Text;
  line_ids: number[];
  message_follower_ids: number[];
  message_ids: number[];
  message_needaction: boolean;
  name: Text;
  order_count: number;
  /** A day, as is `schedule_date`. */
  ordering_date: Text;
  origin: Text;
  picking_type_id: Many2one;
  schedule_date: Text;
  state: string;
  type_id: Many2one;
  user_id: Many2one;
  vendor_id: Many2one;
}

export interface AgreementLine {
  id: number;
  account_analytic_id: Many2one;
  price_unit: number;
  product_id: Many2one;
  product_qty: number;
  product_uom_id: Many2one;
  qty_ordered: number;
  schedule_date: Text;
}

export const quotationsListModel = [
  'intercompany_reference',
  'requisition_id',
  'req_notify_user_id',
  'approvals_ids',
  'name',
  'date_order',
  'partner_id',
  'amount_total',
  'amount_untaxed',
  'state',
] as const satisfies (keyof PurchaseOrder)[];

export const quotationsModel = [
  'message_ids',
  'intercompany_reference',
  'requisition_id',
  'req_notify_user_id',
  'approvals_ids',
  'name',
  'partner_id',
  'partner_ref',
  'date_order',
  'date_planned',
  'order_line',
  'amount_untaxed',
  'amount_tax',
  'amount_total',
  'state',
  'invoice_count',
] as const satisfies (keyof PurchaseOrder)[];

export const quotationsProductListModel = [
  'product_id',
  'name',
  'date_planned',
  'product_qty',
  'price_unit',
  'taxes_id',
  'price_subtotal',
] as const satisfies (keyof PurchaseLine)[];

export const PurchaseRequisitionModel = [
  'intercompany_reference',
  'message_needaction',
  'name',
  'user_id',
  'company_id',
  'ordering_date',
  'date_end',
  'origin',
  'state',
  'vendor_id',
] as const satisfies (keyof PurchaseRequisition)[];

export const PurchaseRequisitionViewModel = [
  'intercompany_reference',
  'origin',
  'message_follower_ids',
  'order_count',
  'date_end',
  'user_id',
  'picking_type_id',
  'type_id',
  'company_id',
  'message_ids',
  'state',
  'ordering_date',
  'account_analytic_id',
  'description',
  'vendor_id',
  'schedule_date',
  'name',
  'line_ids',
  'display_name',
] as const satisfies (keyof PurchaseRequisition)[];

export const PurchaseRequisitionIdsModel = [
  'product_id',
  'product_qty',
  'qty_ordered',
  'product_uom_id',
  'schedule_date',
  'account_analytic_id',
  'price_unit',
] as const satisfies (keyof AgreementLine)[];

export type PurchaseRow = Pick<PurchaseOrder, 'id' | (typeof quotationsListModel)[number]>;

/** What the screens of one order hold: the order with its lines. */
export type Purchase = PurchaseOrder & { ids?: { orderLines: PurchaseLine[] }; syncdate?: string };

export type AgreementRow = Pick<PurchaseRequisition, 'id' | (typeof PurchaseRequisitionModel)[number]>;

/** Its screen begins with the list's row, and reads the rest. */
export type Agreement = Omit<AgreementRow, 'message_needaction'> &
  Partial<PurchaseRequisition> & { ids?: { orderLines: AgreementLine[] }; syncdate?: string };
