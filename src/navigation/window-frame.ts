import { Component, input } from '@angular/core';
import type { PageName } from './page-names';
import { PageStack } from './page-stack';
import type { ThisPage } from './this-page';

/** What a window shows: a stack of its own, so that its page can open further ones inside it. */
@Component({
  selector: 'app-window-frame',
  imports: [PageStack],
  template: '<app-page-stack [root]="page()" [params]="params()" [frame]="frame()" />',
  host: { class: 'ion-page' },
})
export class WindowFrame {
  readonly page = input.required<PageName>();
  readonly params = input<object>({});
  readonly frame = input.required<ThisPage>();
}
