import { Component, inject, input } from '@angular/core';
import { Pages } from '../../navigation/pages';
import { byModel } from '../../records/reads';
import { type Many2one, idOf, nameOf } from '../../server/types';
import { editButton } from '../../ui/page/page-bar';
import { dateYear } from '../../ui/pipes/date-pipes';
import { trueFalse } from '../../ui/pipes/value-pipes';
import { RecordOpener } from '../../ui/record/record-opener';
import { RecordView } from '../../ui/record/record-view';
import { RecordViewScreen } from '../../ui/record/record-view-screen';
import { DESCRIPTION, localTime, readTags, stageFact, tagsRow } from '../blocks/work-item';
import { Workflow } from '../blocks/workflow';
import { inProject, progressOf, projectEditor } from './get-data-project';
import { type Task, taskViewModel } from './project.fields';

@Component({
  selector: 'app-task-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class TaskViewPage {
  readonly data = input<Task>();
  readonly itemsPages = input<readonly number[] | null>();

  private readonly opener = inject(RecordOpener);
  private readonly pages = inject(Pages);
  private readonly workflow = inject(Workflow);

  protected readonly record: RecordView<Task> = new RecordView<Task>({
    title: 'TASK_TITLE',
    buttons: (data) => [editButton(() => this.pages.push('TaskEditPage', { data }))],
    data: this.data,
    closesWithoutRecord: true,
    itemsPages: this.itemsPages,
    reading: { read: byModel('project.task', [...taskViewModel, 'its_assign_user_logged']) },
    later: {
      reads: {
        tags: readTags('project.tags'),
        project: async (server, { project_id }) => {
          const id = idOf(project_id as Many2one);
          return id && projectEditor.read(server, id);
        },
      },
    },
    reread: 'shown',
    messages: { model: 'project.task', reader: 'read' },
    head: (task) => ({
      name: task.name,
      facts: [stageFact('TASK_STAGE', task), { label: 'TASK_STATE_ASIG', value: nameOf(task.user_id) }],
    }),
    rows: (task, translate) => [
      {
        label: 'PROJECT_TITLE',
        value: nameOf(task.project_id),
        tap: task.project_id ? () => this.onClick_editProject(task) : undefined,
      },
      { label: 'RPT_START_DATE', value: localTime(translate, task.date_start) },
      { label: 'TASK_EXPECTED_HOUR', value: task.expected_hour },
      { label: 'TASK_TIME_DAYS_PROGRESS', value: task.time_days_progress },
      { label: 'TASK_ALLOW_SUBTASKS', value: trueFalse(translate, task.allow_sub_tasks) },
      { label: 'TASK_DATE_DEADLINE', value: dateYear(translate, task.date_deadline) },
      tagsRow(task),
      { label: 'TASK_DATE_END', value: localTime(translate, task.date_end) },
      { label: 'TASK_PARENT', value: nameOf(task.task_parent_id) || trueFalse(translate, false) },
      { label: 'TASK_PROGRESS', value: progressOf(task) },
      { label: 'TASK_TYPE', value: nameOf(task.type_id) },
      { label: 'TASK_PRIORITY', value: nameOf(task.priority_id) },
    ],
    segments: [DESCRIPTION],
    actionsOnceRead: true,
    actions: (task) => [
      { text: 'TASK_STATE_CHANGE', needs: 'fresh', handler: () => this.openWindow('TaskChangeStatePage', task) },
      { text: 'TASK_REASSIGN', needs: 'fresh', handler: () => this.openWindow('TaskReassignPage', task) },
      { text: 'TASK_ASSIGN', show: task.its_assign_user_logged === false, handler: () => this.onClick_AssignTask() },
      { text: 'TASK_ATTACHMENT', harmless: true, handler: () => this.openWindow('AttachmentPage', task) },
    ],
  });

  /** The windows do not say whether they have changed anything. */
  private async openWindow(page: 'TaskChangeStatePage' | 'TaskReassignPage' | 'AttachmentPage', data: Task) {
    await this.pages.window(page, { data });
    await this.record.refresh();
  }

  private onClick_AssignTask(): Promise<boolean> {
    const take = (task: Task) => this.workflow.press('project.task', 'assign_ticket_to_self', task.id, inProject(task));
    return this.record.act(take, { notice: { title: 'TASK_TITLE', text: 'TASK_ASSIGN_OK' } });
  }

  /** The project comes after the task: until then, the one at hand may be its former one. */
  private onClick_editProject({ project_id, ids }: Task): void {
    const id = idOf(project_id);
    if (id) void this.opener.edit(projectEditor, id, ids?.project?.id === id ? ids.project : undefined);
  }
}
