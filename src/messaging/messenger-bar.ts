import { Component, ElementRef, effect, input, model, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { closeOutline, searchOutline } from 'ionicons/icons';
import { SearchField } from '../ui/list/search-field';
import { BackButton } from '../ui/page/back-button';
import { MenuButton } from '../ui/page/menu-button';

export interface MessengerSegment {
  readonly value: string;
  readonly label: string;
  readonly icon: string;
}

/** Title, search and segments of a messenger; stands in `ion-header`. More buttons go inside. */
@Component({
  selector: 'app-messenger-bar',
  imports: [
    BackButton,
    IonButton,
    IonButtons,
    IonIcon,
    IonSearchbar,
    IonSegment,
    IonSegmentButton,
    IonTitle,
    IonToolbar,
    MenuButton,
    SearchField,
    TranslatePipe,
  ],
  template: `
    <ion-toolbar>
      <ion-buttons slot="start">
        <ion-back-button [attr.aria-label]="'COMUN_BACK' | translate" />
        <app-menu-button />
      </ion-buttons>
      @if (searchable() && showSearch()) {
        <ion-searchbar
          #search
          [debounce]="1000"
          [placeholder]="'COMUN_SEARCH' | translate"
          [(searchText)]="searchText"
        />
      } @else {
        <ion-title>{{ 'MESSENGE_TITLE' | translate }}</ion-title>
      }
      @if (searchable()) {
        <ion-buttons slot="end">
          <ion-button
            [attr.aria-label]="(showSearch() ? 'COMUN_BTN_CLOSE' : 'COMUN_SEARCH') | translate"
            (click)="onClick_ShowSearch()"
          >
            <ion-icon slot="icon-only" [name]="showSearch() ? 'close-outline' : 'search-outline'" aria-hidden="true" />
          </ion-button>
          @if (!showSearch()) {
            <ng-content />
          }
        </ion-buttons>
      }
    </ion-toolbar>
    @if (segments().length) {
      <ion-segment [value]="tabs()" (ionChange)="tabs.set('' + $event.detail.value)">
        @for (segment of segments(); track segment.value) {
          <ion-segment-button [value]="segment.value" [attr.aria-label]="segment.label | translate"
            ><ion-icon [name]="segment.icon" aria-hidden="true"
          /></ion-segment-button>
        }
      </ion-segment>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    ion-segment {
      margin: 0;
      border: 0;
    }
    ion-searchbar.md.md {
      padding-block: 0;
    }
  `,
})
export class MessengerBar {
  readonly segments = input.required<readonly MessengerSegment[]>();
  readonly tabs = model.required<string>();
  readonly searchable = input(true);
  readonly showSearch = model(false);
  /** Follows the typing once that has paused. */
  readonly searchText = model('');

  private readonly search = viewChild<unknown, ElementRef<HTMLIonSearchbarElement>>('search', { read: ElementRef });

  constructor() {
    addIcons({ closeOutline, searchOutline });
    effect(
      () =>
        void this.search()
          ?.nativeElement.getInputElement()
          .then((field) => field.focus()),
    ); // opened to type in
  }

  protected onClick_ShowSearch(): void {
    this.showSearch.update((open) => !open);
    if (!this.showSearch()) this.searchText.set('');
  }
}
