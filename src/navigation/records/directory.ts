/*
 * Reads firms, professionals and services from the server, and describes how a record of each kind
 * is opened. The field lists say what to ask for: a plain string names a field, an object names a
 * relation together with the fields wanted of its records. Short lists serve where many records
 * come at once or hang on another record, longer ones where a single record is viewed. Each
 * opening reads its record with the long list, takes the ids of the neighbours from the same calls
 * that fill lists, and hands both to the page that it pushes.
 */
import { controllerForm, type FieldList, LIST_KEYS, type ListReply, type ListRequest } from '../../server/controller-form';
import type { OdooProvider } from '../../server/odoo-provider';
import type { Answer, Values } from '../../server/types';
import type { Opening } from '../record-opener';
import { firstOf } from './reads';

/**
 * Spread into the list and view fields of services, lawyers and firms alike, so a change here
 * alters six requests.
 */
const VOTES = ['likes', 'iam_like', 'dislikes', 'iam_dislike', 'views'];
/**
 * Asked for only when a single lawyer or firm is viewed; the list models leave these out.
 */
const VISIBLE = ['visible_website', 'visible_phone', 'visible_email', 'visible_address'];

export const officeLawfirmsModel: FieldList = ['name', 'city', 'country_id', 'state_id', 'zip', 'street', 'point', 'principal'];
/**
 * Serves the offices of a service's firm in `servicesViewModel` as well as those of a lawyer. It
 * lacks the `point` and `principal` that a firm's own offices are read with.
 */
export const officeLawyerModel: FieldList = ['name', 'city', 'country_id', 'state_id', 'zip', 'street'];
export const specializationLawfirmsModel = ['name', 'display_name'];
export const specializationLawyerModel = ['name', 'display_name'];

/**
 * Stands above the models that nest it: a `const` that is read before its declaration has run
 * throws while the module loads.
 */
export const servicesListModel: FieldList = [
  ...['name', 'display_name', ...VOTES, 'country_id', 'lst_price', 'website_price', 'currency_id'],
  { law_firm_id: ['display_name', 'id', { office_ids: ['id'] }] },
  ...['related_services_ids', 'lawyer_service_ids'],
];

/**
 * Related services are nested one level deep. They come with the fields of `servicesListModel`,
 * which names its own `related_services_ids` without fields, so the request does not go round in
 * circles.
 */
export const servicesViewModel: FieldList = [
  ...['name', 'display_name', ...VOTES, 'website_url', 'country_id', 'lst_price', 'website_price', 'currency_id', 'qr_code'],
  { law_firm_id: ['display_name', 'id', { office_ids: officeLawyerModel }] },
  { related_services_ids: servicesListModel },
  { lawyer_service_ids: ['id'] },
];

/**
 * Also describes the `child_ids` of a firm in `lawfirmViewModel`, so a field added for the list
 * makes that reading larger too.
 */
export const lawyerListModel: FieldList = [
  ...['name', 'display_name', 'parent_id', 'website_short_description', ...VOTES, 'follow_me_count', 'follow_me'],
  ...['lawyer_category_id', 'lawyer_office_ids', 'lawyer_service_ids', 'lawyer_specialization_ids'],
];

export const lawyerViewModel: FieldList = [
  ...['name', 'display_name', 'parent_id', 'website_short_description', ...VOTES, 'website_url', 'follow_me_count', 'follow_me'],
  ...['lawyer_category_id', 'sex', 'birth_date', 'website', 'street', 'street2', 'zip', 'city', 'state_id', 'country_id'],
  ...['phone', 'email', 'facebook', 'linkedin', 'instagram', 'twitter', 'experience', 'cover_properties', 'professional_type'],
  { lawyer_office_ids: officeLawyerModel },
  { lawyer_service_ids: servicesListModel },
  { lawyer_specialization_ids: specializationLawyerModel },
  ...VISIBLE,
];

export const lawfirmListModel: FieldList = [
  ...['name', 'display_name', 'law_firm_admin_partner', ...VOTES, 'follow_me_count', 'country_id', 'lawyer_category_id'],
  ...['office_ids', 'child_ids', 'service_ids', 'specialization_ids'],
];

export const lawfirmViewModel: FieldList = [
  ...['name', 'display_name', 'law_firm_admin_partner', ...VOTES, 'website_url', 'follow_me_count', 'country_id', 'state_id'],
  ...['city', 'street', 'street2', 'website', 'phone', 'email', 'lawyer_category_id', 'website_short_description'],
  ...['website_description', 'qr_code', 'cover_properties', 'law_firm_foundation_date', 'facebook', 'linked_in', 'twitter'],
  ...['instagram', 'write_date', 'date_published', 'law_firm_type'],
  { office_ids: officeLawfirmsModel },
  { child_ids: lawyerListModel },
  { service_ids: servicesListModel },
  { specialization_ids: specializationLawfirmsModel },
  ...VISIBLE,
];

/** Law firms, notary offices or translation companies. */
export function getLawfirms<T = Values>(server: OdooProvider, request: ListRequest & { business_type?: string }): Promise<Answer<ListReply<T>>> {
  // The default stands after the spread, or an undefined `business_type` in the request would
  // overwrite it. With `||` an empty string becomes "law_firm" as well.
  const values = { ...request, business_type: request.business_type || 'law_firm' };
  return server.readForm('/app/business', controllerForm([...LIST_KEYS, 'business_type'], values));
}

/** Lawyers, notaries or translators; all of them when no type is given. */
export function getLawyers<T = Values>(server: OdooProvider, request: ListRequest & { professional_type?: string }): Promise<Answer<ListReply<T>>> {
  // Takes the request as it is, without a default: here a missing type is a valid question, unlike
  // in `getLawfirms`.
  return server.readForm('/app/professionals', controllerForm([...LIST_KEYS, 'professional_type'], request));
}

export function getServices<T = Values>(server: OdooProvider, request: ListRequest): Promise<Answer<ListReply<T>>> {
  return server.readForm('/app/services', controllerForm(LIST_KEYS, request));
}

/** A firm of any kind, or a professional. */
async function getPartner(server: OdooProvider, business_id: number, item: FieldList): Promise<Values | undefined> {
  // The key `item` links the two ends: the fields are asked for under it, and the records are
  // taken from `answer.item` below.
  const form = controllerForm(['business_id', 'fields'], { business_id, fields: { item } });
  const answer = await server.readForm<{ item: Values[] }>('/app/partner/view', form);
  return firstOf(answer, answer.item);
}

/**
 * One page with nothing but ids, large enough to stand for a whole list. A list longer than `step`
 * would be asked for only in part, which is why the firms raise it.
 */
const ALL_IDS = { page: 1, step: 10000, fields: { items: ['id'] } };

/**
 * The neighbours are firms of one kind: the kind handed over comes first, then the record's own. A
 * `law_firm_type` of false turns into undefined, which `getLawfirms` reads as "law_firm". The
 * `step` of 100000 counts because it stands after the spread of `ALL_IDS`.
 */
export const onLawfirmsSelected: Opening<Values & { law_firm_type?: string | false }> = {
  viewed: 'res.partner',
  read: (server, id) => getPartner(server, id, lawfirmViewModel),
  // whoever comes by a link does not know of which kind the firm is
  neighbours: async (server, firm, kind) =>
    (await getLawfirms<{ id: number }>(server, { ...ALL_IDS, step: 100000, business_type: kind || firm.law_firm_type || undefined })).items,
  open: (pages, data, itemsPages) => pages.push('LawfirmViewPage', { data, itemsPages }),
};

export const onLawyersSelected: Opening = {
  viewed: 'res.partner',
  read: (server, id) => getPartner(server, id, lawyerViewModel),
  // The record itself plays no part. Without a type the neighbours are professionals of all types,
  // not those of the type of the one that is open.
  neighbours: async (server, _, professional_type) => (await getLawyers<{ id: number }>(server, { ...ALL_IDS, professional_type })).items,
  open: (pages, data, itemsPages) => pages.push('LawyerViewPage', { data, itemsPages }),
};

export const onServicesSelected: Opening = {
  viewed: 'product.product',
  // Goes through the list call with a search for the one id, so the answer is a list here too and
  // its first item is the record.
  read: async (server, id) => {
    const answer = await getServices(server, { search: [['id', '=', id]], fields: { items: servicesViewModel } });
    return firstOf(answer, answer.items);
  },
  // Neither the record nor a kind narrows these.
  neighbours: async (server) => (await getServices<{ id: number }>(server, ALL_IDS)).items,
  open: (pages, data, itemsPages) => pages.push('ServiceViewPage', { data, itemsPages }),
};
