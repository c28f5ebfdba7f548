/*
 * Defines the helpdesk: teams, stages, tags and the tickets that move through a fixed set of
 * states. STEPS is the single table of transitions, and each of its entries becomes a button
 * method on the ticket through step. A step checks the current state, writes the new state
 * together with its matching stage, and records the stage change with track. Access depends on the
 * user's helpdesk groups, with tickets narrowed for those who may see just their own.
 */
import type { Area } from '../area.ts';
import { now } from '../orm/dates.ts';
import type { Env } from '../orm/env.ts';
import { refuse } from '../orm/errors.ts';
import type { Rule } from '../orm/registry.ts';
import { isStaff } from '../orm/rules.ts';
import { track } from './chatter.ts';
import { COMPANY, inGroups } from './trade/company.ts';
import { button, nextName } from './trade/doc.ts';

const TICKET = 'helpdesk.ticket';

/** Each button: the state it leads to, and those in which it may be pressed. */
const STEPS: Record<string, [to: string, from: string[]]> = {
  case_notify: ['open', ['draft']],
  case_cancel: ['cancel', ['draft', 'reopen']],
  case_reset: ['draft', ['cancel']],
  case_review: ['review', ['draft', 'reopen', 'open', 'resend', 'develop']],
  case_reopen: ['reopen', ['close']],
  case_close: ['close', ['reopen', 'open', 'resend', 'review', 'develop', 'testing']],
};

/**
 * States and stages are paired by name: state "review" needs a stage registered as
 * helpdesk.stage.review.
 */
const stageOf = (env: Env, state: unknown) => env.ref(`helpdesk.stage.${state as string}`);
const isManager = inGroups('helpdesk.group_helpdesk_manager');

const tickets: Rule = (env) => {
  if (isManager(env) || env.hasGroup('helpdesk.group_helpdesk_user')) return [];
  // The two leading bars join three conditions: tickets assigned to the user, unassigned ones, and
  // those the user created. Users in none of the three groups get false instead of a domain.
  const own = ['|', '|', ['user_id', '=', env.uid], ['user_id', '=', false], ['create_uid', '=', env.uid]];
  return env.hasGroup('helpdesk.group_helpdesk_user_your_documents') && own;
};

const step = (state: string, from: string[]) =>
  button(TICKET, (ticket) => {
    if (!ticket.is('state', ...from)) throw refuse.user('El ticket ya no está en un estado que permita este paso.');
    // Read before the write below, since track needs the stage that the ticket is leaving.
    const before = ticket.get('stage_id');
    // Any step other than closing sets date_closed to false, so reopening a ticket also clears its
    // closing date.
    ticket.write({ state, stage_id: stageOf(ticket.env, state), date_closed: state === 'close' && now() });
    track(ticket.env, TICKET, ticket.id, 'stage_id', 'Etapa', before);
  });

export default {
  models: {
    'helpdesk.team': {
      order: 'sequence, name',
      // Staff may read teams and managers may do the rest. The empty list adds no condition on the
      // records.
      rule: (env, mode) => (mode === 'read' ? isStaff(env) : isManager(env)) && [],
      fields: { name: { required: true } },
    },
    'helpdesk.stage': { order: 'sequence' },
    'helpdesk.tag': { order: 'name' },
    [TICKET]: {
      order: 'id desc',
      rule: tickets,
      fields: {
        name: { required: true },
        team_id: { required: true },
        state: { default: 'draft' },
        date: { default: now },
        company_id: COMPANY,
        stage_id: { expand: (env) => env.sudo().search('helpdesk.stage') },
        supervisor_id: { related: 'team_id.supervisor_id' },
        its_assign_user_logged: { stored: false, compute: (env, id) => env.get(TICKET, id, 'user_id') === env.uid },
      },
      // A priority given by the user wins; otherwise the team's is taken, or false when there is
      // no team.
      complete: (env, { state, team_id, priority_id }) => ({
        number: nextName(env, 'T'),
        stage_id: stageOf(env, state),
        priority_id: priority_id || (!!team_id && env.get('helpdesk.team', team_id as number, 'priority_id')),
      }),
      methods: {
        ...Object.fromEntries(Object.entries(STEPS).map(([name, [to, from]]) => [name, step(to, from)])),
        assign_ticket_to_self: button(TICKET, (ticket) => ticket.write({ user_id: ticket.env.uid })),
      },
    },
    'res.users': {
      fields: {
        helpdesk_team_ids: { compute: (env, id) => env.sudo().search('helpdesk.team', [['member_ids', 'in', [id]]]) },
      },
    },
  },
} satisfies Area;
