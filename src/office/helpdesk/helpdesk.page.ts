import { Component, inject } from '@angular/core';
import { Pages } from '../../navigation/pages';
import { nameOf } from '../../server/types';
import { dateFilters } from '../../ui/list/date-tool';
import { addButton } from '../../ui/page/page-bar';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { localTime } from '../blocks/work-item';
import { type Team, helpdeskListModel } from './helpdesk.fields';

/** The teams. */
@Component({
  selector: 'app-helpdesk',
  imports: [OfficeListScreen],
  template: '<app-office-list [list]="list" />',
})
export class HelpdeskPage {
  private readonly pages = inject(Pages);

  protected readonly list = new OfficeList<Team>({
    title: 'HELPDESK_TITLE',
    menu: true,
    buttons: () => [
      { label: 'HELPDESK_TICKET_ALL_TITLE', tap: () => this.pages.push('TicketPage', { data: 0 }) },
      addButton(() => this.pages.push('HelpdeskEditPage')),
    ],
    model: 'helpdesk.team',
    fields: helpdeskListModel,
    domain: [],
    search: ['name', 'supervisor_id'],
    orders: [
      { name: 'CRM_ORDERBY_LABEL_NAMEAZ', orderby: 'name ASC' },
      { name: 'CRM_ORDERBY_LABEL_NAMEZA', orderby: 'name DESC' },
      { name: 'LAWFIRMS_ORDERBY_LABEL_MORERECENT', orderby: 'create_date DESC' },
      { name: 'LAWFIRMS_ORDERBY_LABEL_LESSRECENT', orderby: 'create_date ASC' },
    ],
    filters: dateFilters('create_date', 'datetime'),
    groups: {
      kind: 'task',
      by: [
        { name: 'CRM_SUPERVISORY', parameter: 'supervisor_id' },
        { name: 'TASK_PRIORITY', parameter: 'priority_id' },
      ],
      fields: ['sequence', 'name', 'alias_id'],
    },
    row: (team, translate) => ({
      title: team.name,
      lines: [
        { label: 'CRM_SUPERVISORY', value: nameOf(team.supervisor_id) },
        { label: 'COMUN_DATE', value: localTime(translate, team.create_date) },
      ],
      count: { value: team.ticket_ids.length, label: 'HELPDESK_TICKETS_TITLE' },
    }),
    open: ({ id }) => this.pages.push('TicketPage', { data: id }),
    leadsTo: 'TicketPage',
    steps: false,
  });
}
