import { Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { heart, heartOutline } from 'ionicons/icons';
import { ThisPage } from '../navigation/this-page';
import { getDataWall } from '../records/posts/get-data-wall';
import { ListState } from '../ui/list/list-state';
import { MoreRows } from '../ui/list/more-rows';
import { SearchField } from '../ui/list/search-field';
import { OfflineBar } from '../ui/page/offline-bar';
import { OneAtATime } from '../navigation/one-at-a-time';
import { PageBar, saveButton } from '../ui/page/page-bar';
import { Picture } from '../ui/page/picture';
import { communityRows } from './community-rows';
import { type Community, getDataFollow } from '../records/communities/get-data-follow';

/** Chooses whom to follow: nothing is sent before it is saved. */
@Component({
  selector: 'app-orvane-community-select',
  imports: [
    IonContent,
    IonHeader,
    IonIcon,
    IonLabel,
    IonSearchbar,
    IonSegment,
    IonSegmentButton,
    ListState,
    MoreRows,
    OfflineBar,
    PageBar,
    Picture,
    SearchField,
    TranslatePipe,
  ],
  templateUrl: './orvane-community-select.page.html',
  styles: `
    .plain {
      display: flex;
      align-items: center;
      gap: 16px;
      min-height: 56px;
      padding: 8px 16px;
      border-bottom: 1px solid var(--line);
      background: var(--surface);
    }
    span {
      flex: 1;
      min-width: 0;
    }
    [aria-pressed='true'] {
      font-weight: 600;
    }
    ion-icon {
      flex: none;
      font-size: 1.5rem;
      color: var(--ion-color-primary);
    }
  `,
})
export class OrvaneCommunitySelectPage {
  protected readonly searchText = signal('');
  protected readonly segment = signal<'data' | 'fan'>('data');
  private readonly lists = {
    data: communityRows(this.searchText, () => ({})),
    fan: communityRows(this.searchText, () => ({ follow: true })),
  };
  protected readonly list = computed(() => this.lists[this.segment()]);
  /** Whether each community that was tapped is to be followed. */
  private readonly wanted = signal<ReadonlyMap<number, boolean>>(new Map());
  protected readonly buttons = computed(() => [
    { ...saveButton(() => this.onClick_Save()), disabled: this.saving.busy() },
  ]);

  protected readonly wall = inject(getDataWall);
  private readonly follow = inject(getDataFollow);
  private readonly page = inject(ThisPage);
  private readonly saving = new OneAtATime();

  constructor() {
    addIcons({ heart, heartOutline });
    void this.lists.data.restart();
  }

  protected show(segment: 'data' | 'fan'): void {
    this.segment.set(segment);
    if (segment === 'fan') void this.lists.fan.restart();
  }

  protected fanAgain(): void {
    if (this.segment() === 'fan' && !this.lists.fan.loading()) void this.lists.fan.restart();
  }

  protected doSearch(text: string): void {
    if (text === this.searchText()) return;
    this.searchText.set(text);
    void this.list().restart();
  }

  /** As it will be once saved, in whichever list the community stands. */
  protected followed({ id, follow_me }: Community): boolean {
    return this.wanted().get(id) ?? follow_me;
  }

  protected onClickFollow(community: Community): void {
    this.wanted.update((wanted) => new Map(wanted).set(community.id, !this.followed(community)));
  }

  private async onClick_Save(): Promise<void> {
    const wanted = this.wanted();
    if (wanted.size) await this.saving.run(() => this.follow.setFollowed(wanted), { done: () => this.page.close() });
    else await this.page.close();
  }
}
