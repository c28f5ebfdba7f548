import { Component, inject, input } from '@angular/core';
import { Loadings } from '../../navigation/loadings';
import { QuotationsOffline } from '../../server/offline-queue';
import type { RecordData, RecordOptions, RecordView } from '../../ui/record/record-view';
import { RecordViewScreen } from '../../ui/record/record-view-screen';
import type { OfficeList } from './office-list';
import { OfficeListScreen } from './office-list-screen';
import { WaitingWrites } from './waiting-writes';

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

/** Such a record on its screen, below what waits of it. */
@Component({
  selector: 'app-waiting-record',
  imports: [RecordViewScreen, WaitingWrites],
  template: `
    @let record = this.record();
    <app-record-view [record]="record">
      <app-waiting-writes
        above
        [model]="model()"
        [id]="record.step.id()"
        [stale]="record.reading() || record.outdated() || !!record.data()?.syncdate"
        (reread)="record.refresh()"
      />
    </app-record-view>
  `,
  styles: ':host { display: contents }',
})
export class WaitingRecordScreen<T extends RecordData> {
  readonly model = input.required<string>();
  readonly record = input.required<RecordView<T>>();
}

/** The list of such records, below all that waits. */
@Component({
  selector: 'app-waiting-list',
  imports: [OfficeListScreen, WaitingWrites],
  template: `
    @let list = this.list();
    @let rows = list.rows.pages;
    <app-office-list [list]="list">
      <app-waiting-writes [stale]="rows.stale() || !!rows.syncdate()" (reread)="list.reload({ changed: true })" />
    </app-office-list>
  `,
  styles: ':host { display: contents }',
})
export class WaitingListScreen<Row extends { id: number }> {
  readonly list = input.required<OfficeList<Row>>();
}
