import type { Locator, Page } from '@playwright/test';
import { expect } from './test.ts';

export const rows = (place: Page | Locator) => place.locator('app-list-row');
export const tap = (place: Page | Locator, name: string) => place.getByRole('button', { name, exact: true }).click();
export const segment = (place: Locator, name: string) => place.locator('ion-segment-button', { hasText: name }).click();

/** Leaves a page by its arrow. */
export async function back(place: Locator): Promise<void> {
  await tap(place, 'Volver');
  await expect(place).toHaveCount(0);
}

/** Ticks options of a list's grouping, orders or filters, or unticks them. */
export async function choose(page: Page, tool: string, ...options: string[]): Promise<void> {
  await page.getByRole('button', { name: tool }).click();
  for (const option of options) await page.locator('ion-alert').getByText(option, { exact: true }).click();
  await page.locator('ion-alert').getByRole('button', { name: 'Aceptar' }).click();
  await expect(page.locator('ion-alert')).toHaveCount(0);
}
