import { repaired } from '../../records/repaired';
import type { Values } from '../../server/types';

export const CRMTool = {
  repairToSave: (lead: object): Values =>
    repaired(lead, { days: ['date_deadline'], relations: ['partner_id', 'user_id', 'team_id'] }),
};
