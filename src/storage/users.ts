import { LocalRecord } from './local-record';

/** Group id to granted or not; an older refresh keeps the list of the granted ids instead. */
export type Groups = Record<string, boolean> | string[];

/** Somebody who signed in on this phone. */
export class Users extends LocalRecord {
  static override readonly store = 'users';

  declare image?: string | false;
  declare company_id?: number;
  declare partner_id?: number;
  declare display_name?: string;
  declare grups?: Groups;
  declare companys?: [number, string][];
  declare patientFavorite?: number[];
  declare group_medical_admin?: boolean;
  userMail = 0;
  userChat = 0;

  /** Empty values are left out, so that saving keeps what is stored. */
  constructor(
    public uid: number,
    public username: string,
    company_id?: number,
    partner_id?: number,
    more: Partial<Users> = {},
  ) {
    super();
    const set = Object.entries({ company_id, partner_id, ...more }).filter(([, value]) => value);
    Object.assign(this, Object.fromEntries(set), { uid, username });
  }

  static parseIUsers(row: Partial<Users> & Pick<Users, 'uid' | 'username'>): Users {
    return new Users(row.uid, row.username, undefined, undefined, row);
  }

  static async get(uid: number): Promise<Users | null> {
    const row = await this.first('uid', uid);
    return row ? this.parseIUsers(row) : null;
  }

  static async getByUsername(username: string): Promise<Users | null> {
    const row = await this.first('username', username);
    return row ? this.parseIUsers(row) : null;
  }

  /** 1 when the row of the uid was deleted, else -1. */
  static async delete(uid: number): Promise<1 | -1> {
    try {
      const row = await this.first('uid', uid);
      await row?.delete();
      return row ? 1 : -1;
    } catch (error) {
      console.warn('Users.delete:', error);
      return -1;
    }
  }

  /** Updates the row of this uid with the fields held here, or adds it: 1, or -1 when refused. */
  override async save(): Promise<1 | -1> {
    try {
      await this.upsert('uid', this.uid);
      return 1;
    } catch (error) {
      console.warn('Users.save:', error);
      return -1;
    }
  }

  /** 1 when added, 0 when it was there already, -1 when it could not be saved. */
  addFavorite(id: number): Promise<1 | 0 | -1> {
    const favorites = this.patientFavorite ?? [];
    const found = favorites.includes(id);
    return this.saveFavorites(found ? favorites : [...favorites, id], !found);
  }

  /** 1 when removed, 0 when it was not there, -1 when it could not be saved. */
  deleteFavorite(id: number): Promise<1 | 0 | -1> {
    const favorites = this.patientFavorite ?? [];
    const index = favorites.indexOf(id);
    return this.saveFavorites(index < 0 ? favorites : favorites.toSpliced(index, 1), index >= 0);
  }

  private async saveFavorites(favorites: number[], changed: boolean): Promise<1 | 0 | -1> {
    if (changed) this.patientFavorite = favorites;
    const saved = await this.save();
    return saved === 1 && !changed ? 0 : saved;
  }
}
