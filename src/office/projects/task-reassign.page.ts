import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { ChangedMeanwhile } from '../../server/failures';
import { OdooProvider } from '../../server/odoo-provider';
import { type Values, idOf } from '../../server/types';
import { CANCEL_OK, OfficeEditor } from '../blocks/office-editor';
import { OfficeEditorScreen } from '../blocks/office-editor-screen';
import { Workflow, about } from '../blocks/workflow';
import type { Task } from './project.fields';

/** The window that hands a task to somebody of its project; of any project, when it has none. */
@Component({
  selector: 'app-task-reassign',
  imports: [OfficeEditorScreen],
  template: '<app-office-editor [editor]="editor" />',
})
export class TaskReassignPage {
  readonly data = input<Task>();

  private readonly odoo = inject(OdooProvider);
  private readonly workflow = inject(Workflow);
  private readonly project = computed(() => idOf(this.data()?.project_id));
  /** Whose it is, as the user knows. */
  private readonly owner = linkedSignal(() => idOf(this.data()?.user_id));

  protected readonly editor = new OfficeEditor({
    title: 'TASK_REASSIGN',
    buttons: CANCEL_OK,
    closeIf: () => !this.data(),
    start: () => ({ new_responsible: this.workflow.uid, project_id: this.project() ?? false }),
    waitFor: ['new_responsible'],
    fields: [
      {
        name: 'new_responsible',
        label: 'TASK_REASSIGN_RESPONSIBLE',
        control: 'choice',
        required: true,
        clearable: false,
        offeredOnly: true,
        options: {
          model: 'res.users',
          args: () => [this.project() ? ['projects', '=', [this.project()]] : ['projects', '!=', false]],
          alert: true,
        },
      },
      {
        name: 'comment',
        label: 'TASK_REASSIGN_COMMENT',
        placeholder: 'TASK_REASSIGN_COMMENT',
        control: 'notes',
        rows: 8,
      },
    ],
    send: (values) => this.onClick_ReassignTask(this.data()!, values),
  });

  private async onClick_ReassignTask({ id }: Task, values: Values): Promise<unknown> {
    const [now] = await this.odoo.callCreate<Task[]>('project.task', 'read', [[id], ['user_id']]);
    const known = this.owner();
    this.owner.set(idOf(now?.user_id));
    // a colleague has handed it on meanwhile, unless that was this very save, whose answer was lost
    if (![known, values.new_responsible].includes(this.owner())) throw new ChangedMeanwhile('RECORD_CHANGED');
    const task = about('project.task', id);
    return this.workflow.run({
      model: 'reassign.task.wizard',
      values,
      createContext: {
        ...task,
        default_project_id: this.project(),
        params: { view_type: 'form', model: 'project.task', active_id: this.project() },
      },
      button: 'reassign_task',
      context: { params: { id, model: 'data.order', _push_me: false }, ...task },
    });
  }
}
