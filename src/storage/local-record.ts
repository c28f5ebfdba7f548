import { db, type StoreName } from './database';
import { passing } from './passing';

type RecordClass<T> = { readonly store: StoreName; readonly prototype: T };

/** A row of the local data base: the fields that an object holds. */
export abstract class LocalRecord {
  declare static readonly store: StoreName;
  declare id?: number;

  /** Adds this object as a new row and gives the row's id. */
  async save(): Promise<number> {
    this.id = Number(await (await db()).add(this.store, this.row()));
    return this.id;
  }

  async delete(): Promise<void> {
    if (this.id !== undefined) await (await db()).delete(this.store, this.id);
  }

  /** Deletes this row and adds the other, both or neither. */
  async replaceBy(other: LocalRecord): Promise<void> {
    const work = (await db()).transaction([this.store, other.store], 'readwrite');
    const steps = [work.objectStore(this.store).delete(this.id!), work.objectStore(other.store).add(other.row())];
    await Promise.all([...steps, work.done]);
  }

  protected get store(): StoreName {
    return (this.constructor as unknown as RecordClass<this>).store;
  }

  /** What is stored. A member without a value is no member: it must not overwrite a stored one. */
  protected row(): Record<string, unknown> {
    return Object.fromEntries(Object.entries(this).filter(([, value]) => value !== undefined));
  }

  /** Writes this object's fields into the oldest row with the key, or adds a row. */
  protected async upsert(index: string, key: IDBValidKey): Promise<void> {
    await passing(db, this.store, 'readwrite', async (store) => {
      const stored = (await store.index(index).get(key)) as { id: number } | undefined;
      const row = this.row();
      await (stored ? store.put({ ...stored, ...row, id: stored.id }) : store.add(row));
    });
  }

  /** The oldest row with the key. */
  protected static async first<T extends LocalRecord>(
    this: RecordClass<T>,
    index: string,
    key: IDBValidKey,
  ): Promise<T | undefined> {
    const read = passing(db, this.store, 'readonly', (store) => store.index(index).get(key));
    const row = (await read) as object | undefined;
    return row && asRecord(this, row);
  }

  /** All rows, or those with the key, oldest first; with a range of keys in their order. */
  protected static async list<T extends LocalRecord>(
    this: RecordClass<T>,
    index?: string,
    key?: IDBValidKey | IDBKeyRange,
  ): Promise<T[]> {
    const rows = await passing(db, this.store, 'readonly', (store) =>
      index === undefined ? store.getAll() : store.index(index).getAll(key),
    );
    return (rows as object[]).map((row) => asRecord(this, row));
  }
}

function asRecord<T extends object>(type: RecordClass<T>, row: object): T {
  return Object.assign(Object.create(type.prototype) as T, row);
}
