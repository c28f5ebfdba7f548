import { Injectable } from '@angular/core';
import { onDeepLink } from '../device/deep-links';
import { onPhone } from '../device/platform';

type Open = (link: URL) => unknown;

/** Links that lead into the app from outside, such as those in mails. */
@Injectable({ providedIn: 'root' })
export class DeepLinks {
  private readonly handlers = new Map<string, { path: string | RegExp; open: Open }>();

  /** One handler for each path, for the life of the app. */
  on(path: string | RegExp, open: Open): void {
    this.handlers.set(String(path), { path, open });
  }

  /** Call it once, when the handlers stand: the link that started the app comes at once. */
  listen(): Promise<void> {
    return onDeepLink((link) => this.open(link));
  }

  private open(link: URL): void {
    const fits = (path: string | RegExp): boolean => (typeof path === 'string' ? path === link.pathname : path.test(link.pathname));
    const handler = [...this.handlers.values()].find(({ path }) => fits(path));
    if (handler) handler.open(link);
    else if (onPhone()) console.error(`Nobody knows the link "${link.pathname}"`); // a browser starts at any address
  }
}
