import { Doc, only } from '../areas/trade/doc.ts';
import { ago, day } from '../orm/dates.ts';
import { add, type Seed } from '../seed.ts';
import { talk } from './trade/steps.ts';

interface Contract {
  name: string;
  state: string;
  /** Days since its start, and how many it lasts. */
  days: [number, number?];
  /** Contracted, executed, and the price of one. */
  hours: [number, number, number];
  /** The key of its project, whose customer and invoices it takes. */
  project?: string;
  customer?: string;
  salesperson?: string;
  archived?: true;
}

// prettier-ignore
const CONTRACTS: Contract[] = [
  { name: 'Registro y defensa de marcas', state: 'process', days: [300, 420], hours: [180, 122.5, 70], project: 'MAR' },
  { name: 'Fusión y reestructuración societaria', state: 'process', days: [25, 85], hours: [160, 62.5, 85], project: 'FUS' },
  { name: 'Asesoría laboral permanente', state: 'process', days: [8, 358], hours: [240, 14, 55], project: 'LAB' },
  { name: 'Cumplimiento en protección de datos personales', state: 'draft', days: [-12, 180], hours: [90, 0, 65], customer: 'Transportes Cordillera' },
  { name: 'Bolsa de horas para consultas', state: 'draft', days: [-30], hours: [20, 0, 50] },
  { name: 'Cobro de cartera vencida', state: 'done', days: [200, 150], hours: [80, 84, 45], customer: 'Ferretería Central' },
  { name: 'Negociación del contrato colectivo', state: 'cancel', days: [70, 120], hours: [100, 9, 75], customer: 'Imprenta Quitumbe' },
  { name: 'Revisión de contratos de arriendo', state: 'done', days: [400, 100], hours: [40, 38, 50], customer: 'Ferretería Central', archived: true },
  { name: 'Secretaría de juntas', state: 'draft', days: [-5, 365], hours: [48, 0, 40], customer: 'Imprenta Quitumbe', salesperson: 'rafael.vega' },
];

export default ((env) => {
  const user = (name: string) => env.ref(`user.${name}@example.com`);
  const types = env.search('project.type');
  const tags = ['Cliente clave', 'Renovable', 'Pago mensual'].map((name, index) =>
    add(env, 'account.analytic.tag', { name, color: [6, 1, 3][index] }),
  );

  CONTRACTS.forEach(({ name, state, days: [age, length], hours, project, customer, salesperson, archived }, index) => {
    const work = project ? new Doc(env, 'project.project', env.ref(`project.${project}`)) : undefined;
    const partner_id =
      work?.get('partner_id') ?? (!!customer && env.search('res.partner', [['name', '=', customer]])[0]);
    const contract = Doc.create(env, 'account.analytic.account', {
      name,
      state,
      partner_id,
      type: 'contract',
      code: `CT-${101 + index}`,
      active: !archived,
      user_id: user(salesperson ?? 'lucia'),
      project_manager_id: work?.get('user_id') ?? (!!customer && user('rafael.vega')),
      project_type_id: types[index === 5 ? 1 : 0],
      project_id: work?.id ?? false,
      use_tasks: !!work,
      create_date: ago({ days: Math.max(age, 0), hours: 1 }),
      date_start: day(-age),
      date_end: length !== undefined && day(length - age),
      hours_contracted: hours[0],
      hours_executed: hours[1],
      hour_cost: hours[2],
      allow_more_billable_hours: index % 2 === 0,
      tag_ids: only(tags.slice(index % 4, (index % 4) + 2)),
    });
    if (!work) return;
    work.write({ analytic_account_id: contract.id });
    const billed = env.search('account.invoice.line', [
      ['invoice_id.partner_id', '=', partner_id],
      ['invoice_id.type', '=', 'out_invoice'],
    ]);
    env.write('account.invoice.line', billed, { account_analytic_id: contract.id });
    if (!index) talk(contract, ['El cliente firmó la carta de encargo.', 'Perfecto: facturamos por avance, cada mes.']);
  });
}) satisfies Seed;
