import { ago, day } from '../orm/dates.ts';
import { add, type Seed } from '../seed.ts';

const STAGES = [['Nueva', 10], ['Calificada', 30], ['Propuesta', 60], ['Ganada', 100]] as const;
const NEEDS = [
  'Constitución de una compañía', 'Divorcio de mutuo acuerdo', 'Compraventa de un departamento', 'Registro de una marca', 'Contrato de arriendo',
  'Sucesión y testamento', 'Visa de trabajo', 'Despido intempestivo', 'Traducción de un título', 'Poder notarial',
];

export default ((env, random) => {
  const team_id = add(env, 'crm.team', { name: 'Ventas directas' }, 'team.sales');
  const stages = STAGES.map(([name, probability], sequence) => add(env, 'crm.stage', { name, probability, sequence, fold: probability === 100 }, `stage.${sequence}`));
  const clients = env.search('res.partner', [['customer', '=', true]]);
  const sellers = ['lucia', 'ventas', 'rafael.vega'].map((name) => env.ref(`user.${name}@example.com`));
  for (let index = 0; index < 24; index++) {
    const partner_id = random.pick(clients);
    const stage = random.int(0, STAGES.length - 1);
    const created = random.int(0, 70);
    add(env, 'crm.lead', {
      name: NEEDS[index % NEEDS.length], type: index % 4 ? 'opportunity' : 'lead', partner_id, team_id, user_id: sellers[index % sellers.length],
      stage_id: stages[stage], probability: STAGES[stage]![1], planned_revenue: random.int(3, 60) * 50, priority: String(random.int(0, 3)),
      company_id: env.ref('base.main_company'), contact_name: env.get('res.partner', partner_id, 'name'), email_from: env.get('res.partner', partner_id, 'email'),
      phone: env.get('res.partner', partner_id, 'phone'), create_date: ago({ days: created, hours: random.int(0, 9) }), date_deadline: day(random.int(-5, 40)),
    });
  }
}) satisfies Seed;
