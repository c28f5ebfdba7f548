import { Component, inject } from '@angular/core';
import {
  networkOrderListModel,
  type NetworkOrderRow,
  GetDataNetworkOrder,
} from '../../records/requests/get-data-network-order';
import { nameOf } from '../../server/types';
import { dataUtcToLocalStandard } from '../../ui/pipes/date-pipes';
import { networkOrderState } from '../../ui/pipes/selection-pipes';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { OfficeUser } from '../blocks/office-user';

/** Requests that the user's firm can answer or has won. */
@Component({
  selector: 'app-crm-ordersnetwork',
  imports: [OfficeListScreen],
  template: '<app-office-list [list]="list" />',
})
export class CrmOrdersnetworkPage {
  private readonly user = inject(OfficeUser);

  protected readonly list = new OfficeList<NetworkOrderRow>({
    title: 'ORDERSNETWORK_TITLE',
    model: 'network.order',
    fields: networkOrderListModel,
    domain: () => [
      ...['|' as const, '&' as const, ['winner_id', '=', false] as const],
      ['match_product_ids.lawyer_service_ids.user_ids.id', 'in', [this.user.uid]],
      ['winner_id.user_ids.id', '=', this.user.uid],
    ],
    search: ['partner_id'],
    searchFirst: true,
    orders: [
      { name: 'CRM_ORDERBY_LABEL_CLIENTAZ', orderby: 'partner_id ASC' },
      { name: 'CRM_ORDERBY_LABEL_CLIENTZA', orderby: 'partner_id DESC' },
      { name: 'ORDERSNETWORK_ORDERBY_LABEL_SERVICEAZ', orderby: 'category_id ASC' },
      { name: 'ORDERSNETWORK_ORDERBY_LABEL_SERVICEZA', orderby: 'category_id DESC' },
      { name: 'ORDERSNETWORK_ORDERBY_LABEL_COUNTRYAZ', orderby: 'country_id ASC' },
      { name: 'ORDERSNETWORK_ORDERBY_LABEL_COUNTRYZA', orderby: 'country_id DESC' },
      { name: 'LAWFIRMS_ORDERBY_LABEL_MORERECENT', orderby: 'date DESC' },
      { name: 'LAWFIRMS_ORDERBY_LABEL_LESSRECENT', orderby: 'date ASC' },
      { name: 'CRM_ORDERBY_LABEL_STATUSAZ', orderby: 'state ASC' },
      { name: 'CRM_ORDERBY_LABEL_STATUSZA', orderby: 'state DESC' },
    ],
    row: ({ partner_id, category_id, country_id, state, date }, translate) => ({
      title: nameOf(partner_id),
      lines: [
        !!category_id && { label: 'ORDERSNETWORK_SERVICE', value: nameOf(category_id) },
        !!country_id && { label: 'PROFILE_VIEW_LABEL_ADDRESS_PH5', value: nameOf(country_id) },
        !!state && { label: 'SALE_VIEW_LABEL_STATE', value: networkOrderState(translate, state) },
      ],
      note: dataUtcToLocalStandard(translate, date),
    }),
    open: GetDataNetworkOrder.onNetworkOrderSelected,
    leadsTo: 'CrmOrdersnetworkViewPage',
    steps: false,
  });
}
