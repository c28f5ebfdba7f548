import { readdirSync } from 'node:fs';
import type { Area, Route } from './area.ts';
import { Bus } from './bus.ts';
import { Env } from './orm/env.ts';
import { buildRegistry, type Registry } from './orm/registry.ts';
import { Store } from './orm/store.ts';
import { Random } from './random.ts';
import { Secrets } from './secrets.ts';
import type { Seed } from './seed.ts';
import { Sessions } from './sessions.ts';

export interface Mail {
  to: string;
  subject: string;
  link: string;
}

const load = <T>(folder: string, files: RegExp): Promise<[name: string, T][]> =>
  Promise.all(
    readdirSync(new URL(folder, import.meta.url))
      .filter((name) => files.test(name))
      .sort()
      .map(async (name) => [name, ((await import(`./${folder}${name}`)) as { default: T }).default]),
  );

const areas = (await load<Area>('areas/', /^[\w-]+\.ts$/)).map(([, area]) => area);
const seeds = await load<Seed>('data/', /^\d.*\.ts$/);

export const routes: Record<string, Route> = Object.assign({}, ...areas.map((area) => area.routes ?? {})) as Record<
  string,
  Route
>;

const registry = buildRegistry(areas.map((area) => area.models ?? {}));

/** The data as they were at the start, for the next worlds; made anew from time to time, since dates count from now. */
let start: { store: Store; secrets: Secrets; until: number } | undefined;
const KEPT = 600_000;

/** Everything that a server holds; a reset makes a new one, with the data of the first. */
export class World {
  readonly registry: Registry = registry;
  readonly store: Store;
  readonly sessions = new Sessions();
  readonly secrets: Secrets;
  readonly bus = new Bus();
  readonly mails: Mail[] = [];
  /** where the server can be reached, for the links in mails */
  url: string;

  constructor(url = 'http://localhost') {
    this.url = url;
    const known = start && start.until > Date.now() ? start : undefined;
    this.store = known?.store.copy() ?? new Store();
    this.secrets = known?.secrets.copy() ?? new Secrets();
    if (known) return;
    const env = new Env(this, 0, { active_test: false }, true);
    // each file has a chance of its own, so that a new one leaves the others' data as they were
    for (const [name, seed] of seeds) seed(env, new Random(name));
    start = { store: this.store.copy(), secrets: this.secrets.copy(), until: Date.now() + KEPT };
  }
}
