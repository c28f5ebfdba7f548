import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { AS_ADMIN } from '../../records/reads';
import { isOpenOffer, isSameOffer, LINE_TERMS, offerNow } from '../../records/sales/offer-now';
import { paymentRow } from '../../records/sales/sale-view';
import type { Sale, SaleOrderLine } from '../../records/sales/sales.fields';
import { totals } from '../../records/totals';
import { AppFailure, ChangedMeanwhile } from '../../server/failures';
import { OdooProvider } from '../../server/odoo-provider';
import { type Many2one, type Values, nameOf } from '../../server/types';
import { storageKeyFlag_QuotationDetailUpdate } from '../../storage/local-config';
import { money } from '../../ui/pipes/value-pipes';
import { InfoRows } from '../../ui/record/info-rows';
import { isEmpty, withIds } from '../blocks/editor-field';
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

  /** The offer as the user has last seen it. */
  private readonly offer = linkedSignal(() => this.data());
  /** The lines of sends that have failed. The server may have taken them already. */
  private sent: readonly Values[] | undefined;
  private readonly odoo = inject(OdooProvider);
  private readonly translate = inject(TranslateService);
  private readonly workflow = inject(Workflow);

  protected readonly lines = new LineEditor<Product>({
    ...SALE_LINES,
    title: 'SALE_VIEW_LABEL_ORDENLINE',
    name: 'line_ids',
    order: this.offer,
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
      fill: ({ name, lst_price, taxes_id }, line) => ({
        ...(!line.name && { name, price_unit: lst_price }),
        ...(isEmpty(line.tax_id) && { tax_id: taxes_id }),
      }),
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
    send: (values) => this.renegotiate(this.offer()!, values),
    flag: storageKeyFlag_QuotationDetailUpdate,
    alert: 'short',
  });

  protected readonly facts = computed(() => {
    const offer = this.offer();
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

  private async renegotiate(offer: Sale, values: Values): Promise<unknown> {
    const { id, order_line } = offer;
    await this.checkUnchanged(offer);
    const context = {
      ...about(SALE_ORDER, id),
      default_line_ids: order_line,
      default_offer_id: id,
      hide_sale: true,
      ...(this.fromNetworkOrder() && { no_send_social_notify: true }),
    };
    const model = 'social.crm.renegotiate.wizard';
    this.sent = [...(this.sent ?? []), ...this.lines.rows().map(withIds)];
    return this.workflow.run({ model, values, createContext: context, button: 'renegotiate', context });
  }

  /** The client may have accepted or proposed something meanwhile. Whoever was told of it may send all the same. */
  private async checkUnchanged(shown: Sale): Promise<void> {
    const now = await offerNow(this.odoo, shown.id);
    // the server changes the lines before it looks at the state
    if (!now || !isOpenOffer(now)) throw new AppFailure('CONTACT_OFFER_CLOSED');
    const [before, offer] = this.sent ? this.withoutSent(shown, now, this.sent) : [shown, now];
    if (isSameOffer(before, offer)) return;
    this.offer.set(offer);
    const accepted = now.state === 'offer_confirm' && shown.state === 'offer';
    const text = accepted ? 'QUOTATIONS_RENEGOTIATE_ACCEPTED' : 'QUOTATIONS_RENEGOTIATE_CHANGED';
    // what was done here to the lines may hide what is new in them
    throw new ChangedMeanwhile(this.translate.instant(text, { amount: money(now.amount_total) }) as string);
  }

  /**
   * The offer before and now, but for what failed sends may have done: they change, add and drop lines, and ask the client
   * anew. What differs then was done by others.
   */
  private withoutSent(shown: Sale, now: Sale, sent: readonly Values[]): [before: Sale, now: Sale] {
    const isSent = (line: SaleOrderLine): boolean => {
      const values = withIds(line);
      // an emptied number is 0 there
      const isSame = (one: Values) =>
        LINE_TERMS.every((term) => one[term] === undefined || (one[term] || 0) === (values[term] || 0));
      return sent.some((one) => (one.id === line.id || (one.id as number) < 0) && isSame(one));
    };
    const [before, after] = [shown.ids!.orderLines, now.ids!.orderLines];
    const undropped = before.filter(({ id }) => [...after, ...this.lines.rows()].some((line) => line.id === id));
    const orderLines = after.flatMap((line) => (isSent(line) ? before.filter(({ id }) => id === line.id) : line));
    const state = now.state === 'offer' ? now.state : shown.state;
    return [
      { ...shown, state, amount_total: now.amount_total, ids: { orderLines: undropped } },
      { ...now, order_line: orderLines.map(({ id }) => id), ids: { orderLines } },
    ];
  }
}
