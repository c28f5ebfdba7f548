/*
 * Drives the real message page against a fake server and checks both what it sends and whether it
 * closes. Before each test the answers, the log of requests and the mocks are set anew; a test may
 * then replace an answer before it opens the page. The helpers of `open` act on the rendered
 * fields and wait where the page needs time.
 */
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideTranslateService } from '@ngx-translate/core';
import { Pages } from '../../navigation/pages';
import { provideIonic } from '../../navigation/provide-ionic';
import { ThisPage } from '../../navigation/this-page';
import { fakeServer, refusal, type Sent } from '../../testing/fake-server';
import { eventually } from '../../testing/eventually';
import { AddNewMessagePage } from './add-new-message.page';
import { Loadings } from '../../navigation/loadings';
import { ChoiceField } from '../form/choice-field';

/**
 * The mocks are shared by the tests, so their calls have to be cleared before each one, or the
 * "exactly once" checks would count earlier calls.
 */
const thisPage = { close: vi.fn() };
const loadings = { showLoading: vi.fn(), dismissLoading: vi.fn(), showError: vi.fn() };
/**
 * Answers by method name. They are functions, so a test can refuse a call or hold its answer back.
 */
let answers: Record<string, () => unknown>;
let sent: Sent[];
/**
 * Reads the log at the time of the call, so it has to be called after the requests are made.
 */
const requests = (method: string) => sent.filter(({ params }) => params.method === method).map(({ params }) => params);

beforeEach(() => {
  vi.clearAllMocks();
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  answers = {
    name_search: () => [
      [7, 'Ana'],
      [8, 'Luis'],
    ],
    default_get: () => ({
      subject: 'Re: Visa',
      body: '',
      is_log: false,
      model: 'crm.lead',
      parent_id: false,
      partner_ids: [],
      res_id: 5,
    }),
    // Partner 7 comes twice and one entry has no partner id. Only 7 and 9 are to be left, shown as
    // "Ana, Eva".
    message_get_suggested_recipients: () => ({
      5: [
        [7, 'Ana', 'Customer'],
        [false, 'x@example.com', ''],
        [7, 'Ana', 'Seller'],
        [9, 'Eva', ''],
      ],
    }),
    create: () => 33,
    send_mail_action: () => false,
  };
  // The answer is looked up at each request, so replacing an entry later still works. A method
  // without an entry throws.
  sent = fakeServer(({ params }) => answers[params.method as string]!());
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: Pages, useValue: {} },
      { provide: ThisPage, useValue: thisPage },
      { provide: Loadings, useValue: loadings },
    ],
  });
});

async function open(record?: { id: number; email_from: string | false }) {
  const fixture = TestBed.createComponent(AddNewMessagePage);
  fixture.componentRef.setInput('data', record);
  fixture.componentRef.setInput('model', 'crm.lead');
  await fixture.whenStable();
  const window = fixture.nativeElement as HTMLElement;
  return {
    window,
    // Sets the field's value directly, without its dialog. Until the field is rendered the query
    // finds nothing and the attempt is repeated.
    choose: (partner: number) =>
      eventually(() => {
        const field = fixture.debugElement.query(By.directive(ChoiceField));
        (field.componentInstance as ChoiceField).value.set([partner]);
      }),
    recipients: (text: string) => eventually(() => expect(window.querySelector('ion-select')?.selectedText).toBe(text)),
    // Takes the second button of the page by position, so a button added before it breaks the
    // tests.
    send: () => window.querySelectorAll('ion-button')[1]!.click(),
    type: (field: 'ion-input' | 'ion-textarea', value: string) => {
      const element = window.querySelector<HTMLIonInputElement | HTMLIonTextareaElement>(field)!;
      element.value = value;
      // Setting `value` from code raises no `ionInput`, so the event is sent by hand to tell the
      // page.
      element.dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
    },
  };
}

describe('a new message', { timeout: 20_000 }, () => {
  it('goes once, as the text that was typed, to the partners suggested', async () => {
    const message = await open({ id: 5, email_from: 'customer@example.com' });
    await message.recipients('Ana, Eva');
    message.type('ion-textarea', 'if a < b\n& "c"');
    message.send();
    // The second press comes before the first can finish; the single "create" below shows that it
    // sends nothing.
    message.send();
    await eventually(() => expect(thisPage.close).toHaveBeenCalledExactlyOnceWith(false));
    const [create, ...more] = requests('create');
    expect(more).toEqual([]);
    const [values] = create!.args as [object];
    expect(values).toMatchObject({
      body: 'if a &#60; b<br>&#38; "c"',
      subject: 'Re: Visa',
      partner_ids: [[6, false, [7, 9]]],
      model: 'crm.lead',
      res_id: 5,
    });
    // The record's address is input for the page and must not end up among the values of the
    // message.
    expect(values).not.toHaveProperty('email_from');
    // 33 is the id that "create" answered, so the message sent is the one just created.
    expect(requests('send_mail_action')[0]!.args).toEqual([
      [33],
      expect.objectContaining({ default_model: 'crm.lead', default_res_id: 5 }),
    ]);
  });

  it('keeps the typed text when it cannot be sent', async () => {
    answers.create = () => refusal({ code: 200, message: 'Odoo Server Error' });
    const message = await open({ id: 5, email_from: false });
    await message.recipients('Ana, Eva');
    message.type('ion-textarea', 'Hello');
    message.send();
    await eventually(() => expect(loadings.showError).toHaveBeenCalledOnce());
    // Closing would lose the text, so a refusal has to leave the page open with "Hello" still in
    // the field.
    expect(thisPage.close).not.toHaveBeenCalled();
    expect(message.window.querySelector('ion-textarea')!.value).toBe('Hello');
  });

  it('keeps a subject and a recipient that were there before the server had some', async () => {
    // Holds back the defaults until the test calls `answer`. Called before the page has asked for
    // them, it would do nothing and the request would stay open.
    let answer: (defaults: unknown) => void = () => undefined;
    answers.default_get = () => new Promise((resolve) => (answer = resolve));
    const message = await open({ id: 5, email_from: false });
    message.type('ion-input', 'My own subject');
    await message.choose(8);
    answer({ subject: 'Re: Visa', res_id: 5 });
    // The partner chosen by hand stays first and the suggested ones are added after it.
    await message.recipients('Luis, Ana, Eva');
    expect(message.window.querySelector('ion-input')!.value).toBe('My own subject');
  });

  it('closes at once without a record', async () => {
    await open();
    expect(thisPage.close).toHaveBeenCalledExactlyOnceWith(false);
    // Without a record not even the defaults are requested.
    expect(sent).toEqual([]);
  });
});
