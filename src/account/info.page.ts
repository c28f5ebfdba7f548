import { Component, inject } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonFabList } from '@ionic/angular/ion-fab-list';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import {
  callOutline,
  globeOutline,
  logoFacebook,
  logoLinkedin,
  logoTwitter,
  logoWhatsapp,
  mailOutline,
  shareSocialOutline,
} from 'ionicons/icons';
import { pickContact } from '../device/contacts';
import { openOutside } from '../device/outside';
import { type ShareWay, share } from '../device/share';
import { Loadings } from '../navigation/loadings';
import { BackButton } from '../ui/page/back-button';
import { Logo } from '../ui/page/logo';
import { mailAddress, networks, phoneNumber, site } from './contact';
import { Written } from '../ui/page/written';

const NETWORKS = [
  { name: 'Facebook', icon: 'logo-facebook', address: networks.facebook },
  { name: 'Twitter', icon: 'logo-twitter', address: networks.twitter },
  { name: 'LinkedIn', icon: 'logo-linkedin', address: networks.linkedin },
];
const CONTACTS = [
  { text: site, icon: 'globe-outline', address: `https://${site}` },
  { text: mailAddress, icon: 'mail-outline', address: `mailto:${mailAddress}` },
  { text: phoneNumber.shown, icon: 'call-outline', address: `tel:${phoneNumber.dialled}` },
];
const SHARE_WAYS: { way: ShareWay; name: string; icon: string }[] = [
  { way: 'facebook', name: 'Facebook', icon: 'logo-facebook' },
  { way: 'twitter', name: 'Twitter', icon: 'logo-twitter' },
  { way: 'whatsapp', name: 'WhatsApp', icon: 'logo-whatsapp' },
  { way: 'email', name: 'INFO_SHARE_MAIL', icon: 'mail-outline' },
];

@Component({
  selector: 'app-info',
  imports: [
    BackButton,
    IonButtons,
    IonContent,
    IonFab,
    IonFabButton,
    IonFabList,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonTitle,
    IonToolbar,
    Logo,
    TranslatePipe,
    Written,
  ],
  templateUrl: './info.page.html',
  styleUrl: './info.page.scss',
})
export class InfoPage {
  protected readonly networks = NETWORKS;
  protected readonly contacts = CONTACTS;
  protected readonly shareWays = SHARE_WAYS;
  private readonly loadings = inject(Loadings);
  private readonly translate = inject(TranslateService);
  private loading: Awaited<ReturnType<Loadings['showLoading']>> | null = null;

  constructor() {
    addIcons({
      callOutline,
      globeOutline,
      logoFacebook,
      logoLinkedin,
      logoTwitter,
      logoWhatsapp,
      mailOutline,
      shareSocialOutline,
    });
  }

  protected open(address: string): void {
    void openOutside(address);
  }

  protected onClick_Share(way: ShareWay): Promise<void> {
    const text = this.translate.instant('INFO_SHARE_MESAJE') as string;
    return this.whileSharing(share(way, { text, subject: 'Orvane' }));
  }

  // No screen uses these yet.

  onClick_socialGooglePlus(): void {
    this.open(networks.googlePlus);
  }

  onClick_socialYoutube(): void {
    this.open(networks.youtube);
  }

  /** Goes as far as the choice of a contact: nothing is sent. */
  onClick_shareSms(): Promise<void> {
    return this.whileSharing(pickContact());
  }

  async showShareOk(): Promise<void> {
    await this.loadings.dismissLoading(this.loading);
    await this.loadings.alert('WALL_VIEW_SHARE_OK');
  }

  /** The sharing has begun before the overlay: browsers open another window only straight from a tap. */
  private async whileSharing(sharing: Promise<unknown>): Promise<void> {
    const shared = sharing.then(
      () => true,
      () => false,
    );
    const overlay = (this.loading = await this.loadings.showLoading('WALL_VIEW_SHARE_WALL_MSG'));
    const done = await shared;
    await this.loadings.dismissLoading(overlay);
    if (!done) await this.loadings.alert('WALL_VIEW_SHARE_WALL_ERROR', 'COMUN_DIALOG_ERROR_TITLE');
  }
}
