import { Component, input } from '@angular/core';
import { ContactForm, type ContactOptions, type ContactRecord } from './contact-form';

@Component({
  selector: 'app-contact-information-lawyer',
  imports: [ContactForm],
  template: '<app-contact-form [data]="data()" [options]="options" />',
})
export class ContactInformationLawyerPage {
  readonly data = input<ContactRecord>();
  protected readonly options: ContactOptions = {
    route: '/website_lawyer/crm/contact',
    idKey: 'lawyer_id',
    fields: ['email', 'subject', 'comment'],
    body: 'COMUN_MSG_BODY',
    person: true,
    name: ({ display_name }) => display_name,
  };
}
