import { Component, inject, resource } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { notOpened } from '../navigation/try-again';
import { LocalConfigProvider, shownLanguage } from '../storage/local-config';
import { ListState } from '../ui/list/list-state';
import { Written } from '../ui/page/written';
import { BackButton } from '../ui/page/back-button';

const VERSIONS = { es: () => import('./term.es'), en: () => import('./term.en') };

@Component({
  selector: 'app-term',
  imports: [BackButton, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar, ListState, TranslatePipe, Written],
  templateUrl: './term.page.html',
  styleUrl: './term.page.scss',
})
export class TermPage {
  private readonly lang = shownLanguage(inject(LocalConfigProvider).getLang());
  private again = false;
  protected readonly terms = resource({ loader: () => this.load() });

  protected withName(text: string): string {
    return text.replaceAll('Orvane', '<b>Orvane</b>');
  }

  private async load() {
    try {
      return (await VERSIONS[this.lang]()).terms;
    } catch (error) {
      await notOpened(error, this.again);
      this.again = true;
      throw error;
    }
  }
}
