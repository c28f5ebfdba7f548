import type { OdooProvider } from '../server/odoo-provider';
import type { Domain } from '../server/types';

type Id = number | string;
/** What can be chosen, with all ids where it stands for several records. */
export type Option = readonly [value: Id, text: string, all?: readonly Id[]];
export type Condition = readonly [field: string, operator: 'in', values: readonly Id[]];

/** What a list can be narrowed by. A country brings its states and cities along. */
export type FilterKind =
  | `${'lawfirm' | 'specialization' | 'service' | 'lang'}_Lawyers`
  | `${'specialization' | 'service'}_Lawfirm`
  | `${'lawfirm' | 'lawfirmtype' | 'lawyer' | 'service'}_Service`
  | `country_${Area}`;
type Area = 'Lawyers' | 'Community' | 'Service';
export type FilterKey = FilterKind | `${'state' | 'city'}_${Area}`;

/** The chosen values by key, to be restored when the window opens again. */
export type FilterConfig = Partial<Record<FilterKey, readonly Id[]>>;

/** What the window gives back; null stands for no filter at all. */
export interface FilterResult {
  readonly current: readonly Condition[] | null;
  readonly currentConfig: FilterConfig | null;
}

/** Reads the choices; `around` holds what is chosen in the place around them. */
type Read = (odoo: OdooProvider, around: readonly Id[]) => Promise<readonly Option[]>;

export type Filter = {
  readonly key: FilterKey;
  readonly label: string;
  /** The field that a condition compares. */
  readonly field: string;
  /** The place around this one. */
  readonly within?: FilterKey;
} & ({ readonly read: Read } | { /** With text keys, or texts as they stand. */ readonly fixed: readonly Option[] });

const all =
  (model: string, domain: Domain = []): Read =>
  async (odoo) => {
    const { records } = await odoo.searchRead4List<{ id: number; name: string }>(
      model,
      domain,
      ['name'],
      {},
      'name ASC',
      0,
      0,
    );
    return records.map(({ id, name }) => [id, name]);
  };

const search = (odoo: OdooProvider, model: string, args: readonly unknown[] = []) =>
  odoo.callPublic<readonly (readonly [id: number, name: string])[]>(model, 'name_search', args, { limit: 0 });

/** Whether any of the places is divided further. Without an answer it may be: the phone may remember into what. */
async function divided(odoo: OdooProvider, route: string, key: string, ids: readonly Id[]): Promise<boolean> {
  const ask = (id: Id) => odoo.sendRequest<{ state?: boolean }>(route, { [key]: id }).catch(() => ({ state: true }));
  return (await Promise.all(ids.map(ask))).some(({ state }) => state);
}

const firms = all('res.partner', [['law_firm', '=', true]]);
const professionals = all('res.partner', [['lawyer', '=', true]]);
const specializations = all('kexa.specialization');

/** Every firm has a service of its own with a common name, such as a divorce: they are one choice, known by the oldest. */
const services: Read = async (odoo, around) => {
  const ids = new Map<string, number[]>();
  for (const [id, name] of await all('product.product')(odoo, around))
    ids.set(name, [...(ids.get(name) ?? []), Number(id)]);
  return [...ids].map(([name, same]) => [Math.min(...same), name, same]);
};

const places = (area: Area, country: string, state: string, city: string): readonly Filter[] => [
  {
    key: `country_${area}`,
    label: 'PROFILE_VIEW_LABEL_ADDRESS_PH5',
    field: country,
    read: (odoo) => search(odoo, 'res.country'),
  },
  {
    key: `state_${area}`,
    label: 'MYPLANS_SUBSCRIPTION_LAWFIRM_STATE',
    field: state,
    within: `country_${area}`,
    read: async (odoo, countries) => {
      if (!(await divided(odoo, '/profile/country/states', 'country_id', countries))) return [];
      return search(odoo, 'res.country.state', ['', [['country_id', 'in', countries]]]);
    },
  },
  {
    key: `city_${area}`,
    label: 'MYPLANS_SUBSCRIPTION_LAWFIRM_CITY',
    field: city,
    within: `state_${area}`,
    // an address holds its city as text, so that two cities of one name are one choice
    read: async (odoo, states) => {
      if (!(await divided(odoo, '/profile/state/cities', 'state_id', states))) return [];
      const cities = await search(odoo, 'res.city', ['', [['state_id', 'in', states]]]);
      return [...new Set(cities.map(([, name]) => name))].map((name) => [name, name]);
    },
  },
];

/** In the order of the screen. */
export const FILTERS: readonly Filter[] = [
  ...places('Community', 'country_id.id', 'state_id.id', 'city'),
  ...places('Service', 'law_firm_id.country_id', 'law_firm_id.state_id', 'law_firm_id.city'),
  { key: 'lawfirm_Service', label: 'LAWFIRM_TITLE', field: 'law_firm_id', read: firms },
  { key: 'lawyer_Service', label: 'LAWYERS_VIEW_TITLE', field: 'lawyer_service_ids', read: professionals },
  { key: 'service_Service', label: 'ORDERSNETWORK_SERVICE', field: 'related_services_ids', read: services },
  {
    key: 'lawfirmtype_Service',
    label: 'LAWFIRMS_BUSINESS',
    field: 'law_firm_id.law_firm_type',
    fixed: [
      ['law_firm', 'LAWFIRMS_VIEW_TITLE'],
      ['notary_office', 'LAWFIRMS_NOTARY_TITLE'],
      ['translation_company', 'LAWFIRMS_TRANSLATE_TITLE'],
    ],
  },
  ...places('Lawyers', 'country_id', 'state_id', 'city'),
  { key: 'lawfirm_Lawyers', label: 'LAWFIRM_TITLE', field: 'parent_id', read: firms },
  {
    key: 'specialization_Lawyers',
    label: 'LAWFIRMS_VIEW_SPECIALIZATIONS',
    field: 'lawyer_specialization_ids',
    read: specializations,
  },
  { key: 'service_Lawyers', label: 'ORDERSNETWORK_SERVICE', field: 'lawyer_service_ids', read: services },
  {
    key: 'specialization_Lawfirm',
    label: 'LAWFIRMS_VIEW_SPECIALIZATIONS',
    field: 'specialization_ids',
    read: specializations,
  },
  { key: 'service_Lawfirm', label: 'ORDERSNETWORK_SERVICE', field: 'service_ids', read: services },
  {
    key: 'lang_Lawyers',
    label: 'CONFIG_LABEL_LANGUAGE',
    field: 'lang',
    fixed: [
      ['es_ES', 'Spanish / Español'],
      ['en_US', 'English'],
    ],
  },
];

/** The order in which the server gets the conditions. */
export const CONDITION_ORDER: readonly FilterKey[] = [
  'lawfirm_Lawyers',
  'specialization_Lawyers',
  'service_Lawyers',
  'lang_Lawyers',
  'country_Lawyers',
  'state_Lawyers',
  'city_Lawyers',
  'specialization_Lawfirm',
  'service_Lawfirm',
  'country_Community',
  'state_Community',
  'city_Community',
  'country_Service',
  'state_Service',
  'city_Service',
  'lawfirm_Service',
  'lawfirmtype_Service',
  'service_Service',
  'lawyer_Service',
];
