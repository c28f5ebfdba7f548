/*
 * Draws the counts of a record with buttons to like and dislike it. The record passes through
 * Votes on the way to the template, so the bar shows the state held there, and a click hands that
 * watched record back with the vote. The bar keeps no state of its own: pressed buttons, counts
 * and icons all follow from the watched record.
 */
import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { eyeOutline, thumbsDown, thumbsDownOutline, thumbsUp, thumbsUpOutline } from 'ionicons/icons';
import { addLightIcons } from '../../ui/page/light-icons';
import { type Voted, Votes } from './votes';

// Runs once, when the module loads. The styles name the icons in dashed form, so thumbsUpOutline
// is --icon-thumbs-up-outline there.
addLightIcons({ eyeOutline, thumbsDown, thumbsDownOutline, thumbsUp, thumbsUpOutline });

/** Like, dislike, views, and what the host adds. */
@Component({
  selector: 'app-vote-bar',
  imports: [TranslatePipe],
  template: `
    @let voted = votes.watch(record(), model());
    @let liked = !!(voted.iam_like || voted.im_like);
    @let disliked = !!(voted.iam_dislike || voted.im_dislike);
    <div class="taps">
      <ng-content select="[app-follow]" />
      <button
        type="button"
        class="tap"
        [attr.aria-pressed]="liked"
        [attr.aria-label]="('COMUN_LIKE' | translate) + ': ' + voted.likes"
        (click)="votes.setVote(voted, 'like', model())"
      >
        <i class="icon like"></i>{{ voted.likes }}
      </button>
      <button
        type="button"
        class="tap"
        [attr.aria-pressed]="disliked"
        [attr.aria-label]="('COMUN_DISLIKE' | translate) + ': ' + voted.dislikes"
        (click)="votes.setVote(voted, 'dislike', model())"
      >
        <i class="icon dislike"></i>{{ voted.dislikes }}
      </button>
      @if (voted.views !== undefined) {
        <span class="tap"
          ><i class="icon" role="img" [attr.aria-label]="'COMUN_VIEWS' | translate"></i>{{ voted.views }}</span
        >
      }
      <ng-content />
    </div>
  `,
  styles: `
    .taps {
      flex-wrap: wrap;
    }
    :host(.small) .taps {
      padding-inline: 6px;
    }
    :host(.small) .tap {
      min-width: 0;
      padding: 0;
      gap: 4px;
      font-size: 0.75rem;
      .icon {
        font-size: 1rem;
      }
    }
    .icon {
      --icon: var(--icon-eye-outline);
    }
    .like {
      --icon: var(--icon-thumbs-up-outline);
    }
    .dislike {
      --icon: var(--icon-thumbs-down-outline);
    }
    [aria-pressed='true'] {
      .like {
        --icon: var(--icon-thumbs-up);
      }
      .dislike {
        --icon: var(--icon-thumbs-down);
      }
    }
  `,
})
export class VoteBar {
  /**
   * May carry its flags as iam_like and iam_dislike or as im_like and im_dislike; the template
   * accepts either pair.
   */
  readonly record = input.required<Voted>();
  /** The server's name for this kind of record. */
  readonly model = input.required<string>();
  /**
   * Injected rather than created, so bars that show the same record share what is known of its
   * votes.
   */
  protected readonly votes = inject(Votes);
}
