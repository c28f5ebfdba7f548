/*
 * Describes the list of projects to OfficeList: the request, the ways to sort, filter and group
 * it, and the look of a row. From here the user goes on to the tasks, either those of the tapped
 * project or all of them, or to an empty form for a new project. The domain is empty, so the page
 * itself narrows nothing until a filter is chosen.
 */
import { Component, inject } from '@angular/core';
import { addIcons } from 'ionicons';
import { attachOutline, timeOutline } from 'ionicons/icons';
import { Pages } from '../../navigation/pages';
import { nameOf } from '../../server/types';
import { dateFilters } from '../../ui/list/date-tool';
import { addButton } from '../../ui/page/page-bar';
import { noFalse } from '../../ui/pipes/value-pipes';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { OfficeUser } from '../blocks/office-user';
import { type ProjectRow, projectGroupFields, projectListModel } from './project.fields';

/** All the projects that the server lets the user see, whatever his groups. */
@Component({
  selector: 'app-project',
  imports: [OfficeListScreen],
  template: '<app-office-list [list]="list" />',
})
export class ProjectPage {
  private readonly pages = inject(Pages);
  private readonly user = inject(OfficeUser);

  /**
   * The uid in the favourites filter is read while this field is built, so the injected user has
   * to stand above it.
   */
  protected readonly list = new OfficeList<ProjectRow>({
    title: 'PROJECTS_TITLE',
    menu: true,
    // TaskPage takes the project's id as its data, and 0 in that place goes with the button for
    // all tasks. The add button passes no data, and that is how ProjectEditPage knows the project
    // is new.
    buttons: () => [
      { label: 'TASKS_ALL_TITLE', tap: () => this.pages.push('TaskPage', { data: 0 }) },
      addButton(() => this.pages.push('ProjectEditPage')),
    ],
    model: 'project.project',
    fields: projectListModel,
    domain: [],
    refreshesUser: true,
    search: ['name'],
    counter: 'always',
    orders: [
      { name: 'CRM_ORDERBY_LABEL_NAMEAZ', orderby: 'name ASC' },
      { name: 'CRM_ORDERBY_LABEL_NAMEZA', orderby: 'name DESC' },
      { name: 'PROJECT_ORDERBY_TYPE_AZ', orderby: 'type_id ASC' },
      { name: 'PROJECT_ORDERBY_TYPE_ZA', orderby: 'type_id DESC' },
      { name: 'PROJECT_ORDERBY_WORKFLOW_AZ', orderby: 'workflow_id ASC' },
      { name: 'PROJECT_ORDERBY_WORKFLOW_ZA', orderby: 'workflow_id DESC' },
    ],
    filters: [
      { name: 'CRM_FILTER_HAVE_TASKS', domain: [['task_ids', '!=', false]] },
      { name: 'CRM_FILTER_START_DATE_SET', domain: [['date_start', '!=', false]] },
      { name: 'CRM_FILTER_DATE_END_SET', domain: [['date_end', '!=', false]] },
      { name: 'CRM_FILTER_MYFAVORITES', domain: [['favorite_user_ids', 'in', this.user.uid]] },
      { name: 'CRM_FILTER_FOLLOWEDBYME', domain: [['message_is_follower', '=', true]] },
      { name: 'CRM_FILTER_ARCHIVED', domain: [['active', '=', false]] },
      ...dateFilters('date_start', 'date'),
    ],
    groups: {
      by: [
        { name: 'PROJECT_MANAGER', parameter: 'user_id' },
        { name: 'INFO_LABEL_CONTACT', parameter: 'partner_id' },
        { name: 'CRM_SUPERVISORY', parameter: 'supervisor' },
        { name: 'TASK_TYPE', parameter: 'type_id' },
        { name: 'PROJECT_WORKFLOW', parameter: 'workflow_id' },
        { name: 'RPT_START_DATE', parameter: 'date_start' },
        { name: 'RPT_END_DATE', parameter: 'date_end' },
        { name: 'TASK_COMPANY', parameter: 'company_id' },
      ],
      fields: projectGroupFields,
    },
    // A count of zero turns its note into false, so no icon stands next to a 0: 3 files and no
    // deadlines leave one note with the clip. The task count and its label go through noFalse,
    // since the server may send false for an empty field.
    row: (project) => ({
      title: project.name,
      lines: [
        { label: 'PROJECT_TYPE', value: nameOf(project.type_id) },
        { label: 'PROJECT_WORKFLOW', value: nameOf(project.workflow_id) },
      ],
      note: [
        project.doc_count > 0 && { icon: 'attach-outline', value: project.doc_count },
        project.task_date_deadline_count > 0 && { icon: 'time-outline', value: project.task_date_deadline_count },
      ],
      count: { value: noFalse(project.task_count), label: noFalse(project.label_tasks) },
    }),
    // Sends the id alone, not the project, in the same place where the button above sends 0.
    open: ({ id }) => this.pages.push('TaskPage', { data: id }),
    leadsTo: 'TaskPage',
    steps: false,
  });

  constructor() {
    // The notes of a row name these icons as 'attach-outline' and 'time-outline'; Ionicons finds
    // them by those names once they are registered.
    addIcons({ attachOutline, timeOutline });
  }
}
