import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Loadings } from '../navigation/loadings';
import { provideIonic } from '../navigation/provide-ionic';
import { ThisPage } from '../navigation/this-page';
import { type Sent, fakeServer, refusal } from '../testing/fake-server';
import { eventually } from '../testing/eventually';
import { chooseFiles, holdEncoding, jpegFile } from '../testing/gallery';
import type { OfficeEditor } from './blocks/office-editor';
import { OfficeUser } from './blocks/office-user';
import { CrmEditPage } from './crm/crm-edit.page';
import { EventEditPage } from './events/event-edit.page';

const loadings = { showLoading: vi.fn(), dismissLoading: vi.fn(), showFailure: vi.fn() };
let sent: Sent[];

async function open(page: Type<unknown>, answers: Record<string, unknown>, data?: object) {
  vi.clearAllMocks();
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  sent = fakeServer(({ params }) => answers[params.method as string] ?? refusal({ message: 'No' }));
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: Loadings, useValue: loadings },
      { provide: OfficeUser, useValue: { uid: 2, company: () => Promise.resolve(undefined) } },
      { provide: ThisPage, useValue: { close: vi.fn() } },
    ],
  });
  const fixture = TestBed.createComponent(page);
  if (data) fixture.componentRef.setInput('data', data);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  return {
    element,
    editor: (fixture.componentInstance as { editor: OfficeEditor }).editor,
    choices: () => [...element.querySelectorAll('ion-select')].map((one) => `${one.label}: ${one.selectedText}`),
    save: async (name: string) => {
      const field = element.querySelector('ion-input')!;
      field.value = name;
      field.dispatchEvent(new CustomEvent('ionInput', { detail: { value: name } }));
      for (const date of element.querySelectorAll<HTMLInputElement>('[type=datetime-local]')) {
        date.value = '2030-01-01T10:00';
        date.dispatchEvent(new Event('change'));
      }
      await fixture.whenStable();
      element.querySelector<HTMLElement>('ion-toolbar ion-button')!.click();
      await eventually(() => expect(created()).toBeDefined());
    },
  };
}
const created = () =>
  (sent.find(({ params }) => params.method === 'create')?.params.args as unknown[] | undefined)?.[0];

it("a new event shows the server's defaults by name, and a refusal has a text of its own", async () => {
  const page = await open(EventEditPage, {
    default_get: { address_id: 7, date_tz: 'America/Lima' },
    name_search: [[2, 'Lucía']],
    name_get: [[7, 'Colegio']],
  });
  await eventually(() =>
    expect(page.choices()).toEqual([
      'EVENT_LOCATION: Colegio',
      'EVENT_ORGANIZER: ',
      'EVENT_RESPONSIBLE: Lucía',
      'EVENT_CATEGORY: ',
    ]),
  );
  await page.save('Feria');
  expect(created()).toMatchObject({ name: 'Feria', address_id: 7, user_id: 2, date_tz: 'America/Lima', active: true });
  await eventually(() =>
    expect(loadings.showFailure).toHaveBeenCalledWith(expect.anything(), 'EVENT_LIST_PERMISION_ERROR'),
  );
});

it('whoever may not create events is told so', async () => {
  const create = refusal({ data: { exception_type: 'access_error' } });
  const page = await open(EventEditPage, { default_get: {}, name_search: [], name_get: [], create });
  await page.save('Feria');
  await eventually(() => expect(loadings.showFailure).toHaveBeenCalledWith(expect.anything(), 'EVENT_ADD_NOT_ALLOWED'));
});

it('an event waits for a banner that is still being encoded', async () => {
  const page = await open(EventEditPage, { default_get: {}, name_search: [], name_get: [], create: 9 });
  const encode = holdEncoding();
  page.element.querySelector<HTMLElement>('app-picture-field ion-button:nth-of-type(2)')!.click();
  chooseFiles(jpegFile(1));
  const saved = page.save('Feria');
  await eventually(() => expect(loadings.showLoading).toHaveBeenCalled());
  encode();
  await saved;
  expect(created()).toMatchObject({ image_banner: '/9j/AQ==' });
});

it('an event for 20 people is not open to everybody', async () => {
  const page = await open(EventEditPage, { default_get: { seats_availability: 'unlimited' }, create: 9 });
  page.editor.form.values.update((values) => ({ ...values, seats_availability: 'limited', seats_max: 20 }));
  await page.save('Feria');
  expect(created()).toMatchObject({ seats_availability: 'limited', seats_max: 20 });
});

it("a lead's notes are a text, and go as they were typed", async () => {
  const page = await open(CrmEditPage, { name_search: [], create: 9 });
  const value = 'Ana <ana@example.com>\nLlamar';
  const notes = Object.assign(page.element.querySelector('ion-textarea')!, { value });
  notes.dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
  await page.save('Herencia');
  expect(created()).toMatchObject({ description: value });
});

it('a lead can be made while the phone does not know the user, without customer and salesperson', async () => {
  const page = await open(CrmEditPage, { name_search: [[1, 'Civil']], create: 9 });
  await eventually(() => expect(page.choices()).toEqual(['CLIENT_TAG: ']));
  await page.save('Herencia');
  expect(created()).toEqual({ name: 'Herencia', planned_revenue: '0.00' });
});

it.each<[string, object, number | false, object]>([
  ["another customer's", { partner_id: [3, 'Ana'] }, 5, { email_from: 'cafe@example.com', phone: false }],
  ['none without a customer', { partner_id: [3, 'Ana'] }, false, { email_from: false, phone: false }],
  ['what was typed before there was one', { partner_id: false }, 5, {}],
])('a lead has %s for address and number', async (_, before, partner_id, contact) => {
  const lead = { id: 7, name: 'Herencia', email_from: 'ana@example.com', phone: '555', ...before };
  const read = [{ ...lead, email: 'cafe@example.com', phone: false, write_uid: [2, 'Lucía'] }];
  const { editor } = await open(CrmEditPage, { name_search: [], read, write: true }, lead);
  editor.form.values.update((values) => ({ ...values, partner_id }));
  await editor.save();
  const written = sent.find(({ params }) => params.method === 'write')?.params.args;
  expect(written).toEqual([[7], { id: 7, partner_id, ...contact }]);
});
