import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { checkmarkOutline } from 'ionicons/icons';
import { Loadings } from '../navigation/loadings';
import { ThisPage } from '../navigation/this-page';
import { OdooProvider } from '../server/odoo-provider';
import { LocalConfigProvider, shownLanguage } from '../storage/local-config';
import { User } from '../session/user';
import { withScheme } from './with-scheme';
import { BackButton } from '../ui/page/back-button';

const SERVER_CODES = { es: 'es_ES', en: 'en_US' };

@Component({
  selector: 'app-config',
  imports: [
    BackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonSelect,
    IonSelectOption,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
  templateUrl: './config.page.html',
  styleUrl: './config.page.scss',
})
export class ConfigPage {
  private readonly config = inject(LocalConfigProvider);
  private readonly loadings = inject(Loadings);
  private readonly odoo = inject(OdooProvider);
  private readonly page = inject(ThisPage);
  private readonly user = inject(User);
  protected server = this.config.getServer();
  protected readonly lang = shownLanguage(this.config.getLang());
  private loading: Awaited<ReturnType<Loadings['showLoading']>> | null = null;

  constructor() {
    addIcons({ checkmarkOutline });
  }

  /** Also chosen anew, when the server does not know of it yet. A guest has no language there. */
  protected async onChooseLang(lang: keyof typeof SERVER_CODES): Promise<void> {
    const code = SERVER_CODES[lang];
    if (lang === shownLanguage(this.config.getLang()) && code === this.odoo.getContext().lang) return;
    try {
      await this.user.setLang(code);
    } catch (error) {
      if (this.user.isLogin()) await this.loadings.showError(error);
    }
  }

  /** The language counts from the moment it is chosen; only the server is left to keep. */
  protected onClick_Save(): void {
    this.config.setServer(this.server);
    this.odoo.setOdooServer(this.server);
    void this.page.close();
  }

  // No screen uses these yet: they are for the day when the server can be changed here.

  onChangeServer(text: string): void {
    this.server = withScheme(text);
  }

  async showLoading(): Promise<void> {
    this.loading = await this.loadings.showLoading('LOGIN_MSG_LOADING');
  }

  async showError(text: string): Promise<void> {
    this.loading = await this.loadings.dismissLoading(this.loading);
    await this.loadings.alert(text, 'COMUN_DIALOG_ERROR_TITLE');
  }
}
