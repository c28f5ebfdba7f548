import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';
import 'dayjs/locale/es';

dayjs.extend(utc);
dayjs.locale('es');

/** Server dates are UTC in this form. */
export const SERVER_DATETIME = 'YYYY-MM-DD HH:mm:ss';
/** When an answer or a write was kept on the phone. */
export const SYNC_DATETIME = 'DD/MM/YYYY hh:mm A';

export { dayjs };
