import { CUSTOM_ELEMENTS_SCHEMA, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Loadings } from '../../navigation/loadings';
import { provideIonic } from '../../navigation/provide-ionic';
import { QuotationsOffline } from '../../server/offline-queue';
import { db } from '../../storage/database';
import { LocalConfigProvider } from '../../storage/local-config';
import { eventually } from '../../testing/eventually';
import type { RecordOptions } from '../../ui/record/record-view';
import { WaitingListScreen, WaitingRecordScreen, waitingFirst } from './waiting-screens';
import { WaitingWrites } from './waiting-writes';

it('lets no button of a record do anything while a change of it waits on the phone', async () => {
  await (await db()).clear('offlineData');
  const loadings = { alert: vi.fn() };
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: Loadings, useValue: loadings }],
  });
  const [edit, confirm] = [vi.fn(), vi.fn()];
  const options = {
    buttons: () => [{ label: 'COMUN_EDIT', tap: edit }],
    actions: () => [{ text: 'CONFIRM', handler: confirm }],
  };
  const held = TestBed.runInInjectionContext(() =>
    waitingFirst('sale.order', options as unknown as RecordOptions<{ id: number }>),
  );
  const tapBoth = (id: number) => {
    held.buttons?.({ id })[0]?.tap();
    held.actions?.({ id })[0]?.handler();
  };
  const queue = TestBed.inject(QuotationsOffline);
  await queue.keep(TestBed.inject(LocalConfigProvider).getAccount(), 'sale.order', { name: 'A' }, 4);

  tapBoth(4);
  await eventually(() => expect(loadings.alert).toHaveBeenCalledTimes(2));
  expect(loadings.alert.mock.lastCall?.[0]).toBe('WAITING_EARLIER_WRITE');
  expect([edit.mock.calls.length, confirm.mock.calls.length]).toEqual([0, 0]);

  tapBoth(5);
  await eventually(() => expect([edit.mock.calls.length, confirm.mock.calls.length]).toEqual([1, 1]));
  expect(loadings.alert).toHaveBeenCalledTimes(2);
});

const syncdate = signal('');

it.each([
  [
    'record',
    WaitingRecordScreen,
    { step: { id: () => 4 }, reading: () => false, outdated: () => false, data: () => ({ syncdate: syncdate() }) },
  ],
  ['list', WaitingListScreen, { rows: { pages: { stale: () => false, syncdate } } }],
])('a %s that comes from the phone is read before a change in doubt is sent again', async (name, screen, shown) => {
  await (await db()).clear('offlineData');
  TestBed.configureTestingModule({ providers: [provideIonic(), provideTranslateService()] });
  TestBed.overrideComponent(screen, { set: { imports: [WaitingWrites], schemas: [CUSTOM_ELEMENTS_SCHEMA] } });
  const account = TestBed.inject(LocalConfigProvider).getAccount();
  const line = { order_line: [[0, false, {}]] };
  await TestBed.inject(QuotationsOffline).keep(account, 'sale.order', line, 4, { sent: true });

  const fixture = TestBed.createComponent<unknown>(screen);
  if (name === 'record') fixture.componentRef.setInput('model', 'sale.order');
  fixture.componentRef.setInput(name, shown);
  const offers = () => (fixture.nativeElement as HTMLElement).querySelector('.choices')?.lastElementChild?.textContent;
  for (const [date, offer] of [
    ['', 'WAITING_SEND_AGAIN'],
    ['26/12/2030 08:00 PM', 'WAITING_READ_AGAIN'],
  ] as const) {
    syncdate.set(date);
    await eventually(() => expect(offers()?.trim()).toBe(offer));
  }
});
