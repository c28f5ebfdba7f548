import { Component, input, model, output } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { fileTrayStackedOutline, funnelOutline, swapVerticalOutline } from 'ionicons/icons';
import { SearchField } from './search-field';

/** A button that groups, orders or filters a list. While in force it is pressed and counts its choices. */
export interface ListTool {
  readonly label: string;
  readonly icon: string;
  readonly count: number;
  readonly tap: () => unknown;
}

export const groupTool = (count: number, tap: () => unknown): ListTool => ({
  label: 'COMUN_GROUPSBY',
  icon: 'file-tray-stacked-outline',
  count,
  tap,
});
export const orderTool = (count: number, tap: () => unknown): ListTool => ({
  label: 'COMUN_ORDER',
  icon: 'swap-vertical-outline',
  count,
  tap,
});
export const filterTool = (count: number, tap: () => unknown): ListTool => ({
  label: 'COMUN_FILTERBY',
  icon: 'funnel-outline',
  count,
  tap,
});

/** Search, count and tools of every list; stands in ion-header under the title. */
@Component({
  selector: 'app-list-tools',
  imports: [IonBadge, IonIcon, IonSearchbar, SearchField, TranslatePipe],
  template: `
    @if (searchable()) {
      <ion-searchbar
        [debounce]="debounce()"
        [placeholder]="'COMUN_SEARCH' | translate"
        [searchText]="searchText()"
        (searchTextChange)="typed($event)"
        (keydown.enter)="entered($event)"
        (ionClear)="cleared.emit()"
      />
    }
    <ng-content />
    <div class="tools">
      <span class="count note" aria-live="polite">
        @if (countsNone()) {
          1 - 0 / <b>0</b>
        } @else if (shown() && total()) {
          1 - {{ shown() }} / <b>{{ total() }}</b>
        } @else if (shown()) {
          1 - {{ shown() }}
        }
      </span>
      @for (tool of tools(); track tool.label) {
        <button
          type="button"
          class="tap badged"
          [attr.aria-pressed]="tool.count > 0"
          [disabled]="offline()"
          (click)="tool.tap()"
        >
          <ion-icon [name]="tool.icon" aria-hidden="true" />{{ tool.label | translate }}
          @if (tool.count) {
            <ion-badge>{{ tool.count }}</ion-badge>
          }
        </button>
      }
    </div>
  `,
})
export class ListTools {
  readonly searchable = input(true);
  readonly searchText = model('');
  /** How long the user must pause typing, in ms. */
  readonly debounce = input(300);
  /** Searches on the search key alone, also for the same text again. */
  readonly onKey = input(false);
  readonly shown = input(0);
  /** 0 when the server does not tell. */
  readonly total = input(0);
  /** The list is empty, and its count says so. */
  readonly countsNone = input(false);
  readonly tools = input<readonly ListTool[]>([]);
  /** What the phone remembers cannot be ordered or filtered anew. */
  readonly offline = input(false);
  readonly searched = output<string>();
  readonly cleared = output();

  constructor() {
    addIcons({ fileTrayStackedOutline, funnelOutline, swapVerticalOutline });
  }

  /** Enter and the clear mark need no pause; what the pause brings after them is known already. */
  protected typed(text: string): void {
    if (text === this.searchText()) return;
    this.searchText.set(text);
    if (!this.onKey()) this.searched.emit(text);
  }

  protected entered({ target }: Event): void {
    if (!this.onKey() || !(target instanceof HTMLInputElement)) return;
    this.searchText.set(target.value.trim());
    this.searched.emit(this.searchText());
  }
}
