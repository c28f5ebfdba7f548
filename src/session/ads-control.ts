import { Injectable, inject } from '@angular/core';
import { Pages } from '../navigation/pages';
import { imageAddress } from '../server/image-address';
import { OdooProvider } from '../server/odoo-provider';
import {
  LocalConfigProvider,
  storageKeyObject_NumberofDelayAds,
  storageKeyObject_NumberofDelayAdsMax,
  storageKeyObject_NumberofDelayBigAds,
  storageKeyObject_NumberofDelayBigAdsMax,
  storageKeyObject_NumberofViewAds,
  storageKeyObject_NumberofViewBigAds,
} from '../storage/local-config';

/** An ad of a sponsor. */
export interface Ad {
  id: number;
  display_name: string;
  url: string;
}

type Place = 'app' | 'app_small';

/** What is counted for each kind of ad: chances passed over, how many make a request due, requests made. */
const COUNTERS = {
  app: {
    delay: storageKeyObject_NumberofDelayBigAds,
    delayMax: storageKeyObject_NumberofDelayBigAdsMax,
    views: storageKeyObject_NumberofViewBigAds,
  },
  app_small: {
    delay: storageKeyObject_NumberofDelayAds,
    delayMax: storageKeyObject_NumberofDelayAdsMax,
    views: storageKeyObject_NumberofViewAds,
  },
};
const MAX_VIEWS = 50;

/** Paces the ads: most places that could show one let the chance pass. */
@Injectable({ providedIn: 'root' })
export class AdsControl {
  private readonly config = inject(LocalConfigProvider);
  private readonly odoo = inject(OdooProvider);
  private readonly pages = inject(Pages);

  /** A small ad when one is due, or always with `fulltime`. */
  createAds(fulltime = false): Promise<Ad | null> {
    return this.next('app_small', fulltime);
  }

  /** Opens an ad over the whole screen when one is due. */
  async createBigAds(): Promise<void> {
    const adsData = await this.next('app');
    if (adsData) void this.pages.window('AdsPage', { adsData });
  }

  getAds(show_in: Place): Promise<unknown> {
    return this.odoo.sendRequest('/website_sponsor/app_ad/', { show_in });
  }

  /** Tells the server that an ad was tapped. */
  setViewAds(ad_id: number): Promise<unknown> {
    return this.odoo.sendRequest('/website_sponsor/ad/click', { ad_id });
  }

  getAdsImg(id: number): string {
    return imageAddress(this.config, 'sponsor.ad', id, 'image');
  }

  private async next(place: Place, always = false): Promise<Ad | null> {
    const keys = COUNTERS[place];
    const delay = this.count(keys.delay);
    const views = this.count(keys.views);
    if (!always && (!delay || delay < this.count(keys.delayMax) || views >= MAX_VIEWS)) {
      this.config.setObject(keys.delay, delay + 1);
      return null;
    }
    this.config.setObject(keys.delay, 0);
    this.config.setObject(keys.views, views + 1);
    try {
      return firstAd(await this.getAds(place));
    } catch (error) {
      console.warn('AdsControl:', error);
      return null;
    }
  }

  private count(key: string): number {
    return this.config.getObject<number>(key) ?? 0;
  }
}

function firstAd(reply: unknown): Ad | null {
  const [ad] = Array.isArray(reply) ? (reply as (Partial<Ad> | null)[]) : [];
  return ad?.id && ad.display_name && ad.url ? { id: ad.id, display_name: ad.display_name, url: ad.url } : null;
}
