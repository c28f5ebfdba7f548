import { fileType } from '../http/static.ts';
import { add, type Seed } from '../seed.ts';
import { meetingAt } from './55-crm.ts';

const ACTIVITIES = [
  ['Llamada', 'Confirmó que sigue interesado'],
  ['Correo', 'Propuesta con el detalle de honorarios'],
  ['Visita', 'Revisión de documentos en su oficina'],
] as const;
const MEETINGS = [
  ['Primera reunión', 1],
  ['Revisión del contrato', 1.5],
  ['Taller con los socios', 8],
] as const;
const FILES = [
  ['Notas de la reunión.txt', 'Le interesa empezar en enero.\nFalta la copia del nombramiento.\n'],
  ['Honorarios.csv', 'Concepto,Valor\nEstudio,400\nTrámite,800\n'],
  ['Preguntas.txt', '¿Quién firma por la empresa?\n'],
] as const;

/** What was done about the leads: much for the newest, then less and less, and again. */
export default ((env, random) => {
  const subtypes = ACTIVITIES.map(([name]) => add(env, 'mail.message.subtype', { name }));
  const people = ['lucia', 'ventas'].map((name) => `${name}@example.com`);
  env.search('crm.lead').forEach((opportunity_id, index) => {
    const partner_id = env.get<number | false>('crm.lead', opportunity_id, 'partner_id');
    for (let step = 0; step < 3 - (index % 4); step++) {
      const who = random.pick(people);
      const start = meetingAt(step * 6 + random.int(1, 5), random.int(0, 6));
      const [[, subject], [meeting, duration], [name, text]] = [ACTIVITIES[step]!, MEETINGS[step]!, FILES[step]!];
      add(env, 'crm.activity.report', {
        opportunity_id,
        partner_id,
        author_id: env.ref(`partner.${who}`),
        subtype_id: subtypes[step],
        subject: step < 2 && subject,
        date: start,
      });
      add(env, 'calendar.event', {
        name: meeting,
        opportunity_id,
        user_id: env.ref(`user.${who}`),
        start,
        duration,
        allday: duration === 8,
        partner_ids: partner_id ? [partner_id] : [],
      });
      add(env, 'ir.attachment', {
        name,
        datas_fname: name,
        datas: Buffer.from(text).toString('base64'),
        mimetype: fileType(name),
        type: 'binary',
        res_model: 'crm.lead',
        res_id: opportunity_id,
      });
    }
  });
}) satisfies Seed;
