import { Component, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';

export interface Step {
  readonly label: string;
  /** The name of an icon that the page has registered; without one, the step shows its number. */
  readonly icon?: string;
  /** How much of the bar is filled at this step. */
  readonly percent: string;
}

/** Last in the header of a page that is filled in step by step. */
@Component({
  selector: 'app-step-bar',
  imports: [IonIcon, TranslatePipe],
  template: `
    <ol class="steps">
      @for (one of steps(); track one.label) {
        <li [class.reached]="$index < step()" [attr.aria-current]="$index + 1 === step() ? 'step' : null">
          @if (one.icon) {
            <ion-icon [name]="one.icon" aria-hidden="true" />
          } @else {
            <span class="number">{{ $index + 1 }}</span>
          }
          {{ one.label | translate }}
        </li>
      }
    </ol>
    <div class="bar"><div [style.width]="finished() ? '100%' : steps()[step() - 1]?.percent"></div></div>
  `,
  styleUrl: './step-bar.scss',
})
export class StepBar {
  readonly steps = input.required<readonly Step[]>();
  /** Counts from 1. */
  readonly step = input.required<number>();
  readonly finished = input(false);
}
