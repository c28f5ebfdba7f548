import { Injectable, inject } from '@angular/core';
import { SignIn } from '../../session/sign-in';
import { User } from '../../session/user';
import { user_group_sale_manager, user_group_sale_salesman, user_group_sale_salesman_all_leads } from '../../config';
import { OdooProvider } from '../../server/odoo-provider';
import { type Domain, type Many2one, idOf } from '../../server/types';
import type { Users } from '../../storage/users';

/** Which groups see all documents of a kind, and which only their own. The first group that somebody has decides, in this order. */
export interface DocumentRule {
  readonly all: readonly string[];
  readonly own: readonly string[];
}

export const SALES_DOCUMENTS: DocumentRule = {
  all: [user_group_sale_manager, user_group_sale_salesman_all_leads],
  own: [user_group_sale_salesman],
};

/** The partners of a company. Those of no company belong to all. */
export const partnersOf = (company: unknown): Domain => ['|', ['company_id', '=', false], ['company_id', '=', company]];

/** How long the phone waits for a server that may hang, before it goes by what it knows. */
const PATIENCE = 5000;

/** The signed-in user, as the back office asks for him. */
@Injectable({ providedIn: 'root' })
export class OfficeUser {
  private readonly account = inject(User);
  private readonly odoo = inject(OdooProvider);
  private readonly session = inject(SignIn);

  get uid(): number {
    return Number(this.odoo.getContext().uid);
  }

  /**
   * For a page that comes before any sign-in of this run. Without the server it goes on with what the phone knows;
   * fails when the stored password is refused, and the sign-in page is open then.
   */
  async signInAgain(): Promise<void> {
    if (!(await this.session.again()) && !this.account.isLogin()) throw new Error('Nobody is signed in');
  }

  /** As the phone knows him; null when it knows nobody. */
  stored(): Promise<Users | null> {
    return this.account.loadLocalUserInfo().catch(() => null);
  }

  /** With the name, company and groups of this moment, or the last known ones without the server. */
  async refresh(): Promise<Users | null> {
    const row = await this.stored();
    return row && this.account.getUserInfo2(row);
  }

  /** The company that he works for now: as the server says it, or as the phone knows it without the server. */
  async company(): Promise<number | undefined> {
    const { uid } = this;
    const params = { model: 'res.users', method: 'read', args: [[uid], ['company_id']], kwargs: {} };
    const read = this.odoo.sendRequest<{ company_id: Many2one }[]>('/web/dataset/call_kw', params, PATIENCE);
    const [user] = await read.catch(() => []);
    const company = idOf(user?.company_id);
    const row = await this.stored(); // of whoever is signed in by now
    const isHere = row?.uid === uid && this.account.isLogin(); // who has just left must not come back to the phone
    // what waits on the phone is sent for the company that its fields were chosen for
    if (company && isHere && row.company_id !== company) {
      await Object.assign(row, { company_id: company }).save();
    }
    return company ?? row?.company_id;
  }

  /** The condition that leaves somebody's own documents, or none. The server has rules of its own besides. */
  ownDocuments({ all, own }: DocumentRule, user: Users | null): Domain {
    const belongs = (group: string) => this.account.belongsGroup(user, group);
    return !all.some(belongs) && own.some(belongs) ? [['user_id', '=', this.uid]] : [];
  }
}
