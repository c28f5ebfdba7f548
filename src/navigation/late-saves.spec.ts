import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { onEnterOrLateSave } from './late-saves';
import { Loadings } from './loadings';
import { OneAtATime } from './one-at-a-time';

@Component({ template: '' })
class Page {
  readonly saving = new OneAtATime();
  readonly read = vi.fn();

  constructor() {
    onEnterOrLateSave(this.read);
  }
}

function shown(...events: string[]) {
  const fixture = TestBed.createComponent(Page);
  for (const event of events) (fixture.nativeElement as HTMLElement).dispatchEvent(new Event(event));
  return fixture;
}

it.each([
  ['succeeds after Back', { left: true, fails: false }, 2],
  ['fails after Back', { left: true, fails: true }, 1],
  ['succeeds on its own page', { left: false, fails: false }, 1],
])('only the page in view reads again, and only for a late save: one that %s', async (_, { left, fails }, reads) => {
  const loadings = { showLoading: vi.fn(), dismissLoading: vi.fn(), showError: vi.fn() };
  TestBed.configureTestingModule({ providers: [{ provide: Loadings, useValue: loadings }] });
  const covered = shown('ionViewWillEnter', 'ionViewWillLeave').componentInstance;
  const inView = shown('ionViewWillEnter').componentInstance;
  const editor = shown();

  const saved = editor.componentInstance.saving.run(() => (fails ? Promise.reject(new Error()) : Promise.resolve()));
  if (left) editor.destroy();
  await saved;

  expect(inView.read).toHaveBeenCalledTimes(reads);
  expect(covered.read).toHaveBeenCalledOnce();
});
