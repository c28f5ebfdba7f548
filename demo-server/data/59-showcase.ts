import { day } from '../orm/dates.ts';
import { add, type Seed } from '../seed.ts';
import { meetingAt } from './55-crm.ts';

const TALK = [
  ['ventas', 'Nos llamaron por recomendación de un cliente. Quieren empezar este mes.'],
  ['rafael.vega', 'Revisé los documentos: solo falta la copia del nombramiento.'],
  ['lucia', 'Les envié la propuesta de honorarios. Responden el viernes.'],
] as const;

/** What is opened first has something in every segment. */
export default ((env) => {
  const active = (type: string) => [
    ['type', '=', type],
    ['active', '=', true],
  ];
  const [newest] = env.search('crm.lead', active('opportunity'));
  env.write('crm.lead', [newest!], {
    user_id: env.ref('user.lucia@example.com'),
    date_deadline: day(14),
    tag_ids: [[6, 0, env.search('crm.lead.tag', [['name', 'in', ['Empresa', 'Urgente']]])]],
  });
  TALK.forEach(([who, text], index) => {
    const date = meetingAt(TALK.length - index, index);
    add(env, 'mail.message', {
      model: 'crm.lead',
      res_id: newest,
      author_id: env.ref(`partner.${who}@example.com`),
      body: `<p>${text}</p>`,
      message_type: 'comment',
      subtype_id: env.ref('mail.mt_note'),
      date,
      create_date: date,
    });
  });

  // Lucía, too, has asked for a thing or two, as a client
  const services = env.search('product.product', [['law_firm_id', '=', env.ref('firm.cevallos')]]);
  const colleague = env.ref('user.rafael.vega@example.com');
  for (const type of ['lead', 'opportunity']) {
    for (const lead of env.search('crm.lead', [...active(type), ['user_id', '=', colleague]], {
      order: 'id',
      limit: 2,
    })) {
      const product_id = services.shift()!;
      const name = env.get('product.product', product_id, 'name');
      const date_open = env.get('crm.lead', lead, 'create_date');
      const partner_id = env.ref('partner.lucia@example.com');
      const [email_from, phone] = ['email', 'phone'].map((field) => env.get('res.partner', partner_id, field));
      env.write('crm.lead', [lead], { partner_id, email_from, phone, name, product_id, date_open });
    }
  }
}) satisfies Seed;
