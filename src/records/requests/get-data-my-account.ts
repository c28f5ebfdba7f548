/*
 * Asks the server for the client's documents, requests and plans, and sends the steps of a
 * subscription. Some lists hand their parameters unchanged to `sendRequest`; the other calls go
 * through `post`, which builds a form from the keys that the route is listed with. `accountPage`
 * turns a list reply into rows, a total and the mark of the last page, so that lists need not know
 * the key of their kind.
 */
import { Injectable, inject } from '@angular/core';
import type { FieldList } from '../../server/controller-form';
import { OdooProvider } from '../../server/odoo-provider';
import type { Domain, Many2one } from '../../server/types';
import type { RowsPage } from '../../ui/list/paged-rows';
import { PagsTool } from '../../ui/record/pags-tool';

/** A page of the client's own records, under the key of its kind. */
export type AccountReply<Key extends string, Row> = Partial<Record<Key, Row[]>> & {
  /**
   * `accountPage` takes a reply without it for the last page.
   */
  pager?: { total: number; page_count: number };
  /** Set when the records are not of this moment. */
  syncdate?: string;
};

/** How many records of each kind the client has. */
export type AccountCounts = Partial<
  Record<`${'invoice' | 'lead' | 'offer' | 'opportunity' | 'order' | 'quotation' | 'network_order'}_count`, number>
>;

/**
 * For the routes that get their parameters as they are; unlike in a form, no value is dropped on
 * the way.
 */
export interface AccountListRequest {
  /** Set only while something is searched. */
  domain?: Domain;
  /** Counts from 1. */
  page: number;
  /** A field, a blank and "ASC" or "DESC". */
  sort?: string;
}

/** What the routes that take a form can be asked for. */
export interface AccountFormRequest {
  /**
   * The only part of a form that is sent as JSON.
   */
  fields: Readonly<Record<string, FieldList>>;
  /**
   * Sent as plain text: an empty list becomes a blank value, but its key is still sent.
   */
  domain?: Domain;
  sorting?: string;
  /**
   * A page of 0 is left out of the form.
   */
  page?: number;
}

export interface SaleRow {
  id: number;
  name: string;
  amount_total: number;
  /**
   * Odoo gives `false` for an empty field, so test it before formatting a date.
   */
  date_order: string | false;
}

export interface InvoiceRow {
  id: number;
  name: string | false;
  amount_total: number;
  date_invoice: string | false;
  partner_id: Many2one;
  stage_id: Many2one;
  /**
   * An object with named fields, whereas `partner_id` and `stage_id` are of type `Many2one`.
   */
  order_id: { id: number; name: string } | false;
}

export interface LeadRow {
  id: number;
  name: string;
  create_date: string;
  product_name: string | false;
  vendor_name: string | false;
}

export interface OpportunityRow extends LeadRow {
  planned_revenue: number;
}

/**
 * Time limits for a request. `post` takes the longer one unless the caller passes another.
 */
const SHORT = 30_000;
const LONG = 90_000;

/** The client's own documents, requests and plans. Nothing of it is stored on the phone: without the server it fails. */
@Injectable({ providedIn: 'root' })
export class GetDataMyAccount {
  private readonly odoo = inject(OdooProvider);

  getListMyAccount(): Promise<AccountCounts> {
    return this.odoo.sendRequest('/app/my/home', {}, SHORT);
  }

  getListMyQuotes(params: AccountListRequest): Promise<AccountReply<'quotations', SaleRow>> {
    return this.odoo.sendRequest('/app/my/quotes', params, SHORT);
  }

  getListMyOrders(params: AccountListRequest): Promise<AccountReply<'orders', SaleRow>> {
    return this.odoo.sendRequest('/app/my/orders', params, SHORT);
  }

  getListMyOffers(params: AccountListRequest): Promise<AccountReply<'offers', SaleRow>> {
    return this.odoo.sendRequest('/app/my/offers', params, SHORT);
  }

  getListMyInvoices(params: AccountListRequest): Promise<AccountReply<'invoices', InvoiceRow>> {
    return this.odoo.sendRequest('/app/my/invoices', params, SHORT);
  }

  getListMyLeads(params: AccountListRequest): Promise<AccountReply<'leads', LeadRow>> {
    return this.odoo.sendRequest('/app/my/leads', params, SHORT);
  }

  getListMyOpportunities(params: AccountListRequest): Promise<AccountReply<'opportunities', OpportunityRow>> {
    return this.odoo.sendRequest('/app/my/opportunities', params, SHORT);
  }

  /**
   * `Row` is the caller's claim about the fields it asks for; nothing here compares the two. The
   * rows come under `network_order`, in the singular.
   */
  getListMyNetworkOrders<Row>(params: AccountFormRequest): Promise<AccountReply<'network_order', Row>> {
    return this.post('/app/my/network/orders', ['fields', 'domain', 'sorting', 'page'], params);
  }

  getListMyProcedures<Row>(params: AccountFormRequest): Promise<AccountReply<'sale_orders', Row>> {
    return this.post('/app/my/procedures', ['fields', 'domain', 'sorting', 'page'], params);
  }

  /**
   * A blank `filter` is left out, so the route is then asked without one.
   */
  getListMyPlans<Row>(params: AccountFormRequest & { filter?: string }): Promise<AccountReply<'plans', Row>> {
    return this.post('/app/my/plans', ['filter', 'fields', 'domain', 'sorting', 'page'], params);
  }

  /**
   * Sends just the two keys listed: a domain, a sorting or a page in the parameters does not reach
   * the server.
   */
  getListPlans<Row>(params: AccountFormRequest & { subscription_type: string }): Promise<{ plans?: Row[] }> {
    return this.post('/app/subscription/plans', ['fields', 'subscription_type'], params, SHORT);
  }

  getListPlanSubscriptions<Row>(params: {
    plan: number;
  }): Promise<{ records?: Row[]; type_days?: [number, string][] }> {
    return this.post('/app/subscription/plan', ['plan'], params, SHORT);
  }

  setSubscriptionNext(params: { plan: number }): Promise<unknown> {
    return this.post('/app/subscription/next', ['plan'], params);
  }

  setSubscriptionData(params: { plan: number }): Promise<unknown> {
    return this.post('/app/subscription/data', ['plan'], params);
  }

  setSubscriptionConfirmation(params: { plan: number }): Promise<unknown> {
    return this.post('/app/subscription/confirmation', ['plan'], params);
  }

  setSubscriptionCancel(params: { plan: number }): Promise<unknown> {
    return this.post('/app/subscription/cancel', ['plan'], params);
  }

  setSubscriptionPaymentTransaction(params: { acquirer_id: number }): Promise<unknown> {
    return this.post('/subscription/payment/transaction', ['acquirer_id'], params);
  }

  setSubscriptionPaymentValidate(params: { so_id: number; tx_id: number }): Promise<unknown> {
    return this.post('/app/subscription/payment/validate', ['so_id', 'tx_id'], params);
  }

  /**
   * Of the parameters only `fields` is sent. The reply has no type here, so the caller must check
   * its shape.
   */
  getListQuotes(params: AccountFormRequest): Promise<unknown> {
    return this.post('/app/quote', ['fields'], params);
  }

  /** These routes want the fields as JSON and all else, lists too, as plain text. */
  private post<T>(route: string, keys: readonly string[], params: object, timeout = LONG): Promise<T> {
    // Lets the values be looked up by the names in `keys`, which the type `object` would not
    // allow.
    const given = params as Readonly<Record<string, unknown>>;
    // Walks the route's keys, so their order decides and a parameter not listed is ignored. Unset,
    // blank and zero values are dropped, while an empty list stays. With page 2, a blank sorting
    // and an empty domain, the form holds `fields`, `domain` and `page`.
    const form = keys
      .filter((key) => given[key])
      .map((key) => [key, key === 'fields' ? JSON.stringify(given[key]) : String(given[key])]);
    return this.odoo.sendRequestNormal(route, Object.fromEntries(form) as Record<string, string>, timeout);
  }
}

/** A reply as one page of a list. */
export function accountPage<Key extends string, Row>(
  reply: AccountReply<Key, Row>,
  key: Key,
  page: number,
): RowsPage<Row> {
  // Both may be missing. Without a pager the total is undefined and the page is the last; with a
  // `page_count` of 3, page 1 is not the last and page 3 is. A reply without the key gives no
  // rows.
  const { pager, syncdate } = reply;
  return {
    rows: reply[key] ?? [],
    total: pager?.total,
    last: !PagsTool.getPageOfPager(page, pager).hasMoreData,
    syncdate,
  };
}
