import { credentials } from './credentials';
import { LocalRecord } from './local-record';

const passwordName = (id: number): string => `instance-${id}`;

/** A saved server account. Its password lives in the credential store, not in the row. */
export class MultiInstances extends LocalRecord {
  static override readonly store = 'multiInstances';

  user = '';
  password = '';
  server = '';
  declare imagen?: string;

  constructor(public title: string) {
    super();
  }

  /** Newest first, each with its password. */
  static async all(): Promise<MultiInstances[]> {
    const instances = (await this.list()).reverse();
    const store = await credentials();
    for (const instance of instances) {
      instance.password = (await store.get(passwordName(instance.id!))) ?? '';
    }
    return instances;
  }

  override async save(): Promise<number> {
    const store = await credentials();
    const id = await super.save();
    try {
      await store.set(passwordName(id), this.password);
    } catch (error) {
      await super.delete(); // without its password it would be of no use
      throw error;
    }
    return id;
  }

  override async delete(): Promise<void> {
    if (this.id === undefined) return;
    await (await credentials()).remove(passwordName(this.id));
    await super.delete();
  }

  protected override row(): Record<string, unknown> {
    const { password: _, ...row } = super.row();
    return row;
  }
}
