import { inject } from '@angular/core';
import { PageStack } from './page-stack';

/** Whether the page that is being made has none beneath it: it begins a tab, or was opened by its address. */
export const isFirstPage = (): boolean => inject(PageStack, { optional: true })?.depth === 1;
