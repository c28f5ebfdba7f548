import { Injectable, inject } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { TranslateService } from '@ngx-translate/core';
import type { FooterButton } from './footer-buttons';

/** Actions that rise from the foot of the screen. A tap outside closes them. */
@Injectable({ providedIn: 'root' })
export class ActionSheet {
  private readonly sheets = inject(ActionSheetController);
  private readonly translate = inject(TranslateService);

  async show(title: string, actions: readonly FooterButton[]): Promise<void> {
    const text = (key: string) => this.translate.instant(key) as string;
    const sheet = await this.sheets.create({
      header: text(title),
      // the sheet would stay until a handler's promise is settled
      buttons: actions.map((action) => ({ ...action, text: text(action.text), handler: () => void action.handler() })),
    });
    await sheet.present();
  }
}
