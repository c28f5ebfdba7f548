import { Component, inject, input } from '@angular/core';
import { invoiceState } from '../../records/invoices/invoice-view';
import { GetDataInvoice } from '../../records/invoices/invoices';
import type { ShownInvoice } from '../../records/invoices/invoices.fields';
import { SaleTool } from '../../records/sales/sale-tool';
import { OdooProvider } from '../../server/odoo-provider';
import { storageKeyFlag_InvoiceDetailUpdate } from '../../storage/local-config';
import { OfficeEditor } from '../blocks/office-editor';
import { OfficeEditorScreen } from '../blocks/office-editor-screen';

/** Changes the day and the salesperson of an invoice that exists. */
@Component({
  selector: 'app-invoice-edit',
  imports: [OfficeEditorScreen],
  template: '<app-office-editor [editor]="editor" />',
})
export class InvoiceEditPage {
  readonly sale = input<ShownInvoice>();

  private readonly odoo = inject(OdooProvider);

  protected readonly editor = new OfficeEditor<ShownInvoice>({
    title: 'INVOICES_EDIT_TITLE',
    model: 'account.invoice',
    data: this.sale,
    isOver: () => true,
    closeIf: () => !this.sale(),
    head: (translate, sale) =>
      sale && { ...invoiceState(sale.state, translate), name: sale.origin || sale.display_name },
    fields: [
      {
        name: 'date_invoice',
        label: 'SALE_VIEW_LABEL_ORDERDATE',
        control: 'date',
        show: () => !!this.sale()?.date_invoice,
        readonly: () => this.sale()?.state !== 'draft', // its journal entry would keep the old day
      },
      {
        name: 'user_id',
        label: 'INVOICES_SALEPERSON',
        control: 'choice',
        clearable: false,
        hideEmpty: true,
        options: { read: async () => (await GetDataInvoice.getSalesListIds(this.odoo)).user ?? [] },
      },
    ],
    repair: SaleTool.repairInvoicesToSave,
    flag: storageKeyFlag_InvoiceDetailUpdate,
    alert: 'short',
  });
}
