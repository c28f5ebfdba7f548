import { Component, booleanAttribute, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';

/** In place of content that failed to load or is empty. Pages register the icon that they name. */
@Component({
  selector: 'problem-box',
  imports: [IonButton, IonIcon],
  template: `
    <div class="notice">
      <ion-icon [name]="iconName()" aria-hidden="true" />
      <p>{{ msgText() || '--' }}</p>
      @if (btnText() && !hideBtn()) {
        <ion-button fill="outline" (click)="btnClicked.emit()">{{ btnText() }}</ion-button>
      }
    </div>
  `,
})
export class ProblemBoxComponent {
  readonly msgText = input('');
  readonly btnText = input('');
  readonly iconName = input('alert-circle-outline');
  readonly hideBtn = input(false, { transform: booleanAttribute });
  readonly btnClicked = output();
}
