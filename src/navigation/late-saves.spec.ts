import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ChangedMeanwhile, HttpFailure } from '../server/failures';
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

const lostWrite = Object.assign(new HttpFailure('/', 0, ''), { writeSent: true });

it.each([
  ['succeeds after Back', true, undefined, 2],
  ['fails after Back', true, new Error(), 1],
  ['loses its answer after Back', true, lostWrite, 2],
  ['finds after Back that a colleague was quicker', true, new ChangedMeanwhile(), 2],
  ['succeeds on its own page', false, undefined, 1],
  ['is refused after Back, perhaps since a colleague was quicker', true, new Error(), 2, true],
])('only the page in view reads again, when a save %s', async (_, left, failure, reads, onShown = false) => {
  const loadings = { showLoading: vi.fn(), dismissLoading: vi.fn(), showError: vi.fn() };
  TestBed.configureTestingModule({ providers: [{ provide: Loadings, useValue: loadings }] });
  const covered = shown('ionViewWillEnter', 'ionViewWillLeave').componentInstance;
  const inView = shown('ionViewWillEnter').componentInstance;
  const editor = shown();

  const work = () => (failure ? Promise.reject(failure) : Promise.resolve());
  const saved = editor.componentInstance.saving.run(work, { onShown });
  if (left) editor.destroy();
  await saved;

  expect(inView.read).toHaveBeenCalledTimes(reads);
  expect(covered.read).toHaveBeenCalledOnce();
});
