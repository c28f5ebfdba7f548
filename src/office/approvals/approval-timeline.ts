import { Component, computed, inject, input } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Pages } from '../../navigation/pages';
import { idOf, nameOf } from '../../server/types';
import { Picture } from '../../ui/page/picture';
import { approvalBadge } from './approval-list';
import type { ApprovalStep, Timeline } from './approval.fields';

/** Steps whose turn has not come, or never will. The line still runs towards them. */
const HIDDEN = ['draft', 'waiting', 'cancel'];

/** How far a request has come: who has approved it, and whose turn it is. A tap opens that step. */
@Component({
  selector: 'app-approval-timeline',
  imports: [Picture],
  template: `
    @for (row of rows(); track row.step.id) {
      <button type="button" class="plain" (click)="open(row.step)">
        <span
          class="marker"
          [class.done]="row.step.state === 'done'"
          [class.first]="row.first"
          [class.last]="row.last"
        ></span>
        <app-picture [src]="row.photo" [name]="row.approver" [person]="true" />
        <span class="words">
          <span class="name">{{ row.approver }}</span>
          @for (note of row.notes; track $index) {
            <span class="note">{{ note }}</span>
          }
        </span>
        <span class="state {{ row.badge.tone }}">{{ row.badge.text }}</span>
      </button>
    }
  `,
  styleUrl: './approval-timeline.scss',
})
export class ApprovalTimeline {
  readonly of = input<Timeline>();
  /** Of all its entries: the step that is opened gets them. */
  readonly ids = input<readonly number[]>();

  private readonly pages = inject(Pages);
  private readonly translate = inject(TranslateService);

  protected readonly rows = computed(() => {
    const { timeline = [], users = [] } = this.of() ?? {};
    return timeline
      .map((step, index) => {
        const image = users.find(({ id }) => id === idOf(step.user_id))?.image;
        return {
          step,
          first: index === 0,
          last: index === timeline.length - 1,
          photo: image && `data:image/png;base64,${image}`,
          approver: nameOf(step.user_id),
          notes: [nameOf(step.department_id), step.name].filter(Boolean),
          badge: approvalBadge(this.translate, step),
        };
      })
      .filter(({ step }) => !HIDDEN.includes(step.state));
  });

  protected open(step: ApprovalStep): void {
    const ids = this.ids();
    void this.pages.push('ApprovalViewPage', {
      approval: ids?.length ? { ...step, approvals_list_view_ids: ids } : step,
    });
  }
}
