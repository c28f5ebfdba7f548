import { Component, type OnInit, computed, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonList } from '@ionic/angular/ion-list';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chatbubblesOutline, shareSocialOutline } from 'ionicons/icons';
import { DirectChatHelper } from '../records/partners/direct-chat';
import { config_hashtag_search } from '../config';
import { mail, openOutside, phone, query } from '../device/outside';
import { onEnterOrLateSave } from '../navigation/late-saves';
import { Pages } from '../navigation/pages';
import { ThisPage } from '../navigation/this-page';
import type { EventAddress, EventViewRecord } from '../records/events/event.fields';
import { GetDataEvent } from '../records/events/get-data-event';
import { imageAddress } from '../server/image-address';
import { OdooProvider } from '../server/odoo-provider';
import { type Values, idOf, nameOf } from '../server/types';
import { LocalConfigProvider } from '../storage/local-config';
import { ticketPrice } from '../records/events/event-facts';
import { EventHead } from '../records/events/event-head';
import { EventSeats } from '../records/events/event-seats';
import { BackButton } from '../ui/page/back-button';
import { type InfoRow, InfoRows } from '../ui/record/info-rows';
import { type ListRow, ListRowItem } from '../ui/list/list-row';
import { OfflineBar } from '../ui/page/offline-bar';
import { dateUtcToLocalMultiFormat } from '../ui/pipes/date-pipes';
import { RecordPager } from '../ui/record/record-pager';
import { ShownRecord } from '../ui/record/shown-record';
import { VoteBar } from '../records/votes/vote-bar';
import { ownPartner } from '../records/events/own-partner';

const MINUTE = 'DD/MM/YYYY HH:mm';

const addressOf = (place: EventAddress | undefined): string =>
  place
    ? [place.street, place.street2, place.city, nameOf(place.state_id), place.zip, nameOf(place.country_id)]
        .filter(Boolean)
        .join(', ')
    : '';

/** An event as everybody sees it. */
@Component({
  selector: 'app-myevents-view',
  imports: [
    EventHead,
    EventSeats,
    InfoRows,
    BackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonList,
    IonTitle,
    IonToolbar,
    ListRowItem,
    OfflineBar,
    RecordPager,
    TranslatePipe,
    VoteBar,
  ],
  templateUrl: './myevents-view.page.html',
  styles: `
    .front {
      background: var(--surface);
      border-bottom: 1px solid var(--line);
    }
    .section {
      margin-bottom: 0;
    }
    .social {
      padding: 0 16px 12px;
    }
  `,
})
export class MyEventsViewPage implements OnInit {
  readonly data = input<EventViewRecord>();
  readonly itemsPages = input<readonly number[]>([]);

  /** What was written about the event that the page opened with. The screen has no place for it yet. */
  readonly messages = signal<readonly Values[]>([]);
  protected readonly partner = ownPartner();
  protected readonly shown = new ShownRecord<EventViewRecord>(
    (id) => GetDataEvent.onMyEventSelected.read(this.odoo, id) as Promise<EventViewRecord | undefined>,
  );
  /** Whom to chat with about the event. */
  protected readonly contact = computed(() => idOf(this.shown.record()?.generic_group_id[0]?.partner_id));
  protected readonly facts = computed(() => this.factsOf(this.shown.record()));
  protected readonly organizer = computed(() => this.organizerOf(this.shown.record()?.organizer_id[0]));
  protected readonly social = computed(() => this.socialOf(this.shown.record()?.twitter_hashtag));
  protected readonly asItIs = (row: ListRow): ListRow => row;
  protected readonly tickets = computed(() =>
    (this.shown.record()?.event_ticket_ids ?? []).map(({ display_name, price }): InfoRow => ({
      label: display_name,
      value: ticketPrice(this.translate, price),
    })),
  );

  private readonly chat = new DirectChatHelper();
  private readonly config = inject(LocalConfigProvider);
  private readonly odoo = inject(OdooProvider);
  private readonly page = inject(ThisPage);
  private readonly pages = inject(Pages);
  private readonly translate = inject(TranslateService);
  private entered = false;

  constructor() {
    addIcons({ chatbubblesOutline, shareSocialOutline });
    onEnterOrLateSave(() => this.enter());
  }

  ngOnInit(): void {
    const data = this.data();
    if (!data) return;
    this.shown.open(data, this.itemsPages(), { whole: true });
    this.readMessages(data).catch((error: unknown) => console.warn('MyEventsViewPage:', error));
  }

  protected onClick_DirectChat(): void {
    const partner = this.contact();
    if (partner) void this.chat.launchDirectChat(partner);
  }

  protected onClick_Share(event: Event): void {
    void this.pages.popover('OrvaneCommunityShareSocialMenuPage', event, {
      data: this.shown.record(),
      model: 'event.event',
    });
  }

  private async readMessages({ message_ids }: EventViewRecord): Promise<void> {
    if (message_ids.length)
      this.messages.set(await this.odoo.call('mail.message', 'message_format', [message_ids], {}));
  }

  private enter(): void {
    if (!this.shown.record()) void this.page.close();
    else if (this.entered) this.shown.again();
    this.entered = true;
  }

  private factsOf(event: EventViewRecord | undefined): InfoRow[] {
    if (!event) return [];
    const time = (label: string, value: string | false) =>
      `${this.translate.instant(label)} ${dateUtcToLocalMultiFormat(this.translate, value, MINUTE)}`;
    const address = addressOf(event.address_id[0]);
    return [
      { label: 'PROFILE_DESC', value: event.website_short_description },
      {
        label: 'EVENT_WHEN',
        value: `${time('INVENTORY_VIEW_LABEL_FROM', event.date_begin)}\n${time('INVENTORY_VIEW_LABEL_TO', event.date_end)}`,
      },
      {
        label: 'EVENT_WHERE',
        value: address,
        tap: address ? () => this.pages.push('MapsViewPage', { address }) : undefined,
      },
    ];
  }

  private organizerOf(firm: EventViewRecord['organizer_id'][number] | undefined): { row: ListRow; facts: InfoRow[] } {
    const { phone: number = false, email = false } = firm ?? {};
    return {
      row: {
        title: firm?.display_name,
        lines: [addressOf(firm)],
        picture: firm && { src: imageAddress(this.config, 'res.partner', firm.id, 'image') },
      },
      facts: [
        { label: 'CLIENT_PHONE', value: number, tap: number ? () => phone(number) : undefined },
        { label: 'CLIENT_EMAIL', value: email, tap: email ? () => mail(email) : undefined },
      ],
    };
  }

  private socialOf(hashtag: string | false | undefined): InfoRow[] {
    if (!hashtag) return [];
    return [
      {
        label: 'EVENT_SOCIAL_TAG',
        value: `#${hashtag}`,
        tap: () => openOutside(config_hashtag_search + query({ q: `#${hashtag}` })),
      },
    ];
  }
}
