import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { provideIonic } from '../../navigation/provide-ionic';
import { OnClickEvents } from '../link-router';
import { EventListComponent } from './event-list';

it.each([
  [true, 6, [5, 6]],
  [true, 5, [5, 5]],
  [false, 6, [6, 6]],
])('folding (%s) %i events shows %j before and after a tap on "more"', async (accordeon, length, shown) => {
  TestBed.configureTestingModule({
    providers: [provideIonic(), provideTranslateService(), { provide: OnClickEvents, useValue: {} }],
  });
  const list = TestBed.createComponent(EventListComponent);
  const element = list.nativeElement as HTMLElement;
  const events = Array.from({ length }, (_, id) => ({ id, registration_ids: [], event_ticket_ids: [] }));
  list.componentRef.setInput('itemsList', events);
  list.componentRef.setInput('accordeon', accordeon);
  const cards = () => list.whenStable().then(() => element.querySelectorAll('app-event-card').length);
  const before = await cards();
  element.querySelector<HTMLElement>('[aria-expanded]')?.click();
  expect([before, await cards()]).toEqual(shown);
});
