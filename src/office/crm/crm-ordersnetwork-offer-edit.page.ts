import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { TranslatePipe } from '@ngx-translate/core';
import { ThisPage } from '../../navigation/this-page';
import { OdooProvider } from '../../server/odoo-provider';
import type { Many2one, Values } from '../../server/types';
import { LocalConfigProvider, storageKeyFlag_QuotationDetailUpdate } from '../../storage/local-config';
import { ChoiceField } from '../../ui/form/choice-field';
import type { Option } from '../../ui/form/choice-window';
import { OneAtATime } from '../../navigation/one-at-a-time';
import { PageBar, saveButton } from '../../ui/page/page-bar';
import { SalesStatusPipe } from '../../ui/pipes/selection-pipes';

interface Offer {
  readonly id?: number;
  readonly name?: string | false;
  readonly state?: string;
  readonly partner_id?: Many2one | number;
}

const FOUND = 80;
const pairOf = ({ partner_id }: Offer): Option | false => (typeof partner_id === 'object' ? partner_id : false);
const customerOf = ({ partner_id = false }: Offer): number | false =>
  typeof partner_id === 'object' ? partner_id[0] : partner_id;

/** Gives an offer another customer, or makes a new one from values that are ready. */
@Component({
  selector: 'app-crm-ordersnetwork-offer-edit',
  imports: [ChoiceField, IonContent, IonHeader, PageBar, SalesStatusPipe, TranslatePipe],
  template: `
    <ion-header><app-page-bar title="QUOTATIONS_EDIT_TITLE" [buttons]="buttons" /></ion-header>
    <ion-content>
      @if (offer(); as offer) {
        <div class="head">
          <span class="state">{{ offer.state | salesStatus }}</span>
          <h1>{{ offer.name }}</h1>
        </div>
        <div class="form">
          <app-choice-field
            [(value)]="partner_id"
            [options]="customers"
            [known]="known()"
            [clearable]="false"
            [label]="'SALE_VIEW_LABEL_CUSTOMER' | translate"
          />
        </div>
      }
    </ion-content>
  `,
})
export class CrmOrdersnetworkOfferEditPage {
  readonly sale = input<Offer & { readonly id: number }>();
  /** The values of a new offer. */
  readonly dataauto = input<Offer & Values>();

  protected readonly offer = computed<Offer | undefined>(() => this.sale() ?? this.dataauto());
  protected readonly partner_id = linkedSignal<
    number | string | false | null | undefined | readonly (number | string)[]
  >(() => customerOf(this.offer() ?? {}));
  protected readonly known = computed(() => [pairOf(this.offer() ?? {})]);
  protected readonly buttons = [saveButton(() => this.onClick_Save())];

  private readonly config = inject(LocalConfigProvider);
  private readonly odoo = inject(OdooProvider);
  private readonly page = inject(ThisPage);
  private readonly saving = new OneAtATime();

  protected readonly customers = (name: string): Promise<Option[]> =>
    this.odoo.call('res.partner', 'name_search', [], {
      name,
      args: [['customer', '=', true]],
      operator: 'ilike',
      limit: FOUND,
    });

  private async onClick_Save(): Promise<void> {
    if (!this.offer()) return;
    const save = async () => {
      if (!(await this.send())) throw new Error('The server has not saved it');
      this.config.setFlag(storageKeyFlag_QuotationDetailUpdate, true);
    };
    await this.saving.run(save, { text: 'COMUN_LOADING_SAVE', done: () => this.page.close() });
  }

  private send(): Promise<number | boolean> {
    const [sale, partner_id] = [this.sale(), this.partner_id()];
    if (sale)
      return this.odoo.objectupdate('sale.order', sale.id, {
        id: sale.id,
        ...(partner_id !== customerOf(sale) && { partner_id }),
      });
    const customer = partner_id && { partner_id, partner_invoice_id: partner_id, partner_shipping_id: partner_id };
    return this.odoo.objectSave('sale.order', { ...this.dataauto(), ...customer });
  }
}
