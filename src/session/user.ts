import { Injectable, inject, signal } from '@angular/core';
import { config_has_website, config_minimum_allowed_version, user_grups } from '../config';
import { OdooProvider } from '../server/odoo-provider';
import { OdooRPCService } from '../server/odoo-rpc';
import { OdooTool } from '../server/odoo-tool';
import type { Many2one, SignInReply } from '../server/types';
import { type Account, LocalConfigProvider } from '../storage/local-config';
import { Users } from '../storage/users';

const storageKeyUserServerGet = 'objectnumeruserserverget';
const storageKeyFlag_ShowReclamation = 'flagshowreclamation';
const LAW_FIRM_GROUP = 'plexan.group_law_firm';
/** How often the local row answers before the server is asked again. */
const LOCAL_ANSWERS = 3;

/** A conversation of the chat: with one other person, or a channel for several. */
export interface Channel {
  readonly id: number;
  readonly uuid: string;
  readonly name: string;
  readonly channel_type: 'chat' | 'channel';
  /** The other person of a chat. */
  readonly direct_partner?: readonly { readonly id: number; readonly name: string }[];
  readonly message_unread_counter: number;
}
export interface ChatState {
  needaction_inbox_counter: number;
  channel_slots: Record<'channel_direct_message' | 'channel_channel' | 'channel_private_group', Channel[]>;
}

export interface Credentials {
  server: string;
  user: string;
  password: string;
}

interface LoginOptions {
  /** Take over the language of the server's user. */
  language?: boolean;
  /** Runs once the server has accepted, while the former user's session still stands. */
  accepted?: () => unknown;
}

interface Refresh {
  /** A map of all groups in one request, a list from one request a group, or only whether the user belongs to a law firm. */
  groups: 'map' | 'list' | 'law-firm';
  company: boolean;
}

/** The signed-in user: signing in, the row kept on the phone, groups and account requests. */
@Injectable({ providedIn: 'root' })
export class User {
  private readonly odoo = inject(OdooProvider);
  private readonly rpc = inject(OdooRPCService);
  private readonly config = inject(LocalConfigProvider);
  /** Name and picture as they were read last, for all that show them. */
  readonly face = signal<Pick<Users, 'display_name' | 'image'> | null>(null);
  /** Chosen in this run: no sign-in takes it back. */
  private chosenLang: string | undefined;

  /**
   * Signs in with a client of its own, so that a refusal leaves the present account alone, and takes over server,
   * session, user row and, if wanted, language once the server has accepted. The caller stores name and password.
   */
  async login(
    { server, user, password }: Credentials,
    { language = true, accepted }: LoginOptions = {},
  ): Promise<SignInReply> {
    const client = clientOf(server);
    const reply = await client.login(user, password, language ? config_minimum_allowed_version : null);
    accepted?.();
    // Under the very name that will be stored: the row is found by it, so no other may bear it.
    if (server !== this.config.getServer()) await Users.delete(reply.uid); // there the id is somebody else's
    const namesake = await Users.getByUsername(user);
    if (namesake && namesake.uid !== reply.uid) await Users.delete(namesake.uid);
    const saved = await new Users(reply.uid, user, reply.company_id, reply.partner_id).save();
    // A full phone still knows the user who signs in again.
    if (saved !== 1 && !(await Users.getByUsername(user)))
      throw new DOMException('The user could not be kept on the phone', 'QuotaExceededError');
    this.rpc.adopt(client);
    if (language) {
      if (this.chosenLang) void this.useLang(this.chosenLang).catch(logged('login'));
      else this.setLoginLang(reply);
      this.config.setFlag(storageKeyFlag_ShowReclamation, reply.children_type !== 'athlete');
    }
    return reply;
  }

  /** Only asks whether the server would let this user in. */
  async tryLogin({ server, user, password }: Credentials): Promise<void> {
    const client = clientOf(server);
    await client.login(user, password, config_minimum_allowed_version);
    void client.destroySession();
  }

  logout(): Promise<void> {
    return this.odoo.logout();
  }

  /** Forgets what this run knows of whoever leaves. */
  forget(): void {
    this.face.set(null);
    this.chosenLang = undefined;
  }

  isLogin(): boolean {
    return this.config.isLogin();
  }

  /** From the phone three times, then from the server; at once from the server while the row has no name. */
  async getUser(): Promise<Users> {
    const count = Number(localStorage.getItem(storageKeyUserServerGet) ?? 0);
    const row = await this.loadLocalUserInfo();
    if (row.display_name && count < LOCAL_ANSWERS) {
      this.config.setObject(storageKeyUserServerGet, count + 1);
      return row;
    }
    const fresh = await this.getUserInfo2(row);
    this.config.setObject(storageKeyUserServerGet, 0);
    return fresh;
  }

  /** Fails with false when nobody of the stored name has signed in on this phone. */
  async loadLocalUserInfo(): Promise<Users> {
    const row = await Users.getByUsername(this.config.getAccount().odooUser);
    // eslint-disable-next-line @typescript-eslint/only-throw-error -- callers show no user data then
    if (!row) throw false;
    return row;
  }

  loadServerUserInfo(row: Users): Promise<Users> {
    return this.getUserInfo2(row);
  }

  /** Name, picture, company, counters, groups and companies from the server; what fails keeps its value. */
  getUserInfo2(row: Users): Promise<Users> {
    return this.refresh(row, { groups: 'map', company: true });
  }

  /** As `getUserInfo2`, with the groups as a list of the granted ones. */
  getUserInfo(row: Users): Promise<Users> {
    return this.refresh(row, { groups: 'list', company: true });
  }

  /** Name, picture, counters, and whether the user belongs to a law firm. */
  getFirmUserInfo(row: Users): Promise<Users> {
    return this.refresh(row, { groups: 'law-firm', company: false });
  }

  getUserChatInfo(): Promise<ChatState> {
    return this.odoo.sendRequest('/mail/client_action', {}, 60000);
  }

  /** The granted ones of the groups, each asked for by itself; where that fails, the group is as the row has it. */
  async hasGroup(groups: readonly string[], row?: Users): Promise<string[]> {
    const ask = async (group: string) =>
      (await this.askGroups<boolean>('has_group', [group]).catch(logged('hasGroup'))) ?? this.belongsGroup(row, group);
    const answers = await Promise.all(groups.map(ask));
    return groups.filter((_, index) => answers[index] === true);
  }

  hasGroups(groups: readonly string[]): Promise<Record<string, boolean> | undefined> {
    return this.askGroups<Record<string, boolean>>('has_groups', [groups]).catch(logged('hasGroups'));
  }

  /** On the server alone: what the phone holds of the former company stays. A failure gives 0. */
  setCompany(user: number, company: number): Promise<1 | 0> {
    return this.odoo.setCompany(user, company, false).catch(() => 0);
  }

  belongsGroup(row: Users | null | undefined, group: string): boolean {
    const groups = row?.grups;
    return Array.isArray(groups) ? groups.includes(group) : groups?.[group] === true;
  }

  belongsGroups(row: Users | null | undefined, groups: readonly string[]): boolean {
    return groups.every((group) => this.belongsGroup(row, group));
  }

  // True means success; any other answer is a message to show as it stands.

  register(login: string, name: string): Promise<unknown> {
    return this.odoo.sendRequest('/web/app/signup', { login, name });
  }

  registerPassword(login: string, name: string, password: string): Promise<unknown> {
    const terms = { confirm_password: password, accepted_legal_terms: 'on' };
    return this.odoo.sendRequest('/web/app/signup', { login, name, password, ...terms });
  }

  getResetPass(login: string): Promise<unknown> {
    return this.odoo.sendRequest('/web/app/reset_password', { login });
  }

  resetPass(password: string, confirm_password: string, token: string): Promise<unknown> {
    return this.odoo.sendRequest('/web/app/reset_password', {
      password,
      confirm_password,
      token,
      accepted_legal_terms: true,
    });
  }

  getTokenInfo(token: string): Promise<{ login?: string; name?: string; error?: string }> {
    return this.odoo.sendRequest('/web/app/token_user', { token });
  }

  /** Stores what was read of the signed-in user. Whoever has left meanwhile must not come back to the phone. */
  private keep(row: Users, account: Account): void {
    if (this.config.isCurrent(account) && account.odooUser === row.username) void row.save();
  }

  /** The user's own choice: shown at once, and written to their record. Fails when only that went wrong. */
  setLang(lang: string): Promise<void> {
    this.chosenLang = lang;
    return this.useLang(lang);
  }

  private useLang(lang: string): Promise<void> {
    this.config.setLang(lang.slice(0, 2));
    const written = this.setBackEndLang(lang);
    if (config_has_website) this.setWebsiteLang(lang);
    return written;
  }

  /** A guest sees the website in Spanish; nobody signs in as one yet. */
  setLoginLang({ user_context }: Pick<SignInReply, 'user_context'>, guest = false): void {
    const lang = user_context.lang;
    if (typeof lang === 'string' && lang) void this.useLang(lang).catch(logged('setLoginLang'));
    if (guest) this.setWebsiteLang('es_ES');
  }

  private async setBackEndLang(lang: string): Promise<void> {
    await this.odoo.objectupdate('res.users', Number(this.odoo.getContext().uid), { lang });
    this.odoo.setContextLang(lang);
  }

  private setWebsiteLang(lang: string): void {
    void this.odoo.sendRequestGetChangeWebsiteLang('/website/lang/', lang).catch(logged('setWebsiteLang'));
  }

  private askGroups<T>(method: 'has_group' | 'has_groups', args: readonly unknown[]): Promise<T> {
    return this.odoo.sendRequest(`/web/dataset/call_kw/res.users/${method}`, {
      model: 'res.users',
      method,
      args,
      kwargs: {},
    });
  }

  private async refresh(row: Users, { groups, company }: Refresh): Promise<Users> {
    const account = this.config.getAccount();
    const steps = [this.readProfile(row, company, account), this.readCounters(row), this.readGroups(row, groups)];
    if (company) steps.push(this.readCompanies(row));
    await Promise.all(steps.map((step) => step.catch(logged('getUserInfo'))));
    this.keep(row, account);
    return row;
  }

  private async readProfile(row: Users, company: boolean, account: Account): Promise<void> {
    const fields = ['display_name', 'image', ...(company ? ['company_id'] : [])];
    type Profile = Pick<Users, 'display_name' | 'image'> & { company_id?: Many2one };
    const [profile] = await this.odoo.call<Profile[]>('res.users', 'read', [[row.uid], fields], {});
    if (!profile) return;
    row.display_name = profile.display_name;
    row.image = profile.image;
    if (this.config.isCurrent(account)) this.face.set(profile);
    if (profile.company_id) row.company_id = profile.company_id[0];
  }

  private async readCounters(row: Users): Promise<void> {
    const { needaction_inbox_counter, channel_slots } = await this.getUserChatInfo();
    row.userMail = needaction_inbox_counter;
    row.userChat = OdooTool.countUnreadChat(channel_slots);
  }

  private async readGroups(row: Users, form: Refresh['groups']): Promise<void> {
    if (form === 'law-firm') row.group_medical_admin = await this.askGroups<boolean>('has_group', [LAW_FIRM_GROUP]);
    else
      row.grups =
        (form === 'map' ? await this.hasGroups(user_grups) : await this.hasGroup(user_grups, row)) ?? row.grups;
  }

  private async readCompanies(row: Users): Promise<void> {
    const kwargs = { context: { user_preference: true } };
    row.companys = await this.odoo.call<[number, string][]>('res.company', 'name_search', [], kwargs);
  }
}

/** Anything but a web address would count as a path of the app's own host, which would get name and password. */
function clientOf(server: string): OdooRPCService {
  if (!/^https?:\/\/[^/\s]/i.test(server)) throw new Error('The server needs an address with http or https');
  return OdooRPCService.separate(server);
}

const logged = (operation: string) => (error: unknown) => {
  console.warn(`User.${operation}:`, error);
  return undefined;
};
