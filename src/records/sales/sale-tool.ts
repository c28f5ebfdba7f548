import { SERVER_DATETIME, dayjs } from '../../dates';
import type { Values } from '../../server/types';

/** A copy of the record, with the order's date in UTC and these relations by their ids. */
function repaired(record: object, relations: readonly string[]): Values {
  const values = JSON.parse(JSON.stringify(record)) as Values;
  if (values.date_order) {
    // some date controls put a "Z" behind what is the phone's own time all the same
    const local = (values.date_order as string).replace(/Z$/, '');
    values.date_order = dayjs(local).utc().format(SERVER_DATETIME);
  }
  for (const name of relations) {
    const value = values[name];
    if (Array.isArray(value)) values[name] = value[0];
  }
  return values;
}

/** Turns an order or an invoice, as its editor holds it, into what the server writes. */
export const SaleTool = {
  repairSaleToSave: (sale: object): Values => repaired(sale, ['partner_id']),
  repairInvoicesToSave: (invoice: object): Values => repaired(invoice, ['partner_id', 'user_id', 'team_id']),
};
