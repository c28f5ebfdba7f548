import type { FieldList } from '../../server/controller-form';

export const VOTES = ['likes', 'iam_like', 'dislikes', 'iam_dislike', 'views'];
const VISIBLE = ['visible_website', 'visible_phone', 'visible_email', 'visible_address'];

export const officeLawyerModel = ['name', 'city', 'country_id', 'state_id', 'zip', 'street'];
export const officeLawfirmsModel = [...officeLawyerModel, 'point', 'principal'];
export const specializationLawfirmsModel = ['name', 'display_name'];
export const specializationLawyerModel = ['name', 'display_name'];

// prettier-ignore
export const servicesListModel: FieldList = [
  'name', 'display_name', ...VOTES, 'country_id', 'lst_price', 'website_price', 'currency_id',
  { law_firm_id: ['display_name', 'id', { office_ids: ['id'] }] },
  'related_services_ids', 'lawyer_service_ids',
];

// prettier-ignore
export const servicesViewModel: FieldList = [
  'name', 'display_name', ...VOTES, 'website_url', 'country_id', 'lst_price', 'website_price', 'currency_id', 'qr_code',
  { law_firm_id: ['display_name', 'id', { office_ids: officeLawyerModel }] },
  { related_services_ids: servicesListModel },
  { lawyer_service_ids: ['id'] },
];

// prettier-ignore
export const lawyerListModel: FieldList = [
  'name', 'display_name', 'parent_id', 'website_short_description', ...VOTES, 'follow_me_count', 'follow_me',
  'lawyer_category_id', 'lawyer_office_ids', 'lawyer_service_ids', 'lawyer_specialization_ids',
];

// prettier-ignore
export const lawyerViewModel: FieldList = [
  'name', 'display_name', 'parent_id', 'website_short_description', ...VOTES, 'website_url', 'follow_me_count',
  'follow_me', 'lawyer_category_id', 'sex', 'birth_date', 'website', 'street', 'street2', 'zip', 'city', 'state_id',
  'country_id', 'phone', 'email', 'facebook', 'linkedin', 'instagram', 'twitter', 'experience', 'cover_properties',
  'professional_type',
  { lawyer_office_ids: officeLawyerModel },
  { lawyer_service_ids: servicesListModel },
  { lawyer_specialization_ids: specializationLawyerModel },
  ...VISIBLE,
];

// prettier-ignore
export const lawfirmListModel: FieldList = [
  'name', 'display_name', 'law_firm_admin_partner', ...VOTES, 'follow_me_count', 'country_id', 'lawyer_category_id',
  'office_ids', 'child_ids', 'service_ids', 'specialization_ids',
];

// prettier-ignore
export const lawfirmViewModel: FieldList = [
  'name', 'display_name', 'law_firm_admin_partner', ...VOTES, 'website_url', 'follow_me_count', 'country_id',
  'state_id', 'city', 'street', 'street2', 'website', 'phone', 'email', 'lawyer_category_id',
  'website_short_description', 'website_description', 'qr_code', 'cover_properties', 'law_firm_foundation_date',
  'facebook', 'linked_in', 'twitter', 'instagram', 'write_date', 'date_published', 'law_firm_type',
  { office_ids: officeLawfirmsModel },
  { child_ids: lawyerListModel },
  { service_ids: servicesListModel },
  { specialization_ids: specializationLawfirmsModel },
  ...VISIBLE,
];

export const lawyersLawfirmsModel = ['display_name', 'phone', 'email'];
export const serviceLawfirmsModel = ['name', 'categ_id', 'lst_price'];
