import { acknowledge, rowsOf, tap } from './office-steps.ts';
import { expect, signIn, test } from './test.ts';

test('an order that a colleague has changed is confirmed only once that was seen', async ({
  page,
  request,
  server,
}) => {
  const rpc = async <T>(path: string, params: object, session = ''): Promise<T> => {
    const headers = { 'X-Openerp-Session-Id': session };
    const reply = await request.post(server.url + path, { data: { params }, headers });
    return ((await reply.json()) as { result: T }).result;
  };
  const login = { login: 'rafael.vega@example.com', password: 'demo' };
  const { session_id } = await rpc<{ session_id: string }>('/web/session/app/authenticate', login);
  const call = <T>(model: string, method: string, ...args: unknown[]): Promise<T> =>
    rpc('/web/dataset/call_kw', { model, method, args, kwargs: {} }, session_id);

  await signIn(page);
  const draft = [
    ['state', '=', 'draft'],
    ['order_line', '!=', false],
  ];
  type Order = { id: number; name: string; order_line: number[]; state: string };
  const [order] = await call<Order[]>('sale.order', 'search_read', draft, ['name', 'order_line']);
  await page.goto('/quotations');
  await rowsOf(page, 'quotations').filter({ hasText: order!.name }).first().click();
  const view = page.locator('app-quotations-view');
  await expect(view.getByRole('button', { name: 'Confirmar' })).toBeEnabled();
  await page.waitForTimeout(5500); // until then, what stands there counts as just read
  await call('sale.order', 'write', [order!.id], {
    order_line: [[1, order!.order_line[0], { product_uom_qty: 2000 }]],
  });
  await tap(view, 'Confirmar');
  await acknowledge(page, 'Ha cambiado mientras tanto');
  expect(await call('sale.order', 'read', [order!.id], ['state'])).toMatchObject([{ state: 'draft' }]);
  await tap(view, 'Confirmar');
  await expect.poll(() => call('sale.order', 'read', [order!.id], ['state'])).toMatchObject([{ state: 'sale' }]);
});
