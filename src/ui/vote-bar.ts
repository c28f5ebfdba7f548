import { Component, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { eyeOutline, thumbsDown, thumbsDownOutline, thumbsUp, thumbsUpOutline } from 'ionicons/icons';
import { type Voted, Votes } from './votes';

/** Like, dislike, views, and what the host adds. */
@Component({
  selector: 'app-vote-bar',
  imports: [IonIcon, TranslatePipe],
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
        <ion-icon [name]="liked ? 'thumbs-up' : 'thumbs-up-outline'" aria-hidden="true" />{{ voted.likes }}
      </button>
      <button
        type="button"
        class="tap"
        [attr.aria-pressed]="disliked"
        [attr.aria-label]="('COMUN_DISLIKE' | translate) + ': ' + voted.dislikes"
        (click)="votes.setVote(voted, 'dislike', model())"
      >
        <ion-icon [name]="disliked ? 'thumbs-down' : 'thumbs-down-outline'" aria-hidden="true" />{{ voted.dislikes }}
      </button>
      @if (voted.views !== undefined) {
        <span class="tap"><ion-icon name="eye-outline" role="img" [attr.aria-label]="'COMUN_VIEWS' | translate" />{{ voted.views }}</span>
      }
      <ng-content />
    </div>
  `,
  styles: `
    .taps { flex-wrap: wrap; }
    :host(.small) .tap { min-width: 0; padding: 0; gap: 4px; font-size: 0.75rem; ion-icon { font-size: 1rem; } }
  `,
})
export class VoteBar {
  readonly record = input.required<Voted>();
  /** The server's name for this kind of record. */
  readonly model = input.required<string>();
  protected readonly votes = inject(Votes);

  constructor() {
    addIcons({ eyeOutline, thumbsDown, thumbsDownOutline, thumbsUp, thumbsUpOutline });
  }
}
