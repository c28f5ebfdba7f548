import { readFile } from 'node:fs/promises';
import type { Locator, Page } from '@playwright/test';
import { pdfText } from '../demo-server/drawing/pdf.ts';
import { expect } from './test.ts';

export const rows = (place: Page | Locator) => place.locator('app-list-row');
export const rowsOf = (page: Page, screen: string) => rows(page.locator(`app-${screen}`));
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

/** Reads the alert and closes it. */
export async function acknowledge(page: Page, text: string): Promise<void> {
  const alert = page.getByRole('alertdialog');
  await expect(alert).toContainText(text);
  await alert.getByRole('button').last().click();
  await expect(alert).toHaveCount(0);
}

/** Taps a button, and answers the name and the words of the PDF that it brings. */
export async function downloaded(place: Locator, button: string): Promise<{ name: string; text: string }> {
  const download = place.page().waitForEvent('download');
  await tap(place, button);
  const file = await download;
  return { name: file.suggestedFilename(), text: pdfText(await readFile(await file.path())) };
}

/** A picture of one colour, as somebody's gallery would hold it. */
export const picture = {
  name: 'foto.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64',
  ),
};
