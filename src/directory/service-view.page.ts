import { Component, input } from '@angular/core';
import type { Coming } from '../ui/record/record-opener';
import { GetDataServices } from '../records/providers/get-data-services';
import { SERVICE } from '../records/providers/provider-kinds';
import { idOf } from '../server/types';
import { DirectoryRecord } from './directory-record';
import { DirectoryRecordScreen } from './directory-record-screen';
import type { Service } from './provider-records';

/** A service that a firm offers. */
@Component({
  selector: 'app-service-view',
  imports: [DirectoryRecordScreen],
  template: '<app-directory-record [record]="record" />',
})
export class ServiceViewPage {
  readonly data = input<object>();
  readonly itemsPages = input<readonly number[]>([]);
  readonly coming = input<Coming>();

  protected readonly record = new DirectoryRecord<Service>(
    {
      kind: SERVICE,
      picture: GetDataServices.getServicesImgTop,
      read: GetDataServices.readService,
      whole: 'qr_code',
      contact: 'ContactInformationPage',
      head: ({ name, law_firm_id, website_price: price, qr_code }) => {
        const [firm] = law_firm_id || [];
        // nobody signs in as a firm: whoever runs it reads what is written to it, and only the whole record names them
        const partner = qr_code === undefined ? undefined : (idOf(firm?.law_firm_admin_partner) ?? firm?.id);
        return { name, line: firm?.display_name, price, partner };
      },
      segments: ({ law_firm_id, related_services_ids }) => {
        const [firm] = law_firm_id || [];
        return [
          // whether there is a firm may not be known yet
          ...(firm || law_firm_id === undefined
            ? [{ value: 'offices', label: 'LAWFIRMS_VIEW_OFFICES', of: firm?.office_ids } as const]
            : []),
          { value: 'services', label: 'SERVICES_RELATED_TITLE', of: related_services_ids },
        ];
      },
    },
    this,
  );
}
