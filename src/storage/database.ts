import { openDB, type IDBPDatabase, type IDBPTransaction } from 'idb';
import { config_dbname } from '../config';

type Indexes = Readonly<Record<string, string | string[]>>;

/** The fields that make two requests the same request. */
export const ANSWER_KEY = [
  'odooServer',
  'odooDB',
  'odooUser',
  'model',
  'method',
  'args',
  'kwargs',
  'domain',
  'fields',
  'sort',
  'offset',
  'limit',
] as const;

/**
 * The stores that each version of the schema adds, with the indexes that lookups use.
 * A published version never changes: add another one.
 */
export const appDB: readonly Readonly<Record<string, Indexes>>[] = [
  {
    users: { uid: 'uid', username: 'username' },
    odooData: { request: [...ANSWER_KEY], odooServer: 'odooServer' },
    notificationPush: { read: 'read' },
    offlineData: { odooServer: 'odooServer', idRecord: 'idRecord' },
    offlineIdRecord: { idRecordOffline: 'idRecordOffline' },
  },
  { multiInstances: {} },
  { pictures: { age: ['time', 'size'] } },
  { unsentMessages: {} },
];

export type StoreName =
  | 'users'
  | 'odooData'
  | 'notificationPush'
  | 'offlineData'
  | 'offlineIdRecord'
  | 'multiInstances'
  | 'pictures'
  | 'unsentMessages';

export function upgrade(database: IDBPDatabase, from: number, to: number | null): void {
  for (const stores of appDB.slice(from, to ?? appDB.length)) {
    for (const [name, indexes] of Object.entries(stores)) {
      const store = database.createObjectStore(name, { keyPath: 'id', autoIncrement: true });
      for (const [index, fields] of Object.entries(indexes)) store.createIndex(index, fields);
    }
  }
}

let opened: Promise<IDBPDatabase> | undefined;

/** The one open data base. Phones drop the connection now and then: the next use opens it again. */
export function db(): Promise<IDBPDatabase> {
  const forget = (): void => {
    opened = undefined;
  };
  if (!opened) {
    opened = openDB(config_dbname, appDB.length, {
      upgrade,
      terminated: forget,
      blocking: (_current, _blocked, event) => {
        (event.target as IDBDatabase).close();
        forget();
      },
    });
    opened.catch(forget);
  }
  return opened;
}

async function empty(stores: StoreName[]): Promise<void> {
  const work: IDBPTransaction<unknown, StoreName[], 'readwrite'> = (await db()).transaction(stores, 'readwrite');
  await Promise.all([...stores.map((name) => work.objectStore(name).clear()), work.done]);
}

/**
 * Empties the local data. Saved server accounts stay, and so do writes that were never sent:
 * they belong to their server and user, and nobody else sees or sends them.
 */
export class DatabaseTool {
  static cleanData(): Promise<void> {
    return empty(['users', 'odooData', 'pictures', 'notificationPush', 'offlineIdRecord', 'unsentMessages']);
  }

  static cleanDataNoUser(): Promise<void> {
    return empty(['odooData', 'pictures', 'notificationPush', 'offlineIdRecord']);
  }
}
