import { CurrencyPipe } from '@angular/common';
import { Component, type OnInit, computed, inject, input, signal } from '@angular/core';
import { FormField, form } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { Loadings } from '../navigation/loadings';
import { ThisPage } from '../navigation/this-page';
import { AppFailure } from '../server/failures';
import type { Many2one } from '../server/types';
import { LocalConfigProvider, storageKeyFlag_QuotationDetailUpdate } from '../storage/local-config';
import { NumberField } from '../ui/form/number-field';
import { ListState } from '../ui/list/list-state';
import { OneAtATime } from '../navigation/one-at-a-time';
import { BackButton } from '../ui/page/back-button';
import { GetDataOfferContact, type Offer, type OfferedService, type WholeOffer } from './get-data-offer-contact';

/** A sale order with its lines, as the client's views of offers hold it. */
interface OfferedOrder {
  readonly id?: number;
  readonly ids?: { readonly orderLines?: readonly { readonly product_id?: Many2one }[] };
}

/** Accepts an offer on a service, or proposes another price. */
@Component({
  selector: 'app-contact-offer',
  imports: [
    FormField,
    BackButton,
    CurrencyPipe,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTextarea,
    IonTitle,
    IonToolbar,
    ListState,
    NumberField,
    TranslatePipe,
  ],
  templateUrl: './contact-offer.page.html',
})
export class ContactOfferPage implements OnInit {
  readonly data = input<OfferedOrder>();
  readonly fromNetworkOrder = input(false);

  protected readonly state = signal<'loading' | 'failed' | 'rows'>('loading');
  protected readonly saleOrder = signal<Offer | undefined>(undefined);
  protected readonly renegotiate = signal(false);
  protected readonly showEdits = computed(() => !this.saleOrder() || this.renegotiate());
  private readonly answer = signal<{ price: number | null; comment: string }>({ price: null, comment: '' });
  protected readonly answerForm = form(this.answer);
  protected readonly sending = new OneAtATime();
  /** The server knows an offer by its service alone. With two open ones on it, this may not be the one that was opened. */
  protected readonly another = computed(() => {
    const [shown, opened] = [this.saleOrder()?.so, this.data()?.id];
    return typeof shown === 'number' && !!opened && shown !== opened;
  });
  /** What an acceptance covers besides the service that the offer is shown for. */
  protected readonly whole = computed(() => {
    const { order_line = [], amount_untaxed } = this.order() ?? {};
    return order_line.length > 1 && !this.another() ? { count: order_line.length, amount_untaxed } : undefined;
  });
  protected readonly canOffer = computed(
    () => !!this.service() && (this.answer().price ?? 0) > 0 && !this.sending.busy(),
  );
  private readonly order = signal<WholeOffer | undefined>(undefined);
  private readonly asking = new OneAtATime();
  private readonly service = signal<OfferedService | undefined>(undefined);

  private readonly config = inject(LocalConfigProvider);
  private readonly loadings = inject(Loadings);
  private readonly offers = inject(GetDataOfferContact);
  private readonly page = inject(ThisPage);

  ngOnInit(): void {
    void this.load();
  }

  /** What is offered at the moment decides what the client can do: without it there is nothing to do but to ask again. */
  protected async load(): Promise<void> {
    const [line] = (this.fromNetworkOrder() && this.data()?.ids?.orderLines) || [];
    this.state.set('loading');
    try {
      if (line?.product_id) await this.read(line.product_id[0]);
      this.state.set('rows');
    } catch (error) {
      this.state.set('failed');
      await this.loadings.showError(error);
    }
  }

  protected onClick_Offer(): void {
    const { price, comment } = this.answer();
    if (this.canOffer()) void this.send(comment, price);
  }

  protected onClick_Accept(): void {
    void this.send('Acepto la oferta', null);
  }

  protected onClick_Modify(): void {
    this.answer.update((answer) => ({ ...answer, price: this.saleOrder()?.product_subtotal ?? null }));
    this.renegotiate.set(true);
  }

  protected onClick_Back(): void {
    this.renegotiate.set(false);
  }

  private async read(product: number): Promise<void> {
    // Only a suggested price comes with it: an offer may be on a service that the marketplace does not show.
    const known = await this.offers.getService(product).catch(() => null);
    const service = known ?? { id: product, lst_price: false as const };
    const offer = await this.offers.getOfferSaleOrder(service.id);
    if (!offer) throw new Error(`Nothing is known of service ${product}`);
    this.service.set(service);
    this.answer.update((answer) => ({ ...answer, price: service.lst_price || null }));
    this.order.set(await this.wholeOf(offer));
    this.saleOrder.set(offer.so === false ? undefined : offer);
  }

  private async send(comment: string, amount: number | null): Promise<void> {
    const service = this.service();
    if (!service) return;
    const confirm = () => this.loadings.confirm('CONTACT_OFFER_ANOTHER_QUESTION');
    if (this.another() && !(await this.asking.run(confirm, { text: null, reads: true }))) return;
    const answer = async () => {
      if (this.saleOrder()) await this.checkUnchanged(service.id);
      return this.offers.setOffer(service.id, comment, amount);
    };
    await this.sending.run(answer, {
      done: () => {
        this.config.setFlag(storageKeyFlag_QuotationDetailUpdate, true);
        return this.page.close();
      },
    });
  }

  /** A server may say no more than that there is an offer: then it is the one that was opened. */
  private async wholeOf({ so }: Offer): Promise<WholeOffer | undefined> {
    const id = typeof so === 'number' ? so : so && this.data()?.id;
    return id ? this.offers.getWhole(id) : undefined;
  }

  /** The answer goes to whatever is offered by now: that has to be what stands here. */
  private async checkUnchanged(service: number): Promise<void> {
    const shown = this.order();
    const now = await this.offers.getOfferSaleOrder(service);
    const order = now ? await this.wholeOf(now) : undefined;
    if (order && order.id === shown?.id && order.amount_total === shown.amount_total) return;
    this.saleOrder.set(now?.so ? now : undefined);
    this.order.set(order);
    throw new AppFailure('CONTACT_OFFER_CHANGED');
  }
}
