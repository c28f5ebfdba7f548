import { Component } from '@angular/core';

/** The mark and the name; the ring takes the colour of the text. */
@Component({
  selector: 'app-logo',
  template: `
    <svg viewBox="0 0 40 40" aria-hidden="true">
      <circle cx="19" cy="21" r="13" fill="none" stroke="currentColor" stroke-width="5" />
      <circle cx="29.5" cy="10.5" r="6.5" fill="var(--ion-color-secondary)" stroke="#fff" stroke-width="3" />
    </svg>
    <span>Orvane</span>
  `,
  styles: `
    :host {
      display: inline-flex;
      align-items: center;
      gap: 0.4em;
      color: var(--ion-color-primary);
      font-size: 2rem;
      font-weight: 600;
    }
    :host(.small) {
      font-size: 1.25rem;
    }
    svg {
      width: 1.3em;
    }
  `,
})
export class Logo {}
