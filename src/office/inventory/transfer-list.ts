/*
 * Builds the list that the pages of transfers share, so that receipts, deliveries and the rest
 * differ just in title, type or domain, source label and date format. The caller's options are
 * turned into a complete set for `OfficeList`: the base domain, searches, orders, filters, groups
 * and the look of a row. A tap goes to `onTransferSelected`, the same for every such list.
 */
import { type Domain, nameOf } from '../../server/types';
import { DateTool, dateFilters, inUtc } from '../../ui/list/date-tool';
import { person } from '../../ui/list/list-row';
import { dataUtcToLocalStandard } from '../../ui/pipes/date-pipes';
import { inventoryStatus } from '../../ui/pipes/selection-pipes';
import type { ListOptions } from '../blocks/list-options';
import { OfficeList } from '../blocks/office-list';
import { TRANSFER, onTransferSelected } from './get-data-inventory';
import { type Transfer, inventoryReceiptsListModel } from './inventory.fields';

/**
 * `domain` wins over `type` when both are given, though the filter for done transfers would still
 * use the type. With neither, transfers of all types are listed.
 */
interface TransferListOptions extends Pick<ListOptions<Transfer>, 'title'> {
  /** The one type of transfer that is listed. */
  readonly type?: number;
  /** In place of a type. */
  readonly domain?: () => Domain;
  /** The label of the source document. */
  readonly source: string;
  /**
   * Writes `min_date` at the end of a row; a replacement must take the same arguments as the
   * standard one, the translator first.
   */
  readonly date?: typeof dataUtcToLocalStandard;
}

/** Make one as a field of the page and show it with `<app-office-list [list]="list" />`. */
export function transferList(options: TransferListOptions): OfficeList<Transfer> {
  const { title, type, domain, source, date = dataUtcToLocalStandard } = options;
  // A type of 4 gives `[['picking_type_id', '=', 4]]`, and no type gives an empty domain that
  // narrows nothing. The same array is spread into the filter for done transfers, so there the
  // condition is sent twice without changing the result.
  const ofType: Domain = type ? [['picking_type_id', '=', type]] : [];
  // A `domain` function is passed on uncalled, so it can read inputs of the page that are not set
  // yet. The fallback by type is a plain array, fixed from the start.
  return new OfficeList<Transfer>({
    title,
    menu: true,
    model: TRANSFER,
    fields: inventoryReceiptsListModel,
    domain: domain ?? ofType,
    search: ['name', ['partner_id', 'child_of']],
    orders: [
      { name: 'LAWFIRMS_ORDERBY_LABEL_MORERECENT', orderby: 'min_date DESC' },
      { name: 'LAWFIRMS_ORDERBY_LABEL_LESSRECENT', orderby: 'min_date ASC' },
      { name: 'CRM_ORDERBY_LABEL_NAMEAZ', orderby: 'name ASC' },
      { name: 'CRM_ORDERBY_LABEL_NAMEZA', orderby: 'name DESC' },
      { name: 'INVENTORY_ORDERBY_LABEL_PARTNERAZ', orderby: 'partner_id ASC' },
      { name: 'INVENTORY_ORDERBY_LABEL_PARTNERZA', orderby: 'partner_id DESC' },
      { name: 'CRM_ORDERBY_LABEL_STATUSAZ', orderby: 'state ASC' },
      { name: 'CRM_ORDERBY_LABEL_STATUSZA', orderby: 'state DESC' },
    ],
    filters: [
      { name: 'INVENTORY_STATUS_DRAFT', domain: [['state', '=', 'draft']] },
      { name: 'INVENTORY_STATUS_READY', domain: [['state', 'in', ['assigned', 'partially_available']]] },
      { name: 'INVENTORY_STATUS_CONFIRMED', domain: [['state', 'in', ['confirmed', 'waiting']]] },
      { name: 'INVENTORY_STATUS_CONFIRMED2', domain: [['state', 'in', ['confirmed', 'waiting', 'assigned']]] },
      { name: 'INVENTORY_STATUS_DONE', domain: [...ofType, ['state', '=', 'done']] },
      {
        name: 'INVENTORY_STATUS_LATE',
        // since an earlier day: to a question that changes every second, the phone has no answer
        domain: () => [
          ['min_date', '<', inUtc(DateTool.getStartDay())],
          ['state', 'not in', ['done', 'cancel']],
        ],
      },
      { name: 'CRM_FILTER_BACKORDERS', domain: [['backorder_id', '<>', false]] },
      ...dateFilters('min_date', 'datetime'),
    ],
    groups: {
      kind: 'inventory',
      by: [
        { name: 'COMUN_STAGE', parameter: 'state' },
        { name: 'INVOICES_ORDER_DATE', parameter: 'date' },
        { name: 'INVOICES_EXPECTED_DATE', parameter: 'min_date' },
        { name: 'INVOICES_ORIGEN', parameter: 'origin' },
        { name: 'STOCK_MOVES_PICKINGTYPE', parameter: 'picking_type_id' },
        { name: 'STOCK_MOVES_GROUP', parameter: 'group_id' },
      ],
      fields: ['name', 'location_dest_id', 'partner_id', 'min_date', 'origin', 'backorder_id', 'state'],
    },
    // The destination is left out when it is empty, whereas the partner, the source document and
    // the state are handed on in any case.
    row: ({ name, partner_id, location_dest_id, origin, state, min_date }, translate) => ({
      title: name,
      lines: [
        person(partner_id),
        location_dest_id && { label: 'INVENTORY_RECEIPTS_LABEL_DESTINATION', value: nameOf(location_dest_id) },
        { label: source, value: origin },
        { label: 'SALE_VIEW_LABEL_STATE', value: inventoryStatus(translate, state) },
      ],
      note: date(translate, min_date),
    }),
    open: onTransferSelected,
    leadsTo: 'InventoryViewPage',
  });
}
