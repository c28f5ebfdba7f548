import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Pages } from '../navigation/pages';
import type { EventViewRecord } from '../records/events/event.fields';
import { OnClickEvents } from '../records/link-router';
import { fakeServer } from '../testing/fake-server';
import { EventActions } from './event-actions';

it('follows the partner of a record, reads tags, and reads the event again after a message', async () => {
  const pages = { window: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: Pages, useValue: pages },
      { provide: OnClickEvents, useValue: {} },
    ],
  });
  const sent = fakeServer(() => [{ id: 2, display_name: 'Foro', color: 5 }]);
  const shown = { record: signal({ id: 7 } as EventViewRecord), again: vi.fn() };
  const actions = TestBed.runInInjectionContext(() => new EventActions(shown));

  await actions.onClick_Social_Fan({ id: 7, partner_id: [40, 'Firma'], follow_me: false, follow_me_count: 0 });
  expect(await actions.getTags([2])).toEqual([['Foro', 5]]);
  expect(sent).toMatchObject([{ params: { id: 40 } }, { params: { model: 'account.analytic.tag', method: 'read' } }]);

  await actions.onClick_NewMessage();
  expect(pages.window).toHaveBeenCalledWith('AddNewMessagePage', { data: { id: 7 }, model: 'event.event' });
  expect(shown.again).toHaveBeenCalledOnce();
});
