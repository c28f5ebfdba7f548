import type { Values } from '../../server/types';
import { inUtc } from '../../ui/list/date-tool';
import { withIds } from '../blocks/editor-field';

export class PurchaseTool {
  /** A copy as the server wants it: the phone's clock times in UTC, relations by their ids. */
  static repairPurchaseToSave(this: void, order: Values): Values {
    const repaired = withIds(order);
    for (const name of ['date_order', 'date_planned']) {
      const time = order[name];
      if (time && typeof time === 'string') repaired[name] = inUtc(time.replace(/Z$/, ''));
    }
    return repaired;
  }
}
