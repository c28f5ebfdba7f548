import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { getDataWall } from '../records/posts/get-data-wall';
import type { Users } from '../storage/users';
import { CommentView } from '../records/posts/comment';
import { type PostComment, addComment } from '../records/posts/post';
import { WriteLine } from '../records/posts/write-line';

/** Answers to answers are the last that can be written. */
const DEEPEST = 3;

/** A comment with the answers to it. */
@Component({
  selector: 'li[app-comment-thread]',
  imports: [CommentView, TranslatePipe, WriteLine],
  template: `
    <app-comment [comment]="comment()">
      @if (canAnswer()) {
        <button type="button" class="tap" [attr.aria-expanded]="comment().sendForm()" (click)="showCommentForm()">
          {{ 'WALL_ANSWER' | translate }}
        </button>
        @if (comment().sendForm()) {
          <app-write-line [user]="user()" [send]="eventSendComment" />
        }
      }
      @if (comment().children().length) {
        <ul>
          @for (answer of comment().children(); track answer.id) {
            <li app-comment-thread [comment]="answer" [post]="post()" [user]="user()" [level]="level() + 1"></li>
          }
        </ul>
      }
    </app-comment>
  `,
  styles: `
    ul {
      display: grid;
      gap: 8px;
      margin: 8px 0 0;
      padding: 0;
      list-style: none;
    }
    .tap {
      min-height: 36px;
      margin-inline-start: -8px;
      font-weight: 600;
    }
    app-write-line {
      margin-inline: -16px -4px;
    }
  `,
})
export class CommentThread {
  readonly comment = input.required<PostComment>();
  readonly post = input.required<number>();
  readonly user = input<Users>();
  readonly level = input(1);
  private readonly wall = inject(getDataWall);

  protected canAnswer(): boolean {
    return this.level() < DEEPEST;
  }

  protected showCommentForm(): void {
    this.comment().sendForm.update((open) => !open);
  }

  protected readonly eventSendComment = async (text: string): Promise<void> => {
    const { id, children, sendForm } = this.comment();
    addComment(children, await this.wall.sentSubComment(id, this.post(), text));
    sendForm.set(false);
  };
}
