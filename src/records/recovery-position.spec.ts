/*
 * Checks that a stored place is reopened in the way of its kind, a page by its name and a product
 * by its link, and only once.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { BaseOnClickEvents } from './link-router';
import { Pages } from '../navigation/pages';
import { type PositionRecovery, RecoveryPositionAfterLogin } from './recovery-position';

it.each<[PositionRecovery, string]>([
  [{ isDirectPage: true, pageName: 'CommunicationMessengerPage' }, 'CommunicationMessengerPage'],
  [{ isDirectPage: false, id: 12 }, '/product/melvaro-12'],
])('reopens the stored place once: %o', (position, place) => {
  vi.spyOn(console, 'info').mockImplementation(() => undefined);
  // Both fakes write to one list, so its single entry shows which way was taken.
  const opened: unknown[] = [];
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: Pages, useValue: { push: (name: string) => opened.push(name) } },
      { provide: BaseOnClickEvents, useValue: { onClick_Component: ({ url }: { url: string }) => opened.push(url) } },
    ],
  });
  const recovery = TestBed.inject(RecoveryPositionAfterLogin);
  recovery.setPosition(position);
  recovery.doRecoveryPosition();
  // The first call removed the place, so this one finds nothing; otherwise the list would hold two
  // entries.
  recovery.doRecoveryPosition();
  expect(opened).toEqual([place]);
});
