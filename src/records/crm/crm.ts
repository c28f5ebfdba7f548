import type { Opening, RelatedReads } from '../../ui/record/record-opener';
import { after } from '../../ui/record/related-reads';
import { type CrmRecord, type CrmTag, crmModel, crmTagModel } from './crm.fields';
import { AS_ADMIN, byModel, relatedBy } from '../reads';

export const getCRMIds: RelatedReads = {
  tags: relatedBy('tag_ids', 'crm.lead.tag', crmTagModel),
  tagsIds: after<CrmTag[]>('tags', (_, tags) =>
    Promise.resolve(tags.map(({ id, display_name }) => [id, display_name])),
  ),
};

export const crmReading = { read: byModel<CrmRecord>('crm.lead', crmModel, AS_ADMIN), related: getCRMIds };

/** The client's own. */
export const onMyLeadSelected: Opening<CrmRecord> = {
  ...crmReading,
  open: (pages, data) => pages.push('MyLeadsViewPage', { data }),
};
export const onMyOpportunitySelected: Opening<CrmRecord> = {
  ...crmReading,
  open: (pages, data) => pages.push('MyOpportunitiesViewPage', { data }),
};
