/*
 * Lists stock moves, either all of them or those matching the domain in `product`, with search,
 * orders, filters, groups and a total quantity. The options handed to `OfficeList` hold all the
 * behaviour, and the shared screen in the template displays it. A tap passes the row on to the
 * move's page, together with the ids for paging.
 */
import { Component, inject, input } from '@angular/core';
import { Pages } from '../../navigation/pages';
import { type Domain, nameOf } from '../../server/types';
import { DateTool, dateFilters, inUtc } from '../../ui/list/date-tool';
import { dataUtcToLocalStandard } from '../../ui/pipes/date-pipes';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { type Move, inventoryStockMovesDataModel } from './inventory.fields';

@Component({ selector: 'app-stock-moves', imports: [OfficeListScreen], template: '<app-office-list [list]="list" />' })
export class StockMovesPage {
  /** The moves of one product, in place of all. */
  readonly product = input<Domain>();

  private readonly pages = inject(Pages);

  protected readonly list: OfficeList<Move> = new OfficeList<Move>({
    title: 'STOCK_MOVES_TITLE',
    menu: true,
    model: 'stock.move',
    fields: inventoryStockMovesDataModel,
    // A function, because the input is not yet set when the list is built. Without a product the
    // domain is empty, which matches all moves.
    domain: () => this.product() ?? [],
    search: ['name', 'product_id'],
    orders: [
      { name: 'LAWFIRMS_ORDERBY_LABEL_MORERECENT', orderby: 'date DESC' },
      { name: 'LAWFIRMS_ORDERBY_LABEL_LESSRECENT', orderby: 'date ASC' },
      { name: 'CRM_ORDERBY_LABEL_STATUSAZ', orderby: 'state ASC' },
      { name: 'CRM_ORDERBY_LABEL_STATUSZA', orderby: 'state DESC' },
      { name: 'CRM_ORDERBY_LABEL_NAMEAZ', orderby: 'name ASC' },
      { name: 'CRM_ORDERBY_LABEL_NAMEZA', orderby: 'name DESC' },
    ],
    filters: [
      { name: 'FILTER_READY', domain: [['state', '=', 'assigned']] },
      { name: 'FILTER_TODO', domain: [['state', 'in', ['assigned', 'confirmed', 'waiting']]] },
      { name: 'FILTER_DONE', domain: [['state', '=', 'done']] },
      {
        name: 'FILTER_TODAY',
        // Worked out when it is called, so a page left open overnight does not keep yesterday's
        // bounds. The day is the user's own, from 00:00:00 to 23:59:59 local time, and each bound
        // is converted to UTC because the server stores its times that way.
        domain: () => [
          ['date', '<=', inUtc(DateTool.getEndDay())],
          ['date', '>=', inUtc(DateTool.getStartDay())],
        ],
      },
      ...dateFilters('date', 'datetime'),
    ],
    groups: {
      kind: 'inventory',
      hideEmpty: true,
      by: [
        { name: 'QUOTATIONS_RENEGOTIATE_LABEL_ORDENLINE_NAME', parameter: 'product_id' },
        { name: 'STOCK_MOVES_PICKING', parameter: 'picking_id' },
        { name: 'COMUN_STAGE', parameter: 'state' },
        { name: 'STOCK_MOVES_PLANED', parameter: 'date_expected' },
      ],
      fields: ['name', 'picking_id', 'origin', 'product_id', 'product_uom_qty', 'date_expected', 'state'],
    },
    // `&&` turns a line without a value into something falsy, which the list leaves out. That also
    // covers `location_id` being undefined, as `groups.fields` does not ask for it.
    row: ({ name, product_id, location_id, date }, translate) => ({
      title: name,
      lines: [
        product_id && { label: 'SALE_VIEW_LABEL_ORDENLINE_NAME', value: nameOf(product_id) },
        location_id && { label: 'INVENTORY_LOCATION', value: nameOf(location_id) },
      ],
      note: dataUtcToLocalStandard(translate, date),
    }),
    totals: [{ label: 'SALE_VIEW_LABEL_ORDENLINE_QTY', sum: 'product_uom_qty', money: false }],
    // Hands over the row already read, which lets the next page show something before its own,
    // fuller read; `product_uom_qty` and the other shared fields are in both.
    open: (data, itemsPages) => this.pages.push('StockMovesViewPage', { data, itemsPages }),
    leadsTo: 'StockMovesViewPage',
  });
}
