import { Injectable, inject } from '@angular/core';
import { Loadings } from './loadings';
import { reloadIfReachable } from './restart';

/** Opens what needs code that may fail to load: a failure is told, and the user may try again. */
@Injectable({ providedIn: 'root' })
export class TryAgain {
  private readonly loadings = inject(Loadings);

  /** Undefined when the user gives up. */
  async open<T>(work: () => Promise<T>, again = false): Promise<T | undefined> {
    try {
      return await work();
    } catch (error) {
      await notOpened(error, again);
      const wanted = await this.loadings.confirm('COMUN_NOT_OPENED', 'COMUN_DIALOG_ERROR_TITLE', 'COMUN_BTN_RELOAD');
      return wanted ? this.open(work, true) : undefined;
    }
  }
}

/**
 * Some browsers never ask again for code that has failed once, and after an update its file is gone:
 * when trying again has not helped, only a reload does.
 */
export async function notOpened(error: unknown, again: boolean): Promise<void> {
  console.error('A screen did not open', error);
  if (again) await reloadIfReachable();
}
