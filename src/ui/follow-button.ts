import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type Followed, Votes } from './votes';

/** Follows a person or a community; stands in a vote bar or alone. */
@Component({
  selector: 'button[app-follow]',
  imports: [TranslatePipe],
  template: `
    @let followed = votes.watch(record());
    @if (followed.follow_me) {
      <b>{{ 'COMUN_FOLLOWING' | translate }} ({{ followed.follow_me_count }})</b>
    } @else {
      {{ 'COMUN_FOLLOW' | translate }} ({{ followed.follow_me_count }})
    }
  `,
  host: { type: 'button', class: 'tap', '(click)': 'votes.setFollow(record())' },
})
export class FollowButton {
  readonly record = input.required<Followed>();
  protected readonly votes = inject(Votes);
}
