import { Component, input } from '@angular/core';
import type { Coming } from '../ui/record/record-opener';
import { GetDataLawfirms } from '../records/providers/get-data-lawfirms';
import { idOf, nameOf } from '../server/types';
import { dateUtcToLocalMultiFormat } from '../ui/pipes/date-pipes';
import { contactRows } from '../records/partners/contact-rows';
import { LAWFIRM } from '../records/providers/provider-kinds';
import { DirectoryRecord } from './directory-record';
import { DirectoryRecordScreen } from './directory-record-screen';
import { principalPlace } from './principal-place';
import { type Lawfirm, recordsOf } from './provider-records';

/** A law firm, a notary office or a translation company. */
@Component({
  selector: 'app-lawfirm-view',
  imports: [DirectoryRecordScreen],
  template: '<app-directory-record [record]="record" />',
})
export class LawfirmViewPage {
  readonly data = input<object>();
  readonly itemsPages = input<readonly number[]>([]);
  readonly coming = input<Coming>();

  protected readonly record = new DirectoryRecord<Lawfirm>(
    {
      kind: LAWFIRM,
      picture: GetDataLawfirms.getLawfirmsImgTop,
      read: (server, id, shown) => GetDataLawfirms.readLawfirm(server, id, shown?.law_firm_type),
      whole: 'law_firm_type',
      contact: 'ContactInformationLawfirmPage',
      head: ({ name, law_firm_admin_partner: admin, cover_properties: cover }) => ({
        name,
        line: nameOf(admin),
        cover,
        partner: idOf(admin),
      }),
      place: (firm) => principalPlace(recordsOf(firm.office_ids)),
      segments: (firm) => [
        {
          value: 'info',
          label: 'PROFILE_INFO',
          info: (translate) => {
            const date = (value?: string | false) =>
              value
                ? dateUtcToLocalMultiFormat(translate, value, 'DD MMMM YYYY')
                : (translate.instant('COMUN_ANSWER_UNDEFINED') as string);
            return {
              about: { label: 'LAWFIRMS_ABOUT_ME', text: firm.website_short_description },
              rows: [
                { label: 'LAWFIRMS_FOUNDED_ON', value: date(firm.law_firm_foundation_date) },
                ...contactRows(firm, translate),
                { label: 'LAWFIRMS_DATE_PUBLISHED', value: date(firm.date_published) },
                { label: 'LAWFIRMS_WRITE_DATE', value: date(firm.write_date) },
              ],
              specialities: recordsOf(firm.specialization_ids),
              networks: {
                facebook: firm.facebook,
                linkedin: firm.linked_in,
                twitter: firm.twitter,
                instagram: firm.instagram,
              },
            };
          },
        },
        { value: 'services', label: 'SERVICES_TITLE', of: firm.service_ids },
        { value: 'lawyers', label: 'LAWYERS_PROFESSIONALS', of: firm.child_ids },
        { value: 'offices', label: 'LAWFIRMS_VIEW_OFFICES', of: firm.office_ids },
      ],
    },
    this,
  );
}
