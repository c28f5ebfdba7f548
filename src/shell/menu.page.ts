/*
 * Drives the side menu: it shows the user's face, the badges and the entries, and turns taps into
 * tab changes or pushed pages. On creation it shows the row kept on the phone, then refreshes it
 * from the server. The entries and the face are computed from that row, so they follow when it is
 * set again. Badge numbers come from the communication provider, which is asked to count again on
 * entering, on opening the menu and on each notification update.
 */
import { Component, ElementRef, computed, inject, signal, viewChild } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonMenu } from '@ionic/angular/ion-menu';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { AppEvents } from '../session/app-events';
import { CommunicationProvider } from '../session/communication-provider';
import { SignIn } from '../session/sign-in';
import { User } from '../session/user';
import { closeMenu } from '../navigation/overlay-steps';
import { PageStack } from '../navigation/page-stack';
import { Pages } from '../navigation/pages';
import { Users } from '../storage/users';
import { Logo } from '../ui/page/logo';
import { Picture } from '../ui/page/picture';
import { MENU, type MenuEntry } from './menu-entries';
import * as icons from './menu-icons';
import { TabBar } from './tab-bar';

/** The signed-in app: the side menu, and the tabs beside it. */
@Component({
  selector: 'app-menu',
  imports: [
    IonBadge,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonMenu,
    Logo,
    PageStack,
    Picture,
    TranslatePipe,
  ],
  templateUrl: './menu.page.html',
  styleUrl: './menu.page.scss',
})
export class MenuPage {
  private readonly communication = inject(CommunicationProvider);
  protected readonly notificationCount = computed(() => this.communication.news().notification);
  protected readonly chatsCount = computed(() => this.communication.news().chats);
  /**
   * With the default comparison, setting the same object again would notify nobody, and groups
   * that came from the server would not reach the entries.
   */
  private readonly user = signal(new Users(0, ''), { equal: () => false }); // the refresh fills the same row
  protected readonly open = signal<ReadonlySet<MenuEntry>>(new Set());
  /** Any group at all opens the back office. */
  protected readonly showERP = computed(() => Object.values(this.user().grups ?? {}).some(Boolean));
  /**
   * A group map with only false values hides the back office, while a list with one name shows it.
   * Entries without a pageName pass the filter.
   */
  protected readonly entries = computed(() =>
    MENU.filter(({ pageName }) => pageName !== 'ErpDashboardPage' || this.showERP()),
  );
  /**
   * Prefers what was read last over the row. It may name account, which is assigned further down,
   * because a computed runs only when first read. It must always count as changed, since the
   * fallback is one row altered in place.
   */
  protected readonly face = computed(() => this.account.face() ?? this.user(), { equal: () => false });
  /**
   * Stays empty without a picture, so that no data address without content arises.
   */
  protected readonly image = computed(() => this.face().image && `data:image/png;base64,${this.face().image}`);

  private readonly account = inject(User);
  private readonly events = inject(AppEvents);
  private readonly pages = inject(Pages);
  private readonly signIn = inject(SignIn);
  private readonly tabs = inject(TabBar);
  /**
   * Read as ElementRef because closing needs the menu's DOM element, not the component instance.
   */
  private readonly menu = viewChild.required<unknown, ElementRef<HTMLIonMenuElement>>('menu', { read: ElementRef });
  private unsubscribe: (() => void) | null = null;

  constructor() {
    addIcons(icons);
    void this.loadUserInfo();
  }

  ionViewWillEnter(): void {
    // Entering twice without leaving must not subscribe twice, as only one unsubscribe function is
    // kept.
    this.unsubscribe ??= this.events.on('notification:update', () => this.countMenuBadge());
    void this.countMenuBadge();
  }

  ionViewWillLeave(): void {
    this.unsubscribe?.();
    this.unsubscribe = null;
  }

  protected menuOpened(): void {
    void this.countMenuBadge();
    // Prepared only for those who can see the entry, before they tap it.
    if (this.showERP()) this.pages.prepare('ErpDashboardPage');
  }

  protected async onclick_itemMenu(entry: MenuEntry): Promise<void> {
    if (entry.pages) return this.toggle(entry);
    void this.close(); // the page comes while the menu goes
    const select = this.tabs.select();
    // With tabs at hand, index 2 selects that tab; without them the same entry pushes
    // LawfirmsPage. An index of 0 would count as none.
    if (entry.index && select) select(entry.index);
    else if (entry.pageName) await this.pages.push(entry.pageName);
  }

  protected async onclick_Notification(): Promise<void> {
    await this.pages.push('CommunicationNotificationPage');
    // Closes only after the push, so a push that fails leaves the menu open.
    await this.close();
  }

  protected async onclick_Messenge(): Promise<void> {
    const select = this.tabs.select();
    if (select) select(5);
    else await this.pages.push('CommunicationMessengerPage');
    await this.close();
  }

  /** Covers menu and tabs alike. */
  protected openOverAll(page: 'ConfigPage' | 'InfoPage'): void {
    void this.pages.pushOverAll(page);
  }

  protected onClick_Exit(): void {
    void this.signIn.signOut();
  }

  private close(): Promise<void> {
    return closeMenu(this.menu().nativeElement);
  }

  private toggle(group: MenuEntry): void {
    // A copy, because the signal compares by reference and would miss a change made inside the old
    // set.
    const open = new Set(this.open());
    // delete returns false when the group was not open, and only then is it added.
    if (!open.delete(group)) open.add(group);
    this.open.set(open);
  }

  private async loadUserInfo(): Promise<void> {
    // The service rejects when no row bears the stored name; the page then keeps its blank row and
    // asks the server nothing.
    const row = await this.account.loadLocalUserInfo().catch(() => null);
    if (!row) return;
    // Shows the kept row while the server is still answering; the second set makes the refreshed
    // values visible.
    this.user.set(row);
    this.user.set(await this.account.getUserInfo2(row));
    await this.countMenuBadge();
  }

  /** Counts for every menu button, too. */
  private async countMenuBadge(): Promise<void> {
    await this.communication.getNewsCommunicationCount();
  }
}
