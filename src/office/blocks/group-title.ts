import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { addOutline, removeOutline } from 'ionicons/icons';
import { groupSeparatorTitle } from '../../ui/pipes/group-pipes';
import type { GroupOptions } from './office-list';
import type { RecordGroup } from './record-groups';

/** Title of a group in a list: stays in view while its rows pass, and opens and closes it. */
@Component({
  selector: 'app-group-title',
  imports: [CurrencyPipe, IonIcon],
  template: `
    <button type="button" class="plain group" [attr.aria-expanded]="group().open()" (click)="group().toggle()">
      <ion-icon [name]="group().open() ? 'remove-outline' : 'add-outline'" aria-hidden="true" />
      <span class="text">
        <span class="name">{{ name() }}</span>&ngsp;<span class="note">({{ group().count }})</span>
        @if (more().note) {
          <span class="tiny">{{ more().note }}</span>
        }
      </span>
      @if (more().amount !== undefined) {
        <span class="amount">{{ more().amount || 0 | currency }}</span>
      }
    </button>
  `,
  styles: ':host { display: contents }',
})
export class GroupTitle {
  readonly group = input.required<RecordGroup<{ id: number }>>();
  readonly parameter = input.required<string>();
  readonly options = input.required<GroupOptions>();

  private readonly translate = inject(TranslateService);
  protected readonly name = computed(() =>
    groupSeparatorTitle(this.translate, this.group().value, this.parameter(), this.options().kind),
  );
  protected readonly more = computed(() => this.options().title?.(this.group().sums, this.translate) ?? {});

  constructor() {
    addIcons({ addOutline, removeOutline });
  }
}
