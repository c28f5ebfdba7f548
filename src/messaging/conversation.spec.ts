import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AppEvents } from '../session/app-events';
import { CommunicationProvider } from '../session/communication-provider';
import { User } from '../session/user';
import { ThisPage } from '../navigation/this-page';
import { ServerFailure, TimeoutFailure } from '../server/failures';
import { OdooProvider } from '../server/odoo-provider';
import type { Domain } from '../server/types';
import { DatabaseTool } from '../storage/database';
import { LocalConfigProvider } from '../storage/local-config';
import { eventually } from '../testing/eventually';
import { Loadings } from '../navigation/loadings';
import { type ChatMessage, Conversation } from './conversation';

const ME = 7;
const OTHER = 8;

/** What the server holds, oldest first. */
let stored: ChatMessage[];
let host: HTMLElement;
/** Who is signed in. */
let user: string;
const call = vi.fn();
const config = {
  getServer: () => '',
  getUser: () => user,
  getAccount: () => ({ odooUser: user }),
  isCurrent: ({ odooUser }: { odooUser: string }) => odooUser === user,
};
const loadings = { showError: vi.fn() };
const thisPage = { close: vi.fn() };

function say(author: number, body: string): number {
  const id = (stored.at(-1)?.id ?? 0) + 1;
  stored.push({ id, author_id: [author, ''], date: '2026-01-01 10:00:00', body });
  return id;
}

/** As the server does: the newest that fulfil the conditions, at most twenty. */
async function read(_server: unknown, _channel: number, conditions: Domain): Promise<ChatMessage[]> {
  await Promise.resolve();
  const holds = ({ id, author_id }: ChatMessage) =>
    (conditions as [string, string, number][]).every(([, operator, value]) =>
      operator === '=' ? author_id && author_id[0] === value : operator === '<' ? id < value : id > value,
    );
  return stored.filter(holds).toReversed().slice(0, 20);
}

async function open(channel = { id: 3 }, reading = read): Promise<Conversation> {
  const conversation = TestBed.runInInjectionContext(() => new Conversation(() => channel, reading));
  host.dispatchEvent(new CustomEvent('ionViewWillEnter'));
  await eventually(() => expect(conversation.list.loading()).toBe(false));
  return conversation;
}

const texts = ({ messages, drafts }: Conversation) => [
  ...messages().map(({ body }) => body),
  ...drafts().map(({ text, failed }) => (failed() ? `${text}?` : `${text}…`)),
];
const news = () => TestBed.inject(AppEvents).publish('communication:poll_update', { update: true });
const posts = () => call.mock.calls.filter(([, method]) => method === 'message_post');

/** The app starts: nothing is in memory any more. */
function start(): void {
  TestBed.resetTestingModule();
  TestBed.configureTestingModule({
    providers: [
      { provide: ElementRef, useValue: new ElementRef(host) },
      { provide: CommunicationProvider, useValue: { poll: () => undefined } },
      { provide: Loadings, useValue: loadings },
      { provide: LocalConfigProvider, useValue: config },
      { provide: OdooProvider, useValue: { call } },
      { provide: ThisPage, useValue: thisPage },
      {
        provide: User,
        useValue: { loadLocalUserInfo: () => Promise.resolve({ partner_id: ME, display_name: 'Lucía' }) },
      },
    ],
  });
}

function signOut(): Promise<void> {
  TestBed.inject(AppEvents).publish('session:ended', { update: true });
  return DatabaseTool.cleanData();
}

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  stored = [];
  user = 'lucia';
  host = document.createElement('div');
  for (const mock of [loadings.showError, thisPage.close]) mock.mockReset();
  call
    .mockReset()
    .mockImplementation((_model: string, method: string, _args: unknown, { body }: { body: string }) =>
      Promise.resolve(method === 'message_post' ? say(ME, body) : true),
    );
  start();
});
afterEach(signOut);

it('closes when there is nothing to talk about', async () => {
  const close = TestBed.runInInjectionContext(() => new Conversation(() => undefined, read));
  host.dispatchEvent(new CustomEvent('ionViewWillEnter'));
  expect(thisPage.close).toHaveBeenCalled();
  expect(close.list.loading()).toBe(false);
  await Promise.resolve();
});

it('misses nothing that was said meanwhile, also when it is more than one answer holds', async () => {
  for (let count = 0; count < 30; count++) say(OTHER, `a${count}`);
  const chat = await open();
  expect(chat.messages()).toHaveLength(20);
  for (let count = 0; count < 45; count++) say(OTHER, `b${count}`);
  news();
  await eventually(() => expect(texts(chat).at(-1)).toBe('b44'));
  expect(chat.messages()).toHaveLength(65);
  await chat.list.next();
  expect(texts(chat)).toEqual(stored.map(({ body }) => body));
});

it('shows what is written at once, in order, and just once', async () => {
  say(OTHER, 'Hola');
  const chat = await open();
  chat.send('1 < 2');
  chat.send('Sí');
  expect(texts(chat)).toEqual(['Hola', '1 < 2…', 'Sí…']);
  say(OTHER, 'Antes');
  await eventually(() => expect(chat.drafts()).toEqual([]));
  news();
  await eventually(() => expect(texts(chat)).toEqual(['Hola', 'Antes', '1 &#60; 2', 'Sí']));
});

it('a message whose answer was lost counts as sent, and is not sent again', async () => {
  const chat = await open();
  call.mockImplementation((_model: string, method: string, _args: unknown, { body }: { body: string }) => {
    if (method === 'message_post') say(ME, `<p>${body}</p>`);
    return Promise.reject(new TimeoutFailure());
  });
  chat.send('Uno');
  chat.send('Dos');
  await eventually(() => expect(texts(chat)).toEqual(['Uno?', 'Dos?']));
  chat.sendAgain(chat.drafts()[1]!);
  await eventually(() => expect(texts(chat)).toEqual(['<p>Uno</p>', '<p>Dos</p>']));
  expect(posts()).toHaveLength(2);
});

it('a message whose answer was lost is not sent again while the phone alone says what stands there', async () => {
  let gone = false;
  const chat = await open({ id: 3 }, async (...given) =>
    gone ? Object.assign([], { syncdate: '01/02/2026 10:00 AM' }) : read(...given),
  );
  call.mockImplementation((_model: string, method: string, _args: unknown, { body }: { body: string }) => {
    if (method === 'message_post') say(ME, body);
    return Promise.reject(new TimeoutFailure());
  });
  chat.send('Uno');
  await eventually(() => expect(texts(chat)).toEqual(['Uno?']));
  gone = true;
  chat.sendAgain(chat.drafts()[0]!);
  await eventually(() => expect(texts(chat)).toEqual(['Uno?']));
  expect(posts()).toHaveLength(1);
});

it('of two drafts with the same words, the one that was not sent stays, whatever is read before the other is answered', async () => {
  const chat = await open();
  const answer = call.getMockImplementation()!;
  call.mockRejectedValue(new TimeoutFailure());
  chat.send('Sí');
  await eventually(() => expect(texts(chat)).toEqual(['Sí?']));
  let arrive = (_id: number): void => undefined;
  call.mockImplementation((_model: string, method: string) =>
    Promise.resolve(method === 'message_post' ? new Promise((resolve) => (arrive = resolve)) : true),
  );
  chat.send('Sí');
  await eventually(() => expect(posts()).toHaveLength(2));
  const id = say(ME, 'Sí');
  news();
  await eventually(() => expect(chat.messages()).toHaveLength(1));
  arrive(id);
  await eventually(() => expect(texts(chat)).toEqual(['Sí', 'Sí?']));

  call.mockImplementation(answer);
  chat.sendAgain(chat.drafts()[0]!);
  await eventually(() => expect(texts(chat)).toEqual(['Sí', 'Sí']));
});

it.each([
  ['before', ['Sí', 'Sí?']],
  ['after', ['Sí', 'Sí']],
])(
  'of two such drafts none stays on its way when the second arrives %s the first is tried again on the next visit',
  async (when, end) => {
    const chat = await open();
    call.mockRejectedValue(new TimeoutFailure());
    chat.send('Sí');
    await eventually(() => expect(texts(chat)).toEqual(['Sí?']));
    const answers: ((id: number) => void)[] = [];
    call.mockImplementation((_model: string, method: string) =>
      Promise.resolve(method === 'message_post' ? new Promise((resolve) => answers.push(resolve)) : true),
    );
    chat.send('Sí');
    await eventually(() => expect(answers).toHaveLength(1));
    const next = await open();
    const early = when === 'before' && say(ME, 'Sí');
    next.sendAgain(next.drafts()[0]!);
    if (!early) await eventually(() => expect(answers).toHaveLength(2));
    const id = early || say(ME, 'Sí');
    news();
    await eventually(() => expect(texts(next)).toEqual(['Sí', 'Sí…']));
    answers[1]?.(say(ME, 'Sí'));
    answers[0]!(id);
    await eventually(() => expect(texts(next)).toEqual(end));
  },
);

it('what could not be sent is still there on the next visit', async () => {
  const chat = await open();
  chat.send('Sí');
  await eventually(() => expect(texts(chat)).toEqual(['Sí']));
  call.mockRejectedValue(new TimeoutFailure());
  chat.send('Sí');
  await eventually(() => expect(texts(chat)).toEqual(['Sí', 'Sí?']));
  expect(texts(await open())).toEqual(['Sí', 'Sí?']);
});

it('what could not be sent is not taken for the own message of the same words right before it', async () => {
  say(ME, 'Gracias');
  const chat = await open();
  call.mockRejectedValue(new TimeoutFailure());
  chat.send('Gracias');
  await eventually(() => expect(texts(chat)).toEqual(['Gracias', 'Gracias?']));
  expect(texts(await open())).toEqual(['Gracias', 'Gracias?']);
});

it('what was written while nothing could be read is sent once that is possible', async () => {
  let gone = true;
  const reading: typeof read = (...given) => (gone ? Promise.reject(new TimeoutFailure()) : read(...given));
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  const answer = call.getMockImplementation()!;
  call.mockRejectedValue(new TimeoutFailure());
  say(OTHER, 'Hola');
  const chat = await open({ id: 3 }, reading);
  chat.send('Sí');
  await eventually(() => expect(texts(chat)).toEqual(['Sí?']));
  chat.sendAgain(chat.drafts()[0]!);
  await eventually(() => expect(texts(chat)).toEqual(['Sí?']));
  gone = false;
  call.mockImplementation(answer);
  chat.sendAgain(chat.drafts()[0]!);
  await eventually(() => expect(texts(chat)).toEqual(['Hola', 'Sí']));
});

it('what was written before the conversation has come is not taken for an older message of the same words', async () => {
  say(ME, 'Gracias');
  const chat = TestBed.runInInjectionContext(() => new Conversation(() => ({ id: 3 }), read));
  host.dispatchEvent(new CustomEvent('ionViewWillEnter'));
  chat.send('Uno');
  chat.send('Gracias');
  await eventually(() => expect(texts(chat)).toEqual(['Gracias', 'Uno', 'Gracias']));
  expect(posts()).toHaveLength(2);
});

it('what waits for its turn does not go out in the name of the next user', async () => {
  const chat = await open();
  let answer = (_id: number): void => undefined;
  call.mockImplementation(() => new Promise((resolve) => (answer = resolve)));
  chat.send('Uno');
  chat.send('Dos');
  await eventually(() => expect(posts()).toHaveLength(1));
  user = 'carlos';
  answer(say(ME, 'Uno'));
  await eventually(() => expect(texts(chat)).toEqual(['Uno', 'Dos?']));
  expect(posts()).toHaveLength(1);
  call.mockClear();
  host.dispatchEvent(new CustomEvent('ionViewWillLeave'));
  expect(call).not.toHaveBeenCalled();
  expect(loadings.showError).not.toHaveBeenCalled();
});

it('a message that was refused can be sent again or be dropped', async () => {
  const chat = await open();
  const answer = call.getMockImplementation()!;
  call.mockRejectedValue(new ServerFailure('', 'Not in this channel', {}));
  chat.send('Uno');
  chat.send('Dos');
  await eventually(() => expect(texts(chat)).toEqual(['Uno?', 'Dos?']));
  expect(loadings.showError).toHaveBeenCalledTimes(2);
  call.mockImplementation(answer);
  chat.discard(chat.drafts()[0]!);
  chat.sendAgain(chat.drafts()[0]!);
  await eventually(() => expect(texts(chat)).toEqual(['Dos']));
});

it('tells once that newer messages cannot be read, and again after they could', async () => {
  const reading = vi.fn(read);
  const chat = await open({ id: 3 }, reading);
  for (const told of [1, 2]) {
    reading.mockRejectedValueOnce(new TimeoutFailure()).mockRejectedValueOnce(new TimeoutFailure());
    say(OTHER, 'Hola');
    news();
    news();
    news();
    await eventually(() => expect(chat.messages()).toHaveLength(told));
    expect(loadings.showError).toHaveBeenCalledTimes(told);
  }
});

it.each([0, 50])(
  'what was not sent when the app was closed stands there on the next start; what had arrived does not, %i messages later',
  async (later) => {
    let gone = true;
    const reading: typeof read = (...given) => (gone ? Promise.reject(new TimeoutFailure()) : read(...given));
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const answer = call.getMockImplementation()!;
    const chat = await open({ id: 3 }, reading);
    chat.send('Uno');
    await eventually(() => expect(texts(chat)).toEqual(['Uno?']));
    gone = false;
    call.mockImplementation((_model: string, method: string, _args: unknown, { body }: { body: string }) => {
      if (method === 'message_post') say(ME, body);
      return new Promise(() => undefined);
    });
    chat.sendAgain(chat.drafts()[0]!);
    for (const text of ['Dos', 'Tres', 'Dos']) chat.send(text); // they wait for their turn
    await eventually(() => expect(posts()).toHaveLength(1));
    for (let count = 0; count < later; count++) say(OTHER, 'Hola');

    call.mockImplementation(answer);
    start();
    const next = await open();
    expect(texts(next).slice(-4)).toEqual([later ? 'Hola' : 'Uno', 'Dos?', 'Tres?', 'Dos?']);
    next.discard(next.drafts()[0]!);
    next.sendAgain(next.drafts()[1]!);
    await eventually(() => expect(texts(next).slice(-2)).toEqual(['Dos', 'Tres?']));
    start();
    expect(texts(await open()).slice(-2)).toEqual(['Dos', 'Tres?']);
  },
);

it('what was not sent is not taken for a message of the same words that was, also after the app was closed', async () => {
  const chat = await open();
  const answer = call.getMockImplementation()!;
  call.mockRejectedValue(new TimeoutFailure());
  chat.send('Sí');
  await eventually(() => expect(texts(chat)).toEqual(['Sí?']));
  call.mockImplementation(answer);
  chat.send('Sí');
  await eventually(() => expect(texts(chat)).toEqual(['Sí', 'Sí?']));
  start();
  expect(texts(await open())).toEqual(['Sí', 'Sí?']);
});

it('what was not sent is nobody else’s, and goes with the sign-out, whatever is answered after it', async () => {
  const chat = await open();
  call.mockRejectedValue(new TimeoutFailure());
  chat.send('Uno');
  chat.send('Dos');
  await eventually(() => expect(texts(chat)).toEqual(['Uno?', 'Dos?']));
  user = 'carlos';
  start();
  expect(texts(await open())).toEqual([]);
  user = 'lucia';
  start();
  const last = await open();
  expect(texts(last)).toEqual(['Uno?', 'Dos?']);

  let arrive = (_id: number): void => undefined;
  call.mockImplementation((_model: string, method: string) =>
    Promise.resolve(method === 'message_post' ? new Promise((resolve) => (arrive = resolve)) : true),
  );
  last.sendAgain(last.drafts()[0]!);
  await eventually(() => expect(posts()).toHaveLength(3));
  last.send('Tres');
  await signOut();
  const next = await open();
  expect(texts(next)).toEqual([]);
  call.mockRejectedValue(new TimeoutFailure());
  next.send('Cuatro');
  await eventually(() => expect(texts(next)).toEqual(['Cuatro?']));
  arrive(say(ME, 'Uno'));
  await eventually(() => expect(texts(last)).toEqual(['Uno']));
  start();
  expect(texts(await open())).toEqual(['Uno', 'Cuatro?']);
  expect(posts()).toHaveLength(4);
});

it('what was not sent in another browser tab stays there until that is closed', async () => {
  const held: { name: string }[] = [];
  const locks = {
    request: (name: string) => new Promise(() => held.push({ name })),
    query: () => Promise.resolve({ held: [...held] }),
  };
  vi.stubGlobal('navigator', Object.create(navigator, { locks: { value: locks } }));
  start();
  const chat = await open();
  call.mockRejectedValue(new TimeoutFailure());
  chat.send('Uno');
  await eventually(() => expect(texts(chat)).toEqual(['Uno?']));
  start();
  expect(texts(await open())).toEqual([]);
  held.shift();
  start();
  expect(texts(await open())).toEqual(['Uno?']);
  vi.unstubAllGlobals();
});

it.each([
  [
    'stores nothing',
    () =>
      vi.spyOn(IDBDatabase.prototype, 'transaction').mockImplementation(() => {
        throw new DOMException('', 'QuotaExceededError');
      }),
  ],
  [
    'never answers',
    () => vi.spyOn(IDBObjectStore.prototype, 'put').mockReturnValue(new IDBRequest() as IDBRequest<IDBValidKey>),
  ],
])('a phone that %s sends all the same, and has in memory what could not be sent', async (_, fail) => {
  fail();
  const chat = await open();
  chat.send('Uno');
  await eventually(() => expect(texts(chat)).toEqual(['Uno']));
  call.mockRejectedValue(new TimeoutFailure());
  chat.send('Dos');
  await eventually(() => expect(texts(chat)).toEqual(['Uno', 'Dos?']));
  expect(texts(await open())).toEqual(['Uno', 'Dos?']);
  vi.restoreAllMocks();
});

it('what is written while it is still looked for a former message is not taken for an older one of the same words', async () => {
  say(ME, 'Sí');
  const answer = call.getMockImplementation()!;
  call.mockRejectedValue(new TimeoutFailure());
  const chat = await open();
  chat.send('Adiós');
  await eventually(() => expect(texts(chat)).toEqual(['Sí', 'Adiós?']));
  for (let count = 0; count < 30; count++) say(OTHER, 'Hola');

  start();
  let found = (): void => undefined;
  const looking = new Promise<void>((resolve) => (found = resolve));
  const look = vi.fn(() => looking);
  const next = TestBed.runInInjectionContext(
    () =>
      new Conversation(
        () => ({ id: 3 }),
        async (...given) => {
          if (given[2].length > 1) await look();
          return read(...given);
        },
      ),
  );
  host.dispatchEvent(new CustomEvent('ionViewWillEnter'));
  await eventually(() => expect(look).toHaveBeenCalled());
  next.send('Sí');
  await eventually(() => expect(next.drafts()[1]!.failed()).toBe(true));
  found();
  call.mockImplementation(answer);
  await eventually(() => expect(texts(next).slice(-3)).toEqual(['Hola', 'Adiós?', 'Sí?']));
  next.sendAgain(next.drafts()[1]!);
  await eventually(() => expect(texts(next).slice(-3)).toEqual(['Hola', 'Sí', 'Adiós?']));
});
