import { inject } from '@angular/core';
import { Loadings } from '../../navigation/loadings';
import { QuotationsOffline } from '../../server/offline-queue';
import type { RecordData, RecordOptions } from '../../ui/record/record-view';

/**
 * The options of a record whose changes can wait on the phone. While one does, its buttons say so and do nothing else: the
 * order would be confirmed without the line that waits, or edited without it and get it twice.
 */
export function waitingFirst<T extends RecordData>(model: string, options: RecordOptions<T>): RecordOptions<T> {
  const loadings = inject(Loadings);
  const queue = inject(QuotationsOffline);
  const unlessOneWaits =
    ({ id }: T, work: () => unknown) =>
    async () => {
      await ((await queue.holds(model, id)) ? loadings.alert('WAITING_EARLIER_WRITE', 'COMUN_ALERT') : work());
    };
  const { buttons, actions } = options;
  return {
    ...options,
    buttons: (record) => (buttons?.(record) ?? []).map((one) => ({ ...one, tap: unlessOneWaits(record, one.tap) })),
    actions: (record) =>
      (actions?.(record) ?? []).map((one) => ({ ...one, handler: unlessOneWaits(record, one.handler) })),
  };
}
