import { type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { provideIonic } from '../navigation/provide-ionic';
import { ThisPage } from '../navigation/this-page';
import { fakeServer, unreachable } from '../testing/fake-server';
import { Loadings } from '../navigation/loadings';
import { eventually } from '../testing/eventually';
import { ContactInformationLawfirmPage } from './contact-information-lawfirm.page';
import { ContactInformationLawyerPage } from './contact-information-lawyer.page';
import { ContactInformationPage } from './contact-information.page';

const thisPage = { close: vi.fn() };
let confirm: () => void;
const loadings = { showLoading: vi.fn(), dismissLoading: vi.fn(), showError: vi.fn(), alert: vi.fn() };

beforeEach(() => {
  vi.clearAllMocks();
  loadings.alert.mockResolvedValue({ closed: new Promise<void>((resolve) => (confirm = resolve)) });
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: ThisPage, useValue: thisPage },
      { provide: Loadings, useValue: loadings },
    ],
  });
});

async function open(page: Type<unknown>, data: object) {
  const fixture = TestBed.createComponent(page);
  fixture.componentRef.setInput('data', data);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const fields = [...element.querySelectorAll<HTMLIonInputElement | HTMLIonTextareaElement>('ion-input, ion-textarea')];
  return {
    element,
    fields,
    fill: async (...values: string[]) => {
      for (const [at, value] of values.entries()) {
        fields[at]!.value = value;
        fields[at]!.dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
      }
      await fixture.whenStable();
    },
    send: () => element.querySelector('form')!.dispatchEvent(new Event('submit')),
    disabled: () => element.querySelector<HTMLIonButtonElement>('ion-button')!.disabled,
  };
}

const firm = { id: 5, name: 'Bufete', display_name: 'Bufete, Ana', email: 'a@example.com' };

it.each([
  [
    ContactInformationLawfirmPage,
    ['Visa', 'me', ' '],
    '/website_law_firm/crm/contact',
    { law_firm_id: 5, subject: 'Visa', email: 'me', comment: ' ' },
  ],
  [
    ContactInformationLawyerPage,
    ['Visa', 'me', ' '],
    '/website_lawyer/crm/contact',
    { lawyer_id: 5, email: 'me', subject: 'Visa', comment: ' ' },
  ],
  [
    ContactInformationPage,
    ['Visa', ' '],
    '/website_social_crm/crm/contact',
    { product_id: 5, subject: 'Visa', comment: ' ' },
  ],
])('%o sends what was typed, once, in its own order', async (page, typed, route, params) => {
  const sent = fakeServer(({ params: { method } }) => (method === 'read' ? [{ create_uid: [3, 'Ana'] }] : true));
  const form = await open(page, firm);
  expect(form.disabled()).toBe(true);
  await form.fill(...typed);
  expect(form.disabled()).toBe(false);
  form.send();
  form.send();
  await eventually(() => expect(loadings.alert).toHaveBeenCalledOnce());
  form.send(); // behind the alert
  await new Promise((resolve) => setTimeout(resolve));
  const messages = sent.filter(({ url }) => url.endsWith(route));
  expect(messages.map((message) => JSON.stringify(message.params))).toEqual([JSON.stringify(params)]);
  expect(thisPage.close).not.toHaveBeenCalled();
  confirm();
  await eventually(() => expect(thisPage.close).toHaveBeenCalledOnce());
});

it('begins with an address that the record shows, and keeps the text when it cannot be sent', async () => {
  fakeServer(unreachable);
  const form = await open(ContactInformationLawfirmPage, { ...firm, visible_email: true });
  expect(form.fields[1]!.value).toBe('a@example.com');
  await form.fill('Visa', 'me', 'Hola');
  form.send();
  await eventually(() => expect(loadings.showError).toHaveBeenCalledOnce());
  expect(form.fields.map(({ value }) => value)).toEqual(['Visa', 'me', 'Hola']);
  expect(form.disabled()).toBe(false);
  expect(thisPage.close).not.toHaveBeenCalled();
});
