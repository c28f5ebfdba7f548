import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { mailOutline } from 'ionicons/icons';
import { FooterButtons } from '../page/footer-buttons';
import { type FactRows, InfoRows, isShown } from './info-rows';
import { type ListRow, ListRowItem } from '../list/list-row';
import { ListState } from '../list/list-state';
import { OfflineBar } from '../page/offline-bar';
import { PageBar } from '../page/page-bar';
import { RecordHeadCard } from './record-head';
import { RecordMessages } from './record-messages';
import { RecordPager } from './record-pager';
import type { RecordData, RecordSegment, RecordView } from './record-view';

@Component({
  selector: 'app-record-view',
  imports: [
    FooterButtons,
    InfoRows,
    IonButton,
    IonContent,
    IonFab,
    IonFabButton,
    IonFooter,
    IonHeader,
    IonIcon,
    IonLabel,
    IonList,
    IonProgressBar,
    IonSegment,
    IonSegmentButton,
    ListRowItem,
    ListState,
    PageBar,
    OfflineBar,
    RecordHeadCard,
    RecordMessages,
    RecordPager,
    TranslatePipe,
  ],
  templateUrl: './record-view-screen.html',
  styles: `
    :host {
      display: contents;
    }
    .offline ion-button {
      flex: none;
      margin-inline-start: auto;
    }
    .in-head {
      display: block;
      background: var(--surface);
    }
    .section {
      margin-bottom: 0;
    }
    .none {
      padding: 0 16px 16px;
    }
  `,
})
export class RecordViewScreen<T extends RecordData> {
  readonly record = input.required<RecordView<T>>();

  private readonly translate = inject(TranslateService);
  protected readonly view = computed(() => {
    const { options, segment, segments, shown } = this.record();
    const record = shown();
    if (!record) return undefined;
    const chosen: Partial<RecordSegment<T>> =
      segment() === 'info'
        ? { items: () => [options.rows(record, this.translate)], sections: options.sections }
        : (segments().find(({ title }) => title === segment()) ?? {});
    const items = (chosen.items?.(record, this.translate) ?? []).map((rows) => this.withUnreadTags(rows));
    const sections = (chosen.sections ?? [])
      .map((declared) => ({ declared, unread: !!declared.of && !(declared.of in (record.ids ?? {})) }))
      .filter(({ declared, unread }) => unread || (declared.show?.(record) ?? true))
      .map((section) => ({
        ...section,
        empty: typeof section.declared.empty === 'function' ? section.declared.empty(record) : section.declared.empty,
        rows: section.declared.rows?.(record, this.translate),
        facts: section.declared.facts?.(record, this.translate),
      }))
      .filter(
        ({ declared, unread, rows, facts }) =>
          unread || declared.content || declared.empty || rows?.length || facts?.some(isShown),
      );
    return { head: options.head(record, this.translate), items, sections };
  });
  protected readonly asItIs = (row: ListRow): ListRow => row;

  constructor() {
    addIcons({ mailOutline });
  }

  /** "--" would say that there are none. */
  private withUnreadTags(rows: FactRows): FactRows {
    const record = this.record();
    const tryAgain = { value: this.translate.instant('COMUN_BTN_RELOAD') as string, tap: () => record.tryAgain() };
    const stand = record.missing() === 'loading' ? { value: ' ' } : tryAgain;
    return rows.map((row) => ('tags' in row && !row.tags && !row.value ? { ...row, ...stand } : row));
  }
}
