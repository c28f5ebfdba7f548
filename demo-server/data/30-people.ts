/*
 * Seeds two companies, three firms and the people, each person as a partner plus a user that
 * points to it. Firms go in before people, because an employee finds the employer through the ref
 * `firm.` plus its key. The groups must exist by then as well. The firms seed later builds on
 * these records and creates its own partners with addPartner.
 */
import { ago } from '../orm/dates.ts';
import type { Env } from '../orm/env.ts';
import type { Random } from '../random.ts';
import { add, type Seed } from '../seed.ts';
import { OFFICE_GROUPS } from './20-groups.ts';
import { phone, place, plain, sexOf, street, zip } from './names.ts';

/**
 * Matched to PEOPLE by login, so a login changed here has to change there too.
 */
export const DEMO_SIGN_INS = [
  { login: 'cliente@example.com', password: 'demo', about: 'a client' },
  { login: 'lucia@example.com', password: 'demo', about: 'a lawyer, with the whole back office and two companies' },
  { login: 'ventas@example.com', password: 'demo', about: 'a salesman, who sees his own documents' },
];

interface Person {
  name: string;
  /**
   * Left out, it is made from the name. It doubles as the partner's email and as the tail of both
   * refs.
   */
  login?: string;
  /**
   * A key of FIRMS. Whoever has none is stored as a customer.
   */
  firm?: string;
  groups?: string[];
  /**
   * Stored as the partner's function, and only together with a firm. The firms seed reads it to
   * tell professionals from other staff.
   */
  role?: string;
  lang?: string;
  status?: string;
  faceless?: boolean;
}

const STAFF = ['base.group_user', 'plexan.group_law_firm'];
const PEOPLE: Person[] = [
  { name: 'Carlos Paredes', login: 'cliente@example.com', groups: ['base.group_portal'], status: 'online' },
  {
    name: 'Lucía Andrade',
    login: 'lucia@example.com',
    firm: 'andrade',
    role: 'Socia',
    groups: [...STAFF, 'crm.group_use_lead', ...OFFICE_GROUPS],
    status: 'online',
  },
  {
    name: 'Tomás Ibarra',
    login: 'ventas@example.com',
    firm: 'andrade',
    role: 'Ventas',
    groups: ['base.group_user', 'crm.group_use_lead', 'sales_team.group_sale_salesman'],
    status: 'away',
  },
  {
    name: 'Rafael Vega',
    firm: 'andrade',
    role: 'Socio',
    groups: [
      ...STAFF,
      'sales_team.group_sale_manager',
      'helpdesk.group_helpdesk_user',
      'multi_project.group_project_manager_yourdocs',
    ],
    status: 'online',
  },
  {
    name: 'Camila Robles',
    firm: 'andrade',
    role: 'Abogada',
    groups: [...STAFF, 'helpdesk.group_helpdesk_user_your_documents', 'project.group_project_user'],
    status: 'away',
  },
  {
    name: 'Esteban Luna',
    firm: 'andrade',
    role: 'Contador',
    groups: ['base.group_user', 'account.group_account_user'],
    faceless: true,
  },
  { name: 'Rosario Cevallos', firm: 'cevallos', role: 'Notaria', groups: STAFF, status: 'online' },
  { name: 'Nicolás Duarte', firm: 'cevallos', role: 'Asistente', groups: STAFF },
  { name: 'Emma Bennett', firm: 'bennett', role: 'Translator', groups: STAFF, lang: 'en_US', status: 'online' },
  { name: 'Gabriela Molina', groups: ['base.group_portal'], status: 'away' },
  { name: 'Henry Sullivan', groups: ['base.group_portal'], lang: 'en_US', faceless: true },
  { name: 'Valentina Zambrano', groups: ['base.group_portal'], status: 'online' },
  { name: 'Joaquín Espinosa', groups: ['base.group_portal'] },
  { name: 'Inés Villacís', groups: ['base.group_portal'], status: 'online' },
];

const FIRMS = [
  { key: 'andrade', name: 'Andrade & Vega Abogados', law_firm_type: 'law_firm', city: 'Valdeluna' },
  { key: 'cevallos', name: 'Notaría Cevallos', law_firm_type: 'notary_office', city: 'Puerto Claro' },
  { key: 'bennett', name: 'Bennett Legal Translations', law_firm_type: 'translation_company', city: 'Larkhaven' },
];

export function addPartner(
  env: Env,
  random: Random,
  values: Record<string, unknown> & { name: string },
  ref?: string,
): number {
  // Later spreads win: the defaults come first, then a place, then the caller's values, which can
  // replace any of them. The defaults are worked out even when they are replaced. A key passed as
  // undefined still overrides its default.
  return add(
    env,
    'res.partner',
    {
      email: `${plain(values.name)}@example.com`,
      phone: phone(random),
      street: street(random),
      zip: zip(random),
      lang: 'es_ES',
      ...place(env, random),
      ...values,
    },
    ref,
  );
}

export default ((env, random) => {
  const companies = [
    add(env, 'res.company', { name: 'Andrade & Vega Abogados' }, 'base.main_company'),
    add(env, 'res.company', { name: 'Andrade & Vega Propiedades' }, 'company.properties'),
  ];
  // key and city are taken out because they are no fields of the partner: one makes the ref, the
  // other picks the place.
  for (const { key, city, ...values } of FIRMS) {
    addPartner(
      env,
      random,
      { ...values, ...place(env, random, city), is_company: true, law_firm: true, supplier: true },
      `firm.${key}`,
    );
  }
  // name has to stand before login in this pattern, because the default for login reads it.
  for (const {
    name,
    login = `${plain(name)}@example.com`,
    firm,
    groups = [],
    role,
    lang = 'es_ES',
    status = 'offline',
    faceless,
  } of PEOPLE) {
    // Spreading an undefined firm or faceless adds no keys, so people without a firm get neither
    // parent_id nor function.
    const partner_id = addPartner(
      env,
      random,
      {
        name,
        lang,
        email: login,
        sex: sexOf(name),
        im_status: status,
        customer: !firm,
        ...(firm && { parent_id: env.ref(`firm.${firm}`), function: role }),
        ...(faceless && { image: false }),
      },
      `partner.${login}`,
    );
    // The form [6, 0, ids] sets a list to exactly these ids. The company in use is the first one
    // for everybody, and it is in company_ids in both cases.
    const uid = add(
      env,
      'res.users',
      {
        login,
        partner_id,
        active: true,
        im_user_status: status,
        login_date: ago({ hours: random.int(1, 90) }),
        company_id: companies[0],
        company_ids: [[6, 0, login === 'lucia@example.com' ? companies : [companies[0]]]],
        groups_id: [[6, 0, groups.map((group) => env.ref(group))]],
      },
      `user.${login}`,
    );
    const known = DEMO_SIGN_INS.find((one) => one.login === login);
    env.world.secrets.setPassword(uid, known?.password ?? 'demo');
  }
}) satisfies Seed;
