import { Component, inject, input } from '@angular/core';
import { Pages } from '../../navigation/pages';
import { BaseOnClickEvents } from '../../records/link-router';
import { byModel } from '../../records/reads';
import { type Many2one, nameOf } from '../../server/types';
import { editButton } from '../../ui/page/page-bar';
import { dateYear } from '../../ui/pipes/date-pipes';
import { trueFalse } from '../../ui/pipes/value-pipes';
import type { InfoRow } from '../../ui/record/info-rows';
import { type ActOptions, RecordView } from '../../ui/record/record-view';
import { RecordViewScreen } from '../../ui/record/record-view-screen';
import { DESCRIPTION, localTime, readTags, stageFact, tagsRow } from '../blocks/work-item';
import { Workflow } from '../blocks/workflow';
import { type Ticket, type TicketState, ticketViewModel } from './helpdesk.fields';

interface TicketButton extends Pick<ActOptions<Ticket>, 'notice'> {
  readonly text: string;
  readonly method: string;
  readonly offered: (ticket: Ticket) => boolean;
}

/** A row of the list has no state, so that none of these shows before the ticket is read. */
const inState =
  (...states: TicketState[]) =>
  ({ state }: Ticket) =>
    !!state && states.includes(state);

// prettier-ignore
const BUTTONS: readonly TicketButton[] = [
  { text: 'HELPDESK_BTN_TAKEIT', method: 'assign_ticket_to_self', offered: (ticket) => ticket.its_assign_user_logged === false,
    notice: { title: 'HELPDESK_TICKET_TITLE', text: 'HELPDESK_TICKET_ASSIGN_OK' } },
  { text: 'HELPDESK_BTN_NOTIFY', method: 'case_notify', offered: inState('draft') },
  { text: 'SALE_VIEW_BUTTON_CANCEL', method: 'case_cancel', offered: inState('draft', 'reopen') },
  { text: 'HELPDESK_BTN_TODRAFT', method: 'case_reset', offered: inState('cancel') },
  { text: 'HELPDESK_BTN_REVIEW', method: 'case_review', offered: inState('draft', 'reopen', 'open', 'resend', 'develop') },
  { text: 'HELPDESK_BTN_REOPEN', method: 'case_reopen', offered: inState('close') },
  { text: 'HELPDESK_BTN_CLOSED', method: 'case_close', offered: inState('reopen', 'open', 'resend', 'review', 'develop', 'testing') },
];

@Component({
  selector: 'app-ticket-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class TicketViewPage {
  readonly data = input<Ticket>();
  readonly itemsPages = input<readonly number[] | null>();

  private readonly links = inject(BaseOnClickEvents);
  private readonly pages = inject(Pages);
  private readonly workflow = inject(Workflow);

  protected readonly record: RecordView<Ticket> = new RecordView<Ticket>({
    title: 'HELPDESK_TICKET_TITLE',
    buttons: (data) => [editButton(() => this.pages.push('TicketEditPage', { data }))],
    data: this.data,
    closesWithoutRecord: true,
    itemsPages: this.itemsPages,
    reading: { read: byModel('helpdesk.ticket', ticketViewModel) },
    later: { reads: { tags: readTags('helpdesk.tag') } },
    reread: 'shown',
    messages: { model: 'helpdesk.ticket', reader: 'message_format' },
    head: (ticket) => ({
      name: ticket.display_name || ticket.name,
      facts: ticket.stage_id ? [stageFact('CRM_LABEL_STAGE', ticket)] : [],
    }),
    rows: (ticket, translate) => [
      { label: 'HELPDESK_TEAM', value: nameOf(ticket.team_id) },
      { label: 'TASK_REASSIGN_RESPONSIBLE', value: nameOf(ticket.user_id) },
      tagsRow(ticket),
      { label: 'TASK_COMPANY', value: nameOf(ticket.company_id), show: !!ticket.company_id },
      { label: 'COMUN_DATE', value: localTime(translate, ticket.date) },
      { label: 'HELPDESK_TICKET_NUMBER', value: ticket.number },
      { label: 'HELPDESK_TICKET_CREATEDBY', value: nameOf(ticket.create_uid) },
      { label: 'TASK_PRIORITY', value: nameOf(ticket.priority_id) },
      { label: 'TASK_DATE_DEADLINE', value: dateYear(translate, ticket.date_deadline) },
      { label: 'HELPDESK_TICKET_TYPE', value: nameOf(ticket.ticket_type_id) },
      this.link('SALE_VIEW_LABEL_CUSTOMER', ticket.partner_id, this.links.onClick_accionclient, 'client'),
      { label: 'HELPDESK_TICKET_SENDNOTIFY', value: trueFalse(translate, ticket.send_client_notify) },
      this.link('HELPDESK_TICKET_PRODUCT', ticket.product_id, this.links.onClick_accionproduct),
      this.link('PROJECT_TITLE', ticket.project_id, this.links.onClick_accionproject),
    ],
    segments: [DESCRIPTION],
    actions: (ticket) =>
      BUTTONS.map(({ text, method, offered, notice }) => ({
        text,
        show: offered(ticket),
        handler: () =>
          this.record.act(({ id }) => this.workflow.press('helpdesk.ticket', method, id, { from_tickets: true }), {
            notice,
          }),
      })),
  });

  private link(label: string, record: Many2one | undefined, model: number, config?: string): InfoRow {
    if (!record) return { label };
    return { label, value: record[1], tap: () => this.links.onClick_Component({ model, id: record[0], config }) };
  }
}
