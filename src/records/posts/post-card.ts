/*
 * Holds the state and the actions of one post's card. The post comes in ready made; the card turns
 * its video addresses into resource URLs, since Angular refuses plain strings as the source of a
 * frame. Taps on links go to `BaseOnClickEvents`, the comments open on a page of their own, and a
 * new comment goes through `getDataWall` and then into the post's own list.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chatbubblesOutline, ellipsisHorizontal } from 'ionicons/icons';
import { BaseOnClickEvents } from '../link-router';
import { Pages } from '../../navigation/pages';
import { getDataWall } from './get-data-wall';
import type { Users } from '../../storage/users';
import { Picture } from '../../ui/page/picture';
import { DateUtcToLocalFromNowPipe } from '../../ui/pipes/date-pipes';
import { VoteBar } from '../votes/vote-bar';
import { Written } from '../../ui/page/written';
import { CommentView } from './comment';
import { PictureStrip } from './picture-strip';
import { type Post, addComment } from './post';
import { WriteLine } from './write-line';

/** A post of a wall: who, what, pictures, votes, the first comment, and a line to answer in. */
@Component({
  selector: 'app-post-card',
  imports: [
    CommentView,
    DateUtcToLocalFromNowPipe,
    IonIcon,
    Picture,
    PictureStrip,
    TranslatePipe,
    VoteBar,
    WriteLine,
    Written,
  ],
  templateUrl: './post-card.html',
  styleUrl: './post-card.scss',
  host: { class: 'card' },
})
export class PostCard {
  /**
   * An object shared with other pages: its `messages` is a signal and its votes are plain mutable
   * fields, so pass it on without copying it.
   */
  readonly post = input.required<Post>();
  readonly user = input<Users>();
  /** In the network's feed: links open records within the app, and there are options. */
  readonly inFeed = input(false);
  /**
   * The card only reports the tap, with its event; what the options are is up to the host.
   */
  readonly options = output<Event>();

  protected readonly wall = inject(getDataWall);
  private readonly links = inject(BaseOnClickEvents);
  private readonly pages = inject(Pages);
  private readonly sanitizer = inject(DomSanitizer);
  /** Only frames of known players are among them. */
  protected readonly videos = computed(() =>
    this.post().videos.map((address) => this.sanitizer.bypassSecurityTrustResourceUrl(address)),
  );

  constructor() {
    addIcons({ chatbubblesOutline, ellipsisHorizontal });
  }

  protected onClick_Custom(url: string): void {
    void this.links.onClick_Component({ url });
  }

  protected onClick_comments(): void {
    // The page gets the very same post, so a comment written there shows up on this card too.
    void this.pages.push('WallCommentPage', { data: this.post(), user: this.user() });
  }

  /**
   * An arrow function in a field keeps its `this` when it is handed on as a value. The promise
   * settles only once the server has answered; if sending fails, it rejects and the list stays as
   * it was.
   */
  protected readonly sentComment = async (text: string): Promise<void> => {
    const comment = await this.wall.sentComment(this.post().id, text);
    // `messages` is a signal, so adding to it redraws the comments. `addComment` leaves the list
    // alone if it already holds this id.
    addComment(this.post().messages, comment);
  };
}
