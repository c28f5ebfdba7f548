import { acknowledge } from './office-steps.ts';
import { chooseIn, expect, openPage, signIn, test } from './test.ts';

test('a firm filters its subscriptions, looks at a plan and starts another', async ({ page, server }) => {
  await signIn(page);
  await openPage(page, 'MyPlansPage');
  const rows = page.locator('app-my-plans app-list-row');
  await expect(rows).toHaveCount(7);
  await rows.filter({ hasText: 'En espera de confirmación' }).click();
  await acknowledge(page, 'Tu suscripción espera la confirmación');

  await page.getByRole('button', { name: 'Filtrar' }).click();
  await page.getByRole('radio', { name: 'Registro de datos' }).click();
  await acknowledge(page, 'Filtrar');
  await expect(rows).toHaveText([/Plan Inicial/]);

  await page.locator('app-my-plans').getByRole('button', { name: 'Nuevo' }).click();
  await page.getByRole('button', { name: /Plan Profesional.*\$59\.00/ }).click();
  const plan = page.locator('app-my-plans-subscription');
  await expect(plan).toContainText('Activación: $25.00');
  await server.control({ fail: 500, only: '/app/subscription/plan', times: 1 });
  await plan.getByRole('button', { name: 'Suscribirme' }).click();
  await acknowledge(page, 'El servidor respondió con un error');
  const form = page.locator('app-my-plans-subscription-form');
  await expect(form).toHaveCount(0);

  await plan.getByRole('button', { name: 'Suscribirme' }).click();
  await form.getByRole('button', { name: 'Guardar' }).click();
  await acknowledge(page, 'Escribe el nombre del bufete');
  await expect(form.getByText('Este campo es necesario').locator('visible=true')).toHaveCount(1);
  await form.getByLabel('Nombre del bufete').fill('Andrade & Vega');
  await chooseIn(form, 'País', 'Costa Alta');
  await form.getByLabel('Cantidad').fill('3');
  await form.getByRole('button', { name: 'Uno más' }).click();
  await expect(form.getByLabel('Cantidad')).toHaveValue('4');
  await form.getByRole('button', { name: 'Guardar' }).click();
  await acknowledge(page, 'no se enviaron');
  await expect(form).toHaveCount(0);

  await plan.locator('ion-back-button').click();
  await page.locator('app-my-plans-list ion-back-button').click();
  await expect(rows).toHaveText([/Plan Profesional/, /Plan Inicial/]);
});

test('a service goes through billing, shipping and the way to pay, and nothing is ordered', async ({ page }) => {
  await signIn(page, 'cliente@example.com');
  await openPage(page, 'MyPaymentPage', { data: { id: 1, name: 'Constitución de compañía', website_price: 450 } });
  const checkout = page.locator('app-my-payment');
  const next = () => checkout.getByRole('button', { name: 'Continuar' }).click();
  const refused = async () => {
    await next();
    await acknowledge(page, 'Falta un dato');
  };
  const marks = checkout.locator('.ion-invalid.ion-touched');
  const fill = async (email: string, country: string) => {
    await checkout.getByLabel('Nombre y apellido').fill('Marta Ríos');
    await checkout.getByLabel('Correo').fill(email);
    await checkout.getByLabel('Teléfono').fill('0991234567');
    await checkout.getByLabel('Calle principal').fill('Av. Amazonas');
    await chooseIn(checkout, 'País', country);
  };

  await refused();
  await expect(marks).toHaveCount(5);
  await fill('marta@example', 'Costa Alta');
  await chooseIn(checkout, 'Estado o provincia', 'Ribera del Sol');
  await refused();
  await expect(marks).toHaveText([/Correo/, /Ciudad/]); // the city is marked, though not required
  await checkout.getByLabel('Correo').fill('marta@example.com');
  await next();

  await checkout.getByRole('checkbox', { name: 'Enviar a la dirección' }).click();
  await expect(marks).toHaveCount(0);
  await refused();
  await fill('envios@example.com', 'Montemar');
  await checkout.getByRole('button', { name: 'Atrás' }).last().click();
  await chooseIn(checkout, 'Ciudad', 'Valdeluna'); // billing has kept its own lists
  await next();
  await next();

  await expect(checkout).toContainText('cuenta corriente');
  await expect(checkout.locator('.totals')).toContainText('$450.00');
  await refused();
  await expect(checkout.getByRole('radiogroup')).toHaveAttribute('aria-invalid', 'true');
  await checkout.getByRole('radio', { name: 'Pago en la oficina' }).click();
  await expect(checkout).not.toContainText('cuenta corriente');
  await next();
  await expect(checkout.getByRole('alert')).toContainText('No se hizo ningún pedido ni cobro');
  await expect(checkout.locator('.bar div')).toHaveAttribute('style', /100%/);
});
