import {
  controllerForm,
  type FieldList,
  LIST_KEYS,
  type ListReply,
  type ListRequest,
} from '../../server/controller-form';
import type { OdooProvider } from '../../server/odoo-provider';
import type { Answer, Values } from '../../server/types';
import type { Opening } from '../../ui/record/record-opener';
import { firstOf } from '../reads';

const VOTES = ['likes', 'iam_like', 'dislikes', 'iam_dislike', 'views'];
const VISIBLE = ['visible_website', 'visible_phone', 'visible_email', 'visible_address'];

export const officeLawfirmsModel: FieldList = [
  'name',
  'city',
  'country_id',
  'state_id',
  'zip',
  'street',
  'point',
  'principal',
];
export const officeLawyerModel: FieldList = ['name', 'city', 'country_id', 'state_id', 'zip', 'street'];
export const specializationLawfirmsModel = ['name', 'display_name'];
export const specializationLawyerModel = ['name', 'display_name'];

export const servicesListModel: FieldList = [
  ...['name', 'display_name', ...VOTES, 'country_id', 'lst_price', 'website_price', 'currency_id'],
  { law_firm_id: ['display_name', 'id', { office_ids: ['id'] }] },
  ...['related_services_ids', 'lawyer_service_ids'],
];

export const servicesViewModel: FieldList = [
  ...[
    'name',
    'display_name',
    ...VOTES,
    'website_url',
    'country_id',
    'lst_price',
    'website_price',
    'currency_id',
    'qr_code',
  ],
  { law_firm_id: ['display_name', 'id', { office_ids: officeLawyerModel }] },
  { related_services_ids: servicesListModel },
  { lawyer_service_ids: ['id'] },
];

export const lawyerListModel: FieldList = [
  ...['name', 'display_name', 'parent_id', 'website_short_description', ...VOTES, 'follow_me_count', 'follow_me'],
  ...['lawyer_category_id', 'lawyer_office_ids', 'lawyer_service_ids', 'lawyer_specialization_ids'],
];

export const lawyerViewModel: FieldList = [
  ...[
    'name',
    'display_name',
    'parent_id',
    'website_short_description',
    ...VOTES,
    'website_url',
    'follow_me_count',
    'follow_me',
  ],
  ...[
    'lawyer_category_id',
    'sex',
    'birth_date',
    'website',
    'street',
    'street2',
    'zip',
    'city',
    'state_id',
    'country_id',
  ],
  ...[
    'phone',
    'email',
    'facebook',
    'linkedin',
    'instagram',
    'twitter',
    'experience',
    'cover_properties',
    'professional_type',
  ],
  { lawyer_office_ids: officeLawyerModel },
  { lawyer_service_ids: servicesListModel },
  { lawyer_specialization_ids: specializationLawyerModel },
  ...VISIBLE,
];

export const lawfirmListModel: FieldList = [
  ...[
    'name',
    'display_name',
    'law_firm_admin_partner',
    ...VOTES,
    'follow_me_count',
    'country_id',
    'lawyer_category_id',
  ],
  ...['office_ids', 'child_ids', 'service_ids', 'specialization_ids'],
];

export const lawfirmViewModel: FieldList = [
  ...[
    'name',
    'display_name',
    'law_firm_admin_partner',
    ...VOTES,
    'website_url',
    'follow_me_count',
    'country_id',
    'state_id',
  ],
  ...['city', 'street', 'street2', 'website', 'phone', 'email', 'lawyer_category_id', 'website_short_description'],
  ...[
    'website_description',
    'qr_code',
    'cover_properties',
    'law_firm_foundation_date',
    'facebook',
    'linked_in',
    'twitter',
  ],
  ...['instagram', 'write_date', 'date_published', 'law_firm_type'],
  { office_ids: officeLawfirmsModel },
  { child_ids: lawyerListModel },
  { service_ids: servicesListModel },
  { specialization_ids: specializationLawfirmsModel },
  ...VISIBLE,
];

/** Law firms, notary offices or translation companies. */
export function getLawfirms<T = Values>(
  server: OdooProvider,
  request: ListRequest & { business_type?: string },
): Promise<Answer<ListReply<T>>> {
  const values = { ...request, business_type: request.business_type || 'law_firm' };
  return server.readForm('/app/business', controllerForm([...LIST_KEYS, 'business_type'], values));
}

/** Lawyers, notaries or translators; all of them when no type is given. */
export function getLawyers<T = Values>(
  server: OdooProvider,
  request: ListRequest & { professional_type?: string },
): Promise<Answer<ListReply<T>>> {
  return server.readForm('/app/professionals', controllerForm([...LIST_KEYS, 'professional_type'], request));
}

export function getServices<T = Values>(server: OdooProvider, request: ListRequest): Promise<Answer<ListReply<T>>> {
  return server.readForm('/app/services', controllerForm(LIST_KEYS, request));
}

/** A firm of any kind, or a professional. */
async function getPartner(server: OdooProvider, business_id: number, item: FieldList): Promise<Values | undefined> {
  const form = controllerForm(['business_id', 'fields'], { business_id, fields: { item } });
  const answer = await server.readForm<{ item: Values[] }>('/app/partner/view', form);
  return firstOf(answer, answer.item);
}

const byId = (id: number, items: FieldList): ListRequest => ({ search: [['id', '=', id]], fields: { items } });

/** Among the firms of its kind where that is known; else, and when it is not there, by its id alone. */
export async function readLawfirm(
  server: OdooProvider,
  id: number,
  business_type?: string | false,
): Promise<Values | undefined> {
  const found = business_type && (await getLawfirms(server, { ...byId(id, lawfirmViewModel), business_type }));
  return (found && firstOf(found, found.items)) || getPartner(server, id, lawfirmViewModel);
}

/** As for a firm. */
export async function readLawyer(
  server: OdooProvider,
  id: number,
  professional_type?: string | false,
): Promise<Values | undefined> {
  const found = professional_type && (await getLawyers(server, { ...byId(id, lawyerViewModel), professional_type }));
  return (found && firstOf(found, found.items)) || getPartner(server, id, lawyerViewModel);
}

export async function readService(server: OdooProvider, id: number): Promise<Values | undefined> {
  const found = await getServices(server, byId(id, servicesViewModel));
  return firstOf(found, found.items);
}

const ALL_IDS = { page: 1, step: 10000, fields: { items: ['id'] } };

export const onLawfirmsSelected: Opening<Values & { law_firm_type?: string | false }> = {
  viewed: 'res.partner',
  atOnce: true,
  read: (server, id) => readLawfirm(server, id),
  // whoever comes by a link does not know of which kind the firm is
  neighbours: async (server, firm, kind) =>
    (
      await getLawfirms<{ id: number }>(server, {
        ...ALL_IDS,
        step: 100000,
        business_type: kind || firm.law_firm_type || undefined,
      })
    ).items,
  open: (pages, data, itemsPages, _, coming) => pages.push('LawfirmViewPage', { data, itemsPages, coming }),
};

export const onLawyersSelected: Opening = {
  viewed: 'res.partner',
  atOnce: true,
  read: (server, id) => readLawyer(server, id),
  neighbours: async (server, _, professional_type) =>
    (await getLawyers<{ id: number }>(server, { ...ALL_IDS, professional_type })).items,
  open: (pages, data, itemsPages, _, coming) => pages.push('LawyerViewPage', { data, itemsPages, coming }),
};

export const onServicesSelected: Opening = {
  viewed: 'product.product',
  atOnce: true,
  read: readService,
  neighbours: async (server) => (await getServices<{ id: number }>(server, ALL_IDS)).items,
  open: (pages, data, itemsPages, _, coming) => pages.push('ServiceViewPage', { data, itemsPages, coming }),
};
