import type { Area } from '../area.ts';
import { today } from '../orm/dates.ts';
import type { Env } from '../orm/env.ts';
import { refuse } from '../orm/errors.ts';
import { onRecords } from '../orm/methods.ts';
import type { Domain, Rule } from '../orm/registry.ts';
import { isStaff, ownRecords } from '../orm/rules.ts';
import type { Row } from '../orm/store.ts';
import { post } from './chatter.ts';
import { COMPANY, inGroups, RESPONSIBLE } from './trade/company.ts';
import { button, CLOSE, derived, Doc } from './trade/doc.ts';

const PROJECT = 'project.project';
const TASK = 'project.task';
const WIZARD = 'reassign.task.wizard';

const isManager = inGroups('project.group_project_manager');
const leadsOwn = inGroups('multi_project.group_project_manager_yourdocs');
const works = (env: Env) => leadsOwn(env) || env.hasGroup('project.group_project_user');

const ledBy = (user: number): Domain => ['|', ['user_id', '=', user], ['supervisor', '=', user]];
const workedOnBy = (user: number): Domain => ['|', ['member_ids', 'in', [user]], ...ledBy(user)];
const openTo = (user: number): Domain => ['|', ['privacy_visibility', '=', 'employees'], ...workedOnBy(user)];

const projects: Rule = (env, mode) => {
  if (isManager(env)) return [];
  return mode === 'read' ? isStaff(env) && openTo(env.uid) : leadsOwn(env) && ledBy(env.uid);
};

const tasks: Rule = (env, mode) => {
  if (isManager(env)) return [];
  if (!(mode === 'read' ? isStaff(env) : works(env))) return false;
  return ['|', ['user_id', '=', env.uid], ['project_id', 'in', env.search(PROJECT, openTo(env.uid))]];
};

const stagesOf = (env: Env, project: unknown) =>
  project ? env.sudo().search('project.task.type', [['project_ids', 'in', [project]]]) : [];

const countTasks = (more: () => Domain = () => []) =>
  derived(PROJECT, ({ env, id }) => env.count(TASK, [['project_id', '=', id], ...more()]), { stored: false });

const countFiles = (model: string) =>
  derived(
    model,
    ({ env, id }) =>
      env.count('ir.attachment', [
        ['res_model', '=', model],
        ['res_id', '=', id],
      ]),
    { stored: false },
  );

const isAmong = (name: string) => ({
  compute: (env: Env, id: number) => env.get<number[]>(PROJECT, id, name).includes(env.uid),
});

function checkDates({ date_start: start, date_end: end }: Row) {
  if (start && end && (end as string) < (start as string))
    throw refuse.validation('La fecha de inicio debe ser anterior a la fecha de fin.');
}

const guardDates = (model: string) => (env: Env, id: number, values?: Row) =>
  checkDates({ ...new Doc(env, model, id).values('date_start', 'date_end'), ...values });

function completeTask(env: Env, values: Row): Row {
  checkDates(values);
  if (!values.project_id) return {};
  const project = new Doc(env.sudo(), PROJECT, values.project_id as number);
  const key = project.text('project_key');
  return {
    project_key: !!key && `${key}-${env.world.store.next(`tasks of ${project.id}`)}`,
    stage_id: values.stage_id || (stagesOf(env, project.id)[0] ?? false),
    partner_id: values.partner_id || project.get('partner_id'),
  };
}

const escaped = (text: string) => text.replace(/[&<>]/g, (sign) => `&#${sign.charCodeAt(0)};`).replaceAll('\n', '<br>');

function reassign(env: Env, [id = 0]: number[]) {
  env.check(WIZARD, 'read', [id]);
  const wizard = new Doc(env, WIZARD, id);
  const task = env.context.active_id as number;
  const lines = [`Reasignada a ${wizard.text('new_responsible.name')}.`, wizard.text('comment')];
  post(env, TASK, task, {
    body: lines.map((line) => line && `<p>${escaped(line)}</p>`).join(''),
    partner_ids: [wizard.get('new_responsible.partner_id')],
  });
  env.write(TASK, [task], { user_id: wizard.get('new_responsible') });
  return CLOSE;
}

export default {
  models: {
    [PROJECT]: {
      order: 'sequence, name',
      rule: projects,
      guard: guardDates(PROJECT),
      fields: {
        name: { required: true },
        user_id: RESPONSIBLE,
        company_id: COMPANY,
        label_tasks: { default: 'Tareas' },
        privacy_visibility: { default: 'employees' },
        member_ids: { type: 'many2many', relation: 'res.users' },
        is_favorite: isAmong('favorite_user_ids'),
        message_is_follower: isAmong('member_ids'),
        doc_count: countFiles(PROJECT),
        task_count: countTasks(),
        task_date_deadline_count: countTasks(() => [
          ['date_deadline', '<', today()],
          ['stage_id.probability', '!=', 100],
        ]),
      },
    },
    'project.task.type': { order: 'sequence' },
    [TASK]: {
      order: 'sequence, id',
      rule: tasks,
      complete: completeTask,
      guard: guardDates(TASK),
      fields: {
        name: { required: true },
        user_id: RESPONSIBLE,
        company_id: COMPANY,
        stage_id: { expand: (env) => stagesOf(env, env.context.default_project_id) },
        probability: derived(TASK, (task) => task.get('stage_id.probability') || 0, { average: true }),
        task_count: derived(TASK, (task) => task.list('task_child_ids').length),
        doc_count: countFiles(TASK),
        its_assign_user_logged: { stored: false, compute: (env, id) => env.get(TASK, id, 'user_id') === env.uid },
        message_last_post: derived(TASK, (task) => task.get('message_ids.date')),
      },
      methods: { assign_ticket_to_self: button(TASK, (task) => task.write({ user_id: task.env.uid })) },
    },
    [WIZARD]: {
      rule: ownRecords,
      fields: { new_responsible: { required: true } },
      methods: { reassign_task: onRecords('', reassign) },
    },
    'res.users': { fields: { projects: { compute: (env, id) => env.sudo().search(PROJECT, workedOnBy(id)) } } },
  },
} satisfies Area;
