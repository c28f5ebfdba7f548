import { Component, computed, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { logoFacebook, logoTwitter, logoWhatsapp, mailOutline, newspaperOutline } from 'ionicons/icons';
import { type ShareWay, share } from '../device/share';
import { getDataWall } from '../records/posts/get-data-wall';
import { LocalConfigProvider } from '../storage/local-config';
import { Loadings } from '../navigation/loadings';
import { OneAtATime } from '../navigation/one-at-a-time';
import { serverAddress } from '../server/server-address';

interface SharedRecord {
  readonly id: number;
  readonly display_name?: string;
  /** Its path on the server's website. */
  readonly website_url?: string | false;
}

/** Puts a record on the user's own wall, or sends a link to it elsewhere. */
@Component({
  selector: 'app-share-social-menu',
  imports: [IonIcon, IonItem, IonList, TranslatePipe],
  template: `
    <ion-list>
      @if (data()) {
        <ion-item button [detail]="false" (click)="onClick_ShareWall()">
          <ion-icon slot="start" name="newspaper-outline" aria-hidden="true" />{{ 'WALL_VIEW_SHARE_WALL' | translate }}
        </ion-item>
      } @else {
        <ion-item>{{ 'COMUN_LABEL_NODATASHOW' | translate }}</ion-item>
      }
      @for (way of url() ? ways : []; track way.way) {
        <ion-item button [detail]="false" (click)="onClick_Share(way.way)">
          <ion-icon slot="start" [name]="way.icon" aria-hidden="true" />{{ way.label }}
        </ion-item>
      }
    </ion-list>
  `,
})
export class OrvaneCommunityShareSocialMenuPage {
  readonly data = input<SharedRecord>();
  readonly model = input('');

  protected readonly ways = [
    { way: 'facebook', icon: 'logo-facebook', label: 'Facebook' },
    { way: 'twitter', icon: 'logo-twitter', label: 'Twitter' },
    { way: 'whatsapp', icon: 'logo-whatsapp', label: 'WhatsApp' },
    { way: 'email', icon: 'mail-outline', label: 'Email' },
  ] as const;
  private readonly subject = computed(() => this.data()?.display_name ?? '');
  /** Empty for a record without a page of its own: a link would lead to something else. */
  protected readonly url = computed(() => {
    const path = this.data()?.website_url;
    return path ? serverAddress(this.config.getServer(), `/website/share/${path.replace(/^\//, '')}`) : '';
  });

  private readonly config = inject(LocalConfigProvider);
  private readonly loadings = inject(Loadings);
  private readonly sharing = new OneAtATime();
  private readonly wall = inject(getDataWall);

  constructor() {
    addIcons({ logoFacebook, logoTwitter, logoWhatsapp, mailOutline, newspaperOutline });
  }

  protected async onClick_ShareWall(): Promise<void> {
    await this.sharing.run(() => this.wall.shares(this.data()!.id, this.model()), {
      text: 'WALL_VIEW_SHARE_WALL_MSG',
      failure: 'WALL_VIEW_SHARE_WALL_ERROR',
      done: () => this.loadings.alert('WALL_VIEW_SHARE_WALL_OK'),
    });
  }

  protected onClick_Share(way: ShareWay): void {
    const [text, link, subject] = [this.subject(), this.url(), this.subject()];
    share(way, way === 'email' ? { text: link, subject } : { text, link }).catch((error: unknown) =>
      this.loadings.showFailure(error, 'WALL_VIEW_SHARE_WALL_ERROR'),
    );
  }
}
