/*
 * Adds the methods that the chat client calls to find, open, join, leave and read channels. Most
 * of them check or search with the user's own rights, change membership through sudo where needed,
 * and answer with channelRow from the mail area. Per-member state goes through remember, which
 * keeps the seen message and the pinned flag that the unread counter and the channel list read
 * later. Direct chats are reused when the same set of people already has one.
 */
import type { Area } from '../area.ts';
import type { Env } from '../orm/env.ts';
import { onModel, onRecords } from '../orm/methods.ts';
import type { Domain } from '../orm/registry.ts';
import type { Row } from '../orm/store.ts';
import { channelRow } from './mail.ts';

const CHANNEL = 'mail.channel';
const PAGE = 20;

/** What the server keeps of one member: what was seen, and whether the chat is still listed. */
function remember(env: Env, channel: number, values: Row, partner = env.partner): void {
  const all = env.sudo();
  const found = all.search('mail.channel.partner', [
    ['channel_id', '=', channel],
    ['partner_id', '=', partner],
  ]);
  // An existing record gets just the values passed, so pinning a chat leaves its seen message as
  // it was. A missing one is created with the channel and partner filled in.
  if (found.length) all.write('mail.channel.partner', found, values);
  else all.create('mail.channel.partner', { channel_id: channel, partner_id: partner, ...values });
}

function format(env: Env, ids: number[]): Row[] {
  // Runs the model's registered message_format, so previews and fetched messages have the same
  // shape. That method takes no arguments of its own, hence the empty object.
  return env.model('mail.message').methods.message_format!.run(env, ids, {} as never) as Row[];
}

/** The chat of exactly these people, made when they have none yet. */
function directChat(env: Env, partners: number[]): number {
  const all = env.sudo();
  // The current partner is added and duplicates are dropped: partner 3 asking for [7, 7] gives [3,
  // 7]. The size comparison below relies on this.
  const people = [...new Set([env.partner, ...partners])];
  const same = (id: number) => {
    const members = all.get<number[]>(CHANNEL, id, 'channel_partner_ids');
    // Equal size plus full inclusion means the same set in whatever order. A chat of 3, 7 and 9 is
    // therefore not reused for 3 and 7.
    return members.length === people.length && people.every((partner) => members.includes(partner));
  };
  const known = all
    .search(CHANNEL, [
      ['channel_type', '=', 'chat'],
      ['channel_partner_ids', 'in', [env.partner]],
    ])
    .find(same);
  // Used just when a chat is created; one that is found keeps its name.
  const name = people.map((partner) => all.get<string>('res.partner', partner, 'name')).join(', ');
  return (
    known ??
    env.create(CHANNEL, {
      name,
      channel_type: 'chat',
      public: 'private',
      uuid: crypto.randomUUID(),
      channel_partner_ids: [[6, 0, people]],
    })
  );
}

export default {
  models: {
    [CHANNEL]: {
      methods: {
        channel_fetch_preview: onRecords('', (env, ids) => {
          env.check(CHANNEL, 'read', ids);
          return ids.flatMap((id) => {
            // Channels without messages are left out of the answer, so it can be shorter than the
            // list of ids.
            const last = env.get<number | false>(CHANNEL, id, 'last_message');
            return last ? [{ id, last_message: format(env, [last])[0] }] : [];
          });
        }),
        channel_search_to_join: onModel(
          'name domain',
          (env, { name, domain = [] }: { name?: string; domain?: Domain }) => {
            // Limits the search to channels that are not private and that the user is not yet in.
            // The name filter and the caller's domain come on top of these conditions.
            const open = [
              ['channel_type', '=', 'channel'],
              ['public', '!=', 'private'],
              ['channel_partner_ids', 'not in', [env.partner]],
            ];
            return env
              .search(CHANNEL, [...open, ...(name ? [['name', 'ilike', name]] : []), ...domain])
              .map((id) => channelRow(env, id));
          },
        ),
        channel_join_and_get_info: onRecords('', (env, ids) => {
          // The read check uses the user's own rights and must come before sudo adds the partner,
          // because a member passes the channel rule by membership.
          env.check(CHANNEL, 'read', ids);
          env.sudo().write(CHANNEL, ids, { channel_partner_ids: [[4, env.partner]] });
          // The user joins each of the given channels, but the answer describes the first one.
          return channelRow(env, ids[0]!);
        }),
        action_unfollow: onRecords('', (env, ids) =>
          env.sudo().write(CHANNEL, ids, { channel_partner_ids: [[3, env.partner]] }),
        ),
        channel_pin: onModel(
          'uuid pinned',
          (env, { uuid, pinned = false }: { uuid?: string | string[]; pinned?: boolean }) => {
            // Wrapping and flattening accepts one uuid or a list of them. The search follows the
            // user's own channel rule, so uuids it does not show are passed over.
            for (const id of env.search(CHANNEL, [['uuid', 'in', [uuid].flat()]]))
              remember(env, id, { is_pinned: pinned });
            return true;
          },
        ),
        channel_get_and_minimize: onModel(
          'partners_to minimized',
          (env, { partners_to = [] }: { partners_to?: number[] }) => {
            env.check('res.partner', 'read', partners_to);
            const id = directChat(env, partners_to);
            // Pinning comes after the chat is found or made, so a chat that the user had unpinned
            // is listed again in client_action.
            remember(env, id, { is_pinned: true });
            return channelRow(env, id);
          },
        ),
        channel_create: onModel(
          'name privacy',
          (env, { name, privacy = 'public' }: { name?: string; privacy?: string }) =>
            channelRow(
              env,
              env.create(CHANNEL, {
                name,
                public: privacy,
                channel_type: 'channel',
                uuid: crypto.randomUUID(),
                channel_partner_ids: [[6, 0, [env.partner]]],
              }),
            ),
        ),
        channel_invite: onRecords('partner_ids', (env, ids, { partner_ids = [] }: { partner_ids?: number[] }) => {
          // Command 4 adds a partner and keeps the members already there. This write runs with the
          // inviting user's rights, and the notice goes out after it, when the channel already
          // includes the invited partners.
          env.write(CHANNEL, ids, { channel_partner_ids: partner_ids.map((partner) => [4, partner]) });
          env.world.bus.send(partner_ids, [CHANNEL, ids[0]], { info: 'invited' });
          return true;
        }),
        channel_seen: onRecords('', (env, ids) => {
          env.check(CHANNEL, 'read', ids);
          // Storing the newest message id brings the unread counter to zero, since it counts
          // higher ids. In an empty channel false is stored, which the counter treats as nothing
          // seen.
          for (const id of ids) remember(env, id, { seen_message_id: env.get(CHANNEL, id, 'last_message') });
          return env.get(CHANNEL, ids[0]!, 'last_message');
        }),
      },
    },
    'mail.channel.partner': {
      fields: { is_pinned: { type: 'boolean', default: true } },
      methods: {
        // a membership makes a member; whoever made a channel may be its first
        create: onModel('vals', (env, { vals = {} }: { vals?: Row }) => {
          const [all, channel] = [env.sudo(), vals.channel_id as number];
          // A channel that already has members requires write access to it; one without members
          // skips this, since nobody could pass yet as a member. The partner is then linked to the
          // channel before the record is made, keeping both sides of the membership in step.
          if (all.get<number[]>(CHANNEL, channel, 'channel_partner_ids').length) env.check(CHANNEL, 'write', [channel]);
          all.write(CHANNEL, [channel], { channel_partner_ids: [[4, vals.partner_id]] });
          return all.create('mail.channel.partner', vals);
        }),
      },
    },
    'mail.message': {
      methods: {
        message_fetch: onModel(
          'domain limit',
          (env, { domain = [], limit = PAGE }: { domain?: Domain; limit?: number }) =>
            format(env, env.search('mail.message', domain, { limit })),
        ),
        mark_all_as_read: onModel('channel_ids domain', (env, { domain = [] }: { domain?: Domain }) => {
          // The ids are collected before the write, which takes the partner out of
          // needaction_partner_ids and would leave this search with nothing to find.
          const ids = env.search('mail.message', [['needaction_partner_ids', 'in', [env.partner]], ...domain]);
          env.sudo().write('mail.message', ids, { needaction_partner_ids: [[3, env.partner]] });
          return ids;
        }),
      },
    },
    'res.partner': {
      methods: {
        im_search: onModel('name limit', (env, { name, limit = 20 }: { name?: string; limit?: number }) => {
          // The search runs on users, so partners without a user account do not turn up and the
          // limit counts users. The answer holds partner rows, with the partner's id and not the
          // user's.
          const users = env.search(
            'res.users',
            [['partner_id', '!=', env.partner], ...(name ? [['name', 'ilike', name]] : [])],
            { limit },
          );
          return env.sudo().read(
            'res.partner',
            users.map((user) => env.get<number>('res.users', user, 'partner_id')),
            ['name', 'im_status'],
          );
        }),
      },
    },
  },
} satisfies Area;
