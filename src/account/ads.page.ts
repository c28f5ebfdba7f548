import { Component, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { openOutside } from '../device/outside';
import { OneAtATime } from '../navigation/one-at-a-time';
import { ThisPage } from '../navigation/this-page';
import { type Ad, AdsControl } from '../session/ads-control';
import { PictureSource } from '../ui/page/picture-source';

/** A sponsor's ad over the whole screen; a tap beside it closes it. */
@Component({
  selector: 'app-ads',
  imports: [IonContent, PictureSource, TranslatePipe],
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
            <img alt="" [appSrc]="getAdsImg(ad)" />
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
  private readonly page = inject(ThisPage);
  private readonly following = new OneAtATime();

  ionViewDidEnter(): void {
    if (!this.adsData()) this.dismiss();
  }

  protected getAdsImg({ id }: Ad): string {
    return this.ads.getAdsImg(id);
  }

  protected clickAds({ id, url }: Ad): void {
    const follow = async () => {
      this.ads.setViewAds(id).catch((error: unknown) => console.warn('AdsPage.clickAds:', error));
      if (/^https?:/i.test(url)) void openOutside(url);
      await this.page.close();
    };
    void this.following.run(follow, { text: null });
  }

  protected dismiss(): void {
    void this.page.close();
  }
}
