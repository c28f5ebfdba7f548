import type { Area } from '../area.ts';
import { drawnImage } from '../drawing/pictures.ts';
import type { Env } from '../orm/env.ts';
import { refuse } from '../orm/errors.ts';
import { onModel, onRecords } from '../orm/methods.ts';
import { isStaff, shared } from '../orm/rules.ts';
import type { Row } from '../orm/store.ts';

/** "Firm, Name" for the people of a firm, or the name alone; the address behind it where a list of recipients asks for it. */
function partnerName(env: Env, id: number): string {
  const [name, firm, email] = ['name', 'parent_id.name', 'email'].map((field) =>
    env.get<string | false>('res.partner', id, field),
  );
  const full = [env.context.name_alone ? '' : firm, name].filter(Boolean).join(', ');
  return env.context.show_email && email ? `${full} <${email}>` : full;
}

export default {
  models: {
    'res.partner': {
      order: 'display_name',
      names: ['name', 'email', 'parent_id.name'],
      fields: {
        display_name: { compute: partnerName },
        child_ids: { inverse: 'parent_id' },
        image: { empty: drawnImage('res.partner') },
        image_small: { related: 'image' },
        image_medium: { type: 'binary', related: 'image' },
        type: { default: 'contact' },
        // people write their profile under names of their own, and others read it under these
        comment: { related: 'website_short_description' },
        specialization_ids: { related: 'lawyer_specialization_ids' },
      },
      rule: (env, mode) => {
        if (isStaff(env)) return [];
        if (mode === 'read') return env.uid ? [] : ['|', ['law_firm', '=', true], ['lawyer', '=', true]];
        return mode === 'write' && !!env.uid && [['id', '=', env.partner]];
      },
      methods: {
        set_token: onRecords(
          'token lan add',
          (env, ids, { token, lan, add }: { token?: string; lan?: string; add?: boolean }) => {
            if (ids.some((id) => id !== env.partner)) throw refuse.access('A push token belongs to its own user.');
            const all = env.sudo();
            const known = all.search('mobile.token', [['token', '=', token ?? '']]);
            all.unlink('mobile.token', known);
            if (add && token) all.create('mobile.token', { token, lang: lan, partner_id: ids[0] });
            return true;
          },
        ),
      },
    },
    'mobile.token': {
      fields: {
        token: { type: 'char' },
        lang: { type: 'char' },
        partner_id: { type: 'many2one', relation: 'res.partner' },
      },
      rule: () => false,
    },
    'res.users': {
      order: 'name',
      names: ['name', 'login'],
      fields: {
        name: { related: 'partner_id.name' },
        email: { type: 'char', related: 'partner_id.email' },
        lang: { related: 'partner_id.lang' },
        image: { related: 'partner_id.image' },
        image_medium: { related: 'partner_id.image' },
        im_user_status: { default: 'offline' },
        ...Object.fromEntries(
          ['login', 'partner_id', 'groups_id', 'company_ids'].map((name) => [name, { locked: true }]),
        ),
        active: { type: 'boolean', locked: true },
      },
      rule: (env, mode) => !!env.uid && (mode === 'read' ? [] : mode === 'write' && [['id', '=', env.uid]]),
      methods: {
        has_group: onModel('group_ext_id', (env, { group_ext_id }: { group_ext_id?: string }) =>
          env.hasGroup(group_ext_id ?? ''),
        ),
        has_groups: onModel('groups', (env, { groups = [] }: { groups?: string[] }) =>
          Object.fromEntries(groups.map((group) => [group, env.hasGroup(group)])),
        ),
        write: onRecords('vals', (env, ids, { vals = {} }: { vals?: Row }) => {
          if (
            vals.company_id &&
            ids.some((id) => !env.get<number[]>('res.users', id, 'company_ids').includes(vals.company_id as number))
          ) {
            throw refuse.validation('The chosen company is not in the allowed companies for this user');
          }
          return env.write('res.users', ids, vals);
        }),
        preference_save: onRecords('', () => ({ type: 'ir.actions.client', tag: 'reload_context' })),
      },
    },
    'res.groups': { fields: { name: { type: 'char' } }, rule: (env, mode) => !!env.uid && mode === 'read' && [] },
    'res.company': {
      // one sees the company one works in, and all of one's own when choosing another
      rule: (env, mode) => {
        const ids = env.uid ? env.get<number[]>('res.users', env.uid, 'company_ids') : [];
        return (
          mode === 'read' &&
          !!env.uid && [['id', 'in', env.context.user_preference ? ids : [env.get('res.users', env.uid, 'company_id')]]]
        );
      },
    },
    'res.country': { order: 'name', rule: shared },
    'res.country.state': { order: 'name', rule: shared },
    'res.city': { order: 'name', rule: shared },
    'res.currency': { rule: shared },
    'ir.model.data': {
      rule: shared,
      methods: {
        xmlid_to_res_id: onModel(
          'xmlid raise_if_not_found',
          (env, { xmlid }: { xmlid?: string }) => env.world.store.refs.get(xmlid ?? '')?.id,
        ),
      },
    },
  },
} satisfies Area;
