import { Component, inject, input } from '@angular/core';
import { OfficeEditor } from '../blocks/office-editor';
import { OfficeEditorScreen } from '../blocks/office-editor-screen';
import { OfficeUser, partnersOf } from '../blocks/office-user';
import { type GivenId, givenId } from '../blocks/work-item';
import { GetDataHelpdesk } from './get-data-helpdesk';
import type { Ticket } from './helpdesk.fields';

@Component({
  selector: 'app-ticket-edit',
  imports: [OfficeEditorScreen],
  template: '<app-office-editor [editor]="editor" />',
})
export class TicketEditPage {
  readonly data = input<Ticket>();
  /** The team of a new ticket; it counts only with `have_team`. */
  readonly team_id = input<GivenId>();
  readonly have_team = input<boolean>();

  private readonly user = inject(OfficeUser);

  protected readonly editor = new OfficeEditor<Ticket>({
    title: () => (this.data() ? 'HELPDESK_TICKET_EDIT_TITLE' : 'HELPDESK_TICKET_ADD_TITLE'),
    model: 'helpdesk.ticket',
    data: this.data,
    closeIf: () => !this.data() && !!this.have_team() && !givenId(this.team_id()),
    start: () => ({
      team_id: this.have_team() ? givenId(this.team_id()) : 0,
      name: '',
      description: '',
      user_id: 0,
      priority_id: 0,
    }),
    repair: GetDataHelpdesk.repairTicketToSave,
    fields: [
      { name: 'name', label: 'TASK_NAME', control: 'text', required: true },
      { name: 'description', label: 'PURCHASE_QUOTATIONS_VIEW_LABEL_ORDENLINE_DESCRIPTION_PH', control: 'html' },
      {
        name: 'team_id',
        label: 'HELPDESK_TEAM',
        control: 'choice',
        required: true,
        clearable: false,
        options: { model: 'helpdesk.team' },
      },
      {
        name: 'user_id',
        label: 'TASK_REASSIGN_RESPONSIBLE',
        control: 'choice',
        clearable: false,
        early: true,
        options: {
          model: 'res.users',
          dependsOn: 'team_id',
          args: ({ team_id }) => [['helpdesk_team_ids', '=', [team_id]]],
          limit: 99,
        },
      },
      {
        name: 'tag_ids',
        label: 'CLIENT_TAG',
        control: 'choices',
        clearable: false,
        options: { model: 'helpdesk.tag' },
      },
      {
        name: 'company_id',
        label: 'MENU_LABEL_COMPANY',
        control: 'choice',
        options: { model: 'res.company' },
        fallback: () => this.defaultCompany(),
      },
      { name: 'date', label: 'COMUN_DATE', control: 'datetime' },
      { name: 'number', label: 'HELPDESK_TICKET_NUMBER', control: 'text', readonly: true, show: () => !!this.data() },
      { name: 'priority_id', label: 'TASK_PRIORITY', control: 'choice', options: { model: 'helpdesk.priority' } },
      {
        name: 'partner_id',
        label: 'SALE_VIEW_LABEL_CUSTOMER',
        control: 'choice',
        options: {
          model: 'res.partner',
          dependsOn: 'company_id',
          args: ({ company_id }) => [
            ['customer', '=', true],
            ['parent_id', '=', false],
            ['user_ids', '=', false],
            ...partnersOf(company_id),
          ],
          context: { default_customer: 1, default_supplier: 0, search_default_customer: 1 },
        },
      },
      { name: 'send_client_notify', label: 'HELPDESK_TICKET_SENDNOTIFY', control: 'check' },
      { name: 'date_deadline', label: 'PURCHASE_REQUISITION_DEADLINE', control: 'date' },
      {
        name: 'ticket_type_id',
        label: 'HELPDESK_TICKET_TYPE',
        control: 'choice',
        options: { model: 'helpdesk.ticket.type' },
      },
      {
        name: 'product_id',
        label: 'HELPDESK_TICKET_PRODUCT',
        control: 'choice',
        options: { model: 'product.product', args: [['sale_ok', '=', true]] },
      },
      {
        name: 'project_id',
        label: 'PROJECT_TITLE',
        control: 'choice',
        options: {
          model: 'project.project',
          dependsOn: 'company_id',
          args: ({ company_id }) => [['company_id', '=', company_id]],
        },
      },
    ],
  });

  /** A ticket that could not be read is the list's row, which does not say whether it has a company. */
  private async defaultCompany(): Promise<number | undefined> {
    const ticket = this.data();
    return !ticket || ticket.company_id === false ? this.user.company() : undefined;
  }
}
