import { Component, input } from '@angular/core';
import type { Community } from '../records/communities/get-data-follow';
import { ListState } from '../ui/list/list-state';
import { CommunityCard } from './community-card';

@Component({
  selector: 'community-list',
  imports: [CommunityCard, ListState],
  template: `
    @for (community of itemsList(); track community) {
      <app-community-card [record]="community" />
    } @empty {
      @if (hasLoadList()) {
        <app-list-state state="empty" />
      }
    }
  `,
})
export class CommunityListComponent {
  readonly itemsList = input<readonly Community[]>([]);
  /** Only then does an empty list say that it is empty. */
  readonly hasLoadList = input(false);
}
