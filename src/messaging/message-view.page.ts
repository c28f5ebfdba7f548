import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { mailOutline } from 'ionicons/icons';
import { Loadings } from '../navigation/loadings';
import { onEnter } from '../navigation/on-enter';
import { ThisPage } from '../navigation/this-page';
import { readRecords } from '../records/reads';
import { OdooProvider } from '../server/odoo-provider';
import { nameOf } from '../server/types';
import { BackButton } from '../ui/page/back-button';
import { type InfoRow, InfoRows } from '../ui/record/info-rows';
import { OfflineBar } from '../ui/page/offline-bar';
import { dateUtcToLocal } from '../ui/pipes/date-pipes';
import { Written } from '../ui/page/written';
import { type MessageRecord, messageViewModel } from './message.fields';

/** One message in full. */
@Component({
  selector: 'app-message-view',
  imports: [
    InfoRows,
    BackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonLabel,
    IonSegment,
    IonSegmentButton,
    IonTitle,
    IonToolbar,
    OfflineBar,
    TranslatePipe,
    Written,
  ],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-back-button [attr.aria-label]="'COMUN_BACK' | translate" /></ion-buttons>
        <ion-title>{{ 'MESSENGE_TITLE' | translate }}</ion-title>
      </ion-toolbar>
      <app-offline-bar [syncdate]="data()?.syncdate" />
    </ion-header>
    <ion-content>
      @if (message(); as message) {
        @if (about() || message.subject) {
          <div class="head">
            @if (about()) {
              <p><ion-icon name="mail-outline" aria-hidden="true" /> {{ about() }}</p>
            }
            @if (message.subject) {
              <p class="note">{{ 'MESSENGE_SUBJECT' | translate }}: {{ message.subject }}</p>
            }
          </div>
        }
        <ion-segment [value]="tabs()" (ionChange)="tabs.set('' + $event.detail.value)">
          <ion-segment-button value="info"
            ><ion-label>{{ 'MESSENGE_CONTENT' | translate }}</ion-label></ion-segment-button
          >
          <ion-segment-button value="detail"
            ><ion-label>{{ 'PROFILE_INFO' | translate }}</ion-label></ion-segment-button
          >
        </ion-segment>
        @if (tabs() === 'info') {
          <div class="card"><app-written [html]="message.body || '--'" /></div>
        } @else {
          <app-info-rows [rows]="details()" />
        }
      }
    </ion-content>
  `,
  styles: '.card { padding: 16px; }',
})
export class MessageViewPage {
  readonly data = input<MessageRecord>();

  protected readonly tabs = signal('info');
  protected readonly message = linkedSignal(() => this.data());
  protected readonly about = computed(() => {
    const { record_name, parent_id } = this.message() ?? {};
    return record_name || nameOf(parent_id ?? false);
  });
  protected readonly details = computed((): InfoRow[] => {
    const { date, email_from, author_id = false, message_type } = this.message() ?? {};
    return [
      { label: 'COMUN_DATE', value: dateUtcToLocal(this.translate, date), show: !!date },
      { label: 'MESSENGE_FROM', value: email_from },
      { label: 'MESSENGE_AUTHOR', value: nameOf(author_id) },
      { label: 'MESSENGE_TYPE', value: message_type },
    ];
  });

  private readonly loadings = inject(Loadings);
  private readonly odoo = inject(OdooProvider);
  private readonly page = inject(ThisPage);
  private readonly translate = inject(TranslateService);

  constructor() {
    addIcons({ mailOutline });
    onEnter(() => (this.data() ? this.update(this.data()!.id) : this.page.close()));
  }

  private async update(id: number): Promise<void> {
    try {
      const [message] = await readRecords<MessageRecord>(this.odoo, 'mail.message', [id], messageViewModel);
      if (message) this.message.set(message);
      else await this.loadings.showError();
    } catch (error) {
      await this.loadings.showError(error);
    }
  }
}
