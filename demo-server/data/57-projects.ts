import { Doc, only } from '../areas/trade/doc.ts';
import { priorityIcon, signIcon } from '../drawing/icons.ts';
import type { Point } from '../drawing/shapes.ts';
import { day } from '../orm/dates.ts';
import { add, type Seed } from '../seed.ts';
import { atWork, talk } from './trade/steps.ts';

export const PRIORITIES = ['Baja', 'Normal', 'Alta', 'Urgente'];

/** With their progress and category: waiting, under way, or none once they are over. */
const STAGES = [
  ['Por hacer', 0, '1'],
  ['En espera', 20, '1'],
  ['En curso', 50, '2'],
  ['En revisión', 80, '2'],
  ['Terminada', 100, false],
] as const;

// prettier-ignore
const KINDS: [name: string, colour: string, sign: Point[]][] = [
  ['Redacción', '#2f5d86', [[0.32, 0.68], [0.68, 0.32]]],
  ['Trámite', '#2c6e4f', [[0.28, 0.52], [0.44, 0.68], [0.72, 0.36]]],
  ['Reunión', '#6b3b45', [[0.5, 0.26], [0.5, 0.52], [0.68, 0.62]]],
];

interface Project {
  name: string;
  key: string;
  /** The first leads it, the second supervises. */
  people: string[];
  customer?: string;
  /** Days since its start, and to its end. */
  days?: [number, number?];
  closed?: 'to others' | 'for good';
  tasks: string[];
}

// prettier-ignore
const PROJECTS: Project[] = [
  { name: 'Fusión de Transportes Cordillera', key: 'FUS', people: ['lucia', 'rafael.vega', 'camila.robles', 'esteban.luna'], customer: 'Transportes Cordillera', days: [25, 60],
    tasks: ['Redactar el acuerdo de fusión', 'Revisar los estatutos de ambas compañías', 'Preparar el balance de cierre', 'Convocar a la junta de accionistas', 'Pedir los certificados de gravámenes', 'Notificar a los acreedores', 'Elevar el acuerdo a escritura pública', 'Inscribir la fusión en el Registro Mercantil', 'Traspasar los contratos de los conductores', 'Actualizar los permisos de operación'] },
  { name: 'Asesoría laboral de Ferretería Central', key: 'LAB', people: ['rafael.vega', 'lucia', 'camila.robles'], customer: 'Ferretería Central', days: [8, 350],
    tasks: ['Actualizar el reglamento interno', 'Revisar los contratos a plazo fijo', 'Calcular la liquidación del bodeguero', 'Responder a la inspección de trabajo', 'Capacitar a los jefes de tienda', 'Registrar el comité de seguridad', 'Preparar el reparto de utilidades'] },
  { name: 'Marcas de Imprenta Quitumbe', key: 'MAR', people: ['lucia', 'camila.robles', 'rafael.vega'], customer: 'Imprenta Quitumbe', days: [45, 120],
    tasks: ['Buscar antecedentes de la marca', 'Presentar la solicitud de registro', 'Contestar la oposición', 'Renovar el nombre comercial', 'Redactar la licencia de uso', 'Retirar el título de registro'] },
  { name: 'Sucesión de la familia Paredes', key: 'SUC', people: ['lucia', 'rafael.vega'], customer: 'Carlos Paredes', days: [1], closed: 'to others',
    tasks: ['Reunir las partidas de nacimiento', 'Hacer el inventario de bienes', 'Tramitar la posesión efectiva', 'Declarar el impuesto a la herencia', 'Acordar la partición con los herederos'] },
  { name: 'Archivo digital del despacho', key: 'ARC', people: ['rafael.vega', 'esteban.luna', 'camila.robles', 'lucia'], days: [380],
    tasks: ['Escanear los expedientes cerrados', 'Definir los plazos de conservación', 'Elegir al proveedor de custodia', 'Destruir las copias vencidas'] },
  { name: 'Nueva oficina en Puerto Claro', key: 'OFI', people: ['lucia', 'esteban.luna'], tasks: [] },
  { name: 'Auditoría de contratos de arriendo', key: 'ARR', people: ['lucia', 'rafael.vega'], days: [500, -400], closed: 'for good', tasks: [] },
];

const DESCRIPTION =
  '<p>Partir del borrador que aprobó el directorio y cuidar <b>tres puntos</b>:</p><ul><li>la relación de canje;</li><li>las deudas con proveedores;</li><li>la continuidad del personal.</li></ul>';

export default ((env, random) => {
  const named = (model: string, names: string[]) => names.map((name) => add(env, model, { name }));
  const types = named('project.type', ['Asesoría', 'Litigio', 'Interno']);
  const workflows = named('project.workflow', ['Con revisión del socio', 'Simple']);
  const priorities = PRIORITIES.map((name, level) =>
    add(env, 'project.task.priority', { name, icon: priorityIcon(level) }),
  );
  const kinds = KINDS.map(([name, ...sign]) => add(env, 'project.task.type2', { name, icon: signIcon(...sign) }));
  const tags = ['Societario', 'Con plazo legal', 'Facturable', 'Espera al cliente'].map((name, index) =>
    add(env, 'project.tags', { name, color: [6, 4, 1, 3][index] }),
  );
  const stages = STAGES.map(([name, probability, category], index) =>
    add(env, 'project.task.type', { name, probability, category, sequence: index + 1 }),
  );
  const attach = (res_model: string, res_id: number, name: string, text: string) => {
    const datas = Buffer.from(text).toString('base64');
    add(env, 'ir.attachment', { name, datas, mimetype: 'text/plain', type: 'binary', res_model, res_id });
  };

  let sequence = 0;
  PROJECTS.forEach(({ name, key, people, customer, days, closed, tasks }, place) => {
    const [age, left] = days ?? [];
    const users = people.map((login) => env.ref(`user.${login}@example.com`));
    const project_id = add(
      env,
      'project.project',
      {
        name,
        project_key: key,
        sequence: place + 1,
        active: closed !== 'for good',
        privacy_visibility: closed ? 'followers' : 'employees',
        user_id: users[0],
        supervisor: users[1],
        member_ids: only(users),
        favorite_user_ids: only(place % 2 ? [] : users.slice(0, 2)),
        partner_id: !!customer && env.search('res.partner', [['name', '=', customer]])[0],
        type_id: types[customer ? Number(!!closed) : 2],
        workflow_id: workflows[customer ? 0 : 1],
        date_start: age !== undefined && day(-age),
        date_end: left !== undefined && day(left),
        notes: !!customer && `<p>Enviar un informe de avance a <b>${customer}</b> cada viernes.</p>`,
      },
      `project.${key}`,
    );
    if (tasks.length) env.write('project.task.type', stages, { project_ids: [[4, project_id]] });
    if (customer) attach('project.project', project_id, 'Carta de encargo.txt', `Encargo: ${name}.\n`);

    const made: number[] = [];
    tasks.forEach((title, index) => {
      const stage = (index + 2) % stages.length;
      const begun = Math.min(age ?? 0, 3 + index * 4);
      const done = STAGES[stage]![1] === 100;
      made[index] = add(env, 'project.task', {
        name: title,
        project_id,
        sequence: ++sequence,
        active: index !== 9,
        stage_id: stages[stage],
        user_id: index % 5 !== 4 && users[(index + 1) % users.length],
        create_uid: users[0],
        priority_id: priorities[(index + 2) % priorities.length],
        type_id: index % 4 !== 3 && kinds[index % kinds.length],
        tag_ids: only(index ? random.some(tags, random.int(0, 2)) : tags.slice(0, 2)),
        task_parent_id: (index === 1 || index === 2) && made[0],
        allow_sub_tasks: !index,
        date_start: stage > 0 && atWork(begun + 1, index),
        date_end: done && atWork(Math.floor(begun / 2), index),
        date_deadline: index % 6 !== 5 && day(index % 3 === 1 ? -index : 5 + index * 3),
        expected_hour: random.int(2, 24),
        time_days_progress: stage && begun,
        description: sequence === 1 ? DESCRIPTION : index % 2 === 0 && `<p>${title} y avisar a quien supervisa.</p>`,
      });
    });
    if (place) return;
    const notes = ['El cliente pidió adelantar la firma.', 'De acuerdo: lo reviso el jueves.'];
    talk(new Doc(env, 'project.task', made[0]!), notes, { unread: true });
    attach('project.task', made[0]!, 'Borrador del acuerdo.txt', 'Primera: las compañías acuerdan fusionarse.\n');
  });
  add(env, 'project.task', {
    name: 'Renovar la firma electrónica',
    sequence: ++sequence,
    user_id: env.ref('user.lucia@example.com'),
  });
}) satisfies Seed;
