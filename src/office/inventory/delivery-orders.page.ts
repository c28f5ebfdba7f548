import { Component } from '@angular/core';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { DELIVERIES_TYPE } from './get-data-inventory';
import { transferList } from './transfer-list';

@Component({
  selector: 'app-delivery-orders',
  imports: [OfficeListScreen],
  template: '<app-office-list [list]="list" />',
})
export class DeliveryOrdersPage {
  protected readonly list = transferList({
    title: 'INVENTORY_DELIVERYORDERS_TITLE',
    type: DELIVERIES_TYPE,
    source: 'INVOICES_ORIGEN',
  });
}
