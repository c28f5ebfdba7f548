import { approve, cancel, start, stepsOf } from '../areas/approvals.ts';
import { created, Doc } from '../areas/trade/doc.ts';
import { ago, hoursAfter } from '../orm/dates.ts';
import type { Row } from '../orm/store.ts';
import { add, type Seed } from '../seed.ts';
import { ageOf, atWork, talk } from './trade/steps.ts';

const REQUESTS = 48;
/** Who approves what: the step, the approver, the department. */
const LINES = {
  partner: ['Visto bueno de la socia', 'lucia', 'Dirección'],
  signature: ['Firma del socio', 'rafael.vega', 'Dirección'],
  budget: ['Control del presupuesto', 'esteban.luna', 'Contabilidad'],
  cover: ['Reemplazo en los casos', 'camila.robles', 'Litigios'],
} as const;
const PROCESSES = [
  {
    name: 'Gastos de viaje',
    tag: 'Gastos',
    lines: [LINES.budget, LINES.partner, LINES.signature],
    wishes: [
      'Pasajes y una noche de hotel para la audiencia en Puerto Claro.',
      'Viáticos para la inspección judicial.',
    ],
  },
  {
    name: 'Descuento de honorarios',
    tag: 'Clientes',
    lines: [LINES.partner, LINES.signature],
    wishes: ['Un 15 % menos por tres registros de marca a la vez.', 'Rebaja para un cliente de más de diez años.'],
  },
  {
    name: 'Vacaciones y permisos',
    tag: 'Personal',
    lines: [LINES.cover, LINES.partner],
    wishes: ['Una semana durante la vacancia judicial.', 'Dos días para los exámenes de la maestría.'],
  },
  { name: 'Patrocinio gratuito', lines: [LINES.partner], wishes: ['Pensión de alimentos de una madre sin recursos.'] },
];
const ASKERS = ['camila.robles', 'ventas', 'lucia', 'esteban.luna', 'rafael.vega'];

export default ((env) => {
  const user = (name: string) => env.ref(`user.${name}@example.com`);
  const named = (model: string, name: string) =>
    env.search(model, [['name', '=', name]])[0] ?? add(env, model, { name });
  const processes = PROCESSES.map(({ name, tag, lines }) =>
    Doc.create(env, 'flow.approval', {
      name,
      tag_id: !!tag && named('flow.approval.tag', tag),
      line_ids: created(
        lines.map(([step, approver, department], index) => ({
          name: step,
          sequence: index + 1,
          user_id: user(approver),
          department_id: named('hr.department', department),
          who_approves: department === 'Dirección' ? 'Socios' : 'Responsable del área',
        })),
      ),
    }),
  );
  add(env, 'flow.approval', { name: 'Trabajo a distancia' }); // has no steps yet, and so is not offered

  const file = (process: Doc, asker: string, date: string, values: Row) => {
    const request = Doc.create(env, 'flow.subscription', {
      ...process.values('name', 'tag_id'),
      flow_approval_id: process.id,
      user_id: user(asker),
      create_date: date,
      date_start: date,
      ...values,
    });
    start(request);
    return request;
  };

  for (let index = 0; index < REQUESTS; index++) {
    const kind = index % PROCESSES.length;
    const { wishes } = PROCESSES[kind]!;
    const date = atWork(ageOf(index, REQUESTS), index);
    const description = `<p>${wishes[Math.floor(index / PROCESSES.length) % wishes.length]}</p>`;
    const request = file(processes[kind]!, ASKERS[index % ASKERS.length]!, date, { description });
    const steps = stepsOf(request);
    const ended = hoursAfter(date, 5);
    if (index % 7 === 3) cancel(request, ended);
    else for (const step of index < 16 ? steps : steps.slice(0, index % steps.length)) approve(step, ended);
    const pending = steps.find((step) => step.is('state', 'pending'));
    if (index % 6 === 4) pending?.write({ decline_reason: '<p>Faltan los documentos de respaldo.</p>' });
    if (index % 9 === 1) for (const record of [request, ...steps]) record.write({ active: false });
  }

  const [travel, discount] = processes as [Doc, Doc];
  // asked for by a document, not by hand
  const quote = new Doc(env, 'sale.order', env.search('sale.order', [['state', '=', 'draft']])[0]!);
  file(discount, 'ventas', ago({ hours: 3 }), {
    type: 'model',
    name_record_display: `Cotización ${quote.text('name')}\n${quote.text('partner_id.name')}`,
  });

  const newest = file(travel, 'lucia', ago({ minutes: 40 }), {
    description: '<p>Congreso de arbitraje en Larkhaven: <b>tres días</b>, con inscripción, pasajes y hotel.</p>',
  });
  const [budget, hers] = stepsOf(newest) as [Doc, Doc];
  approve(budget);
  talk(newest, ['¿La inscripción incluye los talleres?', 'Sí, los dos del viernes.']);
  talk(hers, ['Contabilidad confirmó que hay presupuesto.']);
  add(env, 'ir.attachment', {
    name: 'Presupuesto del viaje.csv',
    datas_fname: 'Presupuesto del viaje.csv',
    datas: Buffer.from('Concepto,Valor\nInscripción,350\nPasajes,420\nHotel,270\n').toString('base64'),
    mimetype: 'text/csv',
    type: 'binary',
    res_model: 'flow.subscription',
    res_id: newest.id,
  });
}) satisfies Seed;
