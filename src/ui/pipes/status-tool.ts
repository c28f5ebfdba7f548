import {
  approvalStatus,
  contractState,
  eventState,
  inventoryStatus,
  invoiceStatus,
  paymentState,
  salesStatus,
  selection,
} from './selection-pipes';

/** State texts of the lists that the server groups. */
export const StatusTool = {
  approvalStatus,
  salesStatus,
  invoiceStatus,
  inventoryStatus,
  taskStatus: selection({}), // tasks have stages in place of states
  eventStatus: eventState,
  paymentStatus: paymentState,
  contractStatus: contractState,
};
