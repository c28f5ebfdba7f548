import type { Area } from '../area.ts';
import { salesDocuments } from '../orm/rules.ts';

export default {
  models: {
    'crm.lead': { order: 'id desc', rule: salesDocuments, fields: { active: { type: 'boolean' } } },
    'crm.stage': { order: 'sequence, name', fields: { sequence: { type: 'integer' } } },
    'sale.order': { order: 'date_order desc, id desc', rule: salesDocuments },
  },
} satisfies Area;
