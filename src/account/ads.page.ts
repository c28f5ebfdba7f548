import { Component, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { openOutside } from '../device/outside';
import { Pages } from '../navigation/pages';
import { type Ad, AdsControl } from '../session/ads-control';

/** A sponsor's ad over the whole screen; a tap beside it closes it. */
@Component({
  selector: 'app-ads',
  imports: [IonContent, TranslatePipe],
  template: `
    <ion-content [scrollY]="false">
      <div class="stage">
        <button
          type="button"
          class="beside"
          [attr.aria-label]="'COMUN_BTN_CLOSE' | translate"
          (click)="dismiss()"
        ></button>
        @if (adsData(); as ad) {
          <button type="button" class="plain card" (click)="clickAds(ad)">
            <img alt="" [src]="getAdsImg(ad)" />
            <span class="name">{{ ad.display_name }}</span>
          </button>
        }
      </div>
    </ion-content>
  `,
  styleUrl: './ads.page.scss',
})
export class AdsPage {
  readonly adsData = input<Ad>();
  private readonly ads = inject(AdsControl);
  private readonly pages = inject(Pages);

  ionViewDidEnter(): void {
    if (!this.adsData()) this.dismiss();
  }

  protected getAdsImg({ id }: Ad): string {
    return this.ads.getAdsImg(id);
  }

  protected clickAds({ id, url }: Ad): void {
    this.ads.setViewAds(id).catch((error: unknown) => console.warn('AdsPage.clickAds:', error));
    if (/^https?:/i.test(url)) void openOutside(url);
    this.dismiss();
  }

  protected dismiss(): void {
    void this.pages.close();
  }
}
