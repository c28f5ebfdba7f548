import assert from 'node:assert/strict';
import { readFile } from 'node:fs/promises';
import { createRequire } from 'node:module';
import { after, before, beforeEach, test } from 'node:test';
import { type DemoServer, startServer } from './server.ts';
import { ask, authenticate } from './test-client.ts';

interface Item {
  id: number;
  name: string;
  likes: number;
  dislikes: number;
  iam_like: boolean;
  iam_dislike: boolean;
  views: number;
  follow_me: boolean;
  follow_me_count: number;
}
interface List<T = Item> {
  items: T[];
  pager: { total: number; page_count: number };
  search_count: number;
}

let server: DemoServer;
let session: string;

before(async () => {
  server = await startServer({ control: true });
});
after(() => server.close());
beforeEach(async () => {
  await fetch(`${server.url}/demo/reset`, { method: 'POST' });
  session = await signIn('cliente');
});

const rpc = <T = unknown>(path: string, params: unknown) => ask<T>(server.url + path, params, session);
const signIn = async (name: string) => (await authenticate(server, name)).session_id;
const call = <T>(model: string, method: string, ...args: unknown[]) =>
  rpc<T>('/web/dataset/call_kw/', { model, method, args, kwargs: {} });

async function list<T = Item>(path: string, asked: Record<string, string | number | object>): Promise<List<T>> {
  const texts = Object.entries(asked).map(([key, value]): [string, string] => [
    key,
    typeof value === 'string' ? value : JSON.stringify(value),
  ]);
  const response = await fetch(server.url + path, {
    method: 'POST',
    headers: { 'X-Openerp-Session-Id': session },
    body: new URLSearchParams(texts),
  });
  assert.equal(response.status, 200, await response.clone().text());
  return (await response.json()) as List<T>;
}

test('a list comes in pages, sorted as asked and narrowed by kind and search', async () => {
  const fields = { items: ['name', 'likes', 'dislikes'] };
  const sorting = 'likes_desc,dislikes';
  const whole = await list('/app/business', { search: [], fields, sorting, step: 1000, business_type: 'law_firm' });
  assert.ok(whole.items.length > 30);
  assert.deepEqual(
    whole.items,
    whole.items.toSorted((a, b) => b.likes - a.likes || a.dislikes - b.dislikes || a.id - b.id),
  );

  const pages = await Promise.all(
    [1, 2, 3, 4, 5].map((page) => list('/app/business', { search: [], fields, sorting, page, step: 10 })),
  );
  assert.deepEqual(
    pages.flatMap((page) => page.items),
    whole.items,
  );
  assert.deepEqual(pages[4]!.pager, { total: whole.items.length, page_count: Math.ceil(whole.items.length / 10) });

  const notaries = await list('/app/professionals', {
    search: [
      ['name', 'ilike', 'A'],
      ['country_id', 'in', [1, 2]],
    ],
    fields,
    step: 1000,
    professional_type: 'notary',
  });
  const everyone = await list('/app/professionals', { fields, step: 1000 });
  assert.ok(notaries.search_count > 3 && notaries.search_count < everyone.search_count);
  for (const type of ['law_firm', 'notary_office', 'translation_company']) {
    const { items } = await list<{ law_firm_id: { law_firm_type: string }[] }>('/app/services', {
      search: [['law_firm_id.law_firm_type', 'in', [type]]],
      fields: { items: [{ law_firm_id: ['law_firm_type'] }] },
    });
    assert.ok(items.length && items.every((item) => item.law_firm_id[0]?.law_firm_type === type));
  }
  const coming = await list<{ date_begin: string }>('/app/events', {
    search: ['&', ['state', '!=', 'cancel'], ['date_begin', '>=', '2000-01-01 00:00:00']],
    fields: { items: ['date_begin'] },
    sorting: 'date_begin DESC',
  });
  assert.deepEqual(
    coming.items,
    coming.items.toSorted((a, b) => (a.date_begin < b.date_begin ? 1 : -1)),
  );
});

test('relations come as records where their fields are asked, else as pairs and ids', async () => {
  interface Firm {
    id: number;
    country_id: unknown;
    service_ids: {
      law_firm_id: { id: number; office_ids: { country_id: [number, string] }[] }[];
      lawyer_service_ids: number[];
    }[];
  }
  const fields = {
    items: [
      'country_id',
      { service_ids: ['lawyer_service_ids', { law_firm_id: ['id', { office_ids: ['country_id'] }] }] },
    ],
  };
  const {
    items: [firm],
  } = await list<Firm>('/app/business', { fields, step: 1 });
  assert.deepEqual(firm!.country_id, firm!.service_ids[0]!.law_firm_id[0]!.office_ids[0]!.country_id);
  assert.ok(
    firm!.service_ids.every(
      ({ law_firm_id, lawyer_service_ids }) =>
        law_firm_id[0]!.id === firm!.id && lawyer_service_ids.every(Number.isInteger),
    ),
  );

  const view = async (business_id: number) =>
    (await list('/app/partner/view', { business_id, fields: { item: ['name'] } })) as unknown as { item: Item[] };
  assert.deepEqual(
    (await view(firm!.id)).item.map(({ id }) => id),
    [firm!.id],
  );
  assert.deepEqual(await view(99_999), { item: [] });
});

test('a second vote of the same kind takes the first back, another replaces it', async () => {
  const fields = { items: ['likes', 'dislikes', 'iam_like', 'iam_dislike', 'views', 'follow_me', 'follow_me_count'] };
  const { items } = await list('/app/professionals', { fields, step: 1000 });
  const person = items.find((item) => !item.iam_like && !item.iam_dislike && !item.follow_me)!;
  const { id, likes, dislikes } = person;
  const read = async () => (await list('/app/professionals', { search: [['id', '=', id]], fields })).items[0]!;
  const steps = [
    ['like', 1, 0],
    ['dislike', 0, 1],
    ['like', 1, 0],
    ['like', 0, 0],
  ] as const;
  for (const [type, up, down] of steps) {
    const counts = { likes: likes + up, dislikes: dislikes + down };
    assert.deepEqual(await rpc('/votes/set_vote/', { object_id: id, object_model: 'res.partner', type }), counts);
    assert.deepEqual(await read(), { ...person, ...counts, iam_like: !!up, iam_dislike: !!down });
  }

  await rpc('/website_wall/wall/toggle_follow', { id });
  await call('res.partner', 'set_app_viewed', [id]);
  assert.deepEqual(await read(), {
    ...person,
    follow_me: true,
    follow_me_count: person.follow_me_count + 1,
    views: person.views + 1,
  });
  const followed = await rpc<List>('/website/app/search/follow', { follow: true, page: 1 });
  assert.ok(followed.items.some((item) => item.id === id));
  await rpc('/website_wall/wall/toggle_follow', { id });
  assert.equal((await read()).follow_me, false);
});

test('a firm learns who votes on its service and looks at it', async () => {
  const [service] = await call<{ id: number; iam_like: boolean }[]>(
    'product.product',
    'search_read',
    [['default_code', '=', 'LEG-1']],
    ['iam_like'],
  );
  const { id, iam_like } = service!;
  const known = async (model: string, field: string) => {
    session = await signIn('lucia');
    const rows = await call<Record<string, unknown>[]>(
      model,
      'search_read',
      [
        ['product_id', '=', id],
        ['partner_id.name', '=', 'Carlos Paredes'],
      ],
      [field],
    );
    session = await signIn('cliente');
    return rows.map((row) => row[field]);
  };
  const [views = 0] = await known('user.viewed', 'count');
  await call('product.product', 'set_app_viewed', [id]);
  assert.deepEqual(await known('user.viewed', 'count'), [Number(views) + 1]);
  if (iam_like) await rpc('/votes/set_vote/', { object_id: id, object_model: 'product.product', type: 'like' });
  for (const [type, votes] of [
    ['like', [true]],
    ['dislike', [false]],
    ['dislike', []],
  ] as const) {
    await rpc('/votes/set_vote/', { object_id: id, object_model: 'product.product', type });
    assert.deepEqual(await known('user.vote', 'is_like'), votes);
  }
});

test('an offer is renegotiated, accepted, or begun by the client', async () => {
  const ask = (product_id: number) =>
    rpc<Record<string, unknown>>('/website_social_crm/app/crm/offer/data', { product_id });
  const answer = (product_id: number, amount: unknown, comment: string) =>
    rpc('/website_social_crm/crm/offer', { amount, comment, product_id, product_qty: 1 });
  const [order] = await call<{ id: number; order_line: number[] }[]>(
    'sale.order',
    'search_read',
    [['state', '=', 'offer']],
    ['order_line'],
  );
  const [line] = await call<{ product_id: [number, string] }[]>('sale.order.line', 'read', order!.order_line, [
    'product_id',
  ]);
  const product = line!.product_id[0];

  for (const amount of ['', 'abc', 0, -5]) await assert.rejects(answer(product, amount, 'x'), /precio/);
  await answer(product, 80, '¿Y por 80?');
  assert.deepEqual(await ask(product), {
    so: order!.id,
    state: 'offer',
    product_quantity: 1,
    product_subtotal: 80,
    currency: 'USD',
    note: '¿Y por 80?',
    author_last_note: 'Carlos Paredes',
  });
  await answer(product, null, 'Acepto la oferta');
  assert.deepEqual([(await ask(product)).state, (await ask(product)).product_subtotal], ['offer_confirm', 80]);

  const { items } = await list('/app/services', { fields: { items: ['id'] }, step: 1000 });
  const other = items.map(({ id }) => id).find((id) => id !== product)!;
  if ((await ask(other)).so === false) await assert.rejects(answer(other, null, 'Acepto la oferta'));
  await answer(other, 25, 'Por favor');
  assert.equal((await ask(other)).product_subtotal, 25);

  session = await signIn('lucia');
  assert.deepEqual(await ask(product), { so: false });
  const [sold] = await call<{ message_ids: number[] }[]>('sale.order', 'read', [order!.id], ['message_ids']);
  assert.equal(sold!.message_ids.length, 2);
});

test('a message to a firm becomes its lead', async () => {
  const firm = (
    await list('/app/business', { search: [['name', 'like', 'Andrade & Vega']], fields: { items: ['name'] } })
  ).items[0]!;
  await assert.rejects(
    rpc('/website_law_firm/crm/contact', { law_firm_id: firm.id, subject: '', email: 'a@example.com', comment: 'x' }),
  );
  await rpc('/website_law_firm/crm/contact', {
    law_firm_id: firm.id,
    subject: 'Herencia',
    email: 'otro@example.com',
    comment: 'Somos <dos> hermanos.',
  });
  session = await signIn('lucia');
  const [lead] = await call<{ message_ids: number[] }[]>(
    'crm.lead',
    'search_read',
    [
      ['name', '=', 'Herencia'],
      ['email_from', '=', 'otro@example.com'],
    ],
    ['message_ids'],
  );
  const messages = await call<{ body: string; needaction: boolean }[]>('mail.message', 'read', lead!.message_ids, [
    'body',
    'needaction',
  ]);
  assert.deepEqual(
    messages.map(({ body, needaction }) => [body, needaction]),
    [['<p>Somos &lt;dos> hermanos.</p>', true]],
  );
});

test('a request keeps what was typed, in its HTML field', async () => {
  await rpc('/network/request', { category_id: 0, description: 'Ana <ana@example.com>\nUrge' });
  const found = await call<{ description: string }[]>(
    'network.order',
    'search_read',
    [['description', 'ilike', 'ana@example.com']],
    ['description'],
  );
  assert.deepEqual(
    found.map(({ description }) => description),
    ['<p>Ana &lt;ana@example.com><br>Urge</p>'],
  );
});

test('a client reads the payment of the order that a notification leads to, and nobody else’s', async () => {
  const [order] = await call<{ name: string }[]>('sale.order', 'search_read', [['state', '=', 'sale']], ['name']);
  const payments = await call<{ reference: string }[]>('payment.transaction', 'search_read', [], ['reference']);
  assert.deepEqual(
    payments.map(({ reference }) => reference),
    [order!.name],
  );
});

test('the code of a record reads as the link to it', async () => {
  // the decoder that the app brings along for browsers without one
  const near = createRequire(import.meta.resolve('barcode-detector/ponyfill'));
  const decoder = (await import(near.resolve('zxing-wasm/reader'))) as {
    prepareZXingModule: (options: { overrides: { wasmBinary: Buffer } }) => void;
    readBarcodes: (picture: Uint8Array) => Promise<{ text: string }[]>;
  };
  decoder.prepareZXingModule({
    overrides: { wasmBinary: await readFile(near.resolve('zxing-wasm/reader/zxing_reader.wasm')) },
  });
  const { items } = await list<{ id: number; website_url: string }>('/app/business', {
    fields: { items: ['website_url'] },
    sorting: 'name',
    step: 1000,
  });
  // short and long texts make codes of different sizes
  const bySize = items.toSorted((a, b) => a.website_url.length - b.website_url.length);
  for (const firm of [bySize[0]!, bySize[20]!, bySize.at(-1)!]) {
    const address = `${server.url}/web/image/res.partner/${firm.id}/qr_code/250x250`;
    const picture = await (await fetch(address, { headers: { 'X-Openerp-Session-Id': session } })).arrayBuffer();
    assert.deepEqual(
      (await decoder.readBarcodes(new Uint8Array(picture))).map(({ text }) => text),
      [server.url + firm.website_url],
    );
  }
});
