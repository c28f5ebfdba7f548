import { answerLater } from '../answers.ts';
import type { Area } from '../area.ts';
import { now } from '../orm/dates.ts';
import type { Env } from '../orm/env.ts';
import { type Method, onModel, onRecords } from '../orm/methods.ts';
import type { Field } from '../orm/registry.ts';
import { ownRecords } from '../orm/rules.ts';
import type { Row } from '../orm/store.ts';
import { defaults } from '../orm/write.ts';

/** The models whose records have a chatter. */
const THREADS = [
  'account.analytic.account',
  'account.invoice',
  'account.payment',
  'crm.lead',
  'event.event',
  'flow.approval.line.action',
  'flow.subscription',
  'helpdesk.ticket',
  'mail.channel',
  'product.product',
  'project.project',
  'project.task',
  'purchase.order',
  'purchase.requisition',
  'res.partner',
  'sale.order',
  'stock.picking',
];

interface Post {
  body?: string;
  subject?: string;
  message_type?: string;
  subtype?: string;
  parent_id?: number;
  partner_ids?: unknown[];
  attachment_ids?: unknown[];
  author_id?: number;
  email_from?: string;
}

const address = (env: Env, partner: number) => {
  const [name, email] = ['name', 'email'].map((field) => env.get<string | false>('res.partner', partner, field));
  return email ? `${name} <${email}>` : String(name);
};

/** Posts a message on a record and wakes those whom it is for. */
export function post(
  env: Env,
  model: string,
  id: number,
  {
    body = '',
    subject,
    subtype = 'mail.mt_note',
    message_type = 'notification',
    parent_id,
    partner_ids = [],
    attachment_ids = [],
    author_id = env.partner,
    email_from = address(env.sudo(), author_id),
  }: Post,
): number {
  env.check(model, 'read', [id]);
  const all = env.sudo().with({ active_test: false });
  const chat = model === 'mail.channel';
  const message = all.create('mail.message', {
    model,
    res_id: id,
    body,
    subject: subject ?? false,
    message_type,
    parent_id: parent_id ?? false,
    partner_ids,
    attachment_ids,
    subtype_id: all.ref(subtype.includes('.') ? subtype : `mail.${subtype}`),
    author_id,
    email_from,
    date: now(),
    record_name: all.get(model, id, 'display_name'),
    channel_ids: chat ? [id] : [],
  });
  const recipients = chat
    ? all.get<number[]>(model, id, 'channel_partner_ids')
    : all.get<number[]>('mail.message', message, 'partner_ids');
  const others = recipients.filter((partner) => partner !== author_id);
  if (chat)
    all.write('mail.channel.partner', all.search('mail.channel.partner', [['channel_id', '=', id]]), {
      is_pinned: true,
    });
  else all.write('mail.message', [message], { needaction_partner_ids: [[6, 0, others]] });
  env.world.bus.send(recipients, [chat ? 'mail.channel' : 'res.partner', id], {
    type: chat ? 'new_message' : 'needaction',
    id: message,
  });
  if (chat && author_id === env.partner)
    answerLater(all, id, body, (author, answer) =>
      post(all, model, id, { body: answer, author_id: author, message_type: 'comment', subtype: 'mail.mt_comment' }),
    );
  return message;
}

/** Notes on a record that one of its relations has just been changed. */
export function track(env: Env, model: string, id: number, name: string, label: string, before: number | false) {
  const all = env.sudo();
  all.create('mail.tracking.value', {
    mail_message_id: post(env, model, id, {}),
    changed_field: label,
    old_value: before && all.get(all.field(model, name).relation!, before, 'name'),
    new_value: all.get(model, id, `${name}.name`),
  });
}

/** Whether a message on the record waits to be read by the user. */
const unread = (model: string): Field => ({
  type: 'boolean',
  compute: (env, id) =>
    !!env.model(model).fields.message_ids &&
    env.get<number[]>(model, id, 'message_ids').some((message) => env.get('mail.message', message, 'needaction')),
});

const methods = (model: string): Record<string, Method> => ({
  message_post: onRecords<Post>(
    'body subject message_type subtype parent_id attachments content_subtype partner_ids attachment_ids',
    (env, ids, given) => post(env, model, ids[0]!, given),
  ),
  message_get_suggested_recipients: onRecords('', (env, ids) => {
    env.check(model, 'read', ids);
    const found = ['partner_id', 'user_id'].filter((name) => env.model(model).fields[name]?.relation);
    return Object.fromEntries(
      ids.map((id) => {
        const partners = found.map((name) =>
          env.get<number | false>(model, id, name === 'user_id' ? 'user_id.partner_id' : name),
        );
        return [
          id,
          [...new Set(partners)]
            .filter((partner) => partner !== false)
            .map((partner) => [partner, address(env, partner), '']),
        ];
      }),
    );
  }),
});

/** What the form of a new message begins with; the record it is about comes in the context. */
function composer(env: Env, { fields_list: names = [] }: { fields_list?: string[] }): Row {
  names.forEach((name) => env.field('mail.compose.message', name));
  const given = defaults(env, 'mail.compose.message');
  const { model, res_id: id } = given as { model?: string; res_id?: number };
  const about =
    model && id ? { subject: `Re: ${env.read(model, [id], ['display_name'])[0]!.display_name as string}` } : {};
  const all: Row = { reply_to: address(env, env.partner), ...about, ...given };
  return Object.fromEntries(names.filter((name) => name in all).map((name) => [name, all[name]]));
}

export default {
  models: {
    ...Object.fromEntries(
      THREADS.map((model) => [model, { fields: { message_needaction: unread(model) }, methods: methods(model) }]),
    ),
    'mail.compose.message': {
      fields: {
        composition_mode: { default: 'comment' },
        ...Object.fromEntries(
          ['is_log', 'notify', 'no_auto_thread', 'use_active_domain', 'parent_id', 'template_id', 'mail_server_id'].map(
            (name) => [name, { default: false }],
          ),
        ),
        email_from: { default: (env: Env) => address(env, env.partner) },
        partner_ids: { default: [] },
        body: { default: '' },
      },
      rule: ownRecords,
      methods: {
        default_get: onModel('fields_list', composer),
        send_mail_action: onRecords('', (env, ids) => {
          for (const row of env.read('mail.compose.message', ids)) {
            const { body, subject, partner_ids, attachment_ids, is_log, email_from } = row as {
              email_from: string;
              body: string;
              subject: string;
              partner_ids: number[];
              attachment_ids: number[];
              is_log: boolean;
            };
            post(env, row.model as string, row.res_id as number, {
              body,
              subject,
              partner_ids,
              attachment_ids,
              email_from,
              message_type: 'comment',
              subtype: is_log ? 'mail.mt_note' : 'mail.mt_comment',
            });
          }
          return { type: 'ir.actions.act_window_close' };
        }),
      },
    },
  },
} satisfies Area;
