import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { injectOverlays } from '../../navigation/inject-overlays';
import { TryAgain } from '../../navigation/try-again';

export interface Choice {
  /** Identifies the choice within its list. */
  readonly value: number;
  /** A text key. */
  readonly name: string;
}

/** Lets the user pick from a short list. */
@Injectable({ providedIn: 'root' })
export class Choices {
  private readonly overlays = injectOverlays();
  private readonly translate = inject(TranslateService);
  private readonly tryAgain = inject(TryAgain);
  private opening = false;

  /**
   * The chosen values, in the order of the list; null when the user cancels, and for a second tap before the list is
   * there.
   */
  async ask(
    title: string,
    choices: readonly Choice[],
    chosen: readonly number[],
    multiple: boolean,
  ): Promise<number[] | null> {
    if (this.opening) return null;
    this.opening = true;
    const alert = await this.tryAgain.open(() => this.open(title, choices, chosen, multiple));
    this.opening = false;
    if (!alert) return null;
    const { role, data } = await alert.onDidDismiss<{ values?: number | number[] }>();
    if (role !== 'ok') return null;
    return [data?.values ?? []].flat();
  }

  private async open(
    title: string,
    choices: readonly Choice[],
    chosen: readonly number[],
    multiple: boolean,
  ): Promise<HTMLIonAlertElement> {
    const text = (key: string) => this.translate.instant(key) as string;
    const { alerts } = await this.overlays();
    const alert = await alerts.create({
      header: text(title),
      cssClass: 'choices',
      inputs: choices.map(({ value, name }) => ({
        type: multiple ? 'checkbox' : 'radio',
        label: text(name),
        value,
        checked: chosen.includes(value),
      })),
      buttons: [
        { text: text('COMUN_BTN_CANCEL'), role: 'cancel' },
        { text: text('COMUN_BTN_OK'), role: 'ok' },
      ],
    });
    await alert.present();
    return alert;
  }
}
