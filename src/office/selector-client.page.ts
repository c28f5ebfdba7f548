import { Component, computed, input } from '@angular/core';
import type { Domain } from '../server/types';
import { type PickerRow, type PickerSource, RecordPicker } from '../ui/form/record-picker';

/** Picks a record of any model, such as a customer, a vendor or a user, by the words of its name. */
@Component({
  selector: 'app-selector-client',
  imports: [RecordPicker],
  template: '<app-record-picker [source]="source()" [res]="res()" [multiselect]="multiselect()" />',
})
export class SelectorClientPage {
  readonly model = input('');
  readonly res = input('');
  readonly domain = input<Domain | false>(false);
  /** Given to every picker; this one reads the name alone. */
  readonly fields = input<readonly string[]>([]);
  readonly multiselect = input(false);

  protected readonly source = computed<PickerSource<PickerRow>>(() => ({
    model: this.model(),
    fields: ['name'],
    condition: (search) => [
      ...wordsOf(search).map((word) => ['name', 'ilike', word] as const),
      ...(this.domain() || []),
    ],
    severalOrders: true,
    searchOn: 'submit',
    offline: () => true,
  }));
}

export const wordsOf = (search: string): string[] => search.split(' ').filter(Boolean);
