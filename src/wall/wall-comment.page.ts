import { Component, Injector, afterNextRender, inject, input, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { getDataWall } from '../records/posts/get-data-wall';
import type { Users } from '../storage/users';
import { ListState } from '../ui/list/list-state';
import { PageBar } from '../ui/page/page-bar';
import { type Post, addComment } from '../records/posts/post';
import { WriteLine } from '../records/posts/write-line';
import { CommentThread } from './comment-thread';

/** What people say about a post. */
@Component({
  selector: 'app-wall-comment',
  imports: [CommentThread, IonContent, IonFooter, IonHeader, ListState, PageBar, WriteLine],
  template: `
    <ion-header><app-page-bar title="WALL_COMMENT" /></ion-header>
    <ion-content>
      @if (data(); as post) {
        <ul>
          @for (comment of post.messages(); track comment.id) {
            <li app-comment-thread [comment]="comment" [post]="post.id" [user]="user()"></li>
          }
        </ul>
      }
      @if (!data()?.messages()?.length) {
        <app-list-state state="empty" [empty]="data() ? 'WALL_COMMENT_NONE' : 'COMUN_LABEL_NODATALIST'" />
      }
    </ion-content>
    @if (data()) {
      <ion-footer><app-write-line [user]="user()" [send]="eventSendUpComment" /></ion-footer>
    }
  `,
  styles: 'ul { display: grid; gap: 16px; margin: 0; padding: 16px; list-style: none }',
})
export class WallCommentPage {
  /** The post as its opener shows it: comments written here appear there, too. */
  readonly data = input<Post>();
  readonly user = input<Users>();

  private readonly content = viewChild.required(IonContent);
  private readonly injector = inject(Injector);
  private readonly wall = inject(getDataWall);

  protected readonly eventSendUpComment = async (text: string): Promise<void> => {
    const { id, messages } = this.data()!;
    addComment(messages, await this.wall.sentComment(id, text));
    afterNextRender(() => void this.content().scrollToBottom(300), { injector: this.injector });
  };
}
