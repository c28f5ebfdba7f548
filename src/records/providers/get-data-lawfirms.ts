import { controllerForm, LIST_KEYS, type ListReply, type ListRequest } from '../../server/controller-form';
import type { OdooProvider } from '../../server/odoo-provider';
import type { Answer, Values } from '../../server/types';
import type { Opening, RelatedReads } from '../../ui/record/record-opener';
import { AS_ADMIN, firstOf, relatedBy } from '../reads';
import { ALL_IDS, byId, getPartner, readPartner, thumbnail, wholePicture } from './directory';
import {
  lawfirmViewModel,
  lawyersLawfirmsModel,
  officeLawfirmsModel,
  serviceLawfirmsModel,
  specializationLawfirmsModel,
} from './directory.fields';

function getLawfirms<T = Values>(
  server: OdooProvider,
  request: ListRequest & { business_type?: string },
): Promise<Answer<ListReply<T>>> {
  const values = { ...request, business_type: request.business_type || 'law_firm' };
  return server.readForm('/app/business', controllerForm([...LIST_KEYS, 'business_type'], values));
}

/** Among the firms of its kind where that is known; else, and when it is not there, by its id alone. */
async function readLawfirm(
  server: OdooProvider,
  id: number,
  business_type?: string | false,
): Promise<Values | undefined> {
  const found = business_type && (await getLawfirms(server, { ...byId(id, lawfirmViewModel), business_type }));
  return (found && firstOf(found, found.items)) || readPartner(server, id, lawfirmViewModel);
}

/** For a firm that was read by its model; the directory's routes bring all this with it. */
const getLawfirmsIds: RelatedReads = {
  lawyers_ids: relatedBy('child_ids', 'res.partner', lawyersLawfirmsModel, AS_ADMIN),
  office_ids: relatedBy('office_ids', 'res.partner.office', officeLawfirmsModel, AS_ADMIN),
  service_ids: relatedBy('service_ids', 'product.product', serviceLawfirmsModel, AS_ADMIN),
  specialization_ids: relatedBy('specialization_ids', 'kexa.specialization', specializationLawfirmsModel),
};

const onLawfirmsSelected: Opening<Values & { law_firm_type?: string | false }> = {
  viewed: 'res.partner',
  atOnce: true,
  read: (server, id) => readLawfirm(server, id),
  neighbours: async (server, firm, kind) => {
    // whoever comes by a link does not know of which kind the firm is
    const business_type = kind || firm.law_firm_type || undefined;
    return (await getLawfirms<{ id: number }>(server, { ...ALL_IDS, step: 100000, business_type })).items;
  },
  open: (pages, data, itemsPages, _, coming) => pages.push('LawfirmViewPage', { data, itemsPages, coming }),
};

/** Law firms, notary offices and translation companies. */
export const GetDataLawfirms = {
  getLawfirms,
  getListFavLawfirms: getLawfirms,
  getLawfirm: getPartner,
  readLawfirm,
  getLawfirmsImg: thumbnail('res.partner'),
  getLawfirmsImgTop: thumbnail('res.partner', 80),
  getOfficesImg: wholePicture('res.partner.office'),
  getLawfirmsIds,
  onLawfirmsSelected,
};
