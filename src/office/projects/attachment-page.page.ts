/*
 * Shows the files of a task and computes the context that goes with them: a task with a project
 * adds that project's id as active, default and search value, while one without keeps only the
 * grouping.
 */
import { Component, computed, input } from '@angular/core';
import { idOf } from '../../server/types';
import { Attachments } from '../blocks/attachments';
import type { Task } from './project.fields';

/** The files of a task. */
@Component({
  selector: 'app-attachment-page',
  imports: [Attachments],
  template: '<app-attachments model="project.task" [record]="data()" [context]="context()" deleted="TASK_TITLE" />',
})
export class AttachmentPage {
  readonly data = input<Task>();

  protected readonly context = computed(() => {
    const id = idOf(this.data()?.project_id);
    return {
      ...(id && { active_id: id, active_ids: [id], default_project_id: id, search_default_project_id: [id] }),
      group_by: 'stage_id',
    };
  });
}
