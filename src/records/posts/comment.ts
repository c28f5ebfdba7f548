/*
 * Draws one comment: the author's small picture, the name, how long ago it was written, and the
 * body. Whatever the host puts inside the element appears below the body.
 */
import { Component, inject, input } from '@angular/core';
import { getDataWall } from './get-data-wall';
import { Picture } from '../../ui/page/picture';
import { DateUtcToLocalFromNowPipe } from '../../ui/pipes/date-pipes';
import { Written } from '../../ui/page/written';
import type { PostComment } from './post';

@Component({
  selector: 'app-comment',
  imports: [DateUtcToLocalFromNowPipe, Picture, Written],
  template: `
    @let author = comment().author;
    <app-picture
      size="small"
      [person]="true"
      [src]="author.id ? wall.getAutorUrl48x48(author.id) : null"
      [name]="author.name"
    />
    <div class="text">
      <b>{{ author.name || '--' }}</b>&ngsp;<span class="tiny">{{ comment().date | dateUtcToLocalFromNow }}</span>
      <app-written [html]="comment().body" />
      <ng-content />
    </div>
  `,
  styles: `
    :host {
      display: flex;
      gap: 8px;
      font-size: 0.875rem;
    }
    .text {
      flex: 1;
      min-width: 0;
    }
  `,
})
export class CommentView {
  /**
   * An author without an id gets no picture address, and one without a name reads "--". `children`
   * and `sendForm` are not drawn here, so answers are left to the host.
   */
  readonly comment = input.required<PostComment>();
  protected readonly wall = inject(getDataWall);
}
