import { Component, computed, inject, input } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { calendarOutline } from 'ionicons/icons';
import { user_group_project_manager, user_group_project_manager_yourdocs, user_group_project_user } from '../../config';
import { Pages } from '../../navigation/pages';
import { type Domain, nameOf } from '../../server/types';
import { LocalConfigProvider } from '../../storage/local-config';
import { DateTool, dateFilters } from '../../ui/list/date-tool';
import { addButton } from '../../ui/page/page-bar';
import { dateYear } from '../../ui/pipes/date-pipes';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { type DocumentRule, OfficeUser } from '../blocks/office-user';
import { type GivenId, givenId, iconsOf, ownerEditor } from '../blocks/work-item';
import { progressOf, projectEditor } from './get-data-project';
import { type Task, taskGroupFields, taskListModel } from './project.fields';

const TASKS: DocumentRule = {
  all: [user_group_project_manager],
  own: [user_group_project_manager_yourdocs, user_group_project_user],
};

const daysText = (translate: TranslateService, days: number | undefined): string =>
  days === undefined
    ? '--'
    : `${days} ${translate.instant(days === 1 ? 'TASK_DAY_PROGRESS_ONE' : 'TASK_DAY_PROGRESS')}`;

/** Tasks that wait or are under way, due before or after today. */
const due = (operator: '<' | '>') => (): Domain => [
  ['stage_id.category', 'in', ['1', '2']],
  ['date_deadline', operator, DateTool.getThisDayNoHour()],
];

/** The tasks of a project, the user's own for a customer, or all that his groups allow. */
@Component({
  selector: 'app-task',
  imports: [OfficeListScreen],
  template: '<app-office-list [list]="list" />',
})
export class TaskPage {
  /** The project. With one, `client` does not count. */
  readonly data = input<GivenId>();
  readonly client = input<GivenId>();

  private readonly config = inject(LocalConfigProvider);
  private readonly pages = inject(Pages);
  private readonly user = inject(OfficeUser);

  private readonly project_id = computed(() => givenId(this.data()));
  private readonly editProject = ownerEditor(projectEditor, this.project_id);

  protected readonly list = new OfficeList<Task>({
    title: 'TASKS_TITLE',
    buttons: () => [
      this.editProject(),
      addButton(() =>
        this.pages.push('TaskEditPage', { project_id: this.project_id() ?? '0', have_project: !!this.project_id() }),
      ),
    ],
    model: 'project.task',
    fields: taskListModel,
    domain: () => this.scope(),
    own: () => (this.scope().length ? undefined : TASKS),
    search: ['name'],
    orders: [
      { name: 'CRM_ORDERBY_LABEL_NAMEAZ', orderby: 'name ASC' },
      { name: 'CRM_ORDERBY_LABEL_NAMEZA', orderby: 'name DESC' },
      { name: 'TASK_ORDERBY_STAGE_AZ', orderby: 'stage_id ASC' },
      { name: 'TASK_ORDERBY_STAGE_ZA', orderby: 'stage_id DESC' },
      { name: 'LAWFIRMS_ORDERBY_LABEL_MORERECENT', orderby: 'date_end DESC' },
      { name: 'LAWFIRMS_ORDERBY_LABEL_LESSRECENT', orderby: 'date_end ASC' },
    ],
    filters: [
      { name: 'CRM_FILTER_MYTASKS', domain: [['user_id', '=', this.user.uid]] },
      { name: 'CRM_FILTER_UNASSIGNED', domain: [['user_id', '=', false]] },
      { name: 'CRM_FILTER_EXCLUDE', domain: [['task_parent_id', '!=', false]] },
      {
        name: 'TASK_FILTER_WITH_SUBTASKS',
        domain: [
          ['task_parent_id', '=', false],
          ['task_count', '!=', 0],
        ],
      },
      { name: 'CRM_FILTER_NEW', domain: [['stage_id.sequence', '<=', 1]] },
      { name: 'CRM_FILTER_UNCLOSED', domain: [['stage_id.probability', '!=', 100]] },
      { name: 'CRM_FILTER_CLOSED', domain: [['stage_id.probability', '=', 100]] },
      { name: 'CRM_FILTER_UNREADMESSAGES', domain: [['message_needaction', '=', true]] },
      { name: 'CRM_FILTER_ARCHIVED', domain: [['active', '=', false]] },
      { name: 'CRM_FILTER_PLANEDTASKS', domain: due('>') },
      { name: 'CRM_FILTER_OVERDUETASKS', domain: due('<') },
      ...dateFilters('date_end', 'datetime'),
    ],
    groups: {
      kind: 'task',
      by: [
        { name: 'PROJECT_TITLE', parameter: 'project_id' },
        { name: 'CRM_FILTER_PARENT', parameter: 'task_parent_id' },
        { name: 'TASK_TYPE', parameter: 'type_id' },
        { name: 'TASK_PRIORITY', parameter: 'priority_id' },
        { name: 'PAYMENT_CLIENT', parameter: 'partner_id' },
        { name: 'TASK_DATE_DEADLINE', parameter: 'date_deadline' },
        { name: 'RPT_START_DATE', parameter: 'date_start' },
        { name: 'RPT_END_DATE', parameter: 'date_end' },
        { name: 'TASK_PROGRESS', parameter: 'probability' },
        { name: 'TASKS_TITLE', parameter: 'name' },
        { name: 'TASK_REPORTER', parameter: 'create_uid' },
        { name: 'TASK_STATE_ASIG', parameter: 'user_id' },
        { name: 'TASK_STAGE', parameter: 'stage_id' },
        { name: 'MENU_LABEL_COMPANY', parameter: 'company_id' },
        { name: 'TASK_LAST_POST', parameter: 'message_last_post' },
      ],
      fields: taskGroupFields,
    },
    row: (task, translate) => ({
      title: task.project_key ? `${task.project_key} ${task.name}` : task.name,
      lines: [
        { label: 'TASK_STATE_ASIG', value: nameOf(task.user_id) },
        !this.project_id() && { label: 'PROJECT_TITLE', value: nameOf(task.project_id) },
        !!task.date_deadline && { icon: 'calendar-outline', value: dateYear(translate, task.date_deadline) },
        { label: 'TASK_PROGRESS', value: progressOf(task) },
      ],
      note: daysText(translate, task.time_days_progress),
      icons: iconsOf(this.config, task, {
        'project.task.priority': task.priority_id,
        'project.task.type2': task.type_id,
      }),
    }),
    open: (data, itemsPages) => this.pages.push('TaskViewPage', { data, itemsPages }),
    leadsTo: 'TaskViewPage',
  });

  constructor() {
    addIcons({ calendarOutline });
  }

  private scope(): Domain {
    const client = givenId(this.client());
    if (this.project_id()) return [['project_id', '=', this.project_id()]];
    if (!client) return [];
    return [
      ['partner_id', '=', client],
      ['user_id', '=', this.user.uid],
    ];
  }
}
