import { Component, computed, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { addOutline, removeOutline } from 'ionicons/icons';
import { groupSeparatorTitle } from '../../ui/pipes/group-pipes';
import { money } from '../../ui/pipes/value-pipes';
import type { GroupOptions } from './list-options';
import { type Total, totalled } from './list-totals';
import type { RecordGroup } from './record-groups';

/** Title of a group in a list: stays in view while its rows pass, and opens and closes it. */
@Component({
  selector: 'app-group-title',
  imports: [IonIcon, TranslatePipe],
  template: `
    <button type="button" class="plain group" [attr.aria-expanded]="group().open()" (click)="group().toggle()">
      <ion-icon [name]="group().open() ? 'remove-outline' : 'add-outline'" aria-hidden="true" />
      <span class="text">
        <span class="name">{{ name() }}</span>&ngsp;<span class="note">({{ group().count }})</span>
        @if (own()?.note; as note) {
          <span class="tiny">{{ note }}</span>
        }
      </span>
      <span class="sums">
        @for (sum of sums(); track $index) {
          <span>
            @if ($count > 1 || !sum.money) {
              <span class="tiny">{{ sum.label | translate }}</span>&ngsp;
            }
            <span class="amount">{{ sum.text }}</span>
          </span>
        }
      </span>
    </button>
  `,
  styles: `
    :host {
      display: contents;
    }
    .sums {
      display: grid;
      text-align: end;
      .tiny {
        display: inline;
      }
    }
  `,
})
export class GroupTitle {
  readonly group = input.required<RecordGroup<{ id: number }>>();
  readonly options = input.required<GroupOptions>();
  readonly totals = input<readonly Total<never>[]>([]);

  private readonly translate = inject(TranslateService);
  protected readonly name = computed(() =>
    groupSeparatorTitle(this.translate, this.group().value, this.group().parameter, this.options().kind),
  );
  protected readonly own = computed(() => this.options().title?.(this.group().sums, this.translate));
  protected readonly sums = computed(() => {
    const own = this.own();
    if (own) return own.amount === undefined ? [] : [{ label: '', money: true, text: money(own.amount) }];
    return totalled(
      this.totals().filter((total) => 'sum' in total),
      [this.group().sums],
    );
  });

  constructor() {
    addIcons({ addOutline, removeOutline });
  }
}
