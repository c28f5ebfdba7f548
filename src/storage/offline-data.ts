import { dayjs, SYNC_DATETIME } from '../dates';
import { db } from './database';
import { LocalRecord } from './local-record';

type Progress = Pick<OfflineData, 'sent' | 'refusal' | 'known' | 'overtaken'>;
export type Kept = Partial<Pick<OfflineData, 'sent' | 'name' | 'known'>>;

/** A create, or a write that adds lines: what it makes would be there twice if it arrived twice. */
export function makesRecords(method: 'create' | 'write', values: Record<string, unknown>): boolean {
  const addsLine = (command: unknown) => Array.isArray(command) && command[0] === 0;
  return method === 'create' || Object.values(values).flat().some(addsLine);
}

/** A create or write that waits for the server. */
export class OfflineData extends LocalRecord {
  static override readonly store = 'offlineData';

  createdate = dayjs().format(SYNC_DATETIME);
  attempts = 0;
  /** How the user knows the record: its number, or for whom it is. Rows of earlier versions have none. */
  name?: string;
  /** What the user saw of the record when they changed it. */
  known?: Record<string, unknown>;
  /** What others have made of that since. */
  overtaken?: Record<string, unknown>;
  /** It has gone out, and no answer has said what became of it. */
  sent = false;
  /** Why the server did not take it the last time: its words, or the key of a text. */
  refusal?: string;

  constructor(
    public odooServer: string,
    public odooDB: string,
    public odooUser: string,
    public model: string,
    public method: 'create' | 'write',
    /** The values to create or write. */
    public args: Record<string, unknown>,
    public kwargs: Record<string, unknown>,
    /** The record written; for a create a temporary negative id. */
    public idRecord: number,
  ) {
    super();
  }

  /** The same for all rows of one record. */
  get record(): string {
    return `${this.model} ${this.idRecord}`;
  }

  isOf(model: string, id: number): boolean {
    return this.model === model && this.idRecord === id;
  }

  get makesRecords(): boolean {
    return makesRecords(this.method, this.args);
  }

  /** Only the user can find out whether it has arrived, or still holds. */
  get inDoubt(): boolean {
    return !!this.overtaken || (this.sent && this.makesRecords);
  }

  /** Marks the row as sent. False when another browser tab was first: the row is gone, or on its way. */
  mark(): Promise<boolean> {
    return this.change({ sent: true, refusal: undefined }, (stored) => !(stored.sent && this.makesRecords));
  }

  /** Whether the row was changed. One that is gone does not come back. */
  async change(state: Partial<Progress>, when: (stored: Progress) => boolean = () => true): Promise<boolean> {
    const work = (await db()).transaction(this.store, 'readwrite');
    const stored = (await work.store.get(this.id!)) as Progress | undefined;
    const changes = !!stored && when(stored);
    await Promise.all([changes && work.store.put({ ...stored, ...state }), work.done]);
    return changes;
  }

  /** The waiting writes of every account on the phone. */
  static async countDataSync(): Promise<number> {
    return (await db()).count(this.store);
  }

  /** Deletes the oldest waiting write of the record. */
  static async deleteByIdRecord(idRecord: number): Promise<void> {
    await (await this.first('idRecord', idRecord))?.delete();
  }

  static async all(odooServer: string, odooDB: string, odooUser: string): Promise<OfflineData[]> {
    const rows = await this.list('odooServer', odooServer);
    return rows.filter((row) => row.odooDB === odooDB && row.odooUser === odooUser);
  }

  static async allCreate(odooServer: string, odooDB: string, odooUser: string): Promise<OfflineData[]> {
    return (await this.all(odooServer, odooDB, odooUser)).filter((row) => row.method === 'create');
  }

  static async allUpdate(odooServer: string, odooDB: string, odooUser: string): Promise<OfflineData[]> {
    return (await this.all(odooServer, odooDB, odooUser)).filter((row) => row.method === 'write');
  }

  static async getDataOffline(
    odooServer: string,
    odooDB: string,
    odooUser: string,
    method: 'create' | 'write',
    model: string,
  ): Promise<OfflineData[]> {
    const rows = await this.all(odooServer, odooDB, odooUser);
    return rows.filter((row) => row.method === method && row.model === model);
  }
}
