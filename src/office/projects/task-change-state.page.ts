import { Component, computed, inject, input } from '@angular/core';
import { Loadings } from '../../navigation/loadings';
import { ChangedMeanwhile } from '../../server/failures';
import { OdooProvider } from '../../server/odoo-provider';
import { Overtaken } from '../../server/overtaken';
import { type Many2one, idOf } from '../../server/types';
import { ListState } from '../../ui/list/list-state';
import { readRecords } from '../../records/reads';
import type { Offered } from '../blocks/editor-field';
import { CANCEL_OK, OfficeEditor } from '../blocks/office-editor';
import { OfficeEditorScreen } from '../blocks/office-editor-screen';
import { inProject } from './get-data-project';
import type { Task } from './project.fields';

/** The window that moves a task to another stage of its project. */
@Component({
  selector: 'app-task-change-state',
  imports: [ListState, OfficeEditorScreen],
  template: `
    <app-office-editor [editor]="editor">
      @if (!stages()?.length) {
        <app-list-state state="empty" empty="TASK_NO_STAGES" />
      }
    </app-office-editor>
  `,
})
export class TaskChangeStatePage {
  readonly data = input<Task>();

  private readonly loadings = inject(Loadings);
  private readonly odoo = inject(OdooProvider);

  protected readonly editor = new OfficeEditor({
    title: 'TASK_CHANGE_STAGE',
    buttons: CANCEL_OK,
    closeIf: () => !this.data(),
    start: () => ({ stage_id: this.data()?.stage_id }),
    waitFor: ['stage_id'],
    fields: [
      {
        name: 'stage_id',
        label: '',
        control: 'radio',
        required: true,
        options: { read: () => this.get_stagelist(this.data()!), alert: true },
      },
    ],
    send: async (values) => {
      const { id, stage_id } = this.data()!;
      // unchanged, it would undo what a colleague has done meanwhile
      if (values.stage_id === idOf(stage_id)) return;
      const options = { known: { stage_id } };
      await this.odoo.objectupdate('project.task', id, values, false, false, options).catch((failure: unknown) => {
        if (!(failure instanceof Overtaken)) throw failure;
        return this.loadings.showError(new ChangedMeanwhile('RECORD_CHANGED')); // and the window closes: the task shows it
      });
    },
  });
  protected readonly stages = computed(() => this.editor.form.optionsOf('stage_id')?.list());

  /** The task's own stage makes one group; the server adds an empty one for each other stage of the context's project. */
  private async get_stagelist(task: Task): Promise<readonly Offered[]> {
    const project = idOf(task.project_id);
    const ofProject = ['project_id', '=', project ?? false];
    const groups = await this.odoo.call<{ stage_id: Many2one }[]>('project.task', 'read_group', [], {
      groupby: ['stage_id'],
      fields: ['stage_id'],
      domain: ['&', ['stage_id', '=', idOf(task.stage_id) ?? false], ofProject, ofProject],
      context: { ...inProject(task), search_default_project_id: project, group_by: 'stage_id' },
    });
    const ids = groups.flatMap(({ stage_id }) => idOf(stage_id) ?? []);
    return readRecords<Offered>(this.odoo, 'project.task.type', ids, ['display_name']);
  }
}
