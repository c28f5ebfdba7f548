import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Pages } from '../../navigation/pages';
import { provideIonic } from '../../navigation/provide-ionic';
import { Settling } from '../../navigation/settling';
import { ListRowItem } from '../list/list-row';
import { FooterButtons } from './footer-buttons';
import { PageBar, saveButton } from './page-bar';

@Component({
  selector: 'app-screen',
  imports: [FooterButtons, ListRowItem, PageBar],
  template: `
    <app-page-bar title="" [buttons]="bar" />
    <app-list-row [record]="{}" [show]="row" />
    <app-footer-buttons
      [buttons]="[
        { text: 'CANCEL', handler: nothing },
        { text: 'SEND', disabled: true, handler: nothing },
      ]"
    />
  `,
})
class Screen {
  readonly nothing = (): void => undefined;
  readonly bar = [saveButton(this.nothing)];
  readonly row = () => ({ buttons: [{ label: 'PUBLISH', icon: 'add-outline', tap: this.nothing }] });
}

it('the buttons of bars, rows and footers wait for the moment after a write', async () => {
  TestBed.configureTestingModule({
    providers: [provideIonic(), provideTranslateService(), { provide: Pages, useValue: {} }],
  });
  const { settling } = TestBed.inject(Settling);
  const screen = TestBed.createComponent(Screen);
  for (const held of [true, false]) {
    settling.set(held);
    await screen.whenStable();
    const buttons = (screen.nativeElement as HTMLElement).querySelectorAll<HTMLButtonElement>('ion-button, .tap');
    expect([...buttons].map(({ disabled }) => disabled)).toEqual([held, held, held, true]);
  }
});
