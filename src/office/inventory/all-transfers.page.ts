import { Component, computed, input } from '@angular/core';
import { dateUtcToLocal } from '../../ui/pipes/date-pipes';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { transferList } from './transfer-list';

@Component({
  selector: 'app-all-transfers',
  imports: [OfficeListScreen],
  template: '<app-office-list [list]="list" />',
})
export class AllTransfersPage {
  /** "internal" leaves only the transfers within the firm. */
  readonly transfer = input<string>();

  private readonly internal = computed(() => this.transfer() === 'internal');

  protected readonly list = transferList({
    title: () => (this.internal() ? 'INVENTORY_INTERNALTRANSFERS_TITLE' : 'INVENTORY_ALLTRANSFERS_TITLE'),
    domain: () => (this.internal() ? [['picking_type_code', '=', 'internal']] : []),
    source: 'INVOICES_ORIGEN',
    date: dateUtcToLocal,
  });
}
