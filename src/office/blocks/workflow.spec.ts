import { TestBed } from '@angular/core/testing';
import { OdooProvider } from '../../server/odoo-provider';
import { about, actionDomain, type ServerAction, Workflow } from './workflow';

it.each<[ServerAction | false, unknown]>([
  [{ res_id: 7, domain: [['type', '=', 'out_invoice']] }, [['id', '=', 7]]],
  [{ res_id: 0, domain: [['id', 'in', [7, 8]]] }, [['id', 'in', [7, 8]]]],
  [{ res_id: 0, domain: "[('id', 'in', [7, 8])]" }, undefined],
  [{}, undefined],
  [false, undefined],
])('the answer %j names the records %j', (answer, domain) => {
  expect(actionDomain(answer)).toEqual(domain);
});

it('a button gets just the context that it is given, and a wizard is made and read back before', async () => {
  const server = {
    getContext: () => ({ uid: 3, lang: 'es' }),
    sendRequest: vi.fn(),
    callCreate: vi.fn().mockResolvedValue(9),
  };
  TestBed.configureTestingModule({ providers: [{ provide: OdooProvider, useValue: server }] });
  const workflow = TestBed.inject(Workflow);
  const context = about('sale.order', 5);
  await workflow.press('account.invoice', 'open', 4, { uid: workflow.uid }, { contextId: false });
  await workflow.run({ model: 'wizard', values: { amount: 0 }, button: 'apply', context, readBack: ['count'] });

  expect(server.callCreate.mock.calls).toEqual([
    ['wizard', 'create', [{ amount: 0 }], {}],
    ['wizard', 'search_read', [[['id', 'in', [9]]], ['count']], {}],
  ]);
  expect(server.sendRequest.mock.calls.map(([, sent]) => sent as object)).toStrictEqual([
    { model: 'account.invoice', method: 'open', domain_id: null, args: [[4], { uid: 3 }] },
    { model: 'wizard', method: 'apply', domain_id: null, context_id: 3, args: [[9], context] },
  ]);
});
