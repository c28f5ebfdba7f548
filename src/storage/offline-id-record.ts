import { LocalRecord } from './local-record';

/** The server's id of a record that was created while the server was out of reach. */
export class OfflineIdRecord extends LocalRecord {
  static override readonly store = 'offlineIdRecord';

  constructor(
    public idRecordOffline: number,
    public idRecordOnline: number,
  ) {
    super();
  }

  static get(idRecordOffline: number): Promise<OfflineIdRecord | undefined> {
    return this.first('idRecordOffline', idRecordOffline);
  }
}
