/*
 * Checks searching, reading, writing, grouping and refusals against one world held in memory. The
 * tests share that world and a few tasks made at the top, and run in the order they stand in. What
 * one test leaves behind is seen by the next, so a test that adds tasks has to remove them again,
 * or the exact lists of ids further down no longer fit. Most calls use an Env with full rights;
 * one test signs in as an ordinary user to bring the rules into play.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { World } from '../world.ts';
import { Env } from './env.ts';
import { readGroup } from './group.ts';
import { callMethod } from './methods.ts';
import { readTree } from './read.ts';
import type { Domain } from './registry.ts';

/**
 * No `tz` in the context, so times are grouped by UTC unless a test adds a zone.
 */
const env = new Env(new World(), 0, { lang: 'es_ES' }, true);
// Emptied so that searches can be compared with complete lists of ids. Other tables keep the
// records that the world starts with, and later tests rely on some of them.
for (const model of ['project.project', 'project.task', 'project.tags']) env.world.store.table(model).clear();

const places = ['Norte', 'Sur'].map((name) => env.create('project.project', { name }));
const [north, south] = places as [number, number];
const tags = ['urgente', 'interno'].map((name) => env.create('project.tags', { name }));
/**
 * Starts half an hour before the month ends in UTC, while the next task starts exactly at
 * midnight. The two fall into different months by UTC, but on the same day for a clock five hours
 * behind. The capital C tells 'like' from 'ilike'.
 */
const root = env.create('project.task', {
  name: 'Contrato',
  project_id: north,
  tag_ids: [[6, 0, tags]],
  expected_hour: 2,
  date_start: '2024-01-31 23:30:00',
  date_deadline: '2024-01-31',
  active: true,
});
const child = env.create('project.task', {
  name: 'contrato 2',
  project_id: south,
  task_parent_id: root,
  expected_hour: 3,
  date_start: '2024-02-01 00:00:00',
});
/**
 * Has no project, tags or dates, and so shows how empty values are matched, read, sorted and
 * grouped.
 */
const bare = env.create('project.task', { name: 'Poder' });
/**
 * Archived: it must turn up only where a domain names 'active'.
 */
const gone = env.create('project.task', { name: 'Archivo', active: false });

test('domains find what the server would', () => {
  // Terms without an operator are joined by "and": the case with '|' over two ids and a third term
  // means (root or child) and not north, which leaves child. An empty value is treated by type:
  // '!=' on the project finds the task without one, '!=' on the deadline passes over tasks without
  // one. The pattern with dozens of '%' can match nothing, as no name holds '#', and would keep a
  // matcher that tries every split busy almost without end.
  const cases: [Domain, number[]][] = [
    [[], [root, child, bare]],
    [[['name', 'ilike', 'CONTRATO']], [root, child]],
    [[['name', 'like', 'contrato']], [child]],
    [[['name', '=ilike', 'contr%']], [root, child]],
    [[['name', '=like', 'con_rato%2']], [child]],
    [[['name', '=ilike', '%contrato']], [root]],
    [[['name', 'ilike', 'rato%con']], []],
    [[['name', 'ilike', `${'%_'.repeat(4)}${'%'.repeat(60)}#`]], []],
    [[['date_deadline', '!=', '2024-02-01']], [root]],
    [[['project_id', 'child_of', 'nor']], [root]],
    [[['name', 'not ilike', 'contrato']], [bare]],
    [
      ['|', ['name', '=', 'Poder'], '&', ['name', 'ilike', 'contrato'], ['project_id', '=', south]],
      [child, bare],
    ],
    [
      ['!', ['name', '=', 'Poder']],
      [root, child],
    ],
    [['|', ['id', '=', root], ['id', '=', child], ['project_id', '!=', north]], [child]],
    [[['project_id', '=', false]], [bare]],
    [[['project_id', '!=', north]], [child, bare]],
    [[['project_id', 'not in', [north]]], [child, bare]],
    [[['project_id', 'in', [north, false]]], [root, bare]],
    [[['project_id', 'ilike', 'nor']], [root]],
    [[['project_id.name', '=', 'Sur']], [child]],
    [[['task_parent_id.project_id.name', '=', 'Norte']], [child]],
    [[['tag_ids', 'in', [tags[0]]]], [root]],
    [[['tag_ids.name', 'ilike', 'URG']], [root]],
    [[['tag_ids', '=', false]], [child, bare]],
    [[['user_id', '=?', false]], [root, child, bare]],
    [[['active', '=', false]], [gone]],
    [[['expected_hour', '>', 2]], [child]],
    // a bare date stands for the start or the end of its day
    [[['date_start', '<=', '2024-01-31']], [root]],
    [[['date_start', '>', '2024-01-31']], [child]],
    [[['date_start', '>=', '2024-02-01']], [child]],
    [[['date_start', '<', '2024-02-01']], [root]],
    [[[1, '=', 1]], [root, child, bare]],
    [[[0, '=', 1]], []],
  ];
  // The order of the ids counts, too. The domain is the message, so that a failure tells which
  // case it was.
  for (const [domain, expected] of cases)
    assert.deepEqual(env.search('project.task', domain), expected, JSON.stringify(domain));

  const branch = env.create('kexa.specialization', { name: 'Consular' });
  const leaf = env.create('kexa.specialization', { name: 'Familia', parent_id: branch });
  // A record counts as its own child, so the branch itself is found.
  assert.deepEqual(env.search('kexa.specialization', [['id', 'child_of', branch]]), [branch, leaf]);
  // Given a text, 'child_of' looks for the parent by name. The branch is not found here, as it has
  // no parent of its own.
  assert.deepEqual(env.search('kexa.specialization', [['parent_id', 'child_of', 'consula']]), [leaf]);
});

test('what the server does not know is refused, and nothing of it stays', () => {
  // Each case is a method, its arguments by place and the type of the refusal. A many2one reads as
  // [id, name] but is not accepted in that form when written. 'toString' exists on every plain
  // object and must still not pass for a method. The write with the unknown tag also carries a
  // valid name, which must not survive.
  const cases: [string, unknown[], string][] = [
    ['search', [[['nope', '=', 1]]], 'exceptions.ValueError'],
    ['search', [[['name', '~', 1]]], 'exceptions.ValueError'],
    ['search', [['|', ['name', '=', 'x']]], 'exceptions.ValueError'],
    ['search', [[], 0, 0, 'nope desc'], 'exceptions.ValueError'],
    ['search', [[], 0, 0, 'name; drop'], 'odoo.exceptions.UserError'],
    ['read', [[root], ['nope']], 'exceptions.ValueError'],
    ['write', [[99_999], { name: 'x' }], 'odoo.exceptions.MissingError'],
    ['read', ['1', ['name']], 'exceptions.TypeError'],
    ['create', [{ nope: 1 }], 'exceptions.ValueError'],
    ['write', [[root], { project_id: [north, 'Norte'] }], 'psycopg2.DataError'],
    ['write', [[root], { project_id: String(north) }], 'psycopg2.DataError'],
    ['write', [[root], { date_deadline: '' }], 'psycopg2.DataError'],
    ['read_group', [[], ['expected_hour'], ['project_id']], 'exceptions.AssertionError'],
    ['write', [[root], { date_deadline: '31/01/2024' }], 'psycopg2.DataError'],
    ['write', [[root], { priority: 'great' }], 'exceptions.ValueError'],
    ['write', [[root], { name: 'Changed', tag_ids: [[4, 99_999]] }], 'odoo.exceptions.MissingError'],
    ['nope', [], 'exceptions.AttributeError'],
    ['_write', [], 'odoo.exceptions.AccessError'],
    ['toString', [], 'exceptions.AttributeError'],
  ];
  for (const [method, args, type] of cases) {
    // The transaction is what undoes a call that fails halfway; the check of the name at the end
    // of this test depends on it.
    assert.throws(
      () => env.world.store.transaction(() => callMethod(env, 'project.task', method, args)),
      { type },
      `${method} ${JSON.stringify(args)}`,
    );
  }
  // `search` knows its first argument by another name, so the keyword is refused rather than
  // ignored.
  assert.throws(() => callMethod(env, 'project.task', 'search', [], { domain: [] }), { type: 'exceptions.TypeError' });
  assert.throws(() => env.search('project.nope'), { type: 'exceptions.KeyError' });
  // Still the first name, although one refused write carried 'Changed'.
  assert.equal(env.get('project.task', root, 'name'), 'Contrato');
});

test('records read as the server gives them', () => {
  const fields = ['name', 'project_id', 'user_id', 'tag_ids', 'task_child_ids', 'expected_hour', 'date_end', 'active'];
  // The id comes along unasked. Empty values differ by type: false for a many2one or a date, 0 for
  // a number, [] for a list.
  assert.deepEqual(env.read('project.task', [root, bare], fields), [
    {
      id: root,
      name: 'Contrato',
      project_id: [north, 'Norte'],
      user_id: false,
      tag_ids: tags,
      task_child_ids: [child],
      expected_hour: 2,
      date_end: false,
      active: true,
    },
    {
      id: bare,
      name: 'Poder',
      project_id: false,
      user_id: false,
      tag_ids: [],
      task_child_ids: [],
      expected_hour: 0,
      date_end: false,
      active: true,
    },
  ]);
  // a many2one asked with its own fields is a list of one
  const tree = ['name', { project_id: ['name', { task_ids: ['project_id', { tag_ids: ['name'] }] }] }];
  // The same many2one reads as [id, name] when asked by name alone, but as a list of records when
  // asked with fields of its own, and as [] when empty.
  assert.deepEqual(readTree(env, 'project.task', [root, bare], tree), [
    {
      id: root,
      name: 'Contrato',
      project_id: [
        {
          id: north,
          name: 'Norte',
          task_ids: [
            {
              id: root,
              project_id: [north, 'Norte'],
              tag_ids: [
                { id: tags[0], name: 'urgente' },
                { id: tags[1], name: 'interno' },
              ],
            },
          ],
        },
      ],
    },
    { id: bare, name: 'Poder', project_id: [] },
  ]);
  // Both contract tasks fit the text regardless of case; the limit leaves the first.
  assert.deepEqual(callMethod(env, 'project.task', 'name_search', ['contr'], { limit: 1 }), [[root, 'Contrato']]);
  // Descending puts the empty project first, then Sur before Norte.
  assert.deepEqual(env.search('project.task', [], { order: 'project_id desc, name' }), [bare, child, root]);
  // An offset of 1 with a limit of 1 is an odd page, where ties would turn round; ordering by id
  // leaves no ties.
  assert.deepEqual(env.search('project.task', [], { order: 'id', offset: 1, limit: 1 }), [child]);
});

test('what a caller gets wrong is lost, passed over or refused as on the real server', () => {
  // Without full rights, so the rules of the models apply.
  const lucia = new Env(env.world, env.ref('user.lucia@example.com'));
  const call = (method: string, ...args: unknown[]) => callMethod(lucia, 'crm.lead', method, args);
  const [tag] = env.search('crm.lead.tag');
  // Plain ids in place of commands are lost without an error, and the time is cut off the date, as
  // the next check shows.
  const lead = call('create', { name: 'Visa', tag_ids: [tag], date_deadline: '2024-03-01T23:00:00.000Z' }) as number;
  // Reading passes over the id that does not exist, while writing to such an id is refused.
  assert.deepEqual(call('read', [lead, 99_999], ['type', 'tag_ids', 'date_deadline']), [
    { id: lead, type: 'lead', tag_ids: [], date_deadline: '2024-03-01' },
  ]);
  // A default from the context comes back as a [6, 0, ids] command, the form that a later create
  // accepts.
  assert.deepEqual(callMethod(lucia.with({ default_tag_ids: [tag] }), 'crm.lead', 'default_get', [['tag_ids']]), {
    tag_ids: [[6, 0, [tag]]],
  });
  assert.throws(() => call('write', [lead], { name: false }), { kind: 'validation_error' });
  assert.throws(() => call('create', {}), { kind: 'validation_error' });
  assert.throws(() => callMethod(lucia, 'res.partner', 'name_search'), { type: 'exceptions.TypeError' });
  // This search narrows nothing: every invoice is counted.
  assert.equal(env.count('account.invoice', [['display_name', 'ilike', 'none']]), env.count('account.invoice'));

  // A tolerated name is passed over when written or read, but still refused in a search. The entry
  // stays in the model for the tests after this one.
  env.model('crm.lead').tolerated.push('lacking');
  call('write', [lead], { name: 'Visado', lacking: 1 });
  assert.deepEqual(call('read', [lead], ['name', 'lacking']), [{ id: lead, name: 'Visado' }]);
  assert.throws(() => call('search', [['lacking', '=', 1]]), { type: 'exceptions.ValueError' });
});

test('groups of dates follow the user’s clock, and empty stages have no sums', () => {
  // Guayaquil is five hours behind UTC, so a local day begins at 05:00 UTC. The task from midnight
  // on 1 February is then at 19:00 on 31 January, which puts both tasks in each of these groups.
  // 31 January 2024 is a Wednesday, so its week runs from Monday the 29th up to 5 February.
  const cases: [string, string, string, string][] = [
    ['day', '31 ene. 2024', '2024-01-31 05:00:00', '2024-02-01 05:00:00'],
    ['week', 'W5 2024', '2024-01-29 05:00:00', '2024-02-05 05:00:00'],
    ['year', '2024', '2024-01-01 05:00:00', '2025-01-01 05:00:00'],
  ];
  for (const [unit, label, from, to] of cases) {
    const by = `date_start:${unit}`;
    // Only the first group is taken: the task without a date forms another, which sorts last.
    const [group] = readGroup(env.with({ tz: 'America/Guayaquil' }), 'project.task', { groupby: by });
    assert.deepEqual(
      [group![by], group!.date_start_count, group!.__domain],
      [label, 2, ['&', ['date_start', '>=', from], ['date_start', '<', to]]],
    );
  }
  // No record has the id 0, so these rows come only from the stages that the field adds by itself.
  const stages = readGroup(env, 'crm.lead', {
    domain: [['id', '=', 0]],
    fields: ['stage_id', 'planned_revenue'],
    groupby: 'stage_id',
  });
  assert.deepEqual(
    stages.map((group) => [group.stage_id_count, group.planned_revenue]),
    env.search('crm.stage').map(() => [0, false]),
  );
});

test('relation commands keep both sides together', () => {
  const project = env.create('project.project', {
    name: 'Este',
    task_ids: [
      [0, 0, { name: 'uno' }],
      [0, 0, { name: 'dos' }],
    ],
  });
  // Read anew at each call, as the commands below change the list.
  const tasks = () => env.get<number[]>('project.project', project, 'task_ids');
  const [one, two] = tasks() as [number, number];
  assert.equal(env.get('project.task', one, 'project_id'), project);

  // Each step starts from what the one before left: 1 changes a task, 3 takes it out, 4 puts it
  // back, 2 deletes the other for good, 6 replaces the list and 5 empties it.
  const steps: [unknown[], () => number[]][] = [
    [[[1, one, { name: 'UNO' }]], () => [one, two]],
    [[[3, one]], () => [two]],
    [[[4, one]], () => [one, two]],
    [[[2, two]], () => [one]],
    [[[6, 0, [bare]]], () => [bare]],
    [[[5]], () => []],
  ];
  for (const [commands, expected] of steps) {
    env.write('project.project', [project], { task_ids: commands });
    assert.deepEqual(tasks(), expected(), JSON.stringify(commands));
  }
  assert.equal(env.get('project.task', one, 'name'), 'UNO');
  // Replacing the list only cut the link of this task, whereas command 2 removed the other task
  // altogether.
  assert.equal(env.get('project.task', one, 'project_id'), false);
  assert.equal(env.exists('project.task', two), false);

  const tag = env.create('project.tags', { name: 'breve' });
  // Commands work in order: the second tag is added and taken out again, so only the new one
  // remains.
  env.write('project.task', [bare], {
    tag_ids: [
      [4, tag],
      [4, tags[0]],
      [3, tags[0]],
    ],
  });
  assert.deepEqual(env.get('project.task', bare, 'tag_ids'), [tag]);
  env.unlink('project.tags', [tag]);
  // Deleting a tag also takes its id out of the records that held it.
  assert.deepEqual(env.get('project.task', bare, 'tag_ids'), []);
  // The last of the tasks made here has to go, since the next test counts on three.
  env.unlink('project.task', [one]);
});

test('groups count, sum and lead to their records', () => {
  // Goes through `callMethod`, which drops null but lets false through; for `limit` and `orderby`,
  // false means none.
  const group = (groupby: string[], lazy = true, domain: Domain = []) =>
    callMethod(env, 'project.task', 'read_group', [], {
      domain,
      fields: ['expected_hour', ...groupby],
      groupby,
      lazy,
      limit: false,
      offset: 0,
      orderby: false,
    }) as Record<string, unknown>[];

  const domain = ['|', ['name', 'ilike', 'contrato'], ['name', '=', 'Poder']];
  const byProject = group(['project_id', 'active'], true, domain);
  // The last group sums to 0 and not to false, because it has a record, if one without hours.
  assert.deepEqual(
    byProject.map((row) => [row.project_id, row.project_id_count, row.expected_hour]),
    [
      [[north, 'Norte'], 1, 2],
      [[south, 'Sur'], 1, 3],
      [false, 1, 0],
    ],
  );
  assert.deepEqual(byProject[0]!.__context, { group_by: ['active'] });
  // Each row's domain must find just the records it counted. For Norte it is ['&', project, '|',
  // name, name]; without the leading "&" the parts would not hold together as one condition.
  assert.deepEqual(
    byProject.map((row) => env.search('project.task', row.__domain as Domain)),
    [[root], [child], [bare]],
  );

  // By UTC the two starts lie in different months, unlike in the test with a zone. The label
  // stands under the full spec, the count under the bare field name.
  const byMonth = group(['date_start:month']);
  assert.deepEqual(
    byMonth.map((row) => [row['date_start:month'], row.date_start_count]),
    [
      ['enero 2024', 1],
      ['febrero 2024', 1],
      [false, 1],
    ],
  );
  assert.deepEqual(
    byMonth.map((row) => env.search('project.task', row.__domain as Domain)),
    [[root], [child], [bare]],
  );

  // When not lazy, all groupings apply at once and the count is called `__count`.
  assert.deepEqual(
    group(['project_id', 'date_start:year'], false).map((row) => [row.project_id, row['date_start:year'], row.__count]),
    [
      [[north, 'Norte'], '2024', 1],
      [[south, 'Sur'], '2024', 1],
      [false, false, 1],
    ],
  );
});
