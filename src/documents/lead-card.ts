import type { Signal } from '@angular/core';
import { crmReading } from '../records/crm/crm';
import type { CrmRecord } from '../records/crm/crm.fields';
import { nameOf } from '../server/types';
import { storageKeyFlag_CRMDetailUpdate } from '../storage/local-config';
import { dateUtcToLocalMultiFormat } from '../ui/pipes/date-pipes';
import { money } from '../ui/pipes/value-pipes';
import { RecordView } from '../ui/record/record-view';
import { documentLinks } from './document-facts';

/** What the client has asked a firm for. Call it where `inject` may be called. */
export function leadCard(title: string, data: Signal<CrmRecord | undefined>): RecordView<CrmRecord> {
  const links = documentLinks();
  return new RecordView<CrmRecord>({
    title,
    data,
    reading: crmReading,
    reread: { flag: storageKeyFlag_CRMDetailUpdate },
    head: ({ name }) => ({ name }),
    rows: (lead, translate) => [
      {
        label: 'SALE_VIEW_LABEL_ORDENLINE_NAME',
        value: nameOf(lead.product_id),
        show: !!lead.product_id,
        tap: links.service(lead.product_id),
      },
      { label: 'SALE_VIEW_PRICELIST_ITEMLIST_LABEL_PRICE', value: money(lead.list_price) },
      { label: 'WALL_COMMENT', text: lead.description, show: !!lead.description },
      {
        label: 'INVOICES_SALEPERSON',
        value: [nameOf(lead.user_id), lead.user_email || []].flat().join('\n'),
        show: !!lead.user_id,
      },
      {
        label: 'COMUN_DATE',
        value: dateUtcToLocalMultiFormat(translate, lead.date_open, 'DD-MM-YYYY'),
        show: !!lead.date_open,
      },
    ],
  });
}
