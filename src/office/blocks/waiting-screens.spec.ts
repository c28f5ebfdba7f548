import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Loadings } from '../../navigation/loadings';
import { QuotationsOffline } from '../../server/offline-queue';
import { db } from '../../storage/database';
import { LocalConfigProvider } from '../../storage/local-config';
import { eventually } from '../../testing/eventually';
import type { RecordOptions } from '../../ui/record/record-view';
import { waitingFirst } from './waiting-screens';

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
