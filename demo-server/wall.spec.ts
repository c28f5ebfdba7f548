/*
 * Runs one demo server for all the tests and talks to it over HTTP, switching between users to see
 * what each of them gets. The data are reset and `cliente` is signed in before each test, so a
 * test may change posts freely. `session` is shared: signIn replaces it and rpc reads it at the
 * moment of the call, so the last awaited signIn decides in whose name a request goes.
 */
import assert from 'node:assert/strict';
import { after, before, beforeEach, test } from 'node:test';
import { type DemoServer, startServer } from './server.ts';
import { ask, authenticate } from './test-client.ts';

interface Comment {
  id: number;
  body: string;
  author: { id: number; name: string };
  children: Comment[];
}
interface Post {
  id: number;
  author_id: number;
  content: string;
  images_urls: string[];
  messages: Comment[];
}

let server: DemoServer;
let session = '';

before(async () => {
  server = await startServer({ control: true });
});
after(() => server.close());
// The reset comes first because it makes a new world with its own sessions; a session opened
// before it would belong to the old one.
beforeEach(async () => {
  await fetch(`${server.url}/demo/reset`, { method: 'POST' });
  await signIn('cliente');
});

const rpc = <T = unknown>(path: string, params: unknown) => ask<T>(server.url + path, params, session);
async function signIn(name: string) {
  session = (await authenticate(server, name)).session_id;
}
/**
 * Fields in `asked` are spread last and so replace the defaults, which is how `own` below asks for
 * one author's wall.
 */
const wall = async (asked: object = {}) =>
  (await rpc<{ news: Post[] }>('/app/wall', { page: 1, news: 'news', wall_id: false, ...asked })).news;

test('a post reaches everybody until its author makes it private or takes it away', async () => {
  const upload = await rpc<number>('/website_wall/wall/app/attachment/add', {
    upload: '/9j/4AAQ',
    filename: 'mobileapp0',
  });
  await rpc('/website_wall/wall/post', { content: '<b>Hola</b>\na todos', attachments: [{ id: upload }] });
  const [post] = await wall();
  // The markup comes back as text: each opening angle bracket is escaped while the closing one
  // stays, and the newline becomes a break inside a single paragraph.
  assert.equal(post!.content, '<p>&lt;b>Hola&lt;/b><br>a todos</p>');

  await signIn('ventas');
  assert.equal((await wall())[0]!.id, post!.id);
  const picture = await fetch(server.url + post!.images_urls[0]!, { headers: { 'X-Openerp-Session-Id': session } });
  assert.equal(picture.headers.get('content-type'), 'image/jpeg');
  for (const route of ['/website/publish', '/website_wall/wall/remove'])
    await assert.rejects(rpc(route, { id: post!.id, object: 'wall.news' }));

  await signIn('cliente');
  // One call takes the post off the common wall; its author still finds it through `own`, but
  // ventas does not.
  await rpc('/website/publish', { id: post!.id, object: 'wall.news' });
  assert.notEqual((await wall())[0]!.id, post!.id);
  const own = { news: 'wall', wall_id: post!.author_id };
  assert.equal((await wall(own))[0]!.id, post!.id);
  await signIn('ventas');
  assert.notEqual((await wall(own))[0]!.id, post!.id);
  await signIn('cliente');
  await rpc('/website_wall/wall/remove', { id: post!.id });
  assert.notEqual((await wall(own))[0]!.id, post!.id);
});

test('what somebody hides or reports, others still see', async () => {
  const [first, second] = await wall();
  await rpc('/website_wall/wall/hide', { id: first!.id });
  await assert.rejects(rpc('/website_wall/wall/denounce', { news_id: second!.id, comment: '', reason_ids: [] }));
  await rpc('/website_wall/wall/denounce', { news_id: second!.id, comment: 'Falso', reason_ids: [] });
  const ids = async () => (await wall()).map(({ id }) => id);
  assert.ok(!(await ids()).some((id) => id === first!.id || id === second!.id));
  session = '';
  assert.deepEqual((await ids()).slice(0, 2), [first!.id, second!.id]);
});

test('answers stand under their comments, and whoever is answered hears of it', async () => {
  const [post] = await wall();
  const say = (message: string, parent_id?: number) =>
    rpc<{ id: number; author_id: number }>('/website_mail/post/json', {
      parent_id,
      res_id: post!.id,
      res_model: 'wall.news',
      message,
    });
  const comment = await say('¿Y los domingos?');
  const unread = () => rpc<number>('/website_social_notification/inbox/news_count', {});
  // Counted as cliente before ventas answers, since the count is asked for in the name of whoever
  // is signed in.
  const before = await unread();
  await signIn('ventas');
  const answer = await say('También', comment.id);
  // The answer must sit among the children of the comment, which itself stays the last one at the
  // top level.
  const last = (await wall())[0]!.messages.at(-1)!;
  assert.deepEqual(
    [last.id, last.author.id, last.children.map(({ id }) => id)],
    [comment.id, comment.author_id, [answer.id]],
  );
  await signIn('cliente');
  assert.equal(await unread(), before + 1);
  const listed = { model: 'mail.message', domain: [['message_type', '=', 'notification']], sort: 'id desc', limit: 1 };
  const { records } = await rpc<{ records: { id: number }[] }>('/web/dataset/search_read', listed);
  assert.equal(records[0]!.id, answer.id);
});
