import { lawfirmListModel, lawyerListModel, servicesListModel } from '../records/providers/directory.fields';
import { GetDataLawfirms } from '../records/providers/get-data-lawfirms';
import { GetDataLawyers } from '../records/providers/get-data-lawyers';
import { GetDataServices } from '../records/providers/get-data-services';
import type { ListReply, ListRequest } from '../server/controller-form';
import type { OdooProvider } from '../server/odoo-provider';
import type { Answer } from '../server/types';
import {
  LAWFIRM,
  LAWYER,
  type LawfirmRow,
  type LawyerRow,
  type Provider,
  type ProviderKind,
  SERVICE,
  type ServiceRow,
} from '../records/providers/provider-kinds';
import type { FilterKind } from './filter-kinds';

export interface Order {
  /** A text key, as with groupings. */
  readonly name: string;
  readonly orderby: string;
}

export interface Grouping {
  readonly name: string;
  /** A relation to one record. */
  readonly parameter: string;
}

/** All that makes one list of the directory different from the others. */
export interface DirectoryOptions<T extends Provider> {
  readonly title: string;
  readonly kind: ProviderKind<T>;
  /** Which kind of firm is listed. */
  readonly config?: string;
  readonly read: (server: OdooProvider, request: ListRequest) => Promise<Answer<ListReply<T>>>;
  readonly fields: NonNullable<ListRequest['fields']>;
  readonly orders: readonly Order[];
  readonly groups: readonly Grouping[];
  readonly filters: readonly FilterKind[];
  /** The services of one kind of firm at a time. */
  readonly segments?: readonly { readonly label: string; readonly type: string }[];
  /** When the number of matches is shown, and not the pager's total. */
  readonly countsMatches: (searched: boolean, found: boolean) => boolean;
}

const ORDERS: readonly Order[] = [
  { name: 'LAWFIRMS_ORDERBY_LABEL_MORERECENT', orderby: 'date_published_desc' },
  { name: 'LAWFIRMS_ORDERBY_LABEL_LESSRECENT', orderby: 'date_published' },
  { name: 'LAWFIRMS_ORDERBY_LABEL_MORELIKED', orderby: 'likes_desc,dislikes' },
  { name: 'LAWFIRMS_ORDERBY_LABEL_LESSLIKED', orderby: 'likes,dislikes_desc' },
  { name: 'LAWFIRMS_ORDERBY_LABEL_MORESEEN', orderby: 'views_desc' },
  { name: 'LAWFIRMS_ORDERBY_LABEL_LESSSEEN', orderby: 'views' },
  { name: 'LAWFIRMS_ORDERBY_LABEL_NAMEAZ', orderby: 'name' },
  { name: 'LAWFIRMS_ORDERBY_LABEL_NAMEZA', orderby: 'name_desc' },
];

export const lawfirmList = (business_type: string, title: string): DirectoryOptions<LawfirmRow> => ({
  title,
  kind: LAWFIRM,
  config: business_type,
  read: (server, request) => GetDataLawfirms.getLawfirms(server, { ...request, business_type }),
  fields: { items: lawfirmListModel, pager: [], search_count: [] },
  orders: ORDERS,
  groups: [{ name: 'PROFILE_VIEW_LABEL_ADDRESS_PH5', parameter: 'country_id' }],
  filters: ['country_Lawyers', 'specialization_Lawfirm', 'service_Lawfirm', 'lang_Lawyers'],
  countsMatches: (searched, found) => searched && found,
});

export const lawyerList = (professional_type: string, title: string): DirectoryOptions<LawyerRow> => ({
  title,
  kind: LAWYER,
  read: (server, request) => GetDataLawyers.getLawyers(server, { ...request, professional_type }),
  fields: { items: lawyerListModel, pager: [] },
  orders: ORDERS,
  groups: [
    { name: 'LAWFIRMS_VIEW_TITLE', parameter: 'parent_id' },
    { name: 'PRODUCT_VIEW_LABEL_CATEGORY', parameter: 'lawyer_category_id' },
  ],
  filters: ['country_Lawyers', 'lawfirm_Lawyers', 'specialization_Lawyers', 'service_Lawyers', 'lang_Lawyers'],
  countsMatches: (searched, found) => searched || found,
});

export const serviceList = (): DirectoryOptions<ServiceRow> => ({
  title: 'SERVICES_TITLE',
  kind: SERVICE,
  read: GetDataServices.getServices,
  fields: { items: servicesListModel, pager: [] },
  orders: [
    { name: 'SERVICES_ORDERBY_LABEL_HIGHERPRICE', orderby: 'list_price_desc' },
    { name: 'SERVICES_ORDERBY_LABEL_LOWERPRICE', orderby: 'list_price' },
    ...ORDERS,
  ],
  groups: [],
  filters: ['country_Service', 'lawfirm_Service', 'lawyer_Service', 'service_Service'],
  segments: [
    { label: 'SERVICES_LEGALS', type: 'law_firm' },
    { label: 'SERVICES_NOTARY', type: 'notary_office' },
    { label: 'SERVICES_TRANSLATOR', type: 'translation_company' },
  ],
  countsMatches: (searched, found) => searched || found,
});
