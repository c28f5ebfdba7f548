import { ElementRef, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { SERVER_DATETIME, dayjs } from '../../dates';
import { Loadings } from '../../navigation/loadings';
import { Pages } from '../../navigation/pages';
import { Settling } from '../../navigation/settling';
import { ThisPage } from '../../navigation/this-page';
import { TimeoutFailure } from '../../server/failures';
import { OdooProvider } from '../../server/odoo-provider';
import { Overtaken } from '../../server/overtaken';
import type { Kwargs, Values } from '../../server/types';
import { LocalConfigProvider } from '../../storage/local-config';
import type { Option } from '../../ui/form/choice-window';
import { plainText } from '../../ui/pipes/plain-text';
import type { EditorField } from './editor-field';
import { EditorFields } from './editor-fields';
import { LineEditor, type LineOptions, type LineProduct } from './line-editor';
import { CANCEL_OK, type EditorOptions, OfficeEditor } from './office-editor';
import { OfficeUser } from './office-user';

const lead = {
  id: 5,
  name: 'A',
  revenue: 1000,
  partner_id: [3, 'Eva'],
  tag_ids: [1, 2],
  deadline: '2030-03-15',
  notes: 'Ana <ana@example.com>\nLuis',
  story: '<p>One &amp;</p><p><a href="/x">two</a></p>',
};
const field = (name: string, control: EditorField['control'], more?: Partial<EditorField>): EditorField => ({
  name,
  label: '',
  control,
  ...more,
});
const fields = [
  field('name', 'text', { required: true }),
  field('revenue', 'number'),
  field('partner_id', 'choice', { required: true, show: ({ name }) => name !== 'alone' }),
  field('tag_ids', 'choices'),
  field('deadline', 'date'),
  field('notes', 'notes'),
  field('story', 'html'),
];

const server = {
  objectSave: vi.fn(),
  objectupdate: vi.fn(),
  call: vi.fn<(model: string, method: string, args: unknown[], kwargs: Kwargs) => Promise<unknown>>(),
  callCreate: vi.fn(),
};
const thisPage = { close: vi.fn() };
const loadings = { showError: vi.fn(), showLoading: vi.fn(), dismissLoading: vi.fn(), alert: vi.fn() };
let page: HTMLElement;

async function settle(): Promise<void> {
  for (let round = 0; round < 3; round++) {
    TestBed.tick();
    await new Promise((resolve) => setTimeout(resolve));
  }
}

async function make(options: Partial<EditorOptions<Values>>, data?: Values & { id: number }) {
  const all = { title: '', model: 'crm.lead', data: signal(data), fields, flag: 'changed', ...options };
  const editor = TestBed.runInInjectionContext(() => new OfficeEditor(all));
  await settle();
  return editor;
}

const type = ({ form }: Pick<OfficeEditor, 'form'>, changes: Values) =>
  form.values.update((values) => ({ ...values, ...changes }));
/** What was sent, without how. */
const saves = ({ mock }: Pick<typeof server.objectSave, 'mock'>, length = 3) =>
  mock.calls.map((call: unknown[]) => call.slice(0, length));
const flag = () => TestBed.inject(LocalConfigProvider).getFlag('changed');

/** An answer that the test gives when it wants to. */
function later<T>() {
  let give!: (answer: T) => void;
  return { promise: new Promise<T>((resolve) => (give = resolve)), give };
}

beforeEach(() => {
  vi.resetAllMocks();
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  server.objectSave.mockResolvedValue(8);
  server.objectupdate.mockResolvedValue(true);
  server.call.mockResolvedValue([]);
  page = document.createElement('div');
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: ElementRef, useValue: new ElementRef(page) },
      { provide: Loadings, useValue: loadings },
      { provide: OdooProvider, useValue: server },
      { provide: OfficeUser, useValue: { company: () => Promise.resolve(4) } },
      { provide: Pages, useValue: { push: vi.fn() } },
      { provide: ThisPage, useValue: thisPage },
    ],
  });
  TestBed.inject(LocalConfigProvider).setFlag('changed', false);
});

describe('an editor of the back office', () => {
  it('does not save at the second tap on what has opened it', async () => {
    const { settling } = TestBed.inject(Settling);
    await make({});
    expect(settling()).toBe(true);
    settling.set(false);
    page.dispatchEvent(new Event('ionViewWillEnter'));
    expect(settling()).toBe(true);
  });

  it.each<[string, Values, Values]>([
    ['nothing', {}, {}],
    ['what was typed as it stood', { revenue: '1000', notes: lead.notes, story: 'One &\ntwo (/x)' }, {}],
    ['other values', { revenue: 0, deadline: '2030-04-01' }, { revenue: 0, deadline: '2030-04-01' }],
    [
      'text as text, HTML as HTML',
      { notes: 'a <b>\nc', story: 'a <b>\nc' },
      { notes: 'a <b>\nc', story: 'a &#60;b&#62;<br>c' },
    ],
    [
      'cleared fields',
      { name: 'alone', revenue: null, partner_id: false, tag_ids: [], deadline: false },
      { name: 'alone', revenue: false, partner_id: false, tag_ids: [[6, false, []]], deadline: false },
    ],
  ])('writes what was changed: %s', async (_, changes, written) => {
    const editor = await make({}, lead);
    type(editor, changes);
    await editor.save();
    expect(saves(server.objectupdate)).toEqual([['crm.lead', 5, { id: 5, ...written }]]);
    expect(thisPage.close).toHaveBeenCalledOnce();
  });

  it('makes a record of what it began with and what was filled in, once', async () => {
    const editor = await make({
      start: () => ({ type: 'lead', partner_id: [3, 'Eva'], tag_ids: [4], revenue: '0.00' }),
    });
    await editor.save();
    expect([server.objectSave.mock.calls, editor.form.tree().touched()]).toEqual([[], true]);

    type(editor, { name: 'New' });
    await Promise.all([editor.save(), editor.save()]);
    expect(saves(server.objectSave, 2)).toEqual([
      ['crm.lead', { type: 'lead', partner_id: 3, tag_ids: [[6, false, [4]]], revenue: '0.00', name: 'New' }],
    ]);
    expect(flag()).toBe(true);
  });

  it.each<[EditorField['control'], Partial<EditorField>, unknown, boolean]>([
    ['number', { required: true }, 0, true],
    ['number', { required: 'nonzero' }, 0, false],
    ['number', {}, NaN, false],
    ['choice', { required: true }, '0', false],
    ['choice', { required: true }, 0, false],
    ['choices', { required: true }, [], false],
    ['text', { required: true }, ' ', true],
    ['datetime', { required: true, readonly: true }, false, true],
  ])('a %s with %o and the value %o passes: %s', async (control, more, value, passes) => {
    const editor = await make({ fields: [field('x', control, more)], start: () => ({ x: value }) });
    expect(editor.check()).toBe(passes);
  });

  it('keeps what was typed when the server does not take it', async () => {
    const gone = new TimeoutFailure();
    server.objectupdate.mockRejectedValueOnce(gone).mockResolvedValueOnce(false);
    const editor = await make({ alert: 'short' }, lead);
    type(editor, { name: 'B' });
    await editor.save();
    await editor.save();
    expect(loadings.showError.mock.calls).toEqual([
      [gone, 'short'],
      [expect.any(Error), 'short'],
    ]);
    expect([thisPage.close.mock.calls, flag()]).toEqual([[], false]);
    await editor.save();
    expect(saves(server.objectupdate).at(-1)).toEqual(['crm.lead', 5, { id: 5, name: 'B' }]);
    expect(thisPage.close).toHaveBeenCalledOnce();
  });

  it('shows what colleagues have made of the record, saves over that only what was typed, and nothing once it is over', async () => {
    const isOver = (state: string): boolean => state !== 'sent';
    const editor = await make({ isOver, offline: 'name' }, { ...lead, state: 'draft' });
    type(editor, { notes: 'Mine' });
    editor.form.tree.revenue!().markAsDirty(); // touched, and set back
    for (const [notes, revenue, state] of [
      ['Hers', 2000, 'draft'],
      ['His', 3000, 'sent'],
      ['Theirs', 4000, 'posted'],
    ]) {
      server.objectupdate.mockRejectedValueOnce(new Overtaken({ notes }));
      server.callCreate.mockResolvedValueOnce([{ notes, revenue, state }]);
      await editor.save();
      expect(editor.form.values()).toMatchObject({ notes: 'Mine', revenue });
      expect(editor.record()).toMatchObject({ notes, revenue, state });
    }
    expect(flag()).toBe(true); // the record below is read again for whoever goes back to look
    await editor.save(); // the server objects until the state is another, so this must not wait on the phone
    const values = { id: 5, notes: 'Mine' };
    expect(server.objectupdate.mock.calls.map((call: unknown[]) => call.slice(2))).toEqual([
      [values, false, 'A', { known: { notes: lead.notes, state: 'draft' } }],
      [values, false, 'A', { known: { notes: 'Hers', state: 'draft' } }],
      [values, false, 'A', { known: { notes: 'His', state: 'sent' } }],
      [values, false, false, { known: { notes: 'Theirs', state: 'draft' } }],
    ]);
  });

  it('stays open when the line breaks just after it was found that a colleague has confirmed the record, and keeps to that', async () => {
    server.objectupdate.mockRejectedValueOnce(new Overtaken({ state: 'sale' }));
    server.callCreate.mockRejectedValueOnce(new TimeoutFailure());
    const customer = field('partner_id', 'choice', { readonly: () => editor.record()?.state === 'sale' });
    const editor: OfficeEditor = await make(
      { offline: 'name', fields: [customer, field('notes', 'notes')] },
      { ...lead, state: 'draft' },
    );
    type(editor, { partner_id: 9, notes: 'Mine' });
    await editor.save();
    expect([thisPage.close.mock.calls, editor.form.values()]).toEqual([[], { partner_id: 3, notes: 'Mine' }]);
  });

  it('lets a save wait on the phone once, and closes when the user has read that', async () => {
    const read = later<void>();
    server.objectupdate.mockRejectedValue(new TimeoutFailure());
    loadings.alert.mockResolvedValue({ closed: read.promise });
    const editor = await make({ offline: 'partner_id' }, lead);
    const saved = editor.save();
    await settle();
    await editor.save();
    expect(thisPage.close).not.toHaveBeenCalled();
    read.give();
    await saved;
    expect(saves(server.objectupdate, 5)).toEqual([['crm.lead', 5, { id: 5 }, false, 'A']]);
    expect([thisPage.close.mock.calls.length, flag()]).toEqual([1, false]);

    const fresh = await make({ offline: 'partner_id', start: () => ({ name: 'B', partner_id: [3, 'Eva'] }) });
    await fresh.save();
    expect(server.objectSave.mock.lastCall?.slice(2)).toEqual([false, 'Eva']);
  });

  it('gives a preparation local time, and sends UTC whether that converts it or not', async () => {
    vi.stubEnv('TZ', 'America/Bogota');
    const repair = vi.fn((values: Values) => ({
      ...values,
      a: dayjs(values.a as string)
        .utc()
        .format(SERVER_DATETIME),
    }));
    const times = [field('a', 'datetime'), field('b', 'datetime'), field('deadline', 'date', { always: true })];
    const editor = await make({ fields: times, repair, extra: ({ a }) => ({ copy: a, none: undefined }) }, lead);
    const utc = '2030-01-02 03:00:00';
    type(editor, { a: utc, b: utc });
    await editor.save();
    expect(repair.mock.lastCall?.[0].a).toBe('2030-01-01T22:00:00');
    expect(server.objectupdate.mock.lastCall?.[2]).toStrictEqual({
      id: 5,
      a: utc,
      b: utc,
      copy: utc,
      deadline: lead.deadline,
    });
    vi.unstubAllEnvs();
  });

  it("takes the server's defaults where the user has not been, and finds their names", async () => {
    const defaults = later<Values>();
    server.call.mockImplementation((_, method) => Promise.resolve(method === 'name_get' ? [[7, 'Sala']] : []));
    const place = field('place', 'choice', { options: { model: 'res.partner' } });
    const company = field('company', 'choice', { fallback: () => Promise.resolve(4) });
    const editor = await make({ fields: [field('name', 'text'), place, company], defaults: () => defaults.promise });
    type(editor, { name: 'Mine' });
    defaults.give({ name: 'Theirs', place: 7, state: 'draft', syncdate: 'then' });
    await settle();
    expect(editor.form.names(place)).toEqual([[7, 'Sala']]);
    await editor.save();
    expect(server.objectSave.mock.lastCall?.[1]).toEqual({ name: 'Mine', place: 7, state: 'draft', company: 4 });
  });
});

describe('the options of a choice', () => {
  it('follow the field they depend on, and a late answer replaces nothing', async () => {
    const first = later<Option[]>();
    server.call.mockReturnValueOnce(first.promise).mockResolvedValueOnce([[2, 'Of the second']]);
    const user = field('user', 'choice', {
      options: { model: 'res.users', dependsOn: 'team', args: ({ team }) => [['team', '=', team]] },
    });
    const editor = await make({ fields: [field('team', 'choice'), user] });
    expect(editor.form.shows(user)).toBe(false);
    for (const team of [1, 2]) {
      type(editor, { team });
      await settle();
    }
    first.give([[1, 'Of the first']]);
    await settle();
    expect(server.call.mock.calls.map(([, , , { args }]) => args)).toEqual([[['team', '=', 1]], [['team', '=', 2]]]);
    expect([editor.form.shows(user), editor.form.optionsOf('user')?.offer()]).toEqual([true, [[2, 'Of the second']]]);
  });

  it('are said to be none only as long as the last answer was empty', async () => {
    const next = later<Option[]>();
    server.call.mockResolvedValueOnce([]).mockReturnValueOnce(next.promise).mockRejectedValue(new TimeoutFailure());
    const user = field('user', 'choice', { options: { model: 'res.users', dependsOn: 'team' } });
    const { form } = await make({ fields: [field('team', 'choice'), user] });
    const said: unknown[] = [];
    for (const team of [1, 2, 3]) {
      type({ form }, { team });
      await settle();
      said.push(form.optionsOf('user')?.none());
    }
    expect(said).toEqual([true, false, false]);
  });

  it('are searched on the server when it has cut the list, and on the phone when it is gone', async () => {
    server.call.mockResolvedValueOnce([
      [1, 'Ana'],
      [2, 'Luis'],
    ]);
    const editor = await make({ fields: [field('x', 'choice', { options: { model: 'res.users', limit: 2 } })] });
    const search = editor.form.optionsOf('x')?.offer() as (text: string) => Promise<Option[]>;
    server.call.mockResolvedValueOnce([[3, 'Lucía']]).mockRejectedValueOnce(new TimeoutFailure());
    expect([await search('lu'), await search('lu')]).toEqual([[[3, 'Lucía']], [[2, 'Luis']]]);
  });

  it('hold a window back, which sends only a choice that the user sees', async () => {
    const send = vi.fn();
    server.call.mockRejectedValueOnce(new TimeoutFailure()).mockResolvedValue([[2, 'Luis']]);
    const who = field('who', 'choice', {
      required: true,
      offeredOnly: true,
      options: { model: 'res.users', alert: true },
    });
    const editor = await make({
      fields: [who, field('comment', 'notes')],
      start: () => ({ who: 1 }),
      waitFor: ['who'],
      buttons: CANCEL_OK,
      send,
    });
    await editor.save();
    expect([editor.state(), loadings.showError.mock.calls.length]).toEqual(['failed', 1]);
    editor.readAgain();
    await settle();
    await editor.save();
    expect([editor.state(), send.mock.calls]).toEqual(['rows', []]);
    type(editor, { who: 2 });
    await editor.save();
    expect([send.mock.calls, thisPage.close.mock.calls]).toEqual([[[{ who: 2, comment: '' }]], [[false]]]);
  });

  it('are all chosen again when a form that stays is shown again', async () => {
    const send = vi.fn();
    server.call.mockResolvedValue([
      [1, 'Bank'],
      [2, 'Cash'],
    ]);
    const journals = field('journals', 'choices', { allChosen: true, options: { model: 'account.journal' } });
    const editor = await make({
      fields: [journals, field('report', 'choice')],
      anewExcept: ['report'],
      reads: true,
      send,
    });
    page.dispatchEvent(new Event('ionViewWillEnter'));
    type(editor, { journals: [], report: 3 });
    page.dispatchEvent(new Event('ionViewWillEnter'));
    await settle();
    await editor.save();
    expect([send.mock.calls, thisPage.close.mock.calls]).toEqual([
      [[{ journals: [[6, false, [1, 2]]], report: 3 }]],
      [],
    ]);
  });
});

describe('the lines of an order', () => {
  const stored = (id: number) => ({
    id,
    name: `Line ${id}`,
    product_id: [id * 10, 'Paper'],
    product_uom: [2, 'Dozen'],
    qty: 2,
    price_unit: 50,
    discount: 10,
    tax_id: [[7, 'VAT']],
  });
  const sale = {
    id: 5,
    state: 'draft',
    order_line: [1, 2, 3],
    ids: { orderLines: [stored(1), stored(2), stored(3)] },
  };
  const fresh = { qty: 1, price_unit: 1, product_id: 1, tax_id: [[6, false, []]] };

  const picker = { page: 'SelectorProductPage', key: 'picked', params: {} } as const;

  async function open(more: Partial<LineOptions<LineProduct>> = {}) {
    const options: LineOptions<LineProduct> = {
      title: '',
      name: 'order_line',
      order: signal(sale),
      start: () => ({ product_id: 1, qty: 1, price_unit: 1 }),
      product: { picker, fill: ({ name }) => ({ name }) },
      quantity: 'qty',
      taxes: { name: 'tax_id', use: 'sale' },
      ...more,
    };
    const lines = TestBed.runInInjectionContext(() => new LineEditor(options));
    const editor = await make({ fields: [], lines }, sale);
    const pick = (product: LineProduct) => {
      lines.form.openPicker(lines.form.fields[0]!);
      TestBed.inject(LocalConfigProvider).setObject('picked', product);
      page.dispatchEvent(new Event('ionViewWillEnter'));
    };
    const commands = async () => {
      await editor.save();
      return (server.objectupdate.mock.lastCall?.[2] as Values | undefined)?.order_line;
    };
    return { lines, pick, commands };
  }

  it('go out as deleted and new ones and by what was changed, and the same again after a failure', async () => {
    const { lines, pick, commands } = await open();
    lines.edit(stored(3));
    lines.keep();
    for (const qty of [3, 4]) {
      lines.edit(lines.rows().find(({ id }) => id === 1));
      type(lines, { qty });
      lines.keep();
    }
    lines.edit(lines.rows()[0]);
    lines.keep();
    lines.remove(stored(2));
    lines.add();
    lines.keep();
    lines.remove({ id: -15 });
    lines.add();
    pick({ id: 9, name: 'Sand', uom_id: [3, 'kg'] });

    const expected = [
      [2, 2, false],
      [0, false, { ...fresh, product_id: 9, name: 'Sand', product_uom: 3 }],
      [1, 1, { qty: 4 }],
    ];
    server.objectupdate.mockResolvedValueOnce(false);
    expect([await commands(), await commands()]).toEqual([expected, expected]);
    expect(lines.rows().map((line) => [line.id, lines.subtotal(line)])).toEqual([
      [3, 90],
      [1, 180],
      [-16, 1],
    ]);
  });

  it.each([
    ['another product', 9, [3, 'kg'], { product_id: 9, product_uom: 3 }],
    ['another product of the same unit', 9, [2, 'Dozen'], { product_id: 9, product_uom: 2 }],
    ['its own product', 10, [3, 'kg'], {}],
  ] as const)('a stored line has the right unit after %s was picked', async (_, id, unit, changes) => {
    const { lines, pick, commands } = await open();
    lines.edit(stored(1));
    pick({ id, name: 'Sand', uom_id: [...unit] });
    expect(await commands()).toEqual([[1, 1, { name: 'Sand', ...changes }]]);
  });

  it('a stored line gets the unit together with the price, also of its own product', async () => {
    const { lines, pick, commands } = await open({ product: { picker, fill: () => ({ price_unit: 5 }) } });
    lines.edit(stored(1));
    pick({ id: 10, uom_id: [3, 'piece'] });
    expect(await commands()).toEqual([[1, 1, { price_unit: 5, product_uom: 3 }]]);
  });

  it.each([
    ['their company', () => [[7, 'VAT']], [7]],
    ['all companies while nobody can tell', () => Promise.reject(new TimeoutFailure()), [7, 8]],
  ])("have a product's taxes of %s", async (_, answer, taxes) => {
    const offered = later<void>();
    server.call.mockReturnValue(offered.promise.then(answer));
    const fill = () => ({ tax_id: [7, 8] });
    const { lines, pick, commands } = await open({ product: { picker, fill } });
    lines.add();
    pick({ id: 9 });
    const saved = commands(); // the taxes of the company are still on their way
    lines.edit(lines.rows().at(-1)); // opened again, and left as it is
    offered.give();
    await settle();
    lines.edit();
    expect(await saved).toMatchObject([[0, false, { tax_id: [[6, false, taxes]] }]]);
    lines.edit(stored(1));
    pick({ id: 9 });
    expect(lines.form.values().tax_id).toEqual(taxes);
  });

  it('leave out an open line only while nothing was typed into it', async () => {
    const { lines, commands } = await open();
    lines.add();
    expect([await commands(), server.objectupdate.mock.calls.length]).toEqual([undefined, 1]);
    lines.add();
    type(lines, { qty: 5 });
    expect(await commands()).toEqual([[0, false, { ...fresh, qty: 5 }]]);
  });

  it('begin with the lines that stay, for a wizard', async () => {
    const { lines, commands } = await open({ commands: 'whole', plus: 'replaces', extra: () => ({ when: 'now' }) });
    expect(await lines.values()).toEqual({ order_line: [[6, false, [1, 2, 3]]] });
    lines.remove(stored(1));
    lines.edit(stored(2));
    type(lines, { qty: 3 });
    lines.add();
    type(lines, { name: 'Advice' });
    expect(await commands()).toEqual([
      [6, false, [2, 3]],
      [0, false, { ...fresh, name: 'Advice', when: 'now' }],
      [1, 2, { ...stored(2), qty: 3, product_id: 20, product_uom: 2, tax_id: [[6, false, [7]]] }],
    ]);
  });

  it('are kept when another is to be added, unless something in them is wrong', async () => {
    const { lines } = await open();
    lines.add();
    lines.add(); // it said nothing
    lines.add();
    for (const emptied of [{ qty: null }, { price_unit: null }]) {
      type(lines, { name: 'Advice', qty: 2, price_unit: 1, ...emptied });
      lines.add();
      expect([lines.open()?.id, lines.form.tree().touched(), lines.rows().length]).toEqual([-17, true, 3]);
    }
    type(lines, { price_unit: 1 });
    lines.add();
    expect([lines.open(), lines.rows().at(-1)]).toMatchObject([undefined, { id: -17, name: 'Advice', qty: 2 }]);
  });

  it('ask back what a quantity or a price may mean', async () => {
    const { lines } = await open();
    lines.add();
    const screen = TestBed.createComponent(EditorFields);
    screen.componentRef.setInput('form', lines.form);
    await screen.whenStable();
    const numbers = (screen.nativeElement as HTMLElement).querySelectorAll('app-number-field ion-input');
    for (const input of numbers) input.dispatchEvent(new CustomEvent('ionInput', { detail: { value: '1,500' } }));
    expect(lines.form.values()).toMatchObject({ qty: NaN, price_unit: NaN });
  });

  it('hold up the save while a line lacks its product', async () => {
    const { lines, commands } = await open({ strict: true });
    lines.add();
    type(lines, { name: 'Advice' });
    await commands();
    expect([server.objectupdate.mock.calls, lines.open()?.id]).toEqual([[], -15]);
  });

  it("offer the taxes of the order's company, else the user's, and keep the products of a confirmed order", async () => {
    await open();
    const { lines } = await open({ order: signal({ ...sale, state: 'sale', company_id: 2 }) });
    expect(server.call.mock.calls.map(([, , , { args }]) => (args as unknown[][])[1]?.[2])).toEqual([4, 2]);
    expect([lines.removable(stored(1)), lines.removable({ id: -15 })]).toEqual([false, true]);
    const fixed = () => lines.form.rule(lines.form.fields[0]?.readonly);
    lines.edit(stored(1));
    expect(fixed()).toBe(true);
    lines.edit({ id: -15 });
    expect(fixed()).toBe(false);
  });
});

it('shows HTML as somebody would type it', () => {
  expect(plainText('<p>Good <b>morning</b>,</p>\n<ul><li>one</li><li>two &amp; three</li></ul>')).toBe(
    'Good morning,\none\ntwo & three',
  );
  expect([plainText('b &lt; c'), plainText(false)]).toEqual(['b < c', '']);
});
