import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { eyeOutline } from 'ionicons/icons';
import { RecordOpener } from '../ui/record/record-opener';
import { getDataWall } from '../records/posts/get-data-wall';
import { FollowButton } from '../records/votes/follow-button';
import { addLightIcons } from '../ui/page/light-icons';
import { Picture } from '../ui/page/picture';
import { GetDataCommunity } from '../records/communities/get-data-community';
import type { Community } from '../records/communities/get-data-follow';

addLightIcons({ eyeOutline });

/** A community in a list. Native elements throughout, because a long list holds hundreds of them. */
@Component({
  selector: 'app-community-card',
  imports: [FollowButton, Picture, TranslatePipe],
  template: `
    @let community = record();
    <button type="button" class="plain front" (click)="onEventSelected()">
      <app-picture [src]="picture()" [name]="community.display_name" />
      <span class="name">{{ community.display_name }}</span>
    </button>
    <div class="taps">
      <button app-follow [record]="community"></button>
      <span class="tap"
        ><i class="icon" role="img" [attr.aria-label]="'COMUN_VIEWS' | translate"></i>{{ community.views }}</span
      >
    </div>
  `,
  styles: `
    .front {
      display: flex;
      align-items: center;
      gap: 12px;
      width: 100%;
      padding: 12px;
      text-align: start;
    }
    .icon {
      --icon: var(--icon-eye-outline);
    }
  `,
  host: { class: 'card' },
})
export class CommunityCard {
  readonly record = input.required<Community>();
  protected readonly picture = computed(() => this.wall.getAutorUrl48x48(this.record().id));
  private readonly records = inject(RecordOpener);
  private readonly wall = inject(getDataWall);

  protected onEventSelected(): void {
    void this.records.open(GetDataCommunity.onCommunitySelected, this.record().id);
  }
}
