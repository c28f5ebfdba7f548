import type { Area } from '../area.ts';
import { now } from '../orm/dates.ts';
import type { Env } from '../orm/env.ts';
import { refuse } from '../orm/errors.ts';
import { onModel, onRecords } from '../orm/methods.ts';
import type { Rule } from '../orm/registry.ts';
import { isStaff, ownRecords } from '../orm/rules.ts';
import type { Row } from '../orm/store.ts';
import { post } from './chatter.ts';
import { NAMED, RESPONSIBLE } from './trade/company.ts';
import { button, CLOSE, derived, Doc, nextName } from './trade/doc.ts';

const PROCESS = 'flow.approval';
/** Who approves at one place of a process. */
const LINE = 'flow.approval.line';
const REQUEST = 'flow.subscription';
const STEP = 'flow.approval.line.action';
/** A step as a timeline shows it: on a real server a view of the steps' table, with the same ids. */
const ENTRY = 'flow.approval.line.view';
const DECLINE = 'action.flow.decline';

const TAG = { type: 'many2one', relation: 'flow.approval.tag' } as const;
/** What a step shows of its request. */
const OF_REQUEST = ['flow_approval_id', 'tag_id', 'type', 'description', 'name_record_display'];
// prettier-ignore
const OF_STEP = [
  ...OF_REQUEST, 'active', 'approvals_list_view_ids', 'create_date', 'decline_reason', 'department_id',
  'flow_subscription_id', 'model_instance', 'name', 'ref_flow_action', 'sequence', 'state', 'user_id', 'user_notify_id',
  'who_approves',
];

const related = (names: string[], through: string) =>
  Object.fromEntries(names.map((name) => [name, { related: `${through}.${name}` }]));

/** The archived ones too, in their order. */
export const stepsOf = ({ env, id }: Doc) =>
  env
    .with({ active_test: false })
    .search(STEP, [['flow_subscription_id', '=', id]], { order: 'sequence' })
    .map((step) => new Doc(env, STEP, step));

/** Gives a request the steps of its process; it is the first one's turn. */
export function start(request: Doc) {
  const { env } = request;
  request
    .list('flow_approval_id')[0]!
    .list('line_ids')
    .forEach((line, index) => {
      const id = env.create(STEP, {
        ...line.values('name', 'sequence', 'user_id', 'department_id', 'who_approves'),
        flow_approval_line_id: line.id,
        flow_subscription_id: request.id,
        ref_flow_action: `${request.text('reference')}-${index + 1}`,
        create_date: request.get('create_date'),
        state: index ? 'waiting' : 'pending',
      });
      env.world.store.put(ENTRY, id, { step_id: id });
    });
}

function dropSteps(request: Doc) {
  const ids = stepsOf(request).map(({ id }) => id);
  for (const model of [ENTRY, STEP]) request.env.unlink(model, ids);
}

export function approve(step: Doc, date = now()) {
  step.write({ state: 'done' });
  const request = step.list('flow_subscription_id')[0]!;
  const next = stepsOf(request).find((other) => other.is('state', 'waiting'));
  if (next) next.write({ state: 'pending' });
  else request.write({ state: 'done', date_end: date });
}

export function cancel(request: Doc, date = now()) {
  if (!request.is('state', 'pending')) throw refuse.user('Solo se puede cancelar una solicitud pendiente.');
  for (const step of stepsOf(request)) if (!step.is('state', 'done')) step.write({ state: 'cancel' });
  request.write({ state: 'cancel', cancelled: true, date_end: date });
}

/** A step is decided by its approver, in its turn. The request's messages tell of it. */
function decide(step: Doc, verdict: string) {
  if (!step.is('state', 'pending')) throw refuse.user('Este paso no está pendiente.');
  if (!step.is('user_id', step.env.uid)) throw refuse.user(`Este paso le corresponde a ${step.text('user_id.name')}.`);
  post(step.env, REQUEST, step.get('flow_subscription_id'), { body: `<p>${verdict}: ${step.text('name')}.</p>` });
}

/** Another process means other steps, as long as none is approved. */
function rewrite(env: Env, id: number, values: Row) {
  const request = new Doc(env.sudo(), REQUEST, id);
  const before = request.get('flow_approval_id');
  env.write(REQUEST, [id], values);
  if (request.is('flow_approval_id', before)) return;
  if (!stepsOf(request).every((step) => step.is('state', 'pending', 'waiting')))
    throw refuse.user('Esta solicitud ya no puede cambiar de proceso.');
  dropSteps(request);
  start(request);
}

const staffReads: Rule = (env, mode) => isStaff(env) && mode === 'read' && [];
const timeline = derived(REQUEST, (request) => stepsOf(request).map(({ id }) => id));

export default {
  models: {
    [TAG.relation]: { ...NAMED, rule: staffReads },
    'hr.department': NAMED,
    [PROCESS]: { order: 'name', rule: staffReads, fields: { tag_id: TAG, line_ids: { relation: LINE } } },
    [LINE]: {
      order: 'sequence',
      rule: staffReads,
      fields: {
        name: { type: 'char' },
        sequence: { type: 'integer' },
        who_approves: { type: 'selection' },
        flow_approval_id: { type: 'many2one', relation: PROCESS },
        user_id: { type: 'many2one', relation: 'res.users' },
        department_id: { type: 'many2one', relation: 'hr.department' },
      },
    },
    [REQUEST]: {
      order: 'create_date desc, id desc',
      rule: (env, mode) => isStaff(env) && (mode === 'read' ? [] : [['user_id', '=', env.uid]]),
      complete: (env) => ({ reference: nextName(env, 'SOL') }),
      fields: {
        flow_approval_id: { required: true },
        user_id: RESPONSIBLE,
        tag_id: TAG,
        tag_ids: { relation: TAG.relation },
        state: { default: 'pending' },
        type: { selection: ['generic', 'model'], default: 'generic' },
        sequence: { default: 1 },
        date_start: { default: now },
        approvals_ids: timeline,
        approvals_list_view_ids: timeline,
      },
      methods: {
        create: onModel('vals', (env, { vals = {} }: { vals?: Row }) => {
          const id = env.create(REQUEST, vals);
          start(new Doc(env.sudo(), REQUEST, id));
          return id;
        }),
        write: onRecords('vals', (env, ids, { vals = {} }: { vals?: Row }) => {
          for (const id of ids) rewrite(env, id, vals);
          return true;
        }),
        unlink: onRecords('', (env, ids) => {
          for (const id of ids) dropSteps(new Doc(env.sudo(), REQUEST, id));
          return env.unlink(REQUEST, ids);
        }),
        action_cancel: button(REQUEST, cancel),
      },
    },
    [STEP]: {
      order: 'create_date desc, sequence, id',
      rule: (env, mode) => isStaff(env) && (mode === 'read' || mode === 'write') && [],
      fields: {
        ...related(OF_REQUEST, 'flow_subscription_id'),
        tag_id: { ...TAG, related: 'flow_subscription_id.tag_id' },
        user_notify_id: { related: 'flow_subscription_id.user_id' },
        approvals_list_view_ids: { related: 'flow_subscription_id.approvals_ids' },
        flow_approval_line_id: { relation: LINE },
        state: { locked: true },
      },
      methods: {
        action_approve: button(STEP, (step) => {
          decide(step, 'Aprobado');
          approve(step);
        }),
      },
    },
    [ENTRY]: {
      rule: staffReads,
      fields: {
        ...related(OF_STEP, 'step_id'),
        tag_id: { ...TAG, related: 'step_id.tag_id' },
        step_id: { type: 'many2one', relation: STEP },
      },
    },
    [DECLINE]: {
      rule: ownRecords,
      methods: {
        // the step stays pending: whoever has asked may mend the request
        action_decline_reason_apply: onRecords('', (env, [id = 0]) => {
          const stepId = Number(env.context.active_id);
          env.check(DECLINE, 'read', [id]);
          env.check(STEP, 'write', [stepId]);
          const step = new Doc(env.sudo(), STEP, stepId);
          decide(step, 'Rechazado');
          step.write({ decline_reason: env.get(DECLINE, id, 'decline_reason') });
          return CLOSE;
        }),
      },
    },
  },
} satisfies Area;
