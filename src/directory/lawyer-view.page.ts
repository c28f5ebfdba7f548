import { Component, input } from '@angular/core';
import type { Coming } from '../ui/record/record-opener';
import { GetDataLawfirms } from '../records/providers/get-data-lawfirms';
import { GetDataLawyers } from '../records/providers/get-data-lawyers';
import { nameOf } from '../server/types';
import { contactRows } from '../records/partners/contact-rows';
import { LAWYER } from '../records/providers/provider-kinds';
import { DirectoryRecord } from './directory-record';
import { DirectoryRecordScreen } from './directory-record-screen';
import { type Lawyer, recordsOf } from './provider-records';

/** A lawyer, a notary or a translator. */
@Component({
  selector: 'app-lawyer-view',
  imports: [DirectoryRecordScreen],
  template: '<app-directory-record [record]="record" />',
})
export class LawyerViewPage {
  readonly data = input<object>();
  readonly itemsPages = input<readonly number[]>([]);
  readonly coming = input<Coming>();

  protected readonly record = new DirectoryRecord<Lawyer>(
    {
      kind: LAWYER,
      picture: GetDataLawfirms.getLawfirmsImgTop,
      read: (server, id, shown) => GetDataLawyers.readLawyer(server, id, shown?.professional_type),
      whole: 'professional_type',
      contact: 'ContactInformationLawyerPage',
      head: (person) => ({
        name: person.display_name || person.name,
        line: nameOf(person.parent_id),
        tag: nameOf(person.lawyer_category_id),
        cover: person.cover_properties,
        follow: 'follow_me' in person ? person : undefined,
        partner: person.id,
      }),
      segments: (person) => [
        {
          value: 'info',
          label: 'PROFILE_INFO',
          info: (translate) => ({
            about: { label: 'LAWYERS_ABOUT_ME', text: person.website_short_description },
            rows: [
              {
                label: 'LAWYERS_EXPERIENCE_YEARS',
                value: person.experience
                  ? `${person.experience} ${translate.instant(person.experience === 1 ? 'PROFILE_YEAR' : 'PROFILE_YEARS')}`
                  : (translate.instant('LAWYERS_EXPERIENCE_NO') as string),
              },
              ...contactRows(person, translate),
            ],
            specialities: recordsOf(person.lawyer_specialization_ids),
            networks: {
              facebook: person.facebook,
              linkedin: person.linkedin,
              twitter: person.twitter,
              instagram: person.instagram,
            },
          }),
        },
        { value: 'services', label: 'SERVICES_TITLE', of: person.lawyer_service_ids },
        { value: 'offices', label: 'LAWFIRMS_VIEW_OFFICES', of: person.lawyer_office_ids },
      ],
    },
    this,
  );
}
