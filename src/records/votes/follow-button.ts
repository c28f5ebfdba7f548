/*
 * Draws a follow button whose label, count and pressed state come from what Votes holds for the
 * given record, and whose click hands that record back to Votes.
 */
import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type Followed, Votes } from './votes';

/** Follows a person or a community; stands in a vote bar or alone. */
@Component({
  selector: 'button[app-follow]',
  imports: [TranslatePipe],
  template: `
    @let followed = votes.watchFollow(record());
    {{ (followed.follow_me ? 'COMUN_FOLLOWING' : 'COMUN_FOLLOW') | translate }} ({{ followed.follow_me_count }})
  `,
  host: {
    type: 'button',
    class: 'tap',
    '[attr.aria-pressed]': 'votes.watchFollow(record()).follow_me',
    '(click)': 'votes.setFollow(record())',
  },
})
export class FollowButton {
  readonly record = input.required<Followed>();
  /**
   * Not private, since the template and the host bindings read it.
   */
  protected readonly votes = inject(Votes);
}
