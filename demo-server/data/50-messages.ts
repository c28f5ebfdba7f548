import { ago } from '../orm/dates.ts';
import type { Env } from '../orm/env.ts';
import { add, type Seed } from '../seed.ts';

const SUBTYPES = { 'mail.mt_comment': 'Discussions', 'mail.mt_note': 'Note', 'website_social_notification.mt_social_notify': 'Social' };

/** Who writes to whom, oldest first, with the minutes since; `read` counts what lucia has seen. */
const CHATS = [
  { with: 'cliente', read: 2, lines: [
    ['cliente', 3000, 'Buenos días, ¿ya está lista la minuta de la compraventa?'],
    ['lucia', 2950, 'Buenos días, Carlos. La reviso hoy y se la envío por la tarde.'],
    ['cliente', 95, 'Gracias. ¿Qué documentos debo llevar a la notaría?'],
    ['cliente', 94, 'Tengo la cédula y la escritura anterior.'],
  ] },
  { with: 'emma.bennett', read: 0, lines: [['emma.bennett', 40, 'The certified translation is ready. Shall I send it to your office?']] },
  { with: 'rafael.vega', read: 2, lines: [['lucia', 1500, '¿Nos vemos a las diez?'], ['rafael.vega', 1490, 'Sí, en la sala pequeña.']] },
] as const;

const NOTICES = [
  ['gabriela.molina', 25, 'Gabriela Molina comentó su publicación.'],
  ['valentina.zambrano', 180, 'A Valentina Zambrano le gusta su firma.'],
  ['cliente', 1300, 'Carlos Paredes publicó una solicitud para su especialidad.'],
] as const;

const partner = (env: Env, name: string) => env.ref(`partner.${name}@example.com`);

export default ((env) => {
  for (const [ref, name] of Object.entries(SUBTYPES)) add(env, 'mail.message.subtype', { name }, ref);
  const lucia = partner(env, 'lucia');

  CHATS.forEach(({ with: other, read, lines }, index) => {
    const people = [lucia, partner(env, other)];
    const channel = add(env, 'mail.channel', {
      name: people.map((id) => env.get<string>('res.partner', id, 'name')).join(', '),
      channel_type: 'chat', public: 'private', uuid: `00000000-0000-4000-8000-00000000000${index}`, channel_partner_ids: people,
    }, `chat.${other}`);
    const messages = lines.map(([author, minutes, text]) => add(env, 'mail.message', {
      model: 'mail.channel', res_id: channel, channel_ids: [channel], author_id: partner(env, author), body: `<p>${text}</p>`,
      date: ago({ minutes }), message_type: 'comment', subtype_id: env.ref('mail.mt_comment'),
    }));
    add(env, 'mail.channel.partner', { channel_id: channel, partner_id: lucia, seen_message_id: messages[read - 1] ?? false });
    add(env, 'mail.channel.partner', { channel_id: channel, partner_id: people[1], seen_message_id: messages.at(-1) });
  });

  for (const [author, minutes, text] of NOTICES) {
    add(env, 'mail.message', {
      author_id: partner(env, author), body: `<p>${text}</p>`, date: ago({ minutes }), message_type: 'notification', model: 'res.partner', res_id: lucia,
      subtype_id: env.ref('website_social_notification.mt_social_notify'), partner_ids: [lucia], needaction_partner_ids: [lucia],
    });
  }
}) satisfies Seed;
