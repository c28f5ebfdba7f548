import { Component, input } from '@angular/core';
import { ContactForm, type ContactOptions, type ContactRecord } from './contact-form';

@Component({
  selector: 'app-contact-information-lawfirm',
  imports: [ContactForm],
  template: '<app-contact-form [data]="data()" [options]="options" />',
})
export class ContactInformationLawfirmPage {
  readonly data = input<ContactRecord>();
  protected readonly options: ContactOptions = {
    route: '/website_law_firm/crm/contact',
    idKey: 'law_firm_id',
    fields: ['subject', 'email', 'comment'],
    body: 'COMUN_MSG_BODY',
    name: ({ name }) => name,
  };
}
