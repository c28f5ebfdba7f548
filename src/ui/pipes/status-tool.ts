import type { TranslateService } from '@ngx-translate/core';
import {
  approvalStatus,
  contractState,
  eventState,
  inventoryStatus,
  invoiceStatus,
  paymentState,
  salesStatus,
  type Selection,
} from './selection-pipes';

const texts =
  ({ keys }: Pick<Selection<unknown>, 'keys'>) =>
  (translate: TranslateService): Partial<Record<string, string>> =>
    Object.fromEntries(Object.entries(keys).map(([code, key]) => [code, translate.instant(key) as string]));

/** State texts of the lists that the server groups: maps from a code to its text in the language of the moment. */
export const StatusTool = {
  approvalStatus: texts(approvalStatus),
  salesStatus: texts(salesStatus),
  invoiceStatus: texts(invoiceStatus),
  inventoryStatus: texts(inventoryStatus),
  taskStatus: texts({ keys: {} }), // tasks have stages in place of states
  eventStatus: texts(eventState),
  paymentStatus: texts(paymentState),
  contractStatus: texts(contractState),
};
