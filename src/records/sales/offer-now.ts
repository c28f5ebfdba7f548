import type { OdooProvider } from '../../server/odoo-provider';
import { serverAlone } from '../../ui/record/noting-stored';
import { readOwn } from '../../ui/record/record-gone';
import { getSalesIds, saleReading } from './sales';
import type { Sale, SaleOrderLine } from './sales.fields';

export const isOpenOffer = ({ state }: Sale): boolean => state === 'offer' || state === 'offer_confirm';

/**
 * The offer with its lines as the server itself has it at this moment; undefined when it has none any more. Read before an
 * answer goes there: both sides work on an offer, and an answer is to whatever the server has by then.
 */
export async function offerNow(odoo: OdooProvider, id: number): Promise<Sale | undefined> {
  const server = serverAlone(odoo);
  const offer = await readOwn(server, (own) => saleReading.read(own, id));
  const orderLines = offer && ((await getSalesIds.orderLines!(server, { ...offer })) as SaleOrderLine[]);
  return offer && { ...offer, ids: { orderLines: orderLines! } };
}

/** What both sides see of an offer and agree to. */
const TERMS = ['state', 'amount_total', 'note', 'validity_date', 'payment_term_id', 'payment_acquirer_id'] as const;
export const LINE_TERMS = ['name', 'product_id', 'product_uom', 'product_uom_qty', 'price_unit', 'discount'] as const;

const termsOf = (offer: Sale | undefined): string | undefined =>
  offer &&
  JSON.stringify([
    TERMS.map((field) => offer[field]),
    offer.ids?.orderLines.map((line) => [
      LINE_TERMS.map((field) => line[field]),
      line.tax_id.map((tax) => (typeof tax === 'number' ? tax : tax[0])), // their names come later
    ]),
  ]);

/** Whether the server still has what was shown. */
export const isSameOffer = (shown: Sale | undefined, now: Sale | undefined): boolean => termsOf(shown) === termsOf(now);
