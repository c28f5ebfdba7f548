import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Request } from './http/request.ts';
import { day } from './orm/dates.ts';
import { Env } from './orm/env.ts';
import type { Row } from './orm/store.ts';
import { routes, World } from './world.ts';

test('a subscription goes from its start to active, once, and for its user alone', () => {
  const guest = new Env(new World());
  const post = (user: string, path: string, params: Row) =>
    routes[path]!.run(new Env(guest.world, guest.ref(`user.${user}@example.com`)), params as never, {} as Request);
  const mine = () =>
    (post('ventas', '/app/my/plans', { fields: '{"plans":["state","end_date"]}' }) as { plans: Row[] }).plans.map(
      ({ state, end_date }) => [state, end_date],
    );
  const plan = String(guest.sudo().search('subscription.plan', [['type_day', '=', 'weeks']])[0]);

  assert.throws(() => post('ventas', '/app/subscription/data', { plan }), { kind: 'user_error' });
  for (const step of ['next', 'next', 'data', 'confirmation']) post('ventas', `/app/subscription/${step}`, { plan });
  assert.deepEqual(mine(), [['payment', false]]);
  assert.equal(post('ventas', '/app/subscription/next', { plan }), false);

  const paid = post('ventas', '/subscription/payment/transaction', { acquirer_id: '1' }) as Row;
  assert.throws(() => post('lucia', '/app/subscription/payment/validate', paid), { kind: 'user_error' });
  post('ventas', '/app/subscription/payment/validate', paid);
  assert.deepEqual(mine(), [['active', day(7 + 15)]]);
});
