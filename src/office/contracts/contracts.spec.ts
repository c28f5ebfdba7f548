import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Loadings } from '../../navigation/loadings';
import { Pages } from '../../navigation/pages';
import { provideIonic } from '../../navigation/provide-ionic';
import { ThisPage } from '../../navigation/this-page';
import { type Sent, fakeServer } from '../../testing/fake-server';
import { LocalConfigProvider, storageKeyFlag_InvoiceDetailUpdate } from '../../storage/local-config';
import { eventually } from '../../testing/eventually';
import { filterDomain } from '../blocks/list-query';
import type { OfficeList } from '../blocks/office-list';
import { NO_RECORDS } from '../blocks/workflow';
import type { ContractRow } from './contract.fields';
import { ContractPage } from './contract.page';
import { ContractEditPage } from './contract-edit.page';
import { ContractViewPage } from './contract-view.page';
import { GetDataContract } from './get-data-contract';
import { InvoiceEditPage } from './invoice-edit.page';
import { InvoicePage } from './invoice.page';

const loadings = { showLoading: vi.fn(), dismissLoading: vi.fn(), showError: vi.fn() };
const pages = { push: vi.fn(), prepare: vi.fn() };
const thisPage = { close: vi.fn() };
let sent: Sent[];

async function open(page: Type<unknown>, inputs: object, answers: Record<string, unknown>): Promise<HTMLElement> {
  vi.clearAllMocks();
  sent = fakeServer(({ url, params }) =>
    url.endsWith('/search_read') ? { length: 0, records: [] } : (answers[params.method as string] ?? []),
  );
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: Loadings, useValue: loadings },
      { provide: Pages, useValue: pages },
      { provide: ThisPage, useValue: thisPage },
    ],
  });
  const fixture = TestBed.createComponent(page);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  element.dispatchEvent(new Event('ionViewWillEnter'));
  return element;
}

async function saved(editor: HTMLElement): Promise<unknown> {
  editor.querySelector<HTMLElement>('ion-toolbar ion-button')!.click();
  await eventually(() => expect(thisPage.close).toHaveBeenCalled());
  return sent.find(({ params }) => params.method === 'write')!.params.args;
}

const ANSWERS = [
  { answer: { res_id: 9, domain: [['id', 'in', [1, 2]]] }, domain: [['id', '=', 9]] },
  { answer: { res_id: 0, domain: [['id', 'in', [1, 2]]] }, domain: [['id', 'in', [1, 2]]] },
  { answer: { res_id: 0, domain: "[('id', 'in', [1, 2])]" }, domain: NO_RECORDS },
  { answer: { type: 'ir.actions.act_window_close' }, domain: NO_RECORDS },
];

it('asks for coming contracts alike all day, so that the phone has the answer', async () => {
  await open(ContractPage, {}, {});
  const { list } = TestBed.createComponent(ContractPage).componentInstance as unknown as {
    list: OfficeList<ContractRow>;
  };
  const coming = list.options.filters!.find(({ name }) => name === 'CRM_FILTER_UPCOMING')!;
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2030, 0, 31, 8) });
  const morning = filterDomain(coming);
  vi.setSystemTime(new Date(2030, 0, 31, 23));
  expect(filterDomain(coming)).toEqual(morning);
  vi.useRealTimers();
});

it.each(ANSWERS)("a contract's invoices are those that the server names: $answer", async ({ answer, domain }) => {
  const read = [{ id: 3, name: 'Asesoría', invoice_count: 2, hours_executed: 12.5, tag_ids: [], message_ids: [] }];
  const view = await open(ContractViewPage, { data: { id: 3 } }, { read, action_view_invoices: answer });
  await eventually(() => expect(view.textContent).toMatch(/EXECUTEDHOURS\s*12\.50/));
  await eventually(() => {
    [...view.querySelectorAll('ion-item')].find((row) => row.textContent.includes('INVOICES_TITLE'))!.click();
    expect(pages.push).toHaveBeenCalledWith('InvoicesPage', { client: domain });
  });
});

it.each(ANSWERS)("an order's invoices are those that the server names: $answer", async ({ answer, domain }) => {
  await open(InvoicePage, { dataid: 5, datamodel: 'sale.order' }, { action_view_invoice: answer });
  await eventually(() => expect(sent.find(({ url }) => url.endsWith('/search_read'))?.params.domain).toEqual(domain));
});

it.each([
  ['2030-01-31', '2030-01-31T00:00:00'],
  ['2030-01-31T00:00:00Z', '2030-01-31T00:00:00'],
  ['2030-01-31 23:30:00', '2030-01-31T23:30:00'],
  [false, false],
])("a contract's day %s is never shifted", (date_end, written) => {
  const values = { date_end, partner_id: [7, 'Ana'], tag_ids: [1, 2] };
  expect(GetDataContract.repairContractsToSave(values)).toEqual({ date_end: written, partner_id: 7, tag_ids: [1, 2] });
  expect(values.partner_id).toEqual([7, 'Ana']);
});

it('an unchanged contract is written with its two days and nothing else', async () => {
  const data = {
    ...{ id: 3, name: 'Asesoría', code: 'C-1', partner_id: [7, 'Ana'], project_type_id: [1, 'Litigio'] },
    ...{ date_start: '2030-01-01', date_end: '2030-12-31', tag_ids: [4], hour_cost: 40 },
  };
  expect(await saved(await open(ContractEditPage, { data }, { write: true }))).toEqual([
    [3],
    { id: 3, date_start: '2030-01-01T00:00:00', date_end: '2030-12-31T00:00:00' },
  ]);
});

it.each([
  ['draft', '2030-01-01', 1],
  ['open', '2030-01-01', 0],
  ['draft', false, 0],
])('an invoice in %s of the day %s has %i date field', async (state, date_invoice, fields) => {
  localStorage.clear();
  const sale = { id: 8, state, date_invoice, user_id: [2, 'Lucía'], team_id: [1, 'Ventas'] };
  const editor = await open(InvoiceEditPage, { sale }, { write: true });
  expect(editor.querySelectorAll('app-date-field')).toHaveLength(fields);
  expect(await saved(editor)).toEqual([[8], { id: 8 }]);
  expect(TestBed.inject(LocalConfigProvider).getFlag(storageKeyFlag_InvoiceDetailUpdate)).toBe(true);
});
