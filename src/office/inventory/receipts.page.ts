/*
 * Lists the transfers of the single type `RECEIPTS_TYPE`, leaving the fields, filters, orders and
 * date format to `transferList`, which it gives a title and a source label.
 */
import { Component } from '@angular/core';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { RECEIPTS_TYPE } from './get-data-inventory';
import { transferList } from './transfer-list';

@Component({ selector: 'app-receipts', imports: [OfficeListScreen], template: '<app-office-list [list]="list" />' })
export class ReceiptsPage {
  protected readonly list = transferList({
    title: 'INVENTORY_RECEIPTS_TITLE',
    type: RECEIPTS_TYPE,
    source: 'INVENTORY_SOURCE_DOCUMENT',
  });
}
