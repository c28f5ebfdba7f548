import { DestroyRef, inject, signal } from '@angular/core';
import { ChangedMeanwhile, MissingEntry, isUnreachable, mayHaveBeenWritten } from '../server/failures';
import { focusBack } from './keep-focus';
import { LateSaves } from './late-saves';
import { type ErrorAlert, Loadings } from './loadings';
import { Saves } from './saves';
import { Settling } from './settling';

interface Options<T> {
  /** Text of the overlay; null shows none, for what may be followed at once by the next, such as comments. */
  text?: string | null;
  /** Nothing is changed on the server, or was: what comes into view after it can be pressed at once. */
  reads?: boolean | ((result: T) => boolean);
  /** It is done to what the screen shows: a refusal may mean that this has changed meanwhile, or that the work got half way. */
  onShown?: boolean;
  /** A write that finds no server is kept on the phone, to be sent later. */
  waits?: boolean;
  /** Which error alert tells a failure. */
  alert?: ErrorAlert;
  /** The error alert's text, in place of what the server said. */
  failure?: string;
  /** What a failure does in place of the error alert. */
  failed?: (error: unknown) => unknown;
  /**
   * What follows a success, such as closing the form. The overlay is gone then, but the lock holds until it is over.
   */
  done?: (result: T) => unknown;
  /** As `done`, but only for whoever is still on the page: nothing opens over the one that they have gone back to. */
  next?: (result: T) => unknown;
}

/**
 * Sends or saves, one thing at a time: a second tap does nothing, the overlay closes on every path, a failure is told.
 * Make one where `inject` may be called: `private readonly saving = new OneAtATime()`.
 */
export class OneAtATime {
  private readonly lateSaves = inject(LateSaves);
  private readonly life = inject(DestroyRef);
  private readonly loadings = inject(Loadings);
  private readonly saves = inject(Saves);
  private readonly settling = inject(Settling);
  readonly busy = signal(false);

  /** Undefined when it failed or when something is still under way. */
  async run<T>(work: () => Promise<T>, options: Options<T> = {}): Promise<T | undefined> {
    if (this.busy()) return undefined;
    this.busy.set(true);
    try {
      return await this.attempt(work, options);
    } finally {
      this.busy.set(false);
    }
  }

  private async attempt<T>(
    work: () => Promise<T>,
    { text, reads, onShown, waits, alert, failure, failed, done, next }: Options<T>,
  ): Promise<T | undefined> {
    const giveBack = focusBack();
    let overlay: Awaited<ReturnType<Loadings['showLoading']>> = null;
    let result: T;
    try {
      if (text !== null) overlay = await this.loadings.showLoading(text, false);
      result = await work();
    } catch (error) {
      if (reads && isUnreachable(error)) error.writeSent = false; // a button of the server's that only names a list
      const refused = onShown && !isUnreachable(error) && !(error instanceof MissingEntry);
      const unsure = refused || (!waits && mayHaveBeenWritten(error));
      if (unsure) this.saves.note();
      await this.loadings.dismissLoading(overlay);
      if (failed) await failed(error);
      else await (failure ? this.loadings.showFailure(error, failure) : this.loadings.showError(error, alert));
      if ((unsure || error instanceof ChangedMeanwhile) && this.life.destroyed) this.lateSaves.announce();
      else if (unsure && onShown) this.settling.begin(giveBack); // it is read again now, and may offer something else
      return undefined;
    }
    const changed = !(typeof reads === 'function' ? reads(result) : reads);
    if (changed) this.saves.note();
    const settle = (): unknown => text !== null && changed && this.settling.begin(giveBack);
    settle();
    await this.loadings.dismissLoading(overlay);
    const left = this.life.destroyed; // asked before `done`, which may close the page itself
    await done?.(result);
    if (left) this.lateSaves.announce();
    else await next?.(result);
    settle();
    return result;
  }
}
