import type { Env } from './orm/env.ts';
import { DEMO_SIGN_INS } from './data/30-people.ts';

const AFTER = 1500; // ms

interface Answer {
  when: RegExp;
  es: string;
  en: string;
}

/** What people answer, by what was written to them; the last one fits everything. */
const ANSWERS: readonly Answer[] = [
  { when: /gracias|thank/i, es: 'Con gusto. Quedo pendiente.', en: 'You’re welcome. I’ll keep you posted.' },
  {
    when: /precio|cuest|honorario|tarifa|price|cost|fee/i,
    es: 'Le envío hoy mismo la propuesta de honorarios.',
    en: 'I’ll send you a fee proposal today.',
  },
  {
    when: /cita|reuni|hora|mañana|hoy|meet|when|tomorrow/i,
    es: 'Tengo un espacio mañana a las diez. ¿Le conviene?',
    en: 'I have a slot tomorrow at ten. Does that suit you?',
  },
  {
    when: /document|escritura|contrato|poder|copia|contract|deed/i,
    es: 'Perfecto, tráigame el original y una copia.',
    en: 'Perfect. Please bring the original and one copy.',
  },
  {
    when: /^\W*(hola|buen[oa]s|hello|hi\b)/i,
    es: 'Buenos días, ¿en qué puedo ayudarle?',
    en: 'Good morning, how can I help you?',
  },
  {
    when: /./s,
    es: 'Recibido. Lo reviso y le respondo en un momento.',
    en: 'Got it. Let me check and get back to you.',
  },
];

/** In a chat of two, the other one answers after a moment, unless somebody signs in as that person, or has done so. */
export function answerLater(env: Env, channel: number, body: string, send: (author: number, body: string) => void) {
  if (env.get('mail.channel', channel, 'channel_type') !== 'chat') return;
  const others = env
    .get<number[]>('mail.channel', channel, 'channel_partner_ids')
    .filter((partner) => partner !== env.partner);
  const [other] = others;
  if (!other || others.length > 1) return;
  const [user] = env.search('res.users', [['partner_id', '=', other]]);
  const login = user && env.get('res.users', user, 'login');
  if (user && (env.world.sessions.known.has(user) || DEMO_SIGN_INS.some((one) => one.login === login))) return;
  const { es, en } = ANSWERS.find(({ when }) => when.test(body)) ?? ANSWERS.at(-1)!;
  const english = env.get<string | false>('res.partner', other, 'lang') === 'en_US';
  setTimeout(() => env.world.store.transaction(() => send(other, `<p>${english ? en : es}</p>`)), AFTER).unref();
}
