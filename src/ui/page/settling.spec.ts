import { Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Loadings } from '../../navigation/loadings';
import { OneAtATime } from '../../navigation/one-at-a-time';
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
    <app-footer-buttons [buttons]="[{ text: 'CANCEL', handler: nothing }]" />
  `,
})
class Screen {
  readonly sending = new OneAtATime();
  readonly settling = inject(Settling);
  readonly nothing = (): void => undefined;
  readonly bar = [saveButton(this.nothing)];
  readonly row = () => ({ buttons: [{ label: 'PUBLISH', icon: 'add-outline', tap: this.nothing }] });
}

it('holds the buttons of a screen for a moment after a write, and after nothing else', async () => {
  const loadings = { showLoading: vi.fn(), dismissLoading: vi.fn(), showError: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: Loadings, useValue: loadings },
      { provide: Pages, useValue: {} },
    ],
  });
  const fixture = TestBed.createComponent(Screen);
  const { sending, settling } = fixture.componentInstance;
  const held = async () => {
    await fixture.whenStable();
    const screen = fixture.nativeElement as HTMLElement;
    return [...screen.querySelectorAll<HTMLButtonElement>('ion-button, .tap')].map(({ disabled }) => disabled);
  };
  const work = () => Promise.resolve(1);
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  try {
    await sending.run(work, { reads: true });
    await sending.run(work, { text: null });
    await sending.run(() => Promise.reject(new Error('No')));
    expect(await held()).toEqual([false, false, false]);

    let open = (): void => undefined;
    const sent = sending.run(work, { next: () => new Promise<void>((resolve) => (open = resolve)) });
    await vi.waitFor(() => expect(settling.settling()).toBe(true));
    vi.advanceTimersByTime(900);
    open(); // the page that follows has slid in
    await sent;
    vi.advanceTimersByTime(900);
    expect(await held()).toEqual([true, true, true]);
    vi.advanceTimersByTime(200);
    expect(await held()).toEqual([false, false, false]);

    // Ionic takes the focus away when the overlay opens, and cannot give it back to a button that waits or has gone
    const place = document.body.appendChild(document.createElement('div'));
    for (const gone of [false, true]) {
      const button = place.appendChild(document.createElement('button'));
      button.focus();
      await sending.run(() => Promise.resolve(gone ? button.remove() : button.blur()));
      vi.advanceTimersByTime(1100);
      expect(document.activeElement?.localName).toBe(gone ? 'div' : 'button');
    }
  } finally {
    vi.runAllTimers(); // the window's next frame is among them
    vi.useRealTimers();
  }
});
