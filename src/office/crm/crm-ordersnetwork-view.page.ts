import { Component, inject, input } from '@angular/core';
import { addIcons } from 'ionicons';
import { listOutline } from 'ionicons/icons';
import { BaseOnClickEvents } from '../../records/link-router';
import { RecordOpener } from '../../ui/record/record-opener';
import { type NetworkOrder, GetDataNetworkOrder } from '../../records/requests/get-data-network-order';
import { onQuotationSelected } from '../../records/sales/sales';
import { OdooProvider } from '../../server/odoo-provider';
import { idOf, nameOf } from '../../server/types';
import { ActionSheet } from '../../ui/page/action-sheet';
import { dataUtcToLocalStandard } from '../../ui/pipes/date-pipes';
import { networkOrderState } from '../../ui/pipes/selection-pipes';
import { noFalse } from '../../ui/pipes/value-pipes';
import { RecordView } from '../../ui/record/record-view';
import { RecordViewScreen } from '../../ui/record/record-view-screen';
import { matchedServiceRow, requestOfferRow } from '../../records/requests/request-rows';
import { stateTone } from '../../ui/record/state-tone';
import { getDataCRM } from './get-data-crm';

/** A request of the network, which the firm can answer with an offer. */
@Component({
  selector: 'app-crm-ordersnetwork-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class CrmOrdersnetworkViewPage {
  readonly data = input<NetworkOrder>();

  private readonly crm = inject(getDataCRM);
  private readonly links = inject(BaseOnClickEvents);
  private readonly odoo = inject(OdooProvider);
  private readonly opener = inject(RecordOpener);
  private readonly sheet = inject(ActionSheet);

  protected readonly record = new RecordView<NetworkOrder>({
    title: 'ORDERSNETWORK_VIEW_TITLE',
    buttons: ({ state }) => [
      {
        label: 'CONTACT_OFFER_BUTTON_OFFER',
        icon: 'list-outline',
        show: state !== 'won',
        tap: () => this.onClick_Action(),
      },
    ],
    data: this.data,
    reading: GetDataNetworkOrder.onNetworkOrderSelected,
    reread: 'shown again',
    head: ({ state, category_id, partner_id }, translate) => ({
      state: networkOrderState(translate, state),
      tone: stateTone(state),
      name: nameOf(category_id) || nameOf(partner_id),
    }),
    rows: ({ partner_id, category_id, description, date, country_id }, translate) => [
      {
        label: 'SALE_VIEW_LABEL_CUSTOMER',
        value: nameOf(partner_id),
        show: !!partner_id,
        tap: () => this.onClick_Custom(this.links.onClick_accioncommunity, idOf(partner_id)),
      },
      { label: 'ORDERSNETWORK_SERVICE', value: nameOf(category_id), show: !!category_id },
      { label: 'WALL_WHATDOYOUWANT_LABEL4_PH', html: description, show: !!description },
      { label: 'COMUN_DATE', value: dataUtcToLocalStandard(translate, date), show: !!date },
      { label: 'PROFILE_VIEW_LABEL_BCOUNTRY_PH', value: nameOf(country_id), show: !!country_id },
    ],
    sections: [
      {
        title: 'SERVICES_TITLE',
        of: 'matchProducts',
        rows: ({ ids }) =>
          (ids?.matchProducts ?? []).map((service) => ({
            ...matchedServiceRow(service),
            title: { label: 'PURCHASE_QUOTATIONS_VIEW_LABEL_ORDENLINE_DESCRIPTION', value: noFalse(service.name) },
            tap: () => this.onClick_Custom(this.links.onClick_accionservices, service.id),
          })),
      },
      {
        title: 'ORDERSNETWORK_VIEW_OFFERS',
        of: 'offers',
        rows: ({ ids }, translate) =>
          (ids?.offers ?? []).map((offer) => ({
            ...requestOfferRow(offer, translate),
            tap: () => this.opener.open(onQuotationSelected, offer.id, { alert: 'full' }),
          })),
      },
    ],
  });

  constructor() {
    addIcons({ listOutline });
  }

  /** An offer is real as soon as it is made: one tap is not enough for that. */
  private onClick_Action(): Promise<void> {
    return this.sheet.show('ORDERSNETWORK_VIEW_OFFERS_BUTTON_TITLE', [
      { text: 'CONTACT_OFFER_BUTTON_OFFER', handler: () => this.onClick_Offer() },
    ]);
  }

  private async onClick_Offer(): Promise<void> {
    let offer = 0;
    const make = async ({ id, partner_id }: NetworkOrder) => {
      const values = await this.crm.getCRMNetworkOrderOffer_default_get(id, idOf(partner_id));
      if (!Object.keys(values ?? {}).length) throw new Error('The server knows no offer to begin with');
      offer = await this.odoo.objectSave('sale.order', values);
      if (!offer) throw new Error('The server has not made the offer');
    };
    await this.record.act(make, { next: () => this.showQuotation(offer) });
  }

  /** Opens it where the firm sets its lines, its price and a comment. */
  private showQuotation(id: number): Promise<void> {
    const open: typeof onQuotationSelected.open = (pages, sale) =>
      pages.push('QuotationsViewPage', { sale, fromNetworkOrderOpenRenegociate: true });
    return this.opener.open({ ...onQuotationSelected, open }, id, { failure: 'ORDERSNETWORK_OFFER_MADE' });
  }

  private onClick_Custom(model: number, id?: number): void {
    void this.links.onClick_Component({ model, id });
  }
}
