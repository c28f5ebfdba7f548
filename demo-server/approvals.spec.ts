import assert from 'node:assert/strict';
import { beforeEach, test } from 'node:test';
import { stepsOf } from './areas/approvals.ts';
import { Doc } from './areas/trade/doc.ts';
import { Env } from './orm/env.ts';
import { callMethod } from './orm/methods.ts';
import { World } from './world.ts';

let world: World;
let request: Doc;
const as = (name: string) => new Env(world, new Env(world).ref(`user.${name}@example.com`));
const call = (user: string, { model, id }: Doc, method: string, ...args: unknown[]) =>
  world.store.transaction(() => callMethod(as(user), model, method, [[id], ...args]));
const process = (name: string) => as('lucia').search('flow.approval', [['name', '=', name]])[0];
const states = () => [request, ...stepsOf(request)].map((record) => record.text('state'));

beforeEach(() => {
  world = new World();
  const values = { flow_approval_id: process('Descuento de honorarios') };
  request = new Doc(
    as('ventas'),
    'flow.subscription',
    callMethod(as('ventas'), 'flow.subscription', 'create', [values]) as number,
  );
});

test('steps are approved in their turn, each by its approver, and the last one ends the request', () => {
  const [first, second] = stepsOf(request) as [Doc, Doc];
  assert.throws(() => call('rafael.vega', first, 'action_approve'), { kind: 'user_error' });
  assert.throws(() => call('rafael.vega', second, 'action_approve'), { kind: 'user_error' });
  call('lucia', first, 'action_approve');
  assert.deepEqual(states(), ['pending', 'done', 'pending']);
  call('rafael.vega', second, 'action_approve');
  assert.deepEqual(states(), ['done', 'done', 'done']);
  assert.throws(() => call('ventas', request, 'action_cancel'), { kind: 'user_error' });
});

test('another process brings other steps, until one is approved', () => {
  call('ventas', request, 'write', { flow_approval_id: process('Patrocinio gratuito'), approvals_ids: '' });
  assert.deepEqual(states(), ['pending', 'pending']);
  call('lucia', stepsOf(request)[0]!, 'action_approve');
  assert.throws(() => call('ventas', request, 'write', { flow_approval_id: process('Gastos de viaje') }), {
    kind: 'user_error',
  });
});

test('only who has filed a request deletes it, and its steps go with it', () => {
  const [step] = stepsOf(request) as [Doc];
  assert.throws(() => call('lucia', request, 'unlink'), { kind: 'access_error' });
  assert.deepEqual(states(), ['pending', 'pending', 'waiting']);
  call('ventas', request, 'unlink');
  assert.equal(step.env.exists(step.model, step.id), false);
});
