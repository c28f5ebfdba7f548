import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { ellipsisVertical } from 'ionicons/icons';
import { Pages } from '../../navigation/pages';
import { Settling } from '../../navigation/settling';

/** An action of a record or a window. */
export interface FooterButton {
  /** A text key, or a text. */
  readonly text: string;
  readonly role?: 'destructive';
  /** Does not stand out, even when it comes first. */
  readonly plain?: boolean;
  readonly disabled?: boolean;
  readonly handler: () => unknown;
}

/** Stands in an ion-footer: three actions, the rest behind "more". The first is the one thing to do, unless it takes something away. */
@Component({
  selector: 'app-footer-buttons',
  imports: [IonButton, IonIcon, TranslatePipe],
  template: `
    <div class="actions" [class.with-more]="buttons().length > 3">
      @for (button of buttons().slice(0, 3); track button.text) {
        @let main = $index === (mainAt() ?? 0) && button.role !== 'destructive' && !button.plain;
        <ion-button
          [fill]="main ? 'solid' : 'outline'"
          [color]="main ? 'secondary' : 'primary'"
          [disabled]="!!button.disabled || settling()"
          (click)="button.handler()"
        >
          {{ button.text | translate }}
        </ion-button>
      }
      @if (buttons().length > 3) {
        <button
          type="button"
          class="tap"
          [disabled]="settling()"
          [attr.aria-label]="'COMUN_MORE' | translate"
          (click)="onClick_MoreBtn($event, buttons())"
        >
          <ion-icon name="ellipsis-vertical" aria-hidden="true" />
        </button>
      }
    </div>
  `,
})
export class FooterButtons {
  readonly buttons = input.required<readonly FooterButton[]>();
  /** Where the main action stands when it is not the first: a window has "cancel" before it. */
  readonly mainAt = input<number>();
  private readonly pages = inject(Pages);
  protected readonly settling = inject(Settling).settling;

  constructor() {
    addIcons({ ellipsisVertical });
  }

  protected onClick_MoreBtn(event: Event, buttons: readonly FooterButton[]): void {
    void this.pages.popover('FootBtnsOptionPage', event, { buttons });
  }
}
