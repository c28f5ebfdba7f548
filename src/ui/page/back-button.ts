import { Component } from '@angular/core';
import { defineCustomElement } from '@ionic/core/components/ion-back-button.js';

/** The element pops its stack by itself. Ionic's wrapper for Angular adds nothing to that but the router. */
@Component({ selector: 'ion-back-button', template: '' })
export class BackButton {
  constructor() {
    defineCustomElement();
  }
}
