import type { OdooProvider } from '../../server/odoo-provider';
import type { Opening, RelatedReads } from '../../ui/record/record-opener';
import { type InvoiceLine, invoicelineModel, invoiceOkModel, type InvoiceRecord } from './invoices.fields';
import { AS_ADMIN, byModel, readRecords } from '../reads';

/** Names the taxes of each line. One whose names cannot be read shows none. */
async function getInvoiceTaxesIds(server: OdooProvider, lines: InvoiceLine[]): Promise<InvoiceLine[]> {
  const name = async (line: InvoiceLine): Promise<void> => {
    const taxes = readRecords<{ id: number; display_name: string }>(server, 'account.tax', line.invoice_line_tax_ids, [
      'display_name',
    ]);
    line.ids = {
      invoice_line_tax_ids: await taxes.catch((error: unknown) => {
        console.warn('The names of the taxes are missing', error);
        return [];
      }),
    };
  };
  await Promise.all(lines.map(name));
  return lines;
}

export const getInvoiceIds: RelatedReads = {
  orderLines: async (server, { invoice_line_ids }) =>
    getInvoiceTaxesIds(
      server,
      await readRecords<InvoiceLine>(server, 'account.invoice.line', invoice_line_ids, invoicelineModel, AS_ADMIN),
    ),
};

export const invoiceReading = {
  read: byModel<InvoiceRecord>('account.invoice', invoiceOkModel, AS_ADMIN),
  related: getInvoiceIds,
};

/** One of the client's own. */
export const onMyInvoiceSelected: Opening<InvoiceRecord> = {
  ...invoiceReading,
  open: (pages, sale) => pages.push('MyInvoicesViewPage', { sale }),
};
