import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { ThisPage } from '../../navigation/this-page';
import { OdooProvider } from '../../server/odoo-provider';
import type { Many2one, Values } from '../../server/types';
import { LocalConfigProvider } from '../../storage/local-config';
import { Loadings } from '../../navigation/loadings';
import { plainText } from '../../ui/pipes/plain-text';
import { type EditorOptions, OfficeEditor } from './office-editor';

interface Lead {
  id: number;
  name: string;
  revenue: number;
  partner_id: Many2one;
  tag_ids: number[];
  deadline: string | false;
  notes: string | false;
  team_id: Many2one;
}

const lead: Lead = {
  id: 5,
  name: 'A',
  revenue: 1000,
  partner_id: [3, 'Eva'],
  tag_ids: [1, 2],
  deadline: '2030-03-15',
  notes: '<p>One</p><p>two</p>',
  team_id: [9, 'Sales'],
};
const fields: EditorOptions<Lead>['fields'] = [
  { name: 'name', label: '', control: 'text', required: true },
  { name: 'revenue', label: '', control: 'number' },
  { name: 'partner_id', label: '', control: 'choice', required: true, show: ({ name }) => name !== 'alone' },
  { name: 'tag_ids', label: '', control: 'choices' },
  { name: 'deadline', label: '', control: 'date' },
  { name: 'notes', label: '', control: 'notes' },
];

const server = { objectSave: vi.fn(), objectupdate: vi.fn() };
const thisPage = { close: vi.fn() };
const loadings = { showError: vi.fn(), showLoading: vi.fn(), dismissLoading: vi.fn() };

function make(data?: Lead, start?: () => Values): OfficeEditor<Lead> {
  return TestBed.runInInjectionContext(
    () => new OfficeEditor<Lead>({ title: '', model: 'crm.lead', data: signal(data), start, fields, flag: 'changed' }),
  );
}

beforeEach(() => {
  vi.resetAllMocks();
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: Loadings, useValue: loadings },
      { provide: OdooProvider, useValue: server },
      { provide: ThisPage, useValue: thisPage },
    ],
  });
  TestBed.inject(LocalConfigProvider).setFlag('changed', false);
});

describe('an editor of the back office', () => {
  it.each<[string, Values, Values]>([
    ['nothing', {}, {}],
    ['what was typed as it stood', { revenue: '1000', notes: 'One\ntwo' }, {}],
    [
      'other values',
      { name: 'B', revenue: 5, deadline: '2030-04-01' },
      { name: 'B', revenue: 5, deadline: '2030-04-01' },
    ],
    [
      'cleared fields',
      { name: 'alone', partner_id: false, tag_ids: [], deadline: false },
      { name: 'alone', partner_id: false, tag_ids: [[6, false, []]], deadline: false },
    ],
  ])('writes what was changed: %s', async (_, changes, written) => {
    server.objectupdate.mockResolvedValue(true);
    const editor = make(lead);
    editor.values.update((values) => ({ ...values, ...changes }));
    await editor.save();
    expect(server.objectupdate.mock.calls).toEqual([['crm.lead', 5, { id: 5, ...written }]]);
    expect(thisPage.close).toHaveBeenCalledOnce();
  });

  it('makes a record of what it began with and what was filled in, once', async () => {
    server.objectSave.mockResolvedValue(8);
    const editor = make(undefined, () => ({ type: 'lead', partner_id: 3, tag_ids: [4] }));
    await editor.save();
    expect([server.objectSave.mock.calls, editor.form().touched()]).toEqual([[], true]);

    editor.values.update((values) => ({ ...values, name: 'New' }));
    await Promise.all([editor.save(), editor.save()]);
    expect(server.objectSave.mock.calls).toEqual([
      ['crm.lead', { type: 'lead', partner_id: 3, tag_ids: [[6, false, [4]]], name: 'New' }],
    ]);
    expect(TestBed.inject(LocalConfigProvider).getFlag('changed')).toBe(true);
  });

  it('keeps what was typed when the server does not take it', async () => {
    server.objectupdate.mockRejectedValueOnce(new Error('gone')).mockResolvedValueOnce(false).mockResolvedValue(true);
    const editor = make(lead);
    editor.values.update((values) => ({ ...values, name: 'B' }));
    await editor.save();
    await editor.save();
    expect([
      loadings.showError.mock.calls.length,
      thisPage.close.mock.calls.length,
      TestBed.inject(LocalConfigProvider).getFlag('changed'),
    ]).toEqual([2, 0, false]);
    await editor.save();
    expect(server.objectupdate.mock.lastCall).toEqual(['crm.lead', 5, { id: 5, name: 'B' }]);
    expect(thisPage.close).toHaveBeenCalledOnce();
  });
});

it('shows HTML as somebody would type it', () => {
  expect(plainText('<p>Good <b>morning</b>,</p>\n<ul><li>one</li><li>two &amp; three</li></ul>')).toBe(
    'Good morning,\none\ntwo & three',
  );
  expect([plainText('a\nb < c'), plainText(false)]).toEqual(['a\nb < c', '']);
});
