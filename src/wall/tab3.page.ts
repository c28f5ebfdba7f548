import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { pencilOutline } from 'ionicons/icons';
import { CommunicationProvider } from '../session/communication-provider';
import { User } from '../session/user';
import { type Community, getDataFollow } from '../records/communities/get-data-follow';
import { type PartnerProfile, getDataProfile } from '../records/partners/get-data-profile';
import { mail, phone, website, whatsapp } from '../device/outside';
import { onEnterOrLateSave } from '../navigation/late-saves';
import { Pages } from '../navigation/pages';
import { getDataWall } from '../records/posts/get-data-wall';
import { imageAddress } from '../server/image-address';
import { nameOf, syncdateOf } from '../server/types';
import { LocalConfigProvider } from '../storage/local-config';
import { Users } from '../storage/users';
import { joined } from '../records/partners/contact-rows';
import { type InfoRow, InfoRows } from '../ui/record/info-rows';
import { ListState } from '../ui/list/list-state';
import { MoreRows } from '../ui/list/more-rows';
import { Networks } from '../records/partners/networks';
import { OfflineBar } from '../ui/page/offline-bar';
import { PageBar } from '../ui/page/page-bar';
import { PagedRows, type RowsPage, readPages } from '../ui/list/paged-rows';
import { PagsTool } from '../ui/record/pags-tool';
import { PartnerFacts } from '../records/partners/partner-facts';
import { Picture } from '../ui/page/picture';
import { WallTabComponent } from '../records/posts/wall-tab';
import { DEFAULT_COVER, ProfileHead, coverAddress } from '../records/partners/profile-head';
import { PictureSource } from '../ui/page/picture-source';

/** The user's own profile on one screen: contact data, wall, and the communities followed. */
@Component({
  selector: 'app-tab3',
  imports: [
    InfoRows,
    IonButton,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonRefresher,
    IonRefresherContent,
    IonSegment,
    IonSegmentButton,
    ListState,
    MoreRows,
    Networks,
    OfflineBar,
    PageBar,
    PartnerFacts,
    Picture,
    PictureSource,
    ProfileHead,
    TranslatePipe,
    WallTabComponent,
  ],
  templateUrl: './tab3.page.html',
  styles: `
    .section ion-button {
      margin-inline-start: auto;
    }
  `,
})
export class Tab3Page {
  protected readonly tabs = signal<'info' | 'wall' | 'fanto'>('info');
  /** The row that the phone keeps; its picture and name show before the rest is there. */
  protected readonly data = signal(new Users(0, ''));
  protected readonly profile = new PagedRows<PartnerProfile>(() => this.loadUserInfo());
  protected readonly communitys = new PagedRows<Community>((place) =>
    readPages(place, (page) => this.loadFollowed(page)),
  );

  protected readonly partner = computed(() => this.profile.rows()[0]);
  protected readonly cover = computed(
    () => coverAddress(this.config, this.partner()?.cover_properties) ?? DEFAULT_COVER,
  );
  protected readonly image = computed(() => {
    const { image } = this.account.face() ?? this.data();
    return image && `data:image/png;base64,${image}`;
  });
  protected readonly qr = computed(
    () => this.partner() && imageAddress(this.config, 'res.partner', this.partner()!.id, 'qr_code', 250),
  );
  protected readonly rows = computed((): InfoRow[] => {
    this.translate.currentLang();
    const partner = this.partner();
    return partner ? rowsOf(partner, this.translate.instant('COMUN_ANSWER_UNDEFINED') as string) : [];
  });

  protected readonly wall = inject(getDataWall);
  private readonly account = inject(User);
  private readonly communication = inject(CommunicationProvider);
  private readonly config = inject(LocalConfigProvider);
  private readonly follow = inject(getDataFollow);
  private readonly pages = inject(Pages);
  protected readonly profiles = inject(getDataProfile);
  private readonly ownWall = viewChild(WallTabComponent);
  private readonly translate = inject(TranslateService);

  constructor() {
    addIcons({ pencilOutline });
    void this.profile.restart();
    onEnterOrLateSave(() => this.initFan());
  }

  ionViewWillEnter(): void {
    void this.communication.getNewsCommunicationCount(); // keeps the long poll going, too
  }

  /** Reads again what is in view. */
  protected async refresh(refresher: HTMLIonRefresherElement): Promise<void> {
    const wall = this.tabs() === 'wall' ? this.ownWall() : undefined;
    await (wall?.refresh() ?? (this.tabs() === 'fanto' ? this.initFan() : this.profile.restart({ keep: true })));
    await refresher.complete();
  }

  protected initFan(): Promise<void> {
    return this.communitys.restart({ keep: true });
  }

  protected onClick_SetCommunityFav(): void {
    void this.pages.push('OrvaneCommunitySelectPage');
  }

  private async loadUserInfo(): Promise<RowsPage<PartnerProfile>> {
    const user = await this.account.loadLocalUserInfo().catch(() => null);
    if (user) this.data.set(user.partner_id ? user : await this.account.getFirmUserInfo(user));
    if (!user?.partner_id) return { rows: [], last: true };
    const found = await this.profiles.getPartnerInfo(user.partner_id);
    return { rows: found, last: true, syncdate: syncdateOf(found) };
  }

  private async loadFollowed(page: number): Promise<RowsPage<Community>> {
    const reply = await this.follow.getCommunitys({ follow: true, page });
    return {
      rows: reply.items,
      last: !PagsTool.getPageOfPager(page, reply.pager).hasMoreData,
      syncdate: syncdateOf(reply),
    };
  }
}

function rowsOf(partner: PartnerProfile, unknown: string): InfoRow[] {
  const { city, state_id, country_id, street, street2, zip, website: site, mobile, email } = partner;
  const place = joined([city, nameOf(state_id), nameOf(country_id)]) || unknown;
  return [
    { label: 'INVENTORY_LOCATION', value: [place, joined([street, street2, zip])].filter(Boolean).join('\n') },
    { label: 'CLIENT_WEB', value: site || unknown, tap: site ? () => website(site) : undefined },
    { label: 'CLIENT_PHONE', value: mobile || unknown, tap: mobile ? () => phone(mobile) : undefined },
    { label: 'Whatsapp', show: !!mobile, value: mobile, tap: () => whatsapp(mobile || '') },
    { label: 'CLIENT_EMAIL', value: email || unknown, tap: email ? () => mail(email) : undefined },
  ];
}
