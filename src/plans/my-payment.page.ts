import { Component, type OnInit, computed, inject, input, signal, viewChild } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { TranslatePipe } from '@ngx-translate/core';
import { Loadings } from '../navigation/loadings';
import { ThisPage } from '../navigation/this-page';
import { MissingEntry } from '../server/failures';
import { OdooProvider } from '../server/odoo-provider';
import { ListState } from '../ui/list/list-state';
import { PagedRows } from '../ui/list/paged-rows';
import { type FooterButton, FooterButtons } from '../ui/page/footer-buttons';
import { PageBar } from '../ui/page/page-bar';
import { type Step, StepBar } from '../ui/page/step-bar';
import { Address } from './address';
import { AddressForm } from './address-form';
import { OrderSummary, type Service } from './order-summary';
import { type PaymentMethod, PaymentMethods } from './payment-methods';
import { countryList } from './place';

const STEPS: readonly Step[] = [
  { label: 'SHOP_ADDRESS_BILLING', percent: '17%' },
  { label: 'SHOP_ADDRESS_SHIPMENT', percent: '50%' },
  { label: 'SHOP_SUMMARY_PAYMENT', percent: '83%' },
];

/** The checkout of a service. The server has no route that takes it: it ends without an order, and says so. */
@Component({
  selector: 'app-my-payment',
  imports: [
    AddressForm,
    FooterButtons,
    IonCheckbox,
    IonContent,
    IonFooter,
    IonHeader,
    ListState,
    OrderSummary,
    PageBar,
    PaymentMethods,
    StepBar,
    TranslatePipe,
  ],
  templateUrl: './my-payment.page.html',
  styles: `
    ion-checkbox {
      padding: 12px 16px;
    }
    ion-checkbox::part(label) {
      white-space: normal;
    }
  `,
})
export class MyPaymentPage implements OnInit {
  readonly data = input<Service>();

  private readonly loadings = inject(Loadings);
  private readonly odoo = inject(OdooProvider);
  private readonly page = inject(ThisPage);
  private readonly content = viewChild.required(IonContent);

  protected readonly steps = STEPS;
  protected readonly step = signal(1);
  protected readonly accepted = signal(false);
  /** Set from a refused step to the next accepted one. */
  protected readonly frm_error = signal(false);

  protected readonly countries = countryList();
  protected readonly billing = new Address(this.countries.rows);
  protected readonly shipping = new Address(this.countries.rows);
  protected readonly same_address = signal(true);
  protected readonly methods = new PagedRows(async () => ({ rows: await this.getPaymentAcquirer(), last: true }));
  protected readonly acquirer = signal(0);
  protected readonly openMessage = signal<number | null>(0);
  protected readonly promotions = signal(false);

  protected readonly buttons = computed<FooterButton[]>(() => [
    { text: 'MYPLANS_SUBSCRIPTION_BTN_BACK', disabled: this.step() === 1, handler: () => this.goTo(this.step() - 1) },
    { text: 'MYPLANS_SUBSCRIPTION_BTN_NEXT', handler: () => this.onClick_Next() },
  ]);

  ngOnInit(): void {
    if (!this.data()) return void this.page.close();
    void this.countries.restart();
    void this.methods.restart();
  }

  private onClick_Next(): void {
    const passes = [this.billing.complete(), this.same_address() || this.shipping.complete(), this.acquirer() > 0];
    this.frm_error.set(!passes[this.step() - 1]);
    if (this.frm_error()) void this.loadings.showError(new MissingEntry('SHOP_FORM_ERROR'));
    else if (this.step() < STEPS.length) this.goTo(this.step() + 1);
    else this.accepted.set(true);
  }

  private goTo(step: number): void {
    this.step.set(Math.max(1, step));
    this.accepted.set(false);
    void this.content().scrollToTop();
  }

  private getPaymentAcquirer(): Promise<PaymentMethod[]> {
    const { uid, lang } = this.odoo.getContext();
    return this.odoo.call<PaymentMethod[]>('payment.acquirer', 'search_read', [], {
      fields: ['id', 'image_small', 'name', 'fees_active', 'pre_msg'],
      domain: [['website_published', '=', true]],
      context: { uid, lang },
      limit: 0,
    });
  }
}
