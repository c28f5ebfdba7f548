import type { Area } from '../area.ts';
import { salesDocuments } from '../orm/rules.ts';

export default {
  models: {
    'sale.order': { order: 'date_order desc, id desc', rule: salesDocuments },
  },
} satisfies Area;
