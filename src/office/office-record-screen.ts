/*
 * Prepares one office record for its template, whatever kind of record it is. The caller hands in
 * an OfficeRecord, and a single computed view reads its data, its options and the chosen segment,
 * then gives back a head and the items to draw. Nothing is stored here: choosing another segment
 * or receiving new data leads to a new view.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { mailOutline } from 'ionicons/icons';
import { FooterButtons } from '../ui/footer-buttons';
import { InfoRows } from '../ui/info-rows';
import { ListState } from '../ui/list-state';
import { OfflineBar } from '../ui/offline-bar';
import { Picture } from '../ui/picture';
import { RecordPager } from '../ui/record-pager';
import { OfficeBar } from './office-bar';
import type { OfficeData, OfficeRecord } from './office-record';
import { RecordMessages } from './record-messages';

@Component({
  selector: 'app-office-record',
  imports: [CurrencyPipe, FooterButtons, InfoRows, IonContent, IonFab, IonFabButton, IonFooter, IonHeader, IonIcon, IonLabel, IonSegment, IonSegmentButton, ListState, OfficeBar, OfflineBar, Picture, RecordMessages, RecordPager, TranslatePipe],
  templateUrl: './office-record-screen.html',
  styles: `
    :host { display: contents; }
    h1 { display: flex; align-items: center; gap: 12px; }
  `,
})
export class OfficeRecordScreen<T extends OfficeData> {
  readonly record = input.required<OfficeRecord<T>>();

  private readonly translate = inject(TranslateService);
  protected readonly view = computed(() => {
    const { data, options, segment, segments } = this.record();
    const record = data();
    // Leaves before head, rows or items are called, so those callbacks can count on a record being
    // there.
    if (!record) return undefined;
    // The key 'info' is reserved for the main rows, wrapped in a list so that both branches give a
    // list of blocks. Another key is matched with a segment's title; if none matches, items is
    // undefined while the head still shows.
    const items = segment() === 'info' ? [options.rows(record, this.translate)] : segments().find(({ title }) => title === segment())?.items(record, this.translate);
    return { head: options.head(record, this.translate), items };
  });

  constructor() {
    addIcons({ mailOutline });
  }
}
