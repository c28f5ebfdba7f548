import { type Area, json } from '../area.ts';
import { shared } from '../orm/rules.ts';

export default {
  models: {
    'sponsor.ad': {
      fields: { show_in: { type: 'selection', selection: ['app', 'app_small'] }, clicks: { type: 'integer' } },
      rule: shared,
    },
  },
  routes: {
    '/website_sponsor/app_ad': json('public', (env, { show_in = 'app' }: { show_in?: string }) => {
      const ads = env.search('sponsor.ad', [['show_in', '=', show_in]]);
      // another one first each minute
      const turn = ads.length ? Math.floor(Date.now() / 60_000) % ads.length : 0;
      return env.read('sponsor.ad', [...ads.slice(turn), ...ads.slice(0, turn)], ['name', 'display_name', 'url']);
    }),
    '/website_sponsor/ad/click': json('public', (env, { ad_id }: { ad_id?: number }) => {
      const all = env.sudo();
      const ad = Number(ad_id);
      return all.write('sponsor.ad', [ad], { clicks: all.get<number>('sponsor.ad', ad, 'clicks') + 1 });
    }),
  },
} satisfies Area;
