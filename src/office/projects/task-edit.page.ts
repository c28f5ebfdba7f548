import { Component, computed, inject, input } from '@angular/core';
import { idOf } from '../../server/types';
import { OfficeEditor } from '../blocks/office-editor';
import { OfficeEditorScreen } from '../blocks/office-editor-screen';
import { OfficeUser } from '../blocks/office-user';
import { type GivenId, givenId } from '../blocks/work-item';
import { GetDataProject } from './get-data-project';
import type { Task } from './project.fields';

@Component({
  selector: 'app-task-edit',
  imports: [OfficeEditorScreen],
  template: '<app-office-editor [editor]="editor" />',
})
export class TaskEditPage {
  readonly data = input<Task>();
  /** The project of a new task; it counts only with `have_project`. */
  readonly project_id = input<GivenId>();
  readonly have_project = input<boolean>();

  private readonly user = inject(OfficeUser);
  private readonly exists = () => !!this.data();
  /** The one it comes with. Without any, the form asks for one, and offers only the user himself as assignee. */
  private readonly project = computed(() => {
    if (this.data()) return idOf(this.data()?.project_id);
    return this.have_project() ? givenId(this.project_id()) : undefined;
  });

  protected readonly editor = new OfficeEditor<Task>({
    title: () => (this.data() ? 'TASK_EDIT_TITLE' : 'TASK_ADD_TITLE'),
    model: 'project.task',
    data: this.data,
    closeIf: () => !this.data() && !!this.have_project() && !this.project(),
    start: () => ({
      project_id: this.project() ?? 0,
      name: '',
      description: '',
      user_id: 0,
      type_id: 0,
      priority_id: 0,
    }),
    repair: GetDataProject.repairTasksToSave,
    fields: [
      { name: 'name', label: 'TASK_NAME', control: 'text', required: true },
      {
        name: 'project_id',
        label: 'PROJECT_TITLE',
        control: 'choice',
        required: true,
        clearable: false,
        show: () => !this.project(),
        options: { model: 'project.project', args: async () => [['company_id', '=', await this.user.company()]] },
      },
      {
        name: 'user_id',
        label: 'TASK_STATE_ASIG',
        control: 'choice',
        options: {
          model: 'res.users',
          args: () => [this.project() ? ['projects', '=', this.project()] : ['id', 'in', [this.user.uid]]],
        },
      },
      { name: 'type_id', label: 'TASK_TYPE', control: 'choice', options: { model: 'project.task.type2' } },
      { name: 'priority_id', label: 'TASK_PRIORITY', control: 'choice', options: { model: 'project.task.priority' } },
      {
        name: 'task_parent_id',
        label: 'TASK_PARENT',
        control: 'choice',
        show: this.exists,
        options: {
          model: 'project.task',
          dependsOn: 'project_id',
          args: ({ project_id }) => [
            ['id', '!=', this.data()?.id],
            ['project_id', '=', project_id],
          ],
        },
      },
      { name: 'date_start', label: 'RPT_START_DATE', control: 'datetime', show: this.exists },
      { name: 'expected_hour', label: 'TASK_EXPECTED_HOUR', control: 'number', show: this.exists },
      { name: 'time_days_progress', label: 'TASK_TIME_DAYS_PROGRESS', control: 'number', show: this.exists },
      { name: 'allow_sub_tasks', label: 'TASK_ALLOW_SUBTASKS', control: 'check', show: this.exists },
      { name: 'date_deadline', label: 'TASK_DATE_DEADLINE', control: 'date' },
      {
        name: 'tag_ids',
        label: 'CLIENT_TAG',
        control: 'choices',
        show: this.exists,
        options: { model: 'project.tags' },
      },
      { name: 'date_end', label: 'TASK_DATE_END', control: 'datetime', show: this.exists },
      {
        name: 'description',
        label: 'PURCHASE_QUOTATIONS_VIEW_LABEL_ORDENLINE_DESCRIPTION_PH',
        placeholder: 'PURCHASE_QUOTATIONS_VIEW_LABEL_ORDENLINE_DESCRIPTION_PH',
        control: 'html',
      },
    ],
  });
}
