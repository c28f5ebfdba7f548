import { Component, type OnInit, computed, inject, input, signal } from '@angular/core';
import { Pages } from '../../navigation/pages';
import { nameOf } from '../../server/types';
import { SignIn } from '../../session/sign-in';
import { User } from '../../session/user';
import { LocalConfigProvider } from '../../storage/local-config';
import { DateTool, dateFilters, todayFilter } from '../../ui/list/date-tool';
import { addButton } from '../../ui/page/page-bar';
import { dateYear } from '../../ui/pipes/date-pipes';
import type { Opening } from '../../ui/record/record-opener';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { OfficeUser } from '../blocks/office-user';
import { type GivenId, givenId, iconsOf, localTime, ownerEditor, ownerReader } from '../blocks/work-item';
import { type Team, type Ticket, helpdeskListModel, ticketGroupFields, ticketListModel } from './helpdesk.fields';

const teamEditor: Opening<Team> = {
  read: ownerReader('helpdesk.team', helpdeskListModel),
  open: (pages, data) => pages.push('HelpdeskEditPage', { data }),
};

/** The tickets of one team, or of all. */
@Component({
  selector: 'app-ticket',
  imports: [OfficeListScreen],
  template: '<app-office-list [list]="list" />',
})
export class TicketPage implements OnInit {
  /** The team. */
  readonly data = input<GivenId>();

  private readonly account = inject(User);
  private readonly config = inject(LocalConfigProvider);
  private readonly pages = inject(Pages);
  private readonly session = inject(SignIn);
  private readonly user = inject(OfficeUser);

  private readonly team_id = computed(() => givenId(this.data()));
  private readonly editTeam = ownerEditor(teamEditor, this.team_id);
  private readonly filtersByAssignee = signal(true);

  protected readonly list = new OfficeList<Ticket>({
    title: 'HELPDESK_TICKETS_TITLE',
    buttons: () => [
      this.editTeam(),
      addButton(() =>
        this.pages.push('TicketEditPage', { team_id: this.team_id() ?? '0', have_team: !!this.team_id() }),
      ),
    ],
    model: 'helpdesk.ticket',
    fields: ticketListModel,
    domain: () => (this.team_id() ? [['team_id', '=', this.team_id()]] : []),
    search: ['name', 'number', 'team_id', 'user_id'],
    searchFrom: 1,
    orders: [
      { name: 'CRM_ORDERBY_LABEL_NAMEAZ', orderby: 'name ASC' },
      { name: 'CRM_ORDERBY_LABEL_NAMEZA', orderby: 'name DESC' },
      { name: 'TASK_ORDERBY_STAGE_AZ', orderby: 'stage_id ASC' },
      { name: 'TASK_ORDERBY_STAGE_ZA', orderby: 'stage_id DESC' },
      { name: 'LAWFIRMS_ORDERBY_LABEL_MORERECENT', orderby: 'create_date DESC' },
      { name: 'LAWFIRMS_ORDERBY_LABEL_LESSRECENT', orderby: 'create_date ASC' },
    ],
    filters: [
      { name: 'HELPDESK_FILTER_MYTICKET', domain: [['user_id', '=', this.user.uid]], show: this.filtersByAssignee },
      { name: 'HELPDESK_FILTER_UNASSIGNED', domain: [['user_id', '=', false]], show: this.filtersByAssignee },
      { name: 'HELPDESK_FILTER_OPEN', domain: [['stage_id.is_close', '=', false]] },
      { name: 'HELPDESK_FILTER_CLOSED', domain: [['stage_id.is_close', '=', true]] },
      { name: 'CRM_FILTER_UNREADMESSAGES', domain: [['message_needaction', '=', true]] },
      { name: 'CRM_FILTER_ARCHIVED', domain: [['active', '=', false]] },
      { name: 'HELPDESK_FILTER_PLANED', domain: () => [['date_deadline', '>', DateTool.getThisDayNoHour()]] },
      { name: 'HELPDESK_FILTER_DELAYED', domain: () => [['date_deadline', '<', DateTool.getThisDayNoHour()]] },
      todayFilter('date', 'datetime'),
      ...dateFilters('date', 'datetime'),
    ],
    groups: {
      kind: 'task',
      by: [
        { name: 'TASK_REASSIGN_RESPONSIBLE', parameter: 'user_id' },
        { name: 'TASK_REPORTER', parameter: 'create_uid' },
        { name: 'HELPDESK_FILTER_TEAM', parameter: 'team_id' },
        { name: 'MESSENGE_TYPE', parameter: 'ticket_type_id' },
        { name: 'CRM_LABEL_STAGE', parameter: 'stage_id' },
        { name: 'TASK_PRIORITY', parameter: 'priority_id' },
        { name: 'PRODUCT_TITLE', parameter: 'product_id' },
        { name: 'PAYMENT_CLIENT', parameter: 'partner_id' },
        { name: 'MENU_LABEL_COMPANY', parameter: 'company_id' },
        { name: 'COMUN_DATE', parameter: 'date' },
      ],
      fields: ticketGroupFields,
    },
    row: (ticket, translate, grouped) => ({
      title: ticket.number ? `${ticket.name} (#${ticket.number})` : ticket.name,
      lines: [
        nameOf(ticket.team_id),
        !!ticket.date && { label: 'COMUN_DATE', value: localTime(translate, ticket.date) },
        ticket.stage_id && { label: 'CRM_LABEL_STAGE', value: nameOf(ticket.stage_id) },
        { label: 'HELPDESK_TICKET_ASSIGNED', value: nameOf(ticket.user_id) },
        !grouped && ticket.supervisor_id && { label: 'CRM_SUPERVISORY', value: nameOf(ticket.supervisor_id) },
      ],
      note: ticket.date_deadline && dateYear(translate, ticket.date_deadline),
      icons: iconsOf(this.config, ticket, { 'helpdesk.priority': ticket.priority_id }),
    }),
    open: (data, itemsPages) => this.pages.push('TicketViewPage', { data, itemsPages }),
    leadsTo: 'TicketViewPage',
  });

  ngOnInit(): void {
    if (!this.team_id()) this.loadUserInfo().catch((error) => console.warn('TicketPage:', error));
  }

  /** The list of all tickets makes sure of the sign-in beside its first read; whoever is refused is signed out. */
  private async loadUserInfo(): Promise<void> {
    if (!(await this.session.again())) return;
    await this.account.getUser();
    this.filtersByAssignee.set(false);
    this.list.reload({ keep: true });
  }
}
