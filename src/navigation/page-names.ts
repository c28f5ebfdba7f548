import { InjectionToken, type Type, type ɵINPUT_SIGNAL_BRAND_WRITE_TYPE as WRITTEN } from '@angular/core';
import type { PAGES } from '../app/pages';

export type PageTable = Record<string, () => Promise<Type<unknown>>>;

export type PageName = keyof typeof PAGES;

type Page<N extends PageName> = InstanceType<Awaited<ReturnType<(typeof PAGES)[N]>>>;
type Input<T> = { [WRITTEN]: T };

/** What a page can be handed: its own inputs. */
export type PageParams<N extends PageName> = {
  [K in keyof Page<N> as Page<N>[K] extends Input<unknown> ? K : never]?: Page<N>[K] extends Input<infer T> ? T : never;
};

/** The table of pages, given by the root of the app: navigation itself knows no screen. */
export const PAGE_TABLE = new InjectionToken<PageTable>('pages');

/** The first page for whoever is using the app now: the menu when signed in, else the sign-in page. */
export const START_PAGE = new InjectionToken<() => PageName>('start page');
