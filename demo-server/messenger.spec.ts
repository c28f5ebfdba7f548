import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { type DemoServer, startServer } from './server.ts';
import { ask, authenticate } from './test-client.ts';

interface Channel {
  id: number;
  uuid: string;
  name: string;
  message_unread_counter: number;
  direct_partner: { id: number; name: string }[];
}
type Slots = Record<'channel_direct_message' | 'channel_channel' | 'channel_private_group', Channel[]>;

let server: DemoServer;
before(async () => void (server = await startServer()));
after(() => server.close());

async function signIn(name: string) {
  const { session_id, partner_id } = await authenticate(server, name);
  const rpc = <T>(path: string, params: unknown) => ask<T>(server.url + path, params, session_id);
  return {
    partner: partner_id,
    slots: async () => (await rpc<{ channel_slots: Slots }>('/mail/client_action', {})).channel_slots,
    leave: () => rpc('/web/session/destroy', {}),
    poll: (last: number) => rpc<{ id: number }[]>('/longpolling/poll', { channels: [], last, options: {} }),
    call: <T>(model: string, method: string, args: unknown[], kwargs = {}) =>
      rpc<T>('/web/dataset/call_kw', { model, method, args, kwargs }),
  };
}

test('a chat of two is found again, counts what is unread, and comes back with a new message', async () => {
  const [lucia, client] = await Promise.all([signIn('lucia'), signIn('cliente')]);
  const open = () => lucia.call<Channel>('mail.channel', 'channel_get_and_minimize', [[client.partner]]);
  const chat = await open();
  assert.deepEqual([chat.direct_partner[0]?.id, chat.message_unread_counter], [client.partner, 2]);
  const listed = async () =>
    (await lucia.slots()).channel_direct_message.find(({ id }) => id === chat.id)?.message_unread_counter;
  await lucia.call('mail.channel', 'channel_seen', [[chat.id]]);
  assert.equal(await listed(), 0);
  await lucia.call('mail.channel', 'channel_pin', [[chat.uuid]]);
  assert.equal(await listed(), undefined);
  await client.call('mail.channel', 'message_post', [chat.id], {
    body: '¿Sigue ahí?',
    message_type: 'comment',
    subtype: 'mail.mt_comment',
  });
  assert.equal(await listed(), 1);
  assert.equal((await open()).id, chat.id);
});

test('whoever has signed in nowhere answers after a moment', async () => {
  const client = await signIn('cliente');
  await (await signIn('rafael.vega')).leave();
  const chats: number[] = [];
  const write = async (name: string) => {
    const [person] = await client.call<{ id: number }[]>('res.partner', 'im_search', [name, 1]);
    const chat = await client.call<Channel>('mail.channel', 'channel_get_and_minimize', [[person!.id]]);
    chats.push(chat.id);
    const message = { body: 'Gracias', message_type: 'comment', subtype: 'mail.mt_comment' };
    return { person: person!.id, sent: await client.call<number>('mail.channel', 'message_post', [chat.id], message) };
  };
  await write('Rafael Vega');
  const { person: notary, sent } = await write('Rosario Cevallos');
  const known = await client.poll(0);
  await client.poll(known.at(-1)!.id);
  const newer = await client.call<{ author_id: [number, string] }[]>('mail.message', 'message_fetch', [
    [
      ['id', '>', sent],
      ['channel_ids', 'in', chats],
    ],
  ]);
  assert.deepEqual(
    newer.map(({ author_id }) => author_id[0]),
    [notary],
  );
});

test('channels are made, found, joined and left; only members read a private one', async () => {
  const [lucia, client] = await Promise.all([signIn('lucia'), signIn('cliente')]);
  const found = async (name: string) =>
    (await client.call<Channel[]>('mail.channel', 'channel_search_to_join', [name])).length;
  const made = await Promise.all(
    ['private', 'public'].map((access) =>
      lucia.call<Channel>('mail.channel', 'channel_create', [`Prueba ${access}`, access]),
    ),
  );
  assert.equal(await found('prueba'), 1);
  await client.call('mail.channel', 'channel_join_and_get_info', [[made[1]!.id]]);
  assert.equal(await found('prueba'), 0);
  await client.call('mail.channel', 'action_unfollow', [[made[1]!.id]]);
  assert.equal(await found('prueba'), 1);
  await assert.rejects(client.call('mail.channel', 'channel_seen', [[made[0]!.id]]));
  await lucia.call('mail.channel', 'channel_invite', [made[0]!.id], { partner_ids: [client.partner] });
  assert.deepEqual(
    (await client.slots()).channel_private_group.map(({ name }) => name),
    ['Prueba private'],
  );
});
