import { Component, computed, inject, input } from '@angular/core';
import { AS_ADMIN } from '../../records/reads';
import { paymentRow } from '../../records/sales/sale-view';
import type { Sale } from '../../records/sales/sales.fields';
import { totals } from '../../records/totals';
import { OdooProvider } from '../../server/odoo-provider';
import type { Values } from '../../server/types';
import { storageKeyFlag_QuotationDetailUpdate } from '../../storage/local-config';
import { InfoRows } from '../../ui/record/info-rows';
import { LineEditor, type LineProduct } from '../blocks/line-editor';
import { LineEditorScreen } from '../blocks/line-editor-screen';
import { OfficeEditor } from '../blocks/office-editor';
import { OfficeEditorScreen } from '../blocks/office-editor-screen';
import { Workflow, about } from '../blocks/workflow';
import { NEW_SALE_LINE, SALE_LINES } from './sale-lines';
import { SALE_ORDER } from './sale-record';

interface Product extends LineProduct {
  readonly lst_price: number;
}

/** Reworks the lines of an offer, and sends them to the client with a comment. */
@Component({
  selector: 'app-quotations-renegotiate',
  imports: [InfoRows, LineEditorScreen, OfficeEditorScreen],
  template: `
    <app-office-editor [editor]="editor">
      <app-line-editor above [lines]="lines" />
      <app-info-rows [rows]="facts()" />
    </app-office-editor>
  `,
})
export class QuotationsRenegotiatePage {
  readonly data = input<Sale>();
  /** The offer has just been made for a request: the server is asked to send no notification. */
  readonly fromNetworkOrder = input(false);

  private readonly odoo = inject(OdooProvider);
  private readonly workflow = inject(Workflow);

  protected readonly lines = new LineEditor<Product>({
    ...SALE_LINES,
    title: 'SALE_VIEW_LABEL_ORDENLINE',
    name: 'line_ids',
    order: this.data,
    commands: 'whole',
    start: () => ({
      ...NEW_SALE_LINE,
      order_id: this.data()?.id,
      sequence: 14,
      state: 'draft',
      invoice_status: 'no',
      procurement_ids: [],
      qty_delivered: 0,
      qty_delivered_updateable: true,
    }),
    product: {
      options: { read: () => this.products(), ready: () => !!this.data() },
      fill: ({ name, lst_price }, line) => (line.name ? {} : { name, price_unit: lst_price }),
    },
    plus: 'replaces',
  });

  protected readonly editor = new OfficeEditor({
    title: 'QUOTATIONS_RENEGOTIATE_TITLE',
    show: () => !!this.data(),
    head: (translate) => ({
      name: `${translate.instant('QUOTATIONS_RENEGOTIATE_LABEL_OFFER') as string}: ${this.data()?.name}`,
    }),
    fields: [
      {
        name: 'comment',
        label: 'QUOTATIONS_RENEGOTIATE_COMMENT',
        placeholder: 'QUOTATIONS_RENEGOTIATE_COMMENT_PH',
        control: 'notes',
        rows: 5,
        required: true,
      },
    ],
    lines: this.lines,
    buttons: { cancel: 'CONTACT_OFFER_BUTTON_BACK', ok: 'CONTACT_OFFER_BUTTON_RENEGOTIATE' },
    send: (values) => this.renegotiate(this.data()!, values),
    flag: storageKeyFlag_QuotationDetailUpdate,
    alert: 'short',
  });

  protected readonly facts = computed(() => {
    const offer = this.data();
    return offer ? [...(this.lines.changed() ? [] : totals(offer)), paymentRow(offer)] : [];
  });

  private async products(): Promise<Product[]> {
    const fields = ['name', 'lst_price', 'uom_id'];
    return (await this.odoo.searchRead<Product>('product.product', [], fields, null, AS_ADMIN)).records;
  }

  private renegotiate({ id, order_line }: Sale, values: Values): Promise<unknown> {
    const context = {
      ...about(SALE_ORDER, id),
      default_line_ids: order_line,
      default_offer_id: id,
      hide_sale: true,
      ...(this.fromNetworkOrder() && { no_send_social_notify: true }),
    };
    const model = 'social.crm.renegotiate.wizard';
    return this.workflow.run({ model, values, createContext: context, button: 'renegotiate', context });
  }
}
