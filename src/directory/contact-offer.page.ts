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
import { isOpenOffer, isSameOffer, offerNow } from '../records/sales/offer-now';
import type { Sale } from '../records/sales/sales.fields';
import { AppFailure, ChangedMeanwhile } from '../server/failures';
import { OdooProvider } from '../server/odoo-provider';
import { idOf } from '../server/types';
import { LocalConfigProvider, storageKeyFlag_QuotationDetailUpdate } from '../storage/local-config';
import { NumberField } from '../ui/form/number-field';
import { ListState } from '../ui/list/list-state';
import { OneAtATime } from '../navigation/one-at-a-time';
import { BackButton } from '../ui/page/back-button';
import { GetDataOfferContact, type Offer, type OfferedService } from './get-data-offer-contact';

/** The offer that was answered is none any more. */
class OfferEnded extends AppFailure {}

/** What stands here of an offer on a service. */
const shownOf = (offer: Offer | undefined): string => {
  const { so, state, product_quantity, product_subtotal, currency, note, author_last_note } = offer ?? {};
  return JSON.stringify([so, state, product_quantity, product_subtotal, currency, note, author_last_note]);
};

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
  readonly data = input<Sale>();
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
    const { ids, amount_untaxed } = this.order() ?? {};
    const count = ids?.orderLines.length ?? 0;
    return count > 1 && !this.another() ? { count, amount_untaxed } : undefined;
  });
  protected readonly canOffer = computed(
    () => !!this.service() && (this.answer().price ?? 0) > 0 && !this.sending.busy(),
  );
  /** The order that was opened, as the server had it when the form was last filled. */
  private readonly order = signal<Sale | undefined>(undefined);
  private readonly asking = new OneAtATime();
  private readonly service = signal<OfferedService | undefined>(undefined);

  private readonly config = inject(LocalConfigProvider);
  private readonly loadings = inject(Loadings);
  private readonly odoo = inject(OdooProvider);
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
      if (!(error instanceof OfferEnded)) this.state.set('failed');
      await this.tell(error);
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
    const { offer, order } = await this.current(service.id);
    this.service.set(service);
    this.answer.update((answer) => ({ ...answer, price: service.lst_price || null }));
    this.order.set(order);
    this.saleOrder.set(offer);
  }

  /** What the server has now. An offer that the client has seen must not end in an invitation to make one. */
  private async current(service: number): Promise<{ offer?: Offer; order?: Sale }> {
    const reads = [this.offers.getOfferSaleOrder(service), offerNow(this.odoo, this.data()!.id)] as const;
    const [offer, order] = await Promise.all(reads);
    if (!offer) throw new Error(`Nothing is known of service ${service}`);
    if (offer.so !== false) return { offer, order };
    const lines = order && isOpenOffer(order) ? order.ids!.orderLines : [];
    const isOffered = lines.some(({ product_id }) => idOf(product_id) === service);
    if (this.saleOrder() || !isOffered) throw new OfferEnded(endOf(order));
    return { order };
  }

  private async send(comment: string, amount: number | null): Promise<void> {
    const service = this.service();
    if (!service) return;
    const confirm = () => this.loadings.confirm('CONTACT_OFFER_ANOTHER_QUESTION');
    if (this.another() && !(await this.asking.run(confirm, { text: null, reads: true }))) return;
    const answer = async () => {
      await this.checkUnchanged(service.id);
      return this.offers.setOffer(service.id, comment, amount);
    };
    await this.sending.run(answer, { onShown: true, failed: (error) => this.tell(error), done: () => this.leave() });
  }

  /** The answer goes to whatever is offered by now: that has to be what stands here. */
  private async checkUnchanged(service: number): Promise<void> {
    const { offer, order } = await this.current(service);
    const isSame = this.another() || isSameOffer(this.order(), order);
    if (isSame && shownOf(offer) === shownOf(this.saleOrder())) return;
    this.renegotiate.set(this.showEdits()); // what was typed stays in view
    this.saleOrder.set(offer);
    this.order.set(order);
    throw new ChangedMeanwhile('CONTACT_OFFER_CHANGED');
  }

  private async tell(error: unknown): Promise<void> {
    if (!(error instanceof OfferEnded)) return this.loadings.showError(error);
    const { closed } = await this.loadings.alert(error.message, 'CONTACT_OFFER_TITLE');
    await closed;
    await this.leave();
  }

  private leave(): Promise<boolean> {
    this.config.setFlag(storageKeyFlag_QuotationDetailUpdate, true);
    return this.page.close();
  }
}

/** The firm may also have made an order of it, or offer another service now. */
function endOf(order: Sale | undefined): string {
  if (order && isOpenOffer(order)) return 'CONTACT_OFFER_CHANGED';
  return order && order.state !== 'cancel' ? 'CONTACT_OFFER_CLOSED' : 'CONTACT_OFFER_WITHDRAWN';
}
