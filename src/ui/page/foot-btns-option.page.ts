import { Component, inject, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { TranslatePipe } from '@ngx-translate/core';
import { Settling } from '../../navigation/settling';
import { ThisPage } from '../../navigation/this-page';
import type { FooterButton } from './footer-buttons';

/** The actions that found no place in a footer. */
@Component({
  selector: 'app-foot-btns-option',
  imports: [IonItem, IonList, TranslatePipe],
  template: `
    <ion-list>
      @for (button of buttons().slice(3); track button.text) {
        <ion-item button [detail]="false" [disabled]="!!button.disabled || settling()" (click)="run(button)">{{
          button.text | translate
        }}</ion-item>
      }
    </ion-list>
  `,
})
export class FootBtnsOptionPage {
  readonly buttons = input<readonly FooterButton[]>([]);
  private readonly page = inject(ThisPage);
  protected readonly settling = inject(Settling).settling;

  protected async run(button: FooterButton): Promise<void> {
    // Without a result: the handler belongs to the screen below. A second tap finds the popover closed already.
    if (await this.page.close()) button.handler();
  }
}
