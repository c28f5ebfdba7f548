import { Component, computed, input } from '@angular/core';
import type { Domain } from '../../server/types';
import { type PickerRow, type PickerSource, RecordPicker } from './record-picker';

/** Picks a record of any model by its name. */
@Component({
  selector: 'app-brenk-selector',
  imports: [RecordPicker],
  template: '<app-record-picker [source]="source()" [res]="res()" [multiselect]="multiselect()" />',
})
export class BrenkSelectorPage {
  readonly model = input('');
  readonly res = input('');
  readonly domain = input<Domain[number]>();
  readonly fields = input<readonly string[]>([]);
  readonly multiselect = input(false);

  protected readonly source = computed<PickerSource<PickerRow>>(() => {
    const domain = this.domain();
    return {
      model: this.model(),
      fields: ['name', ...this.fields()],
      condition: (search) => [...(search ? [['name', 'ilike', search] as const] : []), ...(domain ? [domain] : [])],
    };
  });
}
