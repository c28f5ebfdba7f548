import { Component, input } from '@angular/core';
import type { OptionSource } from '../blocks/editor-field';
import { OfficeEditor } from '../blocks/office-editor';
import { OfficeEditorScreen } from '../blocks/office-editor-screen';
import { GetDataHelpdesk } from './get-data-helpdesk';
import type { Team } from './helpdesk.fields';

/** The group of those who may lead a team or be in one, by its id in the server's data base. */
const SUPERVISORS_GROUP = 59;
const PEOPLE: OptionSource = { model: 'res.users', args: [['groups_id', 'in', SUPERVISORS_GROUP]] };

@Component({
  selector: 'app-helpdesk-edit',
  imports: [OfficeEditorScreen],
  template: '<app-office-editor [editor]="editor" />',
})
export class HelpdeskEditPage {
  readonly data = input<Team>();

  protected readonly editor = new OfficeEditor<Team>({
    title: () => (this.data() ? 'HELPDESK_EDIT_TITLE' : 'HELPDESK_ADD_TITLE'),
    model: 'helpdesk.team',
    data: this.data,
    start: () => ({ name: '', active: true, alias_domain: false }),
    repair: GetDataHelpdesk.repairHelpdeskToSave,
    fields: [
      { name: 'name', label: 'HELPDESK_TEAM', control: 'text', required: true },
      { name: 'supervisor_id', label: 'CRM_SUPERVISORY', control: 'choice', options: PEOPLE },
      { name: 'priority_id', label: 'TASK_PRIORITY', control: 'choice', options: { model: 'helpdesk.priority' } },
      { name: 'description', label: 'HELPDESK_PUBLIC_DESC', control: 'html' },
      {
        name: 'member_ids',
        label: 'HELPDESK_TEAM_MEMBERS',
        control: 'choices',
        options: PEOPLE,
        section: { title: 'HELPDESK_TEAM_PRODUCTIVITY', note: 'HELPDESK_TEAM_MEMBERS_DESC' },
      },
    ],
  });
}
