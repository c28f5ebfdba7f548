/*
 * Serves messages, channels and the unread counters of the chat client. Membership has two sides:
 * channel_partner_ids on the channel says who belongs to it, while a mail.channel.partner record
 * keeps what one member has seen and whether the chat is pinned. The counters and the channel list
 * combine the two for the current partner, often through sudo because the user's own rules would
 * hide some records. The client starts from client_action, which sorts the listed channels into
 * slots, and then waits for news on the poll route.
 */
import { type Area, json } from '../area.ts';
import type { Env } from '../orm/env.ts';
import { onModel, onRecords } from '../orm/methods.ts';
import { isStaff, shared } from '../orm/rules.ts';
import type { Row } from '../orm/store.ts';

/**
 * Leaves out the current partner, so in a chat between two people this gives the other one.
 */
const others = (env: Env, id: number) =>
  env.get<number[]>('mail.channel', id, 'channel_partner_ids').filter((partner) => partner !== env.partner);

/** What the server remembers of the user as a member. */
const membership = (env: Env, channel: number) =>
  env.sudo().search('mail.channel.partner', [
    ['channel_id', '=', channel],
    ['partner_id', '=', env.partner],
  ])[0];

function unread(env: Env, channel: number): number {
  const all = env.sudo();
  // Someone who can see a public channel without belonging to it has no unread messages there.
  if (!all.get<number[]>('mail.channel', channel, 'channel_partner_ids').includes(env.partner)) return 0;
  const own = membership(env, channel);
  // Without a membership record, or before anything was seen, counting starts from 0 and takes in
  // the whole channel. Message ids serve as the order of time: with 40 seen, and 38, 41 and 43 in
  // the channel, 41 and 43 count unless the user wrote them.
  const seen = (own && all.get<number | false>('mail.channel.partner', own, 'seen_message_id')) || 0;
  return all.count('mail.message', [
    ['channel_ids', 'in', [channel]],
    ['id', '>', seen],
    ['author_id', '!=', env.partner],
  ]);
}

/** A chat that was left is not listed, until somebody writes in it again. */
function isListed(env: Env, channel: number): boolean {
  const own = membership(env, channel);
  // A channel is hidden just when it is a chat, has a membership record, and that record is not
  // pinned. A missing record counts as listed.
  return (
    !own ||
    env.get<string>('mail.channel', channel, 'channel_type') !== 'chat' ||
    env.sudo().get<boolean>('mail.channel.partner', own, 'is_pinned')
  );
}

/** A channel as the chat shows it. */
export function channelRow(env: Env, id: number): Row {
  const [row] = env.read('mail.channel', [id], ['name', 'uuid', 'channel_type', 'public', 'message_unread_counter']);
  // Partners are given for chats alone; channels of other types get an empty list.
  const people = env.get<string>('mail.channel', id, 'channel_type') === 'chat' ? others(env, id) : [];
  const direct_partner = people.map((partner) => ({
    id: partner,
    name: env.get('res.partner', partner, 'name'),
    im_status: env.get('res.partner', partner, 'im_status'),
  }));
  return { ...row, direct_partner, state: 'open', is_minimized: false, mass_mailing: false };
}

const SOCIAL = 'website_social_notification.mt_social_notify';

export default {
  models: {
    'mail.message': {
      order: 'id desc',
      fields: {
        attachment_ids: { type: 'many2many', relation: 'ir.attachment' },
        needaction: {
          // The flag depends on who asks: the same message can need action for one partner and not
          // for another.
          compute: (env, id) => env.get<number[]>('mail.message', id, 'needaction_partner_ids').includes(env.partner),
        },
        author_avatar: { related: 'author_id.image_small' },
        message_type: { default: 'email' },
        tracking_value_ids: { readers: () => false }, // the developers alone
      },
      methods: {
        message_format: onRecords('', (env, ids) => {
          // These rows are read with the user's own rights, so the message rule applies before
          // sudo is used for the tracked changes.
          const rows = env.read('mail.message', ids, [
            'body',
            'author_id',
            'author_avatar',
            'date',
            'subject',
            'subtype_id',
            'message_type',
            'model',
            'res_id',
            'record_name',
            'attachment_ids',
          ]);
          // The readers of tracking_value_ids return false, so the ids are fetched through sudo
          // and replaced in the row by the changed field with its old and new values.
          const all = env.sudo();
          const changes = (id: number) => all.get<number[]>('mail.message', id, 'tracking_value_ids');
          return rows.map((row) => ({
            ...row,
            tracking_value_ids: all.read('mail.tracking.value', changes(row.id as number), [
              'changed_field',
              'old_value',
              'new_value',
            ]),
          }));
        }),
      },
      // the staff reads what hangs on documents; a chat is for those in it
      rule: (env) => {
        const partner = env.partner;
        // Domains are in prefix form: three bars join the four conditions, so being the author, a
        // recipient, someone to notify or a channel member is enough.
        const own = [
          '|',
          '|',
          '|',
          ['author_id', '=', partner],
          ['partner_ids', 'in', [partner]],
          ['needaction_partner_ids', 'in', [partner]],
          ['channel_ids.channel_partner_ids', 'in', [partner]],
        ];
        // The added bar joins one more alternative for staff: messages that do not belong to a
        // channel record. Channel messages still need one of the conditions in own, and without a
        // user the result is false.
        return !!env.uid && (isStaff(env) ? ['|', ['model', '!=', 'mail.channel'], ...own] : own);
      },
    },
    'mail.message.subtype': { rule: shared },
    'mail.tracking.value': {
      fields: {
        mail_message_id: { type: 'many2one', relation: 'mail.message' },
        changed_field: { type: 'char' },
        old_value: { type: 'char' },
        new_value: { type: 'char' },
      },
      rule: (env) => !!env.uid && [],
    },
    'mail.channel': {
      order: 'id',
      fields: {
        name: { required: true },
        direct_partner: { compute: others },
        message_unread_counter: { compute: unread },
        channel_message_ids: { compute: (env, id) => env.sudo().search('mail.message', [['channel_ids', 'in', [id]]]) },
        last_message: {
          // The limit of 1 gives the newest message because mail.message is ordered by descending
          // id. Changing that order would also change which message channel_seen marks as seen. An
          // empty channel gives false.
          compute: (env, id) =>
            env.sudo().search('mail.message', [['channel_ids', 'in', [id]]], { limit: 1 })[0] ?? false,
        },
        channel_type: { default: 'channel' },
        public: { default: 'groups' },
      },
      // a new channel may get its members afterwards
      rule: (env, access) =>
        !!env.uid &&
        (access === 'create' ? [] : ['|', ['channel_partner_ids', 'in', [env.partner]], ['public', '=', 'public']]),
    },
    'mail.channel.partner': { rule: (env) => !!env.uid && [['partner_id', '=', env.partner]] },
    'bus.presence': { rule: (env) => !!env.uid && [], methods: { update: onModel('inactivity_period', () => true) } },
  },
  routes: {
    '/mail/client_action': json('user', (env) => {
      const mine = env
        .search('mail.channel', [['channel_partner_ids', 'in', [env.partner]]])
        .filter((id) => isListed(env, id))
        .map((id) => channelRow(env, id));
      // Private channels are split from the rest; both public and groups land in the ordinary
      // slot.
      const slot = (type: string, isPrivate: boolean) =>
        mine.filter((row) => row.channel_type === type && (row.public === 'private') === isPrivate);
      return {
        needaction_inbox_counter: env.count('mail.message', [['needaction_partner_ids', 'in', [env.partner]]]),
        channel_slots: {
          channel_channel: slot('channel', false),
          channel_private_group: slot('channel', true),
          channel_direct_message: mine.filter((row) => row.channel_type === 'chat'),
        },
        commands: [],
        mention_partner_suggestions: [],
        menu_id: false,
      };
    }),
    '/website_social_notification/inbox/news_count': json('user', (env) =>
      env.count('mail.message', [
        ['subtype_id', '=', env.ref(SOCIAL)],
        ['needaction_partner_ids', 'in', [env.partner]],
      ]),
    ),
    '/longpolling/poll': json('public', (env, { last = 0 }: { last?: number }, { signal }) =>
      env.world.bus.poll(env.partner, last, signal),
    ),
  },
} satisfies Area;
