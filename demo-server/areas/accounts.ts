import { type Area, json } from '../area.ts';
import type { Request } from '../http/request.ts';
import type { Env } from '../orm/env.ts';
import type { World } from '../world.ts';

interface SignUp {
  login?: string;
  name?: string;
  password?: string;
  confirm_password?: string;
  accepted_legal_terms?: unknown;
}
interface Reset {
  login?: string;
  password?: string;
  confirm_password?: string;
  token?: string;
}

const TEXTS = {
  missing: ['Escribe tu correo y tu nombre.', 'Enter your e-mail address and your name.'],
  taken: [
    'Ya hay una cuenta con este correo electrónico.',
    'Another user is already registered using this email address.',
  ],
  unknown: ['No hay ninguna cuenta con este correo electrónico.', 'There is no account with this email address.'],
  terms: ['Debes aceptar los términos y condiciones.', 'You must accept the terms and conditions.'],
  differ: ['Las contraseñas no coinciden.', 'Passwords do not match; please retype them.'],
  ticket: ['El enlace ya no es válido. Pide uno nuevo.', 'This link is no longer valid. Ask for a new one.'],
  social: ['No pudimos comprobar tu cuenta. Inténtalo de nuevo.', 'We could not check your account. Please try again.'],
} as const;

const say = (text: keyof typeof TEXTS, { headers }: Request) =>
  TEXTS[text][headers['accept-language']?.startsWith('en') ? 1 : 0];

/** The person behind each provider's demo token. */
const SOCIAL = [
  { id: 1, name: 'Facebook', login: 'cliente@example.com' },
  { id: 2, name: 'Google', login: 'lucia@example.com' },
];

const userOf = (env: Env, login: string) => env.sudo().search('res.users', [['login', '=', login]])[0];

function sendTicket(world: World, uid: number, login: string, subject: string) {
  const mail = { to: login, subject, link: `${world.url}/web/reset_password?token=${world.secrets.newTicket(uid)}` };
  world.mails.push(mail);
  console.log(`Mail to ${mail.to}: ${mail.subject} ${mail.link}`);
}

function signUp(env: Env, { login, name, password, confirm_password, accepted_legal_terms }: SignUp, request: Request) {
  if (!login || !name) return say('missing', request);
  if (userOf(env, login)) return say('taken', request);
  if (password !== undefined) {
    if (!accepted_legal_terms) return say('terms', request);
    if (!password || password !== confirm_password) return say('differ', request);
  }
  const all = env.sudo();
  const lang = request.headers['accept-language']?.startsWith('en') ? 'en_US' : 'es_ES';
  const partner = all.create('res.partner', { name, email: login, customer: true, lang });
  const company = all.ref('base.main_company');
  const uid = all.create('res.users', {
    login,
    partner_id: partner,
    company_id: company,
    company_ids: [[6, 0, [company]]],
  });
  if (password) env.world.secrets.setPassword(uid, password);
  else sendTicket(env.world, uid, login, 'Te damos la bienvenida a Orvane');
  return true;
}

function reset(env: Env, { login, password, confirm_password, token }: Reset, request: Request) {
  const { secrets } = env.world;
  if (token === undefined) {
    const known = login && userOf(env, login);
    if (!known) return say('unknown', request);
    sendTicket(env.world, known, login, 'Tu nueva contraseña');
    return true;
  }
  const uid = secrets.holderOf(token);
  if (!uid) return say('ticket', request);
  if (!password || password !== confirm_password) return say('differ', request);
  secrets.setPassword(uid, password);
  secrets.useTicket(token);
  env.world.sessions.endAllOf(uid);
  return true;
}

export default {
  routes: {
    '/web/app/signup': json('public', signUp),
    '/web/app/reset_password': json('public', reset),
    '/web/app/token_user': json('public', (env, { token }: { token?: string }, request) => {
      const uid = env.world.secrets.holderOf(token);
      if (!uid) return { error: say('ticket', request) };
      return { login: env.sudo().get('res.users', uid, 'login'), name: env.sudo().get('res.users', uid, 'name') };
    }),
    '/web/app/oauth/providers': json('public', () =>
      SOCIAL.map(({ id, name }) => ({ id, name, state: JSON.stringify({ d: 'orvane', p: id }) })),
    ),
    '/web/app/oauth/signin': json(
      'public',
      (env, { state, access_token }: { state?: string; access_token?: string }, request) => {
        const provider = SOCIAL.find(({ id }) => state === JSON.stringify({ d: 'orvane', p: id }));
        const uid = provider && userOf(env, provider.login);
        if (!uid || access_token !== 'demo-token') return { error: say('social', request) };
        return { login: provider.login, access_token: env.world.secrets.newToken(uid) };
      },
    ),
  },
} satisfies Area;
