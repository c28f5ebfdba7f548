import { Component, input } from '@angular/core';
import { ContactForm, type ContactOptions, type ContactRecord } from './contact-form';

@Component({
  selector: 'app-contact-information',
  imports: [ContactForm],
  template: '<app-contact-form [data]="data()" [options]="options" />',
})
export class ContactInformationPage {
  readonly data = input<ContactRecord>();
  protected readonly options: ContactOptions = {
    route: '/website_social_crm/crm/contact',
    idKey: 'product_id',
    fields: ['subject', 'comment'],
    body: 'CONTACT_INFORMATION_COMMENT',
    person: true,
  };
}
