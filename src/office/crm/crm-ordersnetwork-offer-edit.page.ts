import { Component, computed, input } from '@angular/core';
import type { Many2one, Values } from '../../server/types';
import { storageKeyFlag_QuotationDetailUpdate } from '../../storage/local-config';
import { salesStatus } from '../../ui/pipes/selection-pipes';
import { stateTone } from '../../ui/record/state-tone';
import { OfficeEditor } from '../blocks/office-editor';
import { OfficeEditorScreen } from '../blocks/office-editor-screen';

interface Offer {
  readonly name?: string | false;
  readonly state?: string;
  readonly partner_id?: Many2one | number;
}

/** Gives an offer another customer, or makes a new one from values that are ready. */
@Component({
  selector: 'app-crm-ordersnetwork-offer-edit',
  imports: [OfficeEditorScreen],
  template: '<app-office-editor [editor]="editor" />',
})
export class CrmOrdersnetworkOfferEditPage {
  readonly sale = input<Offer & { readonly id: number }>();
  /** The values of a new offer. */
  readonly dataauto = input<Offer & Values>();

  private readonly offer = computed<Offer | undefined>(() => this.sale() ?? this.dataauto());

  protected readonly editor = new OfficeEditor<Offer>({
    title: 'QUOTATIONS_EDIT_TITLE',
    model: 'sale.order',
    data: this.sale,
    start: () => this.dataauto() ?? {},
    show: () => !!this.offer(),
    head: (translate) => {
      const { name = false, state } = this.offer() ?? {};
      return { name, state: `${salesStatus(translate, state) || ''}`, tone: stateTone(state) };
    },
    fields: [
      {
        name: 'partner_id',
        label: 'SALE_VIEW_LABEL_CUSTOMER',
        control: 'choice',
        clearable: false,
        hideEmpty: true,
        options: { model: 'res.partner', args: [['customer', '=', true]], limit: 0 },
      },
    ],
    // else the server would go on invoicing the former customer
    extra: ({ partner_id }) => (partner_id ? { partner_invoice_id: partner_id, partner_shipping_id: partner_id } : {}),
    flag: storageKeyFlag_QuotationDetailUpdate,
  });
}
