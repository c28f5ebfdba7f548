import { Doc, only } from '../areas/trade/doc.ts';
import { priorityIcon } from '../drawing/icons.ts';
import { ago, day } from '../orm/dates.ts';
import { add, type Seed } from '../seed.ts';
import { PRIORITIES } from './57-projects.ts';
import { ageOf, atWork, talk } from './trade/steps.ts';

/** The app knows the group of those who may be in a team by this number. */
const AGENTS = 59;

const STAGES = {
  Nuevo: ['draft'],
  Abierto: ['open', 'reopen', 'resend'],
  'En curso': ['develop'],
  'En revisión': ['review'],
  'En pruebas': ['testing'],
  Cerrado: ['close'],
  Cancelado: ['cancel'],
};
const STATES = Object.values(STAGES).flat();

// prettier-ignore
const TEAMS = [
  { name: 'Atención al cliente', people: ['lucia', 'camila.robles', 'rafael.vega'], age: 400,
    subjects: ['No puedo descargar mi contrato firmado', 'Cambiar la fecha de la cita', 'Pide una copia certificada del poder', 'El apellido está mal escrito en la minuta', 'Consulta por el estado de su trámite', 'No recibió el informe del viernes', 'Quiere añadir a un segundo apoderado', 'Devolución de documentos originales', 'Pide atención en inglés', 'Actualizar la dirección de notificaciones', 'Queja por la espera en recepción', 'Duda sobre los requisitos del divorcio'] },
  { name: 'Facturación', people: ['rafael.vega', 'esteban.luna', 'lucia'], age: 40,
    subjects: ['La factura salió con otro RUC', 'Se cobró dos veces la consulta', 'Pide pagar en tres cuotas', 'Falta el comprobante de retención', 'Reenviar las facturas del trimestre', 'El anticipo no aparece descontado', 'Solicita una nota de crédito', 'La transferencia no consta como pagada', 'Cambiar el correo de facturación'] },
  { name: 'Sistemas', people: ['esteban.luna', 'camila.robles'], age: 6,
    subjects: ['La firma electrónica no funciona', 'El escáner corta las hojas de oficio', 'Acceso al archivo para la pasante', 'Los avisos del juzgado llegan como no deseados', 'La sala de reuniones se queda sin red', 'Recuperar un expediente borrado', 'Renovar el certificado del portal', 'El calendario no se sincroniza'] },
  { name: 'Notarías asociadas', people: [], age: 1, subjects: [] },
];

export default ((env, random) => {
  const user = (login: string) => env.ref(`user.${login}@example.com`);
  env.world.store.put('res.groups', AGENTS, { name: 'Agentes de soporte' });
  env.write('res.users', TEAMS.flatMap(({ people }) => people).map(user), { groups_id: [[4, AGENTS]] });

  Object.entries(STAGES).forEach(([name, states], sequence) => {
    const id = add(env, 'helpdesk.stage', { name, sequence, is_close: ['close', 'cancel'].includes(states[0]!) });
    for (const state of states) env.world.store.refs.set(`helpdesk.stage.${state}`, { model: 'helpdesk.stage', id });
  });
  const priorities = PRIORITIES.map((name, level) =>
    add(env, 'helpdesk.priority', { name, icon: priorityIcon(level) }),
  );
  const types = ['Consulta', 'Incidencia', 'Reclamo'].map((name) => add(env, 'helpdesk.ticket.type', { name }));
  const tags = ['Cliente frecuente', 'Documentos', 'Por teléfono', 'Reincidente'].map((name, index) =>
    add(env, 'helpdesk.tag', { name, color: [1, 6, 3, 4][index] }),
  );
  const products = env.search('product.product', [['sale_ok', '=', true]], { limit: 8 });
  const projects = env.search('project.project', [['partner_id', '!=', false]]);

  const teams = TEAMS.map(({ name, people, age, subjects }, place) => {
    const members = people.map(user);
    const id = add(env, 'helpdesk.team', {
      name,
      sequence: place + 1,
      supervisor_id: members[0] ?? false,
      member_ids: only(members),
      priority_id: !!members.length && priorities[place % 2 ? 2 : 1],
      description: `<p>Escríbenos y el equipo de <b>${name}</b> te responde en un día hábil.</p>`,
      create_date: ago({ days: age }),
    });
    return { id, members, subjects };
  });

  // the oldest first, and the teams by turns
  const all = teams
    .flatMap((team) => team.subjects.map((name, turn) => ({ team, name, turn })))
    .sort((one, other) => one.turn - other.turn)
    .reverse();
  all.forEach(({ team, name, turn }, index) => {
    const newest = index === all.length - 1;
    const age = ageOf(index, all.length);
    const date = newest ? ago({ minutes: 20 }) : atWork(age, index);
    const project = new Doc(env, 'project.project', projects[turn % projects.length]!);
    const ticket = Doc.create(env, 'helpdesk.ticket', {
      name,
      team_id: team.id,
      state: STATES[turn % STATES.length],
      active: index !== 1,
      date,
      create_date: date,
      create_uid: random.pick(team.members),
      user_id: turn % 4 !== 0 && team.members[turn % team.members.length],
      priority_id: newest ? priorities[2] : random.pick(priorities),
      ticket_type_id: newest ? types[1] : random.pick(types),
      tag_ids: only(newest ? tags.slice(0, 2) : random.some(tags, random.int(0, 2))),
      date_deadline: turn % 3 !== 2 && day(7 - age),
      description: `<p>${name}.</p><p>Pide respuesta <b>por correo</b> antes del fin de semana.</p>`,
      ...(team !== teams[2] && {
        partner_id: project.get('partner_id'),
        project_id: turn % 2 === 0 && project.id,
        product_id: random.pick(products),
        send_client_notify: true,
      }),
    });
    if (newest) talk(ticket, ['El enlace del correo ya caducó.', 'Le envío uno nuevo hoy.'], { unread: true });
  });
}) satisfies Seed;
