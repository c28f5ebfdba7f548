import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { AS_ADMIN } from '../../records/reads';
import { paymentRow } from '../../records/sales/sale-view';
import { saleReading } from '../../records/sales/sales';
import type { Sale } from '../../records/sales/sales.fields';
import { totals } from '../../records/totals';
import { AppFailure } from '../../server/failures';
import { OdooProvider } from '../../server/odoo-provider';
import { type Many2one, type Values, nameOf } from '../../server/types';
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
  readonly taxes_id: readonly number[];
  readonly law_firm_id?: Many2one;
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

  private readonly known = linkedSignal(() => this.data());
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
      fill: ({ name, lst_price, taxes_id }, line) =>
        line.name ? {} : { name, price_unit: lst_price, tax_id: taxes_id },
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

  /** Those of all firms: only the firm tells two of a common name apart. */
  private async products(): Promise<Product[]> {
    const fields = ['name', 'lst_price', 'taxes_id', 'uom_id', 'law_firm_id'];
    const { records } = await this.odoo.searchRead<Product>('product.product', [], fields, null, AS_ADMIN);
    return records.map((product) => ({
      ...product,
      display_name: [product.name, nameOf(product.law_firm_id)].filter(Boolean).join(' · '),
    }));
  }

  private async renegotiate({ id, order_line }: Sale, values: Values): Promise<unknown> {
    await this.checkUnchanged(id);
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

  /** The client may have accepted or proposed something meanwhile. Whoever was told of it may send all the same. */
  private async checkUnchanged(id: number): Promise<void> {
    const [known, now] = [this.known(), await saleReading.read(this.odoo, id)];
    if (!now || (now.state === known?.state && now.amount_total === known.amount_total)) return;
    this.known.set(now);
    throw new AppFailure('CONTACT_OFFER_CHANGED');
  }
}
