import { controllerForm, LIST_KEYS, type ListReply, type ListRequest } from '../../server/controller-form';
import type { OdooProvider } from '../../server/odoo-provider';
import type { Answer, Values } from '../../server/types';
import type { Opening, RelatedReads } from '../../ui/record/record-opener';
import { AS_ADMIN, firstOf, relatedBy } from '../reads';
import { ALL_IDS, byId, getPartner, readPartner, thumbnail } from './directory';
import {
  lawyerViewModel,
  officeLawfirmsModel,
  serviceLawfirmsModel,
  specializationLawfirmsModel,
} from './directory.fields';

/** All of them when no type is given. */
function getLawyers<T = Values>(
  server: OdooProvider,
  request: ListRequest & { professional_type?: string },
): Promise<Answer<ListReply<T>>> {
  return server.readForm('/app/professionals', controllerForm([...LIST_KEYS, 'professional_type'], request));
}

/** Among those of the type where that is known; else, and when not found there, by the id alone. */
async function readLawyer(
  server: OdooProvider,
  id: number,
  professional_type?: string | false,
): Promise<Values | undefined> {
  const found = professional_type && (await getLawyers(server, { ...byId(id, lawyerViewModel), professional_type }));
  return (found && firstOf(found, found.items)) || readPartner(server, id, lawyerViewModel);
}

/** For a professional who was read by the model. */
const getLawyersIds: RelatedReads = {
  office_ids: relatedBy('lawyer_office_ids', 'res.partner.office', officeLawfirmsModel, AS_ADMIN),
  service_ids: relatedBy('lawyer_service_ids', 'product.product', serviceLawfirmsModel, AS_ADMIN),
  specialization_ids: relatedBy('lawyer_specialization_ids', 'kexa.specialization', specializationLawfirmsModel),
};

const onLawyersSelected: Opening = {
  viewed: 'res.partner',
  atOnce: true,
  read: (server, id) => readLawyer(server, id),
  neighbours: async (server, _, professional_type) =>
    (await getLawyers<{ id: number }>(server, { ...ALL_IDS, professional_type })).items,
  open: (pages, data, itemsPages, _, coming) => pages.push('LawyerViewPage', { data, itemsPages, coming }),
};

/** Lawyers, notaries and translators. */
export const GetDataLawyers = {
  getLawyers,
  getListFavLawyers: getLawyers,
  getLawyer: getPartner,
  readLawyer,
  getLawyersImg: thumbnail('res.partner'),
  getLawyersIds,
  onLawyersSelected,
};
