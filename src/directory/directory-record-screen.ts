import { CurrencyPipe } from '@angular/common';
import { Component, type OnInit, computed, inject, input, linkedSignal } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chatbubblesOutline, mailOutline, mapOutline, qrCodeOutline, shareSocialOutline } from 'ionicons/icons';
import { imageAddress } from '../server/image-address';
import { LocalConfigProvider } from '../storage/local-config';
import { FollowButton } from '../records/votes/follow-button';
import { ListState } from '../ui/list/list-state';
import { BackButton } from '../ui/page/back-button';
import { OfflineBar } from '../ui/page/offline-bar';
import { DEFAULT_COVER, ProfileHead, coverAddress } from '../records/partners/profile-head';
import type { PictureOf } from '../records/providers/directory';
import { LawyerListComponent, ServiceListComponent } from '../records/providers/provider-lists';
import { RecordPager } from '../ui/record/record-pager';
import { VoteBar } from '../records/votes/vote-bar';
import type { DirectoryRecord } from './directory-record';
import { ProviderInfoView } from './provider-info';
import { OfficeListComponent } from './provider-offices';
import { type ProviderRecord, recordsOf } from './provider-records';
import { PictureSource } from '../ui/page/picture-source';

/** Shows a `DirectoryRecord`: what its opener knew at once, the rest as it comes. */
@Component({
  selector: 'app-directory-record',
  imports: [
    BackButton,
    CurrencyPipe,
    FollowButton,
    IonBadge,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonLabel,
    IonProgressBar,
    IonSegment,
    IonSegmentButton,
    IonSkeletonText,
    IonToolbar,
    LawyerListComponent,
    ListState,
    OfficeListComponent,
    OfflineBar,
    PictureSource,
    ProfileHead,
    ProviderInfoView,
    RecordPager,
    ServiceListComponent,
    TranslatePipe,
    VoteBar,
  ],
  templateUrl: './directory-record-screen.html',
  styleUrl: './directory-record-screen.scss',
})
export class DirectoryRecordScreen<T extends ProviderRecord> implements OnInit {
  readonly record = input.required<DirectoryRecord<T>>();

  private readonly id = computed(() => this.record().shown.record()?.id);
  protected readonly picture = computed(() => this.image(this.record().options.picture));
  protected readonly qr = linkedSignal(() =>
    this.image((config, id) => imageAddress(config, this.record().options.kind.model, id, 'qr_code', 250)),
  );
  /** None while it is not known yet whether the record has one of its own. */
  protected readonly cover = computed(() => {
    const { head, options, shown } = this.record();
    const unknown = shown.state() === 'loading' && options.kind.model === 'res.partner';
    return coverAddress(this.config, head()?.cover) ?? (unknown ? '' : DEFAULT_COVER);
  });
  protected readonly part = computed(() =>
    this.record()
      .segments()
      .find(({ value }) => value === this.record().segment()),
  );
  protected readonly related = computed(() => recordsOf(this.part()?.of));

  private readonly config = inject(LocalConfigProvider);

  constructor() {
    addIcons({ chatbubblesOutline, mailOutline, mapOutline, qrCodeOutline, shareSocialOutline });
  }

  ngOnInit(): void {
    this.record().start();
  }

  private image(address: PictureOf): string {
    const id = this.id();
    return id ? address(this.config, id) : '';
  }
}
