/* eslint-disable @angular-eslint/use-pipe-transform-interface -- each is a typed function under a name */
import { Pipe } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import { translated } from './translated';

/**
 * Only a string can match a table of `selection`. A number, false, null or undefined goes to the
 * fallback, whatever the table holds.
 */
export type Code = string | number | false | null | undefined;
/**
 * From a code to its translation key, not to a text; the text is looked up when it is asked for.
 */
type Keys = Readonly<Record<string, string>>;

/**
 * These apply to one call, while the fallback given to `selection` holds for all calls of that
 * selection.
 */
interface Options {
  /** Shown for a value without a text. */
  otherwise?: string;
  /** A code that is to count as having no text. */
  without?: string;
}

/**
 * Fallback that hands back the value unchanged, be it an unlisted code, a number, false or null.
 */
const itself = (value: Code) => value;
/**
 * Replaces only false. Null, undefined, an empty string and an unlisted code come back as they
 * are.
 */
const dashes = (value: Code) => (value === false ? '--' : value);

/** The text of a code. It tells its table, too. */
export type Selection<Text> = ((translate: TranslateService, value: Code, options?: Options) => Text) & {
  /**
   * StatusTool reads this table to build its maps from code to text, so a code added to a
   * selection used there appears in its map too.
   */
  readonly keys: Keys;
};

/** Texts of a selection field by their keys. A value that is none of the codes, exactly, shows nothing or what `otherwise` says. */
export function selection(keys: Keys): Selection<string>;
/**
 * With a fallback of its own the result is a Code, so a caller has to cope with false, null or a
 * number as well as a string.
 */
export function selection(keys: Keys, otherwise: (value: Code) => Code): Selection<Code>;
/* @__NO_SIDE_EFFECTS__ */ // leaves what no page uses out of the bundle
export function selection(keys: Keys, otherwise: (value: Code) => Code = () => '') {
  // `Object.hasOwn` keeps inherited names such as "toString" from counting as codes. For
  // invoiceStatus, "paid" is translated from INVOICES_STATUS_PAID, while "Paid" gives "". With
  // `without: 'paid'`, "paid" takes the fallback path too. `??` lets an `otherwise` of "" win over
  // the selection's own fallback; only a missing one leaves the choice to it. The text is fetched
  // anew at each call, so a change of language needs no reset here.
  const text = (translate: TranslateService, value: Code, options: Options = {}) =>
    typeof value === 'string' && Object.hasOwn(keys, value) && value !== options.without
      ? (translate.instant(keys[value] ?? '') as string)
      : (options.otherwise ?? otherwise(value));
  // The table is attached to the function itself, so the same object can be called by a pipe and
  // read as a table.
  return Object.assign(text, { keys });
}

/**
 * Without a second argument the fallback is "", so false or any code but "f" and "m" shows
 * nothing.
 */
export const partnerSex = selection({
  f: 'PROFILE_VIEW_SELECT_SEX_F',
  m: 'PROFILE_VIEW_SELECT_SEX_M',
});

/**
 * Angular calls an impure pipe at each change detection. The memory inside `translated` keeps that
 * cheap, here and in the pipes below.
 */
@Pipe({ name: 'partnerSex', pure: false })
export class PartnerSexPipe {
  /**
   * `translated` calls `inject`, so it has to run while Angular creates the pipe, as a field
   * initializer does. Each instance thus remembers its own last arguments.
   */
  readonly transform = translated(partnerSex);
}

/**
 * Keys of an object are strings, so "2" finds its text, while the number 2 falls through to "".
 */
export const crmViewRating = selection({
  0: 'CRM_VIEW_LABEL_RATING_0',
  1: 'CRM_VIEW_LABEL_RATING_1',
  2: 'CRM_VIEW_LABEL_RATING_2',
  3: 'CRM_VIEW_LABEL_RATING_3',
});

@Pipe({ name: 'crmViewRating', pure: false })
export class CrmViewRatingPipe {
  /**
   * Arguments are compared by identity: an options object built anew for each call makes the text
   * be worked out again, even with equal contents.
   */
  readonly transform = translated(crmViewRating);
}

/**
 * StatusTool offers this table as well, so a change here also changes the map for grouped lists.
 */
export const inventoryStatus = selection({
  draft: 'INVENTORY_STATUS_DRAFT',
  cancel: 'INVENTORY_STATUS_CANCEL',
  waiting: 'INVENTORY_STATUS_WAITING',
  confirmed: 'INVENTORY_STATUS_CONFIRMED',
  partially_available: 'INVENTORY_STATUS_PARTIALLY_AVAILABLE',
  assigned: 'INVENTORY_STATUS_ASSIGNED',
  done: 'INVENTORY_STATUS_DONE',
});

@Pipe({ name: 'inventoryStatus', pure: false })
export class InventoryStatusPipe {
  readonly transform = translated(inventoryStatus);
}

/**
 * "proforma" and "proforma2" are separate codes with separate keys; a code is compared whole,
 * never by its beginning.
 */
export const invoiceStatus = selection({
  draft: 'INVOICES_STATUS_DRAFT',
  proforma: 'INVOICES_STATUS_PROFORMA',
  proforma2: 'INVOICES_STATUS_PROFORMA2',
  open: 'INVOICES_STATUS_OPEN',
  paid: 'INVOICES_STATUS_PAID',
  cancel: 'INVOICES_STATUS_CANCEL',
});

@Pipe({ name: 'invoiceStatus', pure: false })
export class InvoiceStatusPipe {
  readonly transform = translated(invoiceStatus);
}

/**
 * The space in "to approve" belongs to the code. "to_approve" would show nothing.
 */
export const purchasesQuotationsState = selection({
  draft: 'PURCHASE_QUOTATIONS_STATUS_DRAFT',
  sent: 'PURCHASE_QUOTATIONS_STATUS_SENT',
  'to approve': 'PURCHASE_QUOTATIONS_STATUS_TOAPPROVE',
  purchase: 'PURCHASE_QUOTATIONS_STATUS_PURCHASE',
  done: 'PURCHASE_QUOTATIONS_STATUS_DONE',
  cancel: 'PURCHASE_QUOTATIONS_STATUS_CANCEL',
});

@Pipe({ name: 'purchasesQuotationsState', pure: false })
export class PurchasesQuotationsStatePipe {
  readonly transform = translated(purchasesQuotationsState);
}

/**
 * "no" is a code with a text of its own; it differs from false, which shows nothing.
 */
export const salesInvoiceStatus = selection({
  upselling: 'SALE_VIEW_INVOICESTATUS_UPSELLING',
  invoiced: 'SALE_VIEW_INVOICESTATUS_INVOICED',
  'to invoice': 'SALE_VIEW_INVOICESTATUS_TO_INVOICE',
  no: 'SALE_VIEW_INVOICESTATUS_NO',
});

@Pipe({ name: 'salesInvoiceStatus', pure: false })
export class SalesInvoiceStatusPipe {
  readonly transform = translated(salesInvoiceStatus);
}

/**
 * An unlisted code is shown raw here. The map that StatusTool makes of this table has no such
 * fallback: looking up an unlisted code there gives undefined.
 */
export const salesStatus = selection(
  {
    draft: 'SALE_VIEW_STATUS_DRAFT',
    sent: 'SALE_VIEW_STATUS_SENT',
    sale: 'SALE_VIEW_STATUS_SALE',
    done: 'SALE_VIEW_STATUS_DONE',
    cancel: 'SALE_VIEW_STATUS_CANCEL',
    offer: 'SALE_VIEW_STATUS_OFFER',
    offer_confirm: 'SALE_VIEW_STATUS_OFFER_CONFIRM',
  },
  itself,
);

@Pipe({ name: 'salesStatus', pure: false })
export class SalesStatusPipe {
  readonly transform = translated(salesStatus);
}

/**
 * Some keys are borrowed from invoices and sales, so changing the wording of those translations
 * changes it here too.
 */
export const paymenttransactionsState = selection({
  draft: 'INVOICES_STATUS_DRAFT',
  pending: 'PAYMENTTRANSACTIONS_STATUS_PENDING',
  authorized: 'PAYMENTTRANSACTIONS_STATUS_AUTHORIZED',
  done: 'SALE_VIEW_STATUS_DONE',
  error: 'PAYMENTTRANSACTIONS_STATUS_ERROR',
  cancel: 'SALE_VIEW_STATUS_CANCEL',
});

@Pipe({ name: 'paymenttransactionsState', pure: false })
export class PaymenttransactionsStatePipe {
  readonly transform = translated(paymenttransactionsState);
}

export const paymenttransactionsProvider = selection({
  manual: 'PAYMENTTRANSACTIONS_VIEW_PROVIDER_MANUAL',
  transfer: 'PAYMENTTRANSACTIONS_VIEW_PROVIDER_TRANFER',
  payphone: 'PAYMENTTRANSACTIONS_VIEW_PROVIDER_PAYPHONE',
  placetopay: 'PAYMENTTRANSACTIONS_VIEW_PROVIDER_PLACETOPAY',
});

@Pipe({ name: 'paymenttransactionsProvider', pure: false })
export class PaymenttransactionsProviderPipe {
  readonly transform = translated(paymenttransactionsProvider);
}

/**
 * The key can't be computed from the code: "on_hold" belongs to ORDERSNETWORK_STATE_ONHOLD,
 * without the second underscore. The table has to spell out each pair.
 */
export const networkOrderState = selection({
  on_hold: 'ORDERSNETWORK_STATE_ONHOLD',
  negotiation: 'ORDERSNETWORK_STATE_NEGOTIATION',
  cancel: 'ORDERSNETWORK_STATE_CANCEL',
  won: 'ORDERSNETWORK_STATE_WON',
});

@Pipe({ name: 'networkOrderState', pure: false })
export class NetworkOrderStatePipe {
  readonly transform = translated(networkOrderState);
}

/**
 * The code here is "canceled"; "cancel", which many of the other tables use, would show nothing.
 * "wait_confirmation" and "wait_pay_confirmation" are two different states.
 */
export const planState = selection({
  preview: 'MYPLANS_STATE_PREVIEW',
  register_data: 'MYPLANS_STATE_REGISTER_DATA',
  wait_confirmation: 'MYPLANS_STATE_WAIT_CONFIRMATION',
  payment: 'MYPLANS_STATE_PAYMENT',
  wait_pay_confirmation: 'MYPLANS_STATE_WAIT_PAY_CONFIRMATION',
  active: 'MYPLANS_STATE_ACTIVE',
  expired: 'MYPLANS_STATE_EXPIRED',
  canceled: 'MYPLANS_STATE_CANCELED',
});

@Pipe({ name: 'planState', pure: false })
export class PlanStatePipe {
  readonly transform = translated(planState);
}

/**
 * The keys are translated without parameters, so the text names the unit only; a count has to be
 * shown beside it.
 */
export const planType = selection({
  days: 'COMUN_DATE_DAY',
  weeks: 'COMUN_DATE_WEEK',
  months: 'COMUN_DATE_MONTH',
  years: 'COMUN_DATE_YEAR',
});

@Pipe({ name: 'planType', pure: false })
export class PlanTypePipe {
  readonly transform = translated(planType);
}

/**
 * The code is "confirm", not the "confirmed" of inventoryStatus. StatusTool publishes this table
 * under the name eventStatus.
 */
export const eventState = selection({
  draft: 'EVENT_STATE_DRAFT',
  cancel: 'EVENT_STATE_CANCEL',
  confirm: 'EVENT_STATE_CONFIRM',
  done: 'EVENT_STATE_DONE',
});

@Pipe({ name: 'eventState', pure: false })
export class EventStatePipe {
  readonly transform = translated(eventState);
}

/**
 * StatusTool publishes this table as contractStatus.
 */
export const contractState = selection({
  draft: 'SALES_CONTRACT_STATE_DRAFT',
  cancel: 'SALES_CONTRACT_STATE_CANCEL',
  process: 'SALES_CONTRACT_STATE_PROCESS',
  done: 'SALES_CONTRACT_STATE_DONE',
});

@Pipe({ name: 'contractState', pure: false })
export class ContractStatePipe {
  readonly transform = translated(contractState);
}

export const pelquinProtuctType = selection({
  consu: 'PRODUCT_VIEW_TYPE_LABEL_CONSU',
  service: 'PRODUCT_VIEW_TYPE_LABEL_SERVICE',
  product: 'PRODUCT_VIEW_TYPE_LABEL_PRODUCT',
});

/**
 * Templates find the pipe by this string, so renaming the class alone changes nothing for them,
 * while changing the string breaks them.
 */
@Pipe({ name: 'pelquinProtuctType', pure: false })
export class PelquinProtuctTypePipe {
  readonly transform = translated(pelquinProtuctType);
}

/**
 * StatusTool reads this table too, but the raw display of unlisted codes applies only to calls of
 * the function.
 */
export const approvalStatus = selection(
  {
    draft: 'INVOICES_STATUS_DRAFT',
    waiting: 'APPROVAL_STATUS_WAITING',
    pending: 'PAYMENTTRANSACTIONS_STATUS_PENDING',
    cancel: 'APPROVAL_STATUS_CANCEL',
    done: 'APPROVAL_STATUS_DONE',
  },
  itself,
);

@Pipe({ name: 'approvalStatus', pure: false })
export class ApprovalStatusPipe {
  readonly transform = translated(approvalStatus);
}

/**
 * "sale.order" is one code, compared whole; the dot is no path into the table. Values outside this
 * mixed list appear as they came.
 */
export const syncList = selection(
  {
    create: 'COMUN_NEW',
    write: 'COMUN_UPDATE',
    'sale.order': 'CRM_DASHBOARD_LIST_QUOTATIONS',
    cancel: 'SALE_VIEW_STATUS_CANCEL',
    done: 'APPROVAL_STATUS_DONE',
    accountPaymentSave: 'PAYMENTS_EDIT_TITLE',
  },
  itself,
);

@Pipe({ name: 'syncList', pure: false })
export class SyncListPipe {
  readonly transform = translated(syncList);
}

/**
 * The key need not resemble the code: "in_progress" takes its text from
 * PURCHASE_REQUISITION_CONFIRMED.
 */
export const purchasesRequisitionState = selection({
  draft: 'PURCHASE_REQUISITION_DRAFT',
  in_progress: 'PURCHASE_REQUISITION_CONFIRMED',
  open: 'PURCHASE_REQUISITION_OPEN',
  done: 'PURCHASE_REQUISITION_DONE',
  cancel: 'SALE_VIEW_STATUS_CANCEL',
});

@Pipe({ name: 'purchasesRequisitionState', pure: false })
export class PurchasesRequisitionStatePipe {
  readonly transform = translated(purchasesRequisitionState);
}

/**
 * Shares several keys with inventoryStatus but has no "partially_available", which therefore shows
 * nothing here.
 */
export const stockMovesState = selection({
  draft: 'PURCHASE_REQUISITION_DRAFT',
  cancel: 'STOCK_MOVES_CANCEL',
  waiting: 'INVENTORY_STATUS_WAITING',
  confirmed: 'INVENTORY_STATUS_CONFIRMED',
  assigned: 'INVENTORY_STATUS_ASSIGNED',
  done: 'STOCK_MOVES_DONE',
});

@Pipe({ name: 'stockMovesState', pure: false })
export class StockMovesStatePipe {
  readonly transform = translated(stockMovesState);
}

/**
 * StatusTool publishes this table as paymentStatus.
 */
export const paymentState = selection({
  draft: 'ACCOUNTING_DRAFT',
  posted: 'ACCOUNTING_POSTED',
  sent: 'ACCOUNTING_SENT',
  reconciled: 'ACCOUNTING_RECONCILED',
});

@Pipe({ name: 'paymentState', pure: false })
export class PaymentStatePipe {
  readonly transform = translated(paymentState);
}

/**
 * "draft" and "posted" are also codes of paymentState, but with other keys, so the two selections
 * can't stand in for each other.
 */
export const journalEntriesState = selection({
  draft: 'FILTER_UNPOSTED',
  posted: 'FILTER_POSTED',
});

@Pipe({ name: 'journalEntriesState', pure: false })
export class JournalEntriesStatePipe {
  readonly transform = translated(journalEntriesState);
}

/**
 * Case and underscore count: "es_ES" is translated, while "es-ES" comes back unchanged.
 */
export const lang = selection(
  {
    es_ES: 'CONFIG_LABEL_ES',
    en_US: 'CONFIG_LABEL_EN',
    zh_CN: 'CONFIG_LABEL_CH',
  },
  itself,
);

@Pipe({ name: 'lang', pure: false })
export class LangPipe {
  readonly transform = translated(lang);
}

/**
 * The only code is the string "0"; any other limit is handed back as it is.
 */
const seats = selection({ 0: 'EVENT_DIALOG_TICKET_LABEL_UNLIMITED' }, itself);

/** An event without a limit of seats has the limit 0. */
export function eventUnlimited(translate: TranslateService, value: Code): Code {
  // The number 0 and false become "0" because `selection` matches strings only. So 0 gives the
  // text for unlimited, 25 stays 25 and null stays null.
  return seats(translate, value === 0 || value === false ? '0' : value);
}

@Pipe({ name: 'eventUnlimited', pure: false })
export class EventUnlimitedPipe {
  /**
   * `translated` takes any function that starts with the translate service; this one carries no
   * table and accepts no options.
   */
  readonly transform = translated(eventUnlimited);
}

/**
 * "draft" shares its key with tournamentState. "canceled" is a code there but not here, so it
 * would show nothing.
 */
export const matchState = selection({
  scheduled: 'MATCH_VIEW_STATE_SCHEDULED',
  running: 'MATCH_VIEW_STATE_RUNNING',
  finish: 'MATCH_VIEW_STATE_FINISH',
  suspended: 'MATCH_VIEW_STATE_SUSPENDED',
  draft: 'TOURNAMENT_STATE_DRAFT',
});

@Pipe({ name: 'matchState', pure: false })
export class MatchStatePipe {
  readonly transform = translated(matchState);
}

export const tournamentState = selection({
  draft: 'TOURNAMENT_STATE_DRAFT',
  running: 'TOURNAMENT_STATE_RUNNING',
  finish: 'TOURNAMENT_STATE_FINISH',
  canceled: 'TOURNAMENT_STATE_CANCELED',
});

@Pipe({ name: 'tournamentState', pure: false })
export class TournamentStatePipe {
  readonly transform = translated(tournamentState);
}

export const playerStatus = selection({
  active: 'PLAYER_STATUS_ACTIVE',
  inactive: 'PLAYER_STATUS_INACTIVE',
  sanctioned: 'PLAYER_STATUS_SANCTIONED',
});

@Pipe({ name: 'playerStatus', pure: false })
export class PlayerStatusPipe {
  readonly transform = translated(playerStatus);
}

/**
 * "active" and "inactive" have other keys than in playerStatus. "manager" exists only here,
 * "sanctioned" only there.
 */
export const teamPlayersStatus = selection({
  active: 'TEAM_PLAYER_STATUS_ACTIVE',
  inactive: 'TEAM_PLAYER_STATUS_INACTIVE',
  manager: 'TEAM_PLAYER_STATUS_MANAGER',
});

@Pipe({ name: 'teamPlayersStatus', pure: false })
export class TeamPlayersStatusPipe {
  readonly transform = translated(teamPlayersStatus);
}

/**
 * The lower-case endings of these keys matter, as translation keys are matched by case.
 */
export const agencyType = selection(
  {
    agent: 'MELVARO_AGENCIES_TYPE_agent',
    agency: 'MELVARO_AGENCIES_TYPE_agency',
  },
  itself,
);

@Pipe({ name: 'agencyType', pure: false })
export class AgencyTypePipe {
  readonly transform = translated(agencyType);
}

/**
 * False shows "--", but null stays null and an unlisted code stays raw. An `otherwise` in the
 * options comes before the dashes.
 */
export const zoning = selection(
  {
    urban: 'MELVARO_PLACES_LABEL_ZONEE_URBAN',
    rural: 'MELVARO_PLACES_LABEL_ZONEE_RURAL',
    beach: 'MELVARO_PLACES_LABEL_ZONEE_BEACH',
  },
  dashes,
);

@Pipe({ name: 'zoning', pure: false })
export class ZoningPipe {
  readonly transform = translated(zoning);
}

/**
 * Here too only false turns into "--".
 */
export const socialvalue = selection(
  {
    heritage: 'MELVARO_PLACES_LABEL_SOCIALVALUE_HERITAGE',
    historical: 'MELVARO_PLACES_LABEL_SOCIALVALUE_HISTORICAL',
    cultural: 'MELVARO_PLACES_LABEL_SOCIALVALUE_CULTURAL',
    religious: 'MELVARO_PLACES_LABEL_SOCIALVALUE_RELIGIOUS',
  },
  dashes,
);

@Pipe({ name: 'socialvalue', pure: false })
export class SocialvaluePipe {
  readonly transform = translated(socialvalue);
}

/**
 * The quotes are needed: an unquoted 2_5 is the number 25 in JavaScript and would make the key
 * "25". The key 1 is the string "1", so the number 1 comes back untranslated.
 */
export const agencieSize = selection(
  {
    1: 'MELVARO_AGENCIES_SIZE_1',
    '2_5': 'MELVARO_AGENCIES_SIZE_2_5',
    '6_20': 'MELVARO_AGENCIES_SIZE_6_20',
    '21_plus': 'MELVARO_AGENCIES_SIZE_21_plus',
  },
  itself,
);

@Pipe({ name: 'agencieSize', pure: false })
export class AgencieSizePipe {
  readonly transform = translated(agencieSize);
}

/**
 * A group type outside this table is shown by its raw code.
 */
export const travemiGroupType = selection(
  {
    company: 'CLUSTERS_GROUPSTATUS_COMPANY',
    club: 'CLUSTERS_GROUPSTATUS_CLUB',
    group: 'CLUSTERS_GROUPSTATUS_GROUP',
    district: 'CLUSTERS_GROUPSTATUS_DISTRICT',
  },
  itself,
);

@Pipe({ name: 'travemiGroupType', pure: false })
export class TravemiGroupTypePipe {
  readonly transform = translated(travemiGroupType);
}
