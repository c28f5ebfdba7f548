import type { Env } from './env.ts';
import { refuse } from './errors.ts';
import type { Domain, Field } from './registry.ts';
import { textOf } from './text.ts';

export type Test = (id: number) => boolean;
type Compare = (value: unknown) => boolean;

const OPERATORS = new Set([
  '=',
  '!=',
  '<>',
  '<',
  '<=',
  '>',
  '>=',
  '=?',
  'like',
  'not like',
  'ilike',
  'not ilike',
  '=like',
  '=ilike',
  'in',
  'not in',
  'child_of',
  '%>',
]);
const POSITIVE: Record<string, string> = {
  '!=': '=',
  '<>': '=',
  'not in': 'in',
  'not like': 'like',
  'not ilike': 'ilike',
};

/** Turns a domain into a test of one record. Terms without an operator between them must all hold. */
export function compile(env: Env, model: string, domain: Domain): Test {
  const terms = [...domain];
  const next = (): Test => {
    if (!terms.length) throw refuse.value(`Domain ends too early: ${JSON.stringify(domain)}`);
    const term = terms.shift();
    if (term === '!') {
      const a = next();
      return (id) => !a(id);
    }
    if (term === '&' || term === '|') {
      const [a, b] = [next(), next()];
      return term === '&' ? (id) => a(id) && b(id) : (id) => a(id) || b(id);
    }
    return leaf(env, model, term);
  };
  const tests: Test[] = [];
  while (terms.length) tests.push(next());
  return (id) => tests.every((test) => test(id));
}

function leaf(env: Env, model: string, term: unknown): Test {
  const [left, operator, right] = Array.isArray(term) && term.length === 3 ? (term as unknown[]) : [];
  if (typeof operator !== 'string' || !OPERATORS.has(operator))
    throw refuse.value(`Invalid leaf ${JSON.stringify(term)}`);
  if (typeof left === 'number') return () => left === right; // [1, '=', 1] always holds, [0, '=', 1] never
  if (typeof left !== 'string') throw refuse.value(`Invalid leaf ${JSON.stringify(term)}`);
  if (operator === '=?') return right === false || right === null ? () => true : leaf(env, model, [left, '=', right]);

  const dot = left.indexOf('.');
  const name = dot < 0 ? left : left.slice(0, dot);
  const field = env.field(model, name);
  if (field.stored === false && !field.searchable) return () => true;
  const related = (id: number) =>
    [env.get<number | number[] | false>(model, id, name)].flat().filter((key) => key !== false);
  if (dot >= 0) {
    if (!field.relation) throw refuse.value(`Invalid field '${left}' on model '${model}'`);
    const inner = compile(env, field.relation, [[left.slice(dot + 1), operator, right]]);
    return (id) => related(id).some(inner);
  }

  const positive = POSITIVE[operator] ?? operator;
  const test =
    field.type.endsWith('2many') || field.type === 'many2one' || positive === 'child_of'
      ? relation(env, name === 'id' ? model : field.relation, positive, right, related)
      : (
          (compare) => (id: number) =>
            compare(env.get(model, id, name))
        )(scalar(field, positive, right));
  if (operator === positive) return test;
  // to the data base an empty value is neither equal to a text nor different from it
  if (positive === '=' && typeof right === 'string' && !field.relation)
    return (id) => env.get(model, id, name) !== false && !test(id);
  return (id) => !test(id);
}

function relation(
  env: Env,
  other: string | undefined,
  operator: string,
  right: unknown,
  related: (id: number) => number[],
): Test {
  const wanted = [right].flat();
  const empty = wanted.some((value) => value === false || value === null);
  if (!other) return empty ? (id) => !related(id).length : () => false;
  const ids = new Set(wanted.filter((value) => typeof value === 'number'));
  const everyone = env.sudo().with({ active_test: false });
  const naming = { in: '=', child_of: 'ilike' }[operator] ?? operator;
  for (const text of wanted.filter((value) => typeof value === 'string')) {
    for (const id of byName(everyone, other, text, naming)) ids.add(id);
  }
  if (operator === 'child_of') {
    const parent = env.model(other).fields.parent_id ? 'parent_id' : undefined;
    const within = (id: number | false): boolean =>
      !!id && (ids.has(id) || (!!parent && within(everyone.get<number | false>(other, id, parent))));
    return (id) => related(id).some(within);
  }
  return (id) => {
    const found = related(id);
    return found.length ? found.some((key) => ids.has(key)) : empty;
  };
}

export function byName(env: Env, model: string, text: string, operator: string): number[] {
  const { names } = env.model(model);
  return env.matching(model, [...names.slice(1).map(() => '|'), ...names.map((name) => [name, operator, text])]);
}

function scalar(field: Field, operator: string, right: unknown): Compare {
  if (operator === 'in' || (operator === '=' && Array.isArray(right))) {
    const tests = (Array.isArray(right) ? (right as unknown[]) : [right]).map((value) => scalar(field, '=', value));
    return (value) => tests.some((test) => test(value));
  }
  if (operator.endsWith('like')) return like(operator, right);
  if (operator === '%>') return similar(right);
  if (right === false || right === null || field.type === 'boolean')
    return (value) => (!value === !right) === (operator === '=');
  const wanted = comparable(field, operator, right);
  if (operator === '=') return (value) => value === wanted;
  const holds = (value: number | string) =>
    operator === '<'
      ? value < wanted
      : operator === '<='
        ? value <= wanted
        : operator === '>'
          ? value > wanted
          : value >= wanted;
  return (value) => value !== false && holds(value as number | string);
}

function comparable(field: Field, operator: string, right: unknown): number | string {
  if (['integer', 'float', 'monetary'].includes(field.type)) return Number(right);
  const text = textOf(right);
  if (field.type === 'date') return text.slice(0, 10);
  if (field.type === 'datetime' && text.length === 10)
    return `${text} ${operator === '<=' || operator === '>' ? '23:59:59' : '00:00:00'}`;
  return field.type === 'datetime' ? text.slice(0, 19).replace('T', ' ') : text;
}

/** Looks for the pieces between the "%" one after the other: as one expression, a dozen of them would never end. */
function like(operator: string, right: unknown): Compare {
  if (!right) return () => true;
  const pattern = textOf(right)
    .replace(/[.*+?^${}()|[\]\\]/g, '\\$&')
    .replace(/_/g, '.');
  const pieces = (operator.startsWith('=') ? `^${pattern}$` : pattern)
    .split('%')
    .filter(Boolean)
    .map((piece) => new RegExp(piece, operator.endsWith('ilike') ? 'gisu' : 'gsu'));
  return (value) => {
    if (value === false) return false;
    let from = 0;
    return pieces.every((piece) => {
      piece.lastIndex = from;
      const found = piece.test(textOf(value));
      from = piece.lastIndex;
      return found;
    });
  };
}

/** The text stands among the words, accents and capitals aside. */
function similar(right: unknown): Compare {
  const plain = (value: unknown) => textOf(value).normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();
  return (value) => value !== false && plain(value).includes(plain(right));
}
