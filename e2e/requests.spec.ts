import type { Browser, Page } from '@playwright/test';
import { acknowledge } from './office-steps.ts';
import { expect, signIn, test } from './test.ts';

const CLIENT = 'cliente@example.com';

async function firm(browser: Browser, baseURL: string): Promise<Page> {
  const page = await (await browser.newContext({ baseURL })).newPage();
  await signIn(page);
  return page;
}

test('a client publishes a request, and a firm that fits answers it', async ({ page, browser, server }) => {
  test.slow();
  await signIn(page, CLIENT);
  await page.getByRole('button', { name: 'Publica tu solicitud' }).first().click();
  const wizard = page.locator('app-my-network-orders-add');
  const next = wizard.getByRole('button', { name: 'Continuar' });
  await next.click();
  await acknowledge(page, 'Elige una categoría');

  const category = wizard.getByRole('button', { name: 'Derecho de familia' });
  const urgent = wizard.getByRole('checkbox', { name: 'Es urgente' });
  await urgent.click();
  await category.click();
  await expect(urgent).not.toBeChecked();
  await expect(category).toHaveAttribute('aria-pressed', 'true');
  await next.click();
  await next.click();
  await acknowledge(page, 'Cuenta con tus palabras');
  await wizard.getByLabel('Describe lo que buscas').fill('Quiero adoptar.\n<b>Somos</b> dos.');
  await wizard.locator('app-date-field input').first().fill('2030-03-05');
  await next.click();
  await expect(wizard.locator('app-info-rows')).toContainText('05/03/2030');
  await wizard.getByRole('button', { name: 'Atrás' }).click();
  await expect(wizard.getByLabel('Describe lo que buscas')).toHaveValue('Quiero adoptar.\n<b>Somos</b> dos.');
  await next.click();

  await server.control({ fail: 500, only: '/network/request', times: 1 });
  const publish = wizard.getByRole('button', { name: 'Publicar' });
  await publish.click();
  await acknowledge(page, 'Puede que ya se haya guardado');
  await publish.click();
  const list = page.locator('app-my-network-orders');
  const published = list.getByRole('button').filter({ hasText: 'Quiero adoptar.' });
  await expect(published).toHaveCount(1);
  await expect(published).toContainText('<b>Somos</b> dos.');
  await expect(published).toContainText('En espera');

  const lucia = await firm(browser, server.url);
  await lucia.bringToFront();
  await lucia.goto('/crm-ordersnetwork');
  await lucia.locator('ion-searchbar input').fill('Carlos');
  await expect(lucia.locator('app-crm-ordersnetwork .count')).toContainText('1 - 2 /');
  await lucia.locator('app-crm-ordersnetwork app-list-row').first().click();
  const order = lucia.locator('app-crm-ordersnetwork-view');
  await expect(order).toContainText('Quiero adoptar.');
  await order.getByRole('button', { name: 'Hacer una oferta' }).click();
  await lucia.locator('ion-action-sheet').getByRole('button', { name: 'Hacer una oferta' }).click();
  await expect(lucia.locator('app-quotations-renegotiate h1')).toContainText(/OF\d+/);
  await lucia.context().close();

  // the form is empty: the same request must not be published twice
  await page.goBack();
  await expect(category).toHaveAttribute('aria-pressed', 'false');
  await page.goBack();
  await page.goto('/my-network-orders');
  await published.click();
  const request = page.locator('app-my-network-orders-view');
  await expect(request.locator('app-info-rows')).toContainText('Derecho de familia');
  await expect(request.locator('app-list-row').last()).toContainText('OF');
});

test('a client compares offers, proposes another price and accepts', async ({ page, server }) => {
  await signIn(page, CLIENT);
  await server.control({ fail: 500, only: '/app/my/network/orders' });
  await page.goto('/my-network-orders');
  const list = page.locator('app-my-network-orders');
  await expect(list.getByRole('alert')).toBeVisible();
  await server.control();
  await list.getByRole('button', { name: 'Intentar de nuevo' }).click();
  await list.getByRole('button').filter({ hasText: 'comprar una vivienda' }).click();

  const offers = page.locator('app-my-network-orders-view app-list-row').filter({ hasText: /Referencia:\s+OF\d+/ });
  await expect(offers).toHaveCount(3);
  await offers.nth(1).click();
  const offer = page.locator('app-my-network-orders-offer-view');
  await expect(offer.locator('app-list-row')).toContainText('Compraventa de una vivienda');
  await offer.getByRole('button', { name: 'Negociar la oferta' }).click();
  const form = page.locator('app-contact-offer');
  await form.getByRole('button', { name: 'Proponer otro precio' }).click();
  await form.getByLabel('USD').fill('333');
  await form.getByRole('button', { name: 'Enviar la propuesta' }).click();
  await expect(offer.locator('.head')).toContainText('$333.00');

  await offer.getByRole('button', { name: 'Negociar la oferta' }).click();
  await form.getByRole('button', { name: 'Aceptar la oferta' }).click();
  await expect(offer.locator('.head')).toContainText('Oferta aceptada');
  await page.goBack();
  await expect(offers.nth(1)).toContainText('Oferta aceptada');
  await expect(offers.nth(1)).toContainText('$333.00');
  await expect(offers.nth(0)).not.toContainText('Oferta aceptada');
});
