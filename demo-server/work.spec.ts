/*
 * Drives the models directly through Env and callMethod, without HTTP. Each test starts from a new
 * World, so its writes do not reach the next test. `env` acts as lucia, while `as` gives another
 * user's Env over the same World: they share the data and differ in what they may see and change.
 */
import assert from 'node:assert/strict';
import { beforeEach, test } from 'node:test';
import { Doc } from './areas/trade/doc.ts';
import { type Context, Env } from './orm/env.ts';
import { callMethod } from './orm/methods.ts';
import type { Domain } from './orm/registry.ts';
import type { Row } from './orm/store.ts';
import { World } from './world.ts';

let env: Env;
const as = (name: string) => new Env(env.world, env.ref(`user.${name}@example.com`));
beforeEach(() => {
  // This first Env is needed because `as` takes the world and the user's id from `env`; the next
  // line then replaces it with lucia's.
  env = new Env(new World());
  env = as('lucia');
});

const press = ({ model, id }: Doc, method: string, context: Context = {}) =>
  callMethod(env, model, method, [[id]], { context });
const names = (who: Env, model: string, domain: Domain = [], field = 'name') =>
  who.search(model, domain).map((id) => who.get<string>(model, id, field));

test("a ticket's stage follows its state, and a button of another state is refused", () => {
  const ticket = Doc.create(env, 'helpdesk.ticket', { name: 'Copia', team_id: 1, user_id: 0, priority_id: 0 });
  assert.throws(() => press(ticket, 'case_close'), { kind: 'user_error' });
  // The order matters, as each button has to be allowed in the state that the one before it left:
  // reopen comes after close, and reset after cancel.
  const stages = ['notify', 'review', 'close', 'reopen', 'cancel', 'reset'].map((step) => {
    press(ticket, `case_${step}`);
    return ticket.text('stage_id.name');
  });
  assert.deepEqual(stages, ['Abierto', 'En revisión', 'Cerrado', 'Abierto', 'Cancelado', 'Nuevo']);
});

test("the groups of a project's tasks hold its empty stages only when the context names it", () => {
  const project = env.ref('project.ARC');
  // Narrowing the domain to one task leaves a single stage with a count of 1; the other four
  // appear, as zeros, only when the context names the project.
  const domain = [['id', 'in', env.search('project.task', [['project_id', '=', project]], { limit: 1 })]];
  const counts = (context: Context) => {
    const asked = { domain, fields: ['stage_id'], groupby: ['stage_id'], context };
    return (callMethod(env, 'project.task', 'read_group', [], asked) as Row[]).map((group) => group.stage_id_count);
  };
  assert.deepEqual(counts({ default_project_id: project }), [0, 0, 1, 0, 0]);
  assert.deepEqual(counts({}), [1]);
});

test('a task goes to a colleague of its project, with the comment as text', () => {
  const project_id = env.ref('project.SUC');
  assert.deepEqual(names(env, 'res.users', [['projects', '=', [project_id]]]), ['Lucía Andrade', 'Rafael Vega']);
  const task = Doc.create(env, 'project.task', { name: 'Avalúo', project_id });
  assert.deepEqual(
    ['project_key', 'stage_id.name', 'partner_id.name'].map((path) => task.text(path)),
    ['SUC-6', 'Por hacer', 'Carlos Paredes'],
  );
  const wizard = Doc.create(env, 'reassign.task.wizard', { new_responsible: as('rafael.vega').uid, comment: '<b>' });
  // The wizard record holds the new person and the comment; which task to change comes from
  // `active_id` in the context.
  press(wizard, 'reassign_task', { active_id: task.id });
  assert.equal(task.text('user_id.name'), 'Rafael Vega');
  assert.match(task.text('message_ids.body'), /<p>&#60;b&#62;<\/p>$/);
});

test('groups decide who sees and changes what', () => {
  const [camila, rafael, salesman] = [as('camila.robles'), as('rafael.vega'), as('ventas')];
  const denied = { kind: 'access_error' };
  assert.deepEqual(names(camila, 'project.project', [], 'project_key'), ['FUS', 'LAB', 'MAR', 'ARC', 'OFI']);
  // SUC is not among the projects camila sees, and asking for its tasks gives her an empty list,
  // not an error. The search for tickets by ventas further down is refused outright.
  assert.deepEqual(names(camila, 'project.task', [['project_id', '=', env.ref('project.SUC')]]), []);
  assert.throws(() => camila.create('project.project', { name: 'Mío' }), denied);
  assert.throws(() => rafael.write('project.project', [env.ref('project.OFI')], { name: 'Otra' }), denied);
  assert.ok(rafael.write('project.project', [env.ref('project.LAB')], { name: 'Laboral' }));
  assert.throws(() => salesman.write('project.task', salesman.search('project.task'), { name: 'Otra' }), denied);
  assert.throws(() => salesman.search('helpdesk.ticket'), denied);
  assert.ok(camila.count('helpdesk.ticket') < rafael.count('helpdesk.ticket'));
});
