import { Component, inject, input } from '@angular/core';
import { addIcons } from 'ionicons';
import { documentsOutline } from 'ionicons/icons';
import { BaseOnClickEvents } from '../records/link-router';
import { Pages } from '../navigation/pages';
import { RecordOpener } from '../ui/record/record-opener';
import type { RequestOffer } from '../records/requests/get-data-network-order';
import { shownSaleReading } from '../records/sales/sales';
import type { Sale } from '../records/sales/sales.fields';
import { GetDataServices } from '../records/providers/get-data-services';
import { idOf, nameOf } from '../server/types';
import { LocalConfigProvider } from '../storage/local-config';
import { dateUtcToLocalMultiFormat } from '../ui/pipes/date-pipes';
import { networkOrderState } from '../ui/pipes/selection-pipes';
import { RecordView } from '../ui/record/record-view';
import { RecordViewScreen } from '../ui/record/record-view-screen';
import { matchedServiceRow, requestOfferRow } from '../records/requests/request-rows';
import { stateTone } from '../ui/record/state-tone';
import { GetDataMyAccount } from '../records/requests/get-data-my-account';
import { type NetworkOrder, readRequests } from './network-order';

const DAY = 'DD MMMM YYYY';

/** One of the client's requests, with the offers to compare. */
@Component({
  selector: 'app-my-network-orders-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class MyNetworkOrdersViewPage {
  readonly data = input<NetworkOrder>();

  private readonly account = inject(GetDataMyAccount);
  private readonly config = inject(LocalConfigProvider);
  private readonly links = inject(BaseOnClickEvents);
  private readonly opener = inject(RecordOpener);
  private readonly pages = inject(Pages);

  protected readonly record = new RecordView<NetworkOrder>({
    title: 'ORDERSNETWORK_VIEW_TITLE',
    buttons: () => [
      {
        label: 'MY_PROCEDURES',
        icon: 'documents-outline',
        harmless: true,
        tap: () => this.pages.push('MyProceduresPage'),
      },
    ],
    data: this.data,
    reading: { read: (_, id) => this.readAgain(id) },
    reread: 'shown again',
    silent: true,
    head: ({ code, state, urgent }, translate) => {
      const text = (key: string) => translate.instant(key) as string;
      return {
        state: networkOrderState(translate, state),
        tone: stateTone(state),
        alert: urgent && text('REQUEST_URGENT'),
        name: `${text('REQUEST_ORDER_TEXT')} ${code || ''}`.trim(),
      };
    },
    rows: (order, translate) => {
      const text = (key: string) => translate.instant(key) as string;
      const { specialization_ids: fields = [], conclusion_date, winner_id } = order;
      const [field] = fields;
      const category =
        nameOf(order.category_id) ||
        (field
          ? (field.parent_id?.[0] ?? field).display_name
          : order.specialization_ids && text('REQUEST_NO_CATEGORY'));
      return [
        { label: 'WALL_WHATDOYOUWANT_LABEL4_PH', html: order.description, show: !!order.description },
        {
          label: 'PRODUCT_VIEW_LABEL_CATEGORY',
          value: order.urgent ? text('REQUEST_URGENT') : category,
        },
        {
          label: 'LAWFIRMS_VIEW_SPECIALIZATIONS',
          tags: fields.map(({ display_name }) => display_name),
          value: text('REQUEST_NO_SPECIALIZATION'),
        },
        {
          label: 'LAWYERS_VIEW_TITLE',
          value: nameOf(winner_id),
          show: !!nameOf(winner_id),
          tap: () => this.onClick_Custom(this.links.onClick_accionlawyers, idOf(winner_id)),
        },
        {
          label: 'REQUEST_DATE',
          value: dateUtcToLocalMultiFormat(translate, order.create_date, DAY),
          show: !!order.create_date,
        },
        {
          label: 'REQUEST_DATE_CONCLUSION',
          value: conclusion_date
            ? dateUtcToLocalMultiFormat(translate, conclusion_date, DAY)
            : text('MY_PROCEDURES_NO_EXPIRE'),
        },
        { label: 'PROFILE_VIEW_LABEL_ADDRESS_PH5', value: nameOf(order.country_id) || text('REQUEST_NO_COUNTRY') },
      ];
    },
    sections: [
      {
        title: 'SERVICES_TITLE',
        rows: ({ match_product_ids = [] }) =>
          match_product_ids.map((service) => ({
            ...matchedServiceRow(service),
            picture: { src: GetDataServices.getServicesImg(this.config, service.id) },
            tap: () => this.onClick_Custom(this.links.onClick_accionservices, service.id),
          })),
      },
      {
        title: 'ORDERSNETWORK_VIEW_OFFERS',
        empty: 'REQUEST_NOOFFER_TEXT',
        rows: ({ offer_ids = [] }, translate) =>
          offer_ids.map((offer) => ({
            ...requestOfferRow(offer, translate),
            tap: () => this.onclick_SelectOffer(offer),
          })),
      },
    ],
  });

  constructor() {
    addIcons({ documentsOutline });
  }

  /** Only the list tells what a client may know of a request, and it cannot be asked for a single one. */
  private async readAgain(id: number): Promise<NetworkOrder | undefined> {
    for (let page = 1; ; page++) {
      const { rows, last } = await readRequests(this.account, page);
      const found = rows.find((order) => order.id === id);
      if (found || last) return found;
    }
  }

  private onclick_SelectOffer({ id }: RequestOffer): void {
    const read = (sale: Sale): void => this.update(sale);
    void this.opener.open(
      { ...shownSaleReading, open: (pages, sale) => pages.push('MyNetworkOrdersOfferViewPage', { sale, read }) },
      id,
    );
  }

  private onClick_Custom(model: number, id?: number): void {
    void this.links.onClick_Component({ model, id });
  }

  /** What was agreed on an offer shows here at once, too. */
  private update({ id, amount_total, state }: Sale): void {
    const offers = (shown: readonly RequestOffer[] = []) =>
      shown.map((offer) => (offer.id === id ? { ...offer, amount_total, state } : offer));
    this.record.data.update((order) => order && { ...order, offer_ids: offers(order.offer_ids) });
  }
}
