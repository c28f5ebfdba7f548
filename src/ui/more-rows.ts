import { Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { TranslatePipe } from '@ngx-translate/core';
import type { PagedRows } from './paged-rows';

/** Below the rows of a list: reads the next page when it comes into view, or offers to try a failed one again. */
@Component({
  selector: 'app-more-rows',
  imports: [IonButton, IonInfiniteScroll, IonInfiniteScrollContent, TranslatePipe],
  template: `
    @if (list().rows().length && list().failed()) {
      <p class="notice note" role="alert">
        {{ 'COMUN_LOADING_DATA_ERROR' | translate }}
        <ion-button fill="outline" size="small" (click)="list().next()">{{ 'COMUN_BTN_RELOAD' | translate }}</ion-button>
      </p>
    } @else if (list().rows().length && list().more()) {
      <ion-infinite-scroll (ionInfinite)="read($event.target)">
        <ion-infinite-scroll-content loadingSpinner="lines-small" [loadingText]="'COMUN_LOADING' | translate" />
      </ion-infinite-scroll>
    }
  `,
  styles: '.notice { padding-block: 24px }',
})
export class MoreRows {
  readonly list = input.required<PagedRows<unknown>>();

  protected async read(scroll: HTMLIonInfiniteScrollElement): Promise<void> {
    await this.list().next();
    await scroll.complete();
  }
}
