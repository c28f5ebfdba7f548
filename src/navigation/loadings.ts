import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import {
  ChangedMeanwhile,
  failureText,
  isRightMissing,
  isServersOwn,
  isSessionOver,
  isTooLarge,
  mayHaveBeenWritten,
  MissingEntry,
} from '../server/failures';
import { LocalConfigProvider } from '../storage/local-config';
import { injectOverlays } from './inject-overlays';
import type { Overlays } from './overlays';

type Overlay = Pick<HTMLIonLoadingElement, 'dismiss'>;

/**
 * The full alert has a text of its own for a missing right, and shows a failure that is a text. The short one, that of
 * most back-office screens, shows what the server said and else the general text.
 */
export type ErrorAlert = 'full' | 'short';

interface Told {
  readonly closed: Promise<unknown>;
}

const text = (value: unknown): string => (typeof value === 'string' ? value : '');

/** The loading overlay and the alerts of every screen. */
@Injectable({ providedIn: 'root' })
export class Loadings {
  private readonly config = inject(LocalConfigProvider);
  private readonly load = injectOverlays();
  private readonly translate = inject(TranslateService);
  /** The alerts that are open, by what they say: an equal one over them would add nothing. */
  private readonly told = new Map<string, Promise<Told>>();

  /**
   * A tap outside closes the overlay, unless the request must not be followed by another. So does Back, which also gives
   * up what is under way.
   */
  async showLoading(
    message = 'COMUN_LOADING_DATA',
    backdropDismiss = true,
    giveUp?: () => void,
  ): Promise<Overlay | null> {
    const overlays = await this.overlays();
    if (!overlays) return null;
    const overlay = await overlays.loadings.create({
      message: this.translate.instant(message) as string,
      backdropDismiss,
    });
    if (giveUp) void overlay.onWillDismiss().then(({ role }) => role === 'cancel' && giveUp());
    await overlay.present();
    return overlay;
  }

  /** The overlay may be gone already, by a tap outside it. */
  async dismissLoading(overlay?: Overlay | null): Promise<null> {
    await overlay?.dismiss();
    return null;
  }

  /** The standard error alert: what the server said where it said something. */
  async showError(error?: unknown, alert: ErrorAlert = 'full'): Promise<void> {
    const noticed = error instanceof ChangedMeanwhile ? 'COMUN_ALERT' : 'COMUN_DIALOG_ERROR_TITLE';
    const title = error instanceof MissingEntry ? 'COMUN_DIALOG_MISSING_TITLE' : noticed;
    await this.alert(this.errorText(error, alert), title);
  }

  /** A failure told in the place's own words, unless they would not be true: the write may have arrived, for one. */
  showFailure(error: unknown, message: string): Promise<void> {
    console.warn(message, error);
    const isOther = [mayHaveBeenWritten, isTooLarge, isSessionOver].some((is) => is(error));
    return this.showError(isOther || error instanceof ChangedMeanwhile ? error : message);
  }

  /** An alert with one button. Keys are translated, all else is shown as it stands, never as markup. */
  async alert(message: string, header = '', button = 'OK'): Promise<Told> {
    const overlays = await this.overlays();
    const [text, title] = [message, header].map((key) => key && (this.translate.instant(key) as string));
    if (!overlays) {
      window.alert(text);
      return { closed: Promise.resolve() };
    }
    const words = `${title}\n${text}`;
    const forget = () => this.told.delete(words);
    const present = async (): Promise<Told> => {
      const buttons = [this.translate.instant(button) as string];
      const alert = await overlays.alerts.create({ header: title, message: text, buttons });
      void alert.onWillDismiss().then(forget);
      await alert.present();
      return { closed: alert.onDidDismiss() };
    };
    const told = this.told.get(words) ?? present();
    this.told.set(words, told);
    told.catch(forget);
    return told;
  }

  /** Whether the user agrees. */
  async confirm(message: string, header = 'COMUN_ALERT', button = 'COMUN_BTN_OK'): Promise<boolean> {
    const text = (key: string) => this.translate.instant(key) as string;
    const buttons = [
      { text: text('COMUN_BTN_CANCEL'), role: 'cancel' },
      { text: text(button), role: 'ok' },
    ];
    const overlays = await this.overlays();
    if (!overlays) return window.confirm(text(message));
    const alert = await overlays.alerts.create({ header: text(header), message: text(message), buttons });
    await alert.present();
    return (await alert.onDidDismiss()).role === 'ok';
  }

  /** Null when their code cannot be loaded: work goes on without an overlay, and the browser's own dialogs speak. */
  private overlays(): Promise<Overlays | null> {
    return this.load().catch(() => null);
  }

  private errorText(error: unknown, alert: ErrorAlert): string {
    if (isSessionOver(error)) {
      return this.config.isLogin() ? 'COMUN_SESSION_ENDED' : 'COMUN_SIGN_IN_FIRST';
    }
    if (mayHaveBeenWritten(error)) return 'COMUN_MAYBE_SAVED';
    const full = alert === 'full';
    if (full && isRightMissing(error)) return 'COMUN_LOADING_DATA_ERROR_ACCESS';
    const unsaid = isServersOwn(error) ? 'COMUN_SERVER_ERROR' : 'COMUN_LOADING_DATA_ERROR';
    return failureText(error) || (full && text(error)) || unsaid;
  }
}
