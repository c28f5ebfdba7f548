import { ANSWER_KEY } from './database';
import { LocalRecord } from './local-record';

/** A stored answer of the server. */
export class OdooData extends LocalRecord {
  static override readonly store = 'odooData';

  method = '';
  args = '';
  kwargs = '';
  domain = '';
  fields = '';
  sort = '';
  offset = 0;
  limit = 0;
  /** JSON text of the answer. */
  requestData = '';
  syncdate = '';

  constructor(
    public odooServer: string,
    public odooDB: string,
    public odooUser: string,
    public model: string,
  ) {
    super();
  }

  /**
   * Replaces the answer of the same request, or adds it: 1, or -1 when the write is refused.
   * Fails when a key field is neither a text nor a number: such a request has no stored answer.
   */
  override async save(): Promise<1 | -1> {
    const key = this.key();
    try {
      await this.upsert('request', key);
      return 1;
    } catch (error) {
      console.warn('OdooData.Save Error: ', error);
      return -1;
    }
  }

  /** The stored answer of the same request. */
  async search(): Promise<OdooData | undefined> {
    return OdooData.first('request', this.key());
  }

  /** Stored answers of the same account, model, method and arguments that hold one of the words. */
  async searchList(words: readonly string[]): Promise<OdooData[]> {
    const wanted = words.map((word) => word.toLowerCase());
    const same = ANSWER_KEY.slice(0, ANSWER_KEY.indexOf('kwargs')).map((field) => this[field]);
    // A longer key comes after its beginning, and a list after any text or number.
    const rows = await OdooData.list('request', IDBKeyRange.bound(same, [...same, []]));
    return rows
      .filter(({ requestData }) => {
        const text = requestData.toLowerCase();
        return wanted.some((word) => text.includes(word));
      })
      .sort((one, other) => one.id! - other.id!);
  }

  private key(): (string | number)[] {
    const key = ANSWER_KEY.map((field) => this[field]);
    const missing = key.findIndex((value) => typeof value !== 'string' && typeof value !== 'number');
    if (missing >= 0) throw new TypeError(`No stored answer without ${ANSWER_KEY[missing]}`);
    return key;
  }
}
