import { repaired } from '../../records/repaired';
import type { Values } from '../../server/types';

/** Turns an order, as its editor holds it, into what the server writes. */
export const PurchaseTool = {
  repairPurchaseToSave: (order: object): Values =>
    repaired(order, { times: ['date_order', 'date_planned'], relations: ['req_notify_user_id', 'partner_id'] }),
};
