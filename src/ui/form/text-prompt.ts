import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { injectOverlays } from '../../navigation/inject-overlays';

/** Asks for a line of text, such as the reason for a refusal. */
@Injectable({ providedIn: 'root' })
export class TextPrompt {
  private readonly overlays = injectOverlays();
  private readonly translate = inject(TranslateService);

  /** What was typed, which may be nothing; null when the user cancels. It begins with `value`. */
  async ask(title: string, value = ''): Promise<string | null> {
    const text = (key: string) => this.translate.instant(key) as string;
    const { alerts } = await this.overlays();
    const alert = await alerts.create({
      header: text(title),
      backdropDismiss: false, // a tap beside it would lose what was typed
      inputs: [{ name: 'reason', value, placeholder: text(title), attributes: { 'aria-label': text(title) } }],
      buttons: [
        { text: text('COMUN_BTN_CANCEL'), role: 'cancel' },
        { text: text('COMUN_BTN_CONFIRM'), role: 'ok' },
      ],
    });
    await alert.present();
    // at a computer, what is typed at once would go nowhere; a phone would raise its keyboard over the buttons
    if (matchMedia('(pointer: fine)').matches) alert.querySelector('input')?.focus();
    const { role, data } = await alert.onDidDismiss<{ values: { reason: string } }>();
    return role === 'ok' ? (data?.values.reason ?? '') : null;
  }
}
