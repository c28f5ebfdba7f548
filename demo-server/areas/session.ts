import { type Area, form, json } from '../area.ts';
import type { Request } from '../http/request.ts';
import { Env } from '../orm/env.ts';
import { refuse } from '../orm/errors.ts';
import { now, ZONE } from '../orm/dates.ts';

const DATABASE = 'orvane';

const info = (env: Env, session: string | undefined) => ({
  session_id: session,
  db: DATABASE,
  uid: env.uid,
  username: env.get('res.users', env.uid, 'login'),
  name: env.get('res.users', env.uid, 'name'),
  company_id: env.get('res.users', env.uid, 'company_id'),
  partner_id: env.partner,
  user_context: env.context,
});

function signIn(env: Env, { login, password }: { login?: unknown; password?: unknown }, request: Request) {
  const all = env.sudo();
  const [uid] = typeof login === 'string' ? all.search('res.users', [['login', '=', login]]) : [];
  if (!uid || !env.world.secrets.fits(uid, password)) return { uid: false };
  const context = { lang: all.get('res.users', uid, 'lang') || 'es_ES', tz: ZONE, uid };
  all.write('res.users', [uid], { login_date: now(), im_user_status: 'online' });
  // a session that the caller names goes on, as this user's: also when it was somebody else's
  request.session = env.world.sessions.start(uid, context, env.uid ? request.session : undefined);
  return info(new Env(env.world, uid, context), request.session);
}

const leave = (env: Env, request: Request) => {
  env.world.sessions.end(request.session);
  return true;
};

export default {
  routes: {
    '/web/session/app/authenticate': json('public', signIn),
    '/web/session/get_session_info': json('user', (env, _none, request) => info(env, request.session)),
    '/web/session/destroy': json('user', (env, _none, request) => leave(env, request)),
    '/web/session/logout': form('public', (env, _none, request) => leave(env, request)),
    '/web/webclient/version_info': json('public', () => ({
      server_version: '10.0',
      server_version_info: [10, 0, 0, 'final', 0, ''],
      server_serie: '10.0',
      protocol_version: 1,
    })),
    '/web/database/get_list': json('public', () => [DATABASE]),
    '/web/database/list': json('public', () => [DATABASE]),
    '/website/lang/*': form('public', (_env, _query, request) => {
      const lang = request.path.split('/')[3] ?? '';
      if (!/^[a-z]{2}_[A-Z]{2}$/.test(lang)) throw refuse.notFound();
      request.cookies.push(`website_lang=${lang}; Path=/; SameSite=Lax`);
      return true;
    }),
  },
} satisfies Area;
