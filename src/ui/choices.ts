import { Injectable, inject } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { TranslateService } from '@ngx-translate/core';

export interface Choice {
  /** Identifies the choice within its list. */
  readonly value: number;
  /** A text key. */
  readonly name: string;
}

/** Lets the user pick from a short list. */
@Injectable({ providedIn: 'root' })
export class Choices {
  private readonly alerts = inject(AlertController);
  private readonly translate = inject(TranslateService);

  /** The chosen values, in the order of the list; null when the user thinks better of it. */
  async ask(title: string, choices: readonly Choice[], chosen: readonly number[], multiple: boolean): Promise<number[] | null> {
    const text = (key: string) => this.translate.instant(key) as string;
    const alert = await this.alerts.create({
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
    const { role, data } = await alert.onDidDismiss<{ values?: number | number[] }>();
    if (role !== 'ok') return null;
    return [data?.values ?? []].flat();
  }
}
