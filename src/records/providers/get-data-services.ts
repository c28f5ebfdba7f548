import {
  controllerForm,
  type FieldList,
  LIST_KEYS,
  type ListReply,
  type ListRequest,
} from '../../server/controller-form';
import type { OdooProvider } from '../../server/odoo-provider';
import type { Answer, Values } from '../../server/types';
import type { Opening, RelatedReads } from '../../ui/record/record-opener';
import { AS_ADMIN, firstOf, relatedBy } from '../reads';
import { ALL_IDS, byId, thumbnail, wholePicture } from './directory';
import { officeLawfirmsModel, servicesViewModel } from './directory.fields';

function getServices<T = Values>(server: OdooProvider, request: ListRequest): Promise<Answer<ListReply<T>>> {
  return server.readForm('/app/services', controllerForm(LIST_KEYS, request));
}

/** With whoever runs its firm: a chat about the service is held with them. */
const withAdmin: FieldList = servicesViewModel.map((field) =>
  typeof field === 'object' && field.law_firm_id
    ? { law_firm_id: [...field.law_firm_id, 'law_firm_admin_partner'] }
    : field,
);

async function readService(server: OdooProvider, id: number): Promise<Values | undefined> {
  const found = await getServices(server, byId(id, withAdmin));
  return firstOf(found, found.items);
}

/** For a service that was read by its model. */
const getServicesIds: RelatedReads = {
  office_ids: relatedBy('office_ids', 'res.partner.office', officeLawfirmsModel, AS_ADMIN),
};

const onServicesSelected: Opening = {
  viewed: 'product.product',
  atOnce: true,
  read: readService,
  neighbours: async (server) => (await getServices<{ id: number }>(server, ALL_IDS)).items,
  open: (pages, data, itemsPages, _, coming) => pages.push('ServiceViewPage', { data, itemsPages, coming }),
};

/** The services that firms offer. */
export const GetDataServices = {
  getServices,
  getListFavServices: getServices,
  readService,
  getServicesImg: thumbnail('product.product'),
  getServicesImgTop: thumbnail('product.product', 80),
  getServicesImgBig: wholePicture('product.product'),
  getServicesIds,
  onServicesSelected,
};
