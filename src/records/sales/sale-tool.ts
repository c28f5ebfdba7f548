import type { Values } from '../../server/types';
import { repaired } from '../repaired';

const times = ['date_order'];

/** Turns an order or an invoice, as its editor holds it, into what the server writes. */
export const SaleTool = {
  repairSaleToSave: (sale: object): Values => repaired(sale, { times, relations: ['partner_id'] }),
  repairInvoicesToSave: (invoice: object): Values =>
    repaired(invoice, { times, relations: ['partner_id', 'user_id', 'team_id'] }),
};
