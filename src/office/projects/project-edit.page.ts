/*
 * Describes the form for a project to OfficeEditor, both for a new one and for one that exists.
 * Whether data came in decides this: it changes the title and which fields show. A new project
 * gets a shorter form, and start fills in values for fields that are hidden there. On saving, the
 * values pass through repairProjectToSave.
 */
import { Component, inject, input } from '@angular/core';
import type { Domain } from '../../server/types';
import type { OptionSource } from '../blocks/editor-field';
import { OfficeEditor } from '../blocks/office-editor';
import { OfficeEditorScreen } from '../blocks/office-editor-screen';
import { OfficeUser } from '../blocks/office-user';
import { GetDataProject } from './get-data-project';
import type { Project } from './project.fields';

/**
 * What the caller adds is spread last, so it can also replace the model or the limit set here.
 */
const all = (model: string, more?: OptionSource): OptionSource => ({ model, limit: 0, ...more });

/**
 * Offers partners that stand on their own, without a parent, and that have no user account linked
 * to them.
 */
const CUSTOMERS: Domain = [
  ['customer', '=', true],
  ['parent_id', '=', false],
  ['user_ids', '=', false],
];

@Component({
  selector: 'app-project-edit',
  imports: [OfficeEditorScreen],
  template: '<app-office-editor [editor]="editor" />',
})
export class ProjectEditPage {
  readonly data = input<Project>();

  private readonly user = inject(OfficeUser);
  /**
   * A function and not a value, so that the fields ask again each time and see an input that is
   * set after the class is built.
   */
  private readonly exists = () => !!this.data();

  protected readonly editor = new OfficeEditor<Project>({
    title: () => (this.data() ? 'PROJECT_EDIT_TITLE' : 'PROJECT_ADD_TITLE'),
    model: 'project.project',
    data: this.data,
    // The manager and the tracking switch are hidden in a new project, so these values are the
    // only ones the user would not see. The favourites start with the user too, but can be changed
    // in the form.
    start: () => ({
      user_id: this.user.uid,
      favorite_user_ids: [this.user.uid],
      restrict_automatic_task_follow: true,
    }),
    repair: GetDataProject.repairProjectToSave,
    fields: [
      { name: 'name', label: 'PROJECT_NAME', control: 'text', required: true },
      { name: 'project_key', label: 'PROJECT_KEY', control: 'text', required: true },
      {
        name: 'user_id',
        label: 'PROJECT_MANAGER',
        control: 'choice',
        required: true,
        show: this.exists,
        apart: true,
        options: all('res.users'),
      },
      {
        name: 'type_id',
        label: 'PROJECT_TYPE',
        control: 'choice',
        required: true,
        // Exactly one of the first two choices is set apart as the first one shown: the manager in
        // an existing project, the type in a new one, where the manager is hidden.
        apart: () => !this.exists(),
        options: all('project.type'),
      },
      {
        name: 'supervisor',
        label: 'CRM_SUPERVISORY',
        control: 'choice',
        required: true,
        options: all('res.users', { args: () => this.colleagues(), context: { tz: false, exclude_rule: true } }),
      },
      {
        name: 'workflow_id',
        label: 'PROJECT_WORKFLOW',
        control: 'choice',
        required: true,
        options: all('project.workflow'),
      },
      {
        name: 'partner_id',
        label: 'PAYMENT_CLIENT',
        control: 'choice',
        options: all('res.partner', { args: CUSTOMERS }),
      },
      { name: 'date_start', label: 'SALE_VIEW_PRICELIST_ITEMLIST_LABEL_STARTDATE', control: 'date', show: this.exists },
      { name: 'date_end', label: 'SALE_VIEW_PRICELIST_ITEMLIST_LABEL_ENDDATE', control: 'date', show: this.exists },
      { name: 'favorite_user_ids', label: 'PROJECT_FAVORITE_USERS', control: 'choices', options: all('res.users') },
      {
        name: 'restrict_automatic_task_follow',
        label: 'PROJECT_DISABLE_TRACKING',
        control: 'check',
        show: this.exists,
        apart: true,
      },
      {
        name: 'notes',
        label: 'PURCHASE_QUOTATIONS_VIEW_LABEL_ORDENLINE_DESCRIPTION_PH',
        placeholder: 'PURCHASE_QUOTATIONS_VIEW_LABEL_ORDENLINE_DESCRIPTION_PH',
        control: 'html',
        show: this.exists,
      },
    ],
  });

  /**
   * The company has to be awaited, which is why the supervisor's options take a function and not a
   * ready domain. The user himself is left out, so he cannot choose himself as supervisor.
   */
  private async colleagues(): Promise<Domain> {
    return [
      ['id', '!=', this.user.uid],
      ['company_ids', '=', [await this.user.company()]],
    ];
  }
}
