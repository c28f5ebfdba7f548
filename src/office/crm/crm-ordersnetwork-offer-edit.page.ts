import { Component, computed, inject, input } from '@angular/core';
import { SaleTool } from '../../records/sales/sale-tool';
import { saleState } from '../../records/sales/sale-view';
import { addressesOf, GetDataSales } from '../../records/sales/sales';
import { OdooProvider } from '../../server/odoo-provider';
import type { Many2one, Values } from '../../server/types';
import { storageKeyFlag_QuotationDetailUpdate } from '../../storage/local-config';
import { isConfirmed } from '../blocks/line-editor';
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

  private readonly odoo = inject(OdooProvider);
  private readonly offer = computed<Offer | undefined>(() => this.editor.record() ?? this.dataauto());

  protected readonly editor: OfficeEditor<Offer> = new OfficeEditor<Offer>({
    title: 'QUOTATIONS_EDIT_TITLE',
    model: 'sale.order',
    data: this.sale,
    isOver: (state) => state === 'done',
    start: () => this.dataauto() ?? {},
    show: () => !!this.offer(),
    head: (translate) => {
      const { name = false, state = '' } = this.offer() ?? {};
      return { name, ...saleState(state, translate) };
    },
    fields: [
      {
        name: 'partner_id',
        label: 'SALE_VIEW_LABEL_CUSTOMER',
        control: 'choice',
        readonly: () => isConfirmed(this.offer()),
        clearable: false,
        hideEmpty: true,
        options: { model: 'res.partner', read: () => this.customers() },
      },
    ],
    repair: SaleTool.repairSaleToSave,
    extra: addressesOf,
    flag: storageKeyFlag_QuotationDetailUpdate,
  });

  private async customers() {
    const { customer } = await GetDataSales.getSalesListIds(this.odoo);
    if (!customer) throw new Error('The customers could not be read');
    return customer;
  }
}
