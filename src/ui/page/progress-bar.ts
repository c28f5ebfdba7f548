import { Component, input } from '@angular/core';

/** A bar that is filled to a percentage, and says it. No screen shows one yet. */
@Component({
  selector: 'progress-bar',
  template: '<div [style.width.%]="progress()">{{ progress() }}%</div>',
  styles: `
    :host {
      display: block;
      overflow: hidden;
      border-radius: var(--radius);
      background: var(--soft);
    }
    div {
      min-width: fit-content;
      background: var(--ion-color-primary);
      color: var(--ion-color-primary-contrast);
      font-size: 0.75rem;
      text-align: center;
    }
  `,
  host: { role: 'progressbar', '[attr.aria-valuenow]': 'progress()' },
})
export class ProgressBarComponent {
  /** 0 to 100. */
  readonly progress = input(0);
}
