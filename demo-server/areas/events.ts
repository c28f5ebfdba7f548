import { type Area, form } from '../area.ts';
import { ZONE } from '../orm/dates.ts';
import type { Env } from '../orm/env.ts';
import { listPage, type ListRequest } from '../orm/list.ts';
import { onRecords } from '../orm/methods.ts';
import type { Domain, Field } from '../orm/registry.ts';
import { isStaff, shared } from '../orm/rules.ts';
import { address } from './directory.ts';

const PUBLISHED: Domain = [['website_published', '=', true]];

/** Seats are what the registrations say. */
const seats = (...states: string[]): Partial<Field> => ({
  compute: (env: Env, id) =>
    env.sudo().count('event.registration', [
      ['event_id', '=', id],
      ['state', 'in', states],
    ]),
});

const becomes = (state: string) => onRecords('', (env, ids) => env.write('event.event', ids, { state }));

export default {
  models: {
    'event.event': {
      order: 'date_begin, id',
      fields: {
        name: { required: true },
        date_begin: { required: true },
        date_end: { required: true },
        generic_group_id: { relation: 'generic.group' },
        seats_unconfirmed: seats('draft'),
        seats_reserved: seats('open'),
        seats_used: seats('done'),
        seats_expected: seats('draft', 'open', 'done'),
        state: { default: 'draft' },
        date_tz: { default: ZONE },
        seats_availability: { default: 'unlimited' },
        website_url: { compute: (env, id) => address(env, 'event.event', id, 'event') },
      },
      rule: (env, mode) => (isStaff(env) ? [] : mode === 'read' && PUBLISHED),
      methods: {
        button_confirm: becomes('confirm'),
        button_done: becomes('done'),
        button_cancel: becomes('cancel'),
        button_draft: becomes('draft'),
        website_publish_button: onRecords('', (env, ids) =>
          ids.every((id) =>
            env.write('event.event', [id], { website_published: !env.get('event.event', id, 'website_published') }),
          ),
        ),
      },
    },
    'event.event.ticket': { rule: shared },
    'event.type': { fields: { name: { type: 'char' } }, order: 'name', rule: shared },
    'event.registration': { rule: (env) => (isStaff(env) ? [] : !!env.uid && [['partner_id', '=', env.partner]]) },
    'generic.group': {
      fields: { name: { type: 'char' }, partner_id: { type: 'many2one', relation: 'res.partner' } },
      rule: shared,
    },
  },
  routes: {
    '/app/events': form('public', (env, asked: ListRequest) => listPage(env, 'event.event', PUBLISHED, asked)),
  },
} satisfies Area;
