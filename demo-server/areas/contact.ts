import { type Area, json } from '../area.ts';
import type { Env } from '../orm/env.ts';
import { refuse } from '../orm/errors.ts';
import { post } from './chatter.ts';

interface Message {
  subject?: string;
  email?: string;
  comment?: string;
}

/** Plain text as the body of a message. */
export const paragraph = (value: string) =>
  `<p>${value.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('\n', '<br>')}</p>`;

/** A message from the marketplace becomes a lead of the firm, with the message on it, and reaches whom it is for. */
function contact(
  env: Env,
  model: 'res.partner' | 'product.product',
  id: number,
  { subject, email, comment }: Message,
): true {
  if (!subject?.trim() || !comment?.trim()) throw refuse.user('Escribe un asunto y un mensaje.');
  env.check(model, 'read', [id]);
  const all = env.sudo();
  const firm = model === 'product.product' ? all.get<number | false>(model, id, 'law_firm_id') : id;
  const reader = (firm && all.get<number | false>('res.partner', firm, 'law_firm_admin_partner')) || firm;
  const [user] = reader ? all.search('res.users', [['partner_id', '=', reader]]) : [];
  const own = (field: string) => all.get<string | false>('res.partner', env.partner, field);
  const lead = all.create('crm.lead', {
    name: subject,
    type: 'lead',
    description: comment,
    partner_id: env.partner,
    contact_name: own('name'),
    email_from: email || own('email'),
    phone: own('phone'),
    user_id: user ?? false,
    company_id: all.ref('base.main_company'),
    ...(model === 'product.product' && { product_id: id }),
  });
  post(all, 'crm.lead', lead, {
    subject,
    body: paragraph(comment),
    message_type: 'comment',
    subtype: 'mail.mt_comment',
    partner_ids: reader ? [reader] : [],
  });
  return true;
}

export default {
  routes: {
    '/website_law_firm/crm/contact': json(
      'user',
      (env, { law_firm_id, ...message }: Message & { law_firm_id: number }) =>
        contact(env, 'res.partner', law_firm_id, message),
    ),
    '/website_lawyer/crm/contact': json('user', (env, { lawyer_id, ...message }: Message & { lawyer_id: number }) =>
      contact(env, 'res.partner', lawyer_id, message),
    ),
    '/website_social_crm/crm/contact': json(
      'user',
      (env, { product_id, ...message }: Message & { product_id: number }) =>
        contact(env, 'product.product', product_id, message),
    ),
  },
} satisfies Area;
