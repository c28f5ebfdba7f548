import { dayjs, SYNC_DATETIME } from '../dates';
import { db } from './database';
import { LocalRecord } from './local-record';

/** A create or write that waits for the server. */
export class OfflineData extends LocalRecord {
  static override readonly store = 'offlineData';

  createdate = dayjs().format(SYNC_DATETIME);
  attempts = 0;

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
