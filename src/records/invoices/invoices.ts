import type { OdooProvider } from '../../server/odoo-provider';
import type { Option } from '../../ui/form/choice-window';
import type { Opening, RelatedReads } from '../../ui/record/record-opener';
import { withoutReason } from '../../ui/record/related-reads';
import {
  type InvoiceLine,
  invoicelineModel,
  invoiceOkModel,
  type InvoiceRecord,
  ProductsModel,
} from './invoices.fields';
import { AS_ADMIN, byModel, readRecords } from '../reads';
import { taxNames } from '../taxes';

/** Names the taxes of each line. Until the names have come, or when they fail, the lines show none. */
function getInvoiceTaxesIds(server: OdooProvider, lines: InvoiceLine[]): InvoiceLine[] {
  const taxes = lines.flatMap((line) => line.invoice_line_tax_ids);
  const names = taxNames(taxes, async (ids) => {
    const found = await readRecords<{ id: number; display_name: string }>(server, 'account.tax', ids, ['display_name']);
    return found.map(({ id, display_name }) => [id, display_name]);
  });
  for (const line of lines) {
    line.ids = {
      get invoice_line_tax_ids() {
        return line.invoice_line_tax_ids
          .filter((id) => names().has(id))
          .map((id) => ({ id, display_name: names().get(id)! }));
      },
    };
  }
  return lines;
}

const linesWithTaxes = (fields: readonly string[], asAdmin = false): RelatedReads => ({
  orderLines: async (server, { invoice_line_ids }) =>
    getInvoiceTaxesIds(
      server,
      await readRecords<InvoiceLine>(server, 'account.invoice.line', invoice_line_ids, fields, asAdmin),
    ),
});

export const getInvoiceIds = withoutReason(linesWithTaxes(invoicelineModel, AS_ADMIN));
/** For the books, which are read with the user's own rights. */
export const getInvoicesIds = withoutReason(linesWithTaxes(ProductsModel));

/** The salespeople that the form of an invoice offers; missing when they cannot be read. */
async function getSalesListIds(server: OdooProvider): Promise<{ user?: Option[] }> {
  try {
    return {
      user: await server.call('res.users', 'name_search', [], { name: '', args: [], operator: 'ilike', limit: 0 }),
    };
  } catch (error) {
    console.warn('The salespeople are missing', error);
    return {};
  }
}

/** Invoices to customers. */
export const GetDataInvoice = { getInvoiceIds, getInvoiceTaxesIds, getSalesListIds };

export const invoiceReading = {
  read: byModel<InvoiceRecord>('account.invoice', invoiceOkModel, AS_ADMIN),
  related: getInvoiceIds,
};

/** One of the client's own. */
export const onMyInvoiceSelected: Opening<InvoiceRecord> = {
  ...invoiceReading,
  open: (pages, sale) => pages.push('MyInvoicesViewPage', { sale }),
};
