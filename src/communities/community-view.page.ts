import { Component, type OnInit, computed, inject, input, signal, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { AdsControl } from '../session/ads-control';
import { onEnter } from '../navigation/on-enter';
import { ThisPage } from '../navigation/this-page';
import { imageAddress } from '../server/image-address';
import { LocalConfigProvider } from '../storage/local-config';
import { contactRows, joined } from '../records/partners/contact-rows';
import { type InfoRow, InfoRows } from '../ui/record/info-rows';
import { Networks } from '../records/partners/networks';
import { OfflineBar } from '../ui/page/offline-bar';
import { PageBar } from '../ui/page/page-bar';
import { PartnerFacts } from '../records/partners/partner-facts';
import { WallTabComponent } from '../records/posts/wall-tab';
import { DEFAULT_COVER, ProfileHead, coverAddress } from '../records/partners/profile-head';
import { type CommunityProfile, GetDataCommunity } from '../records/communities/get-data-community';
import { getDataProfile } from '../records/partners/get-data-profile';
import { PictureSource } from '../ui/page/picture-source';

/** A partner of the network as others see it: how to reach it, and its wall. */
@Component({
  selector: 'app-community-view',
  imports: [
    InfoRows,
    IonContent,
    IonHeader,
    IonLabel,
    IonRefresher,
    IonRefresherContent,
    IonSegment,
    IonSegmentButton,
    Networks,
    OfflineBar,
    PageBar,
    PartnerFacts,
    PictureSource,
    ProfileHead,
    TranslatePipe,
    WallTabComponent,
  ],
  templateUrl: './community-view.page.html',
  styles: `
    .section {
      margin-bottom: 0;
    }
  `,
})
export class CommunityViewPage implements OnInit {
  readonly data = input<CommunityProfile>();

  protected readonly tabs = signal<'info' | 'wall'>('info');
  protected readonly cover = computed(() => coverAddress(this.config, this.data()?.cover_properties) ?? DEFAULT_COVER);
  protected readonly picture = computed(() =>
    GetDataCommunity.getCommunityImgViewTop(this.config, this.data()!.id, 160),
  );
  protected readonly qr = computed(() => imageAddress(this.config, 'res.partner', this.data()!.id, 'qr_code', 250));
  protected readonly rows = computed((): InfoRow[] => {
    this.translate.currentLang();
    const data = this.data();
    return data ? contactRows({ ...data, street2: joined([data.street2, data.zip]) }, this.translate) : [];
  });

  protected readonly profiles = inject(getDataProfile);
  private readonly ads = inject(AdsControl);
  private readonly config = inject(LocalConfigProvider);
  private readonly page = inject(ThisPage);
  private readonly translate = inject(TranslateService);
  private readonly wall = viewChild(WallTabComponent);

  constructor() {
    onEnter(() => {
      if (!this.data()) void this.page.close();
    });
  }

  ngOnInit(): void {
    if (this.data()) void this.ads.createAds();
  }

  protected async refresh(refresher: HTMLIonRefresherElement): Promise<void> {
    await this.wall()?.refresh();
    await refresher.complete();
  }
}
