import { Component, type OnInit, inject, input, linkedSignal, signal } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { imageOutline } from 'ionicons/icons';
import { CommunicationProvider } from '../session/communication-provider';
import { BackButton } from '../ui/page/back-button';
import { MenuButton } from '../ui/page/menu-button';
import { RecoveryPositionAfterLogin } from '../records/recovery-position';
import { SignIn } from '../session/sign-in';
import { User } from '../session/user';
import { isFirstPage } from '../navigation/first-page';
import { onEnterOrLateSave } from '../navigation/late-saves';
import { Pages } from '../navigation/pages';
import { Users } from '../storage/users';
import { ListState } from '../ui/list/list-state';
import { MoreRows } from '../ui/list/more-rows';
import { OfflineBar } from '../ui/page/offline-bar';
import { OwnPicture } from '../records/posts/own-picture';
import type { Post } from '../records/posts/post';
import { PostCard } from '../records/posts/post-card';
import { WallPosts } from '../records/posts/wall-posts';
import { RequestCard } from '../records/requests/request-card';

/** Their code is loaded once the first posts are there: any earlier, it would share the line with them. */
const OTHER_TABS = ['LawfirmsPage', 'LawyersPage', 'ServicesPage', 'CommunicationMessengerPage', 'HomePage'] as const;

/** The network's posts: the first thing that the signed-in app shows, and so the place where its session is renewed. */
@Component({
  selector: 'app-tab1',
  imports: [
    BackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonRefresher,
    IonRefresherContent,
    IonTitle,
    IonToolbar,
    ListState,
    MenuButton,
    MoreRows,
    OfflineBar,
    OwnPicture,
    PostCard,
    RequestCard,
    TranslatePipe,
  ],
  templateUrl: './tab1.page.html',
  styles: `
    .publish {
      display: flex;
      align-items: center;
      gap: 12px;
      width: calc(100% - 32px);
      margin-top: 4px;
      padding: 12px 16px;
      color: var(--muted);
    }
    .publish span {
      flex: 1;
    }
    .publish ion-icon {
      font-size: 1.5rem;
    }
  `,
})
export class Tab1Page implements OnInit {
  /** A post to show alone, until the page is pulled down. */
  readonly specific = input<number>();

  protected readonly user = signal(new Users(0, ''), { equal: () => false }); // the refresh fills the same row
  protected readonly isRoot = isFirstPage();
  private readonly only = linkedSignal(() => this.specific());
  protected readonly wall = new WallPosts(() => ({ news: 'news', wall_id: false }), {
    ready: () => this.renewSession(),
    only: this.only,
  });

  private readonly account = inject(User);
  private readonly communication = inject(CommunicationProvider);
  private readonly pages = inject(Pages);
  private readonly recovery = inject(RecoveryPositionAfterLogin);
  private readonly signIn = inject(SignIn);
  private isFirstload = true;

  constructor() {
    addIcons({ imageOutline });
    onEnterOrLateSave(() => this.enter());
  }

  ngOnInit(): void {
    void this.loadUserInfo();
    void this.wall.list.restart().then(() => this.isRoot && this.pages.prepare(...OTHER_TABS));
  }

  ionViewDidEnter(): void {
    this.recovery.doRecoveryPosition();
  }

  protected async refresh(refresher: HTMLIonRefresherElement): Promise<void> {
    this.only.set(undefined);
    await this.wall.reload();
    await refresher.complete();
  }

  protected onClick_publish(): void {
    void this.pages.push('WallPublishPage', { user: this.user() });
  }

  protected async onClick_dataOption(event: Event, { id: dataid, author_id }: Post): Promise<void> {
    const iamautor = this.user().partner_id === author_id;
    if ((await this.pages.popover('WallItemOptionPage', event, { dataid, iamautor })) === true)
      await this.wall.again(dataid);
  }

  private enter(): void {
    if (!this.isFirstload) void this.wall.catchUp();
    this.isFirstload = false;
    void this.communication.getNewsCommunicationCount(); // keeps the long poll going, too
  }

  /** Until a sign-in has found the server, every reading tries again. Guests read without one. */
  private async renewSession(): Promise<void> {
    if (!this.isRoot || !this.account.isLogin()) return;
    await this.signIn.resume();
    if (!this.account.isLogin()) throw new Error('The server no longer knows the password');
  }

  private async loadUserInfo(): Promise<void> {
    const row = await this.account.loadLocalUserInfo().catch(() => null);
    if (!row) return;
    this.user.set(row);
    if (this.isRoot) this.user.set(await this.account.getUserInfo2(row));
  }
}
