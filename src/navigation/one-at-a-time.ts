import { inject, signal } from '@angular/core';
import { Loadings } from './loadings';

interface Options {
  /** Text of the overlay; null shows none. */
  text?: string | null;
  /** What a failure does in place of the standard alert. */
  failed?: (error: unknown) => unknown;
}

/**
 * Sends or saves, one thing at a time: a second tap does nothing, the overlay closes on every path, a failure is told.
 * Make one where `inject` may be called: `private readonly saving = new OneAtATime()`.
 */
export class OneAtATime {
  private readonly loadings = inject(Loadings);
  readonly busy = signal(false);

  /** Undefined when it failed or when something is still under way. */
  async run<T>(work: () => Promise<T>, { text, failed }: Options = {}): Promise<T | undefined> {
    if (this.busy()) return undefined;
    this.busy.set(true);
    let overlay: Awaited<ReturnType<Loadings['showLoading']>> | null = null;
    try {
      if (text !== null) overlay = await this.loadings.showLoading(text, false);
      const result = await work();
      await this.loadings.dismissLoading(overlay);
      return result;
    } catch (error) {
      await this.loadings.dismissLoading(overlay);
      await (failed ? failed(error) : this.loadings.showError(error));
      return undefined;
    } finally {
      this.busy.set(false);
    }
  }
}
