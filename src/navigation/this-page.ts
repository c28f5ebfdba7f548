import { Injectable } from '@angular/core';

/**
 * A page's handle on itself, for the page and everything in it: `private readonly page = inject(ThisPage)`.
 * Whatever opens a page gives it its own. What lives outside of every page has nothing to close.
 */
@Injectable({
  providedIn: 'root',
  useFactory: (): ThisPage => ({ close: () => Promise.reject(new Error('Only a page can close itself')) }),
})
export abstract class ThisPage {
  /**
   * Takes this page away and no other, wherever it lies by now; a window or popover closes with the result.
   * Resolves when it is gone: with false when it was gone already, or stays because it begins a tab.
   */
  abstract close(result?: unknown): Promise<boolean>;
}
