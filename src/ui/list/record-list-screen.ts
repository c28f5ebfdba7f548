import { Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonList } from '@ionic/angular/ion-list';
import { TranslatePipe } from '@ngx-translate/core';
import { ListRowItem } from './list-row';
import { ListState } from './list-state';
import { ListTools } from './list-tools';
import { MoreRows } from './more-rows';
import { OfflineBar } from '../page/offline-bar';
import { PageBar } from '../page/page-bar';
import type { RecordList } from './record-list';

@Component({
  selector: 'app-record-list',
  imports: [
    IonButton,
    IonContent,
    IonHeader,
    IonList,
    ListRowItem,
    ListState,
    ListTools,
    MoreRows,
    OfflineBar,
    PageBar,
    TranslatePipe,
  ],
  template: `
    @let options = list().options;
    @let rows = list().rows;
    <ion-header>
      <app-page-bar [title]="options.title" [menu]="!!options.menu" [buttons]="options.buttons ?? []" />
      <app-list-tools
        [searchable]="options.searchable ?? true"
        [searchText]="list().text()"
        [shown]="rows.drawn().length"
        [total]="rows.total()"
        [tools]="list().tools()"
        [offline]="!!options.filters && !!rows.syncdate()"
        (searched)="list().search($event)"
      />
      <app-offline-bar [syncdate]="rows.syncdate()" />
    </ion-header>
    <ion-content>
      <app-list-state
        [state]="rows.state()"
        [narrowed]="!!list().text()"
        [empty]="options.empty?.text ?? 'COMUN_LABEL_NODATALIST'"
        (again)="rows.restart()"
      >
        @if (options.empty; as empty) {
          <ion-button color="secondary" (click)="empty.tap()">{{ empty.button | translate }}</ion-button>
        }
      </app-list-state>
      @if (rows.rows().length) {
        <ion-list>
          @for (record of rows.drawn(); track record.id) {
            <app-list-row [record]="record" [show]="options.row" (open)="list().open(record)" />
          }
        </ion-list>
      }
      <app-more-rows [list]="rows" />
    </ion-content>
  `,
  styles: ':host { display: contents }',
})
export class RecordListScreen<Row extends { id: number }> {
  readonly list = input.required<RecordList<Row>>();
}
