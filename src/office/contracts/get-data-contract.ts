import { dayjs } from '../../dates';
import type { Values } from '../../server/types';
import { withIds } from '../blocks/editor-field';

/** A copy as the server writes it. The dates are calendar days: they go as the phone's clock has them, never in UTC. */
function repairContractsToSave(contract: Values): Values {
  const values = withIds(structuredClone(contract));
  for (const name of ['date_start', 'date_end']) {
    const date = values[name] as string | false | undefined;
    if (date) values[name] = dayjs(date.replace(/Z$/, '')).format('YYYY-MM-DDTHH:mm:ss');
  }
  return values;
}

export const GetDataContract = { repairContractsToSave };
