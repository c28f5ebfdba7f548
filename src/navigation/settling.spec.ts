import { TestBed } from '@angular/core/testing';
import { Loadings } from './loadings';
import { OneAtATime } from './one-at-a-time';
import { Settling } from './settling';

it('holds for a moment after a write and after what that leads to, and after nothing else', async () => {
  const loadings = { showLoading: vi.fn(), dismissLoading: vi.fn(), showError: vi.fn() };
  TestBed.configureTestingModule({ providers: [{ provide: Loadings, useValue: loadings }] });
  const sending = TestBed.runInInjectionContext(() => new OneAtATime());
  const moment = TestBed.inject(Settling);
  const work = () => Promise.resolve(1);
  const wait = (time: number) => {
    vi.advanceTimersByTime(time);
    return moment.settling();
  };
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  try {
    await sending.run(work, { reads: true });
    await sending.run(work, { text: null });
    const refused = () => Promise.reject(new Error('No'));
    await sending.run(refused);
    await moment.through(work);
    expect(moment.settling()).toBe(false);
    await sending.run(refused, { onShown: true }); // what is shown is read again after it
    expect([wait(900), wait(200)]).toEqual([true, false]);

    const slow = () => Promise.resolve(wait(900)); // a page that slides in, or a record that is read again
    await sending.run(work, { next: slow });
    expect(wait(900)).toBe(true);
    await moment.through(slow);
    expect([wait(900), wait(200)]).toEqual([true, false]);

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
