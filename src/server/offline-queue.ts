import { inject, Injectable, signal } from '@angular/core';
import { LocalConfigProvider, type Account } from '../storage/local-config';
import { type Kept, OfflineData } from '../storage/offline-data';
import { OfflineIdRecord } from '../storage/offline-id-record';
import { AppFailure, failureText, HttpFailure, mayHaveBeenWritten, ServerFailure } from './failures';
import { OdooRPCService } from './odoo-rpc';
import { Overtaken, checkKnown } from './overtaken';
import type { Values } from './types';

const REFUSED = 'COMUN_LOADING_DATA_ERROR';

/** Why the server does not want a write, and never will as it is. An ended session and a broken line say nothing of that. */
function refusalOf(failure: unknown): string | undefined {
  const status = failure instanceof HttpFailure ? failure.status : 0;
  if (status >= 400 && status < 500 && status !== 401) return failureText(failure) || `HTTP ${status}`;
  const refused = failure instanceof ServerFailure && failure.title !== 'session_expired';
  return refused ? failureText(failure) || REFUSED : undefined;
}

/** Keeps what was saved while the server was out of reach, of every model, and sends it. Nothing arrives twice unasked. */
@Injectable({ providedIn: 'root' })
export class QuotationsOffline {
  /** Grows whenever this browser tab or another has changed the queue. */
  readonly changes = signal(0);
  /** Rows that were thrown away before they had ever gone out: nothing has arrived with them. */
  readonly discarded = new Set<unknown>();

  private readonly odooRPC = inject(OdooRPCService);
  private readonly localConfig = inject(LocalConfigProvider);
  private running: Promise<true> | undefined;
  private turn: Promise<unknown> = Promise.resolve();
  private readonly tabs = new BroadcastChannel(OfflineData.store);

  constructor() {
    this.tabs.onmessage = ({ data }) => {
      if (data) this.discarded.add(data);
      this.changes.update((count) => count + 1);
    };
  }

  /** The waiting writes of the account, oldest first. */
  waiting({ odooServer, odooDB, odooUser } = this.localConfig.getAccount()): Promise<OfflineData[]> {
    return OfflineData.all(odooServer, odooDB, odooUser);
  }

  /** Whether a write of the record waits: nothing may overtake it. */
  async holds(model: string, id: number, account = this.localConfig.getAccount()): Promise<boolean> {
    // Where the phone cannot be read, nothing will be sent from it either.
    const rows = await this.waiting(account).catch(() => []);
    return rows.some((row) => row.isOf(model, id));
  }

  /** Keeps a write for later. A create gets a temporary id. `sent`: the server may have it already. */
  async keep(account: Account, model: string, data: Values, id?: number, more: Kept = {}): Promise<void> {
    const { odooServer, odooDB, odooUser } = account;
    const method = id === undefined ? 'create' : 'write';
    const idRecord = id ?? this.localConfig.getNumberAutoIncrementOffline();
    const row = new OfflineData(odooServer, odooDB, odooUser, model, method, data, {}, idRecord);
    await Object.assign(row, more).save();
    this.changed();
  }

  /** Whoever asks while a replay runs gets its outcome. Rows in doubt stay. */
  saveAllOffline(): Promise<true> {
    const account = this.localConfig.getAccount();
    this.running ??= this.alone(() => this.saveAll(account)).finally(() => {
      this.running = undefined;
    });
    return this.running;
  }

  /** Sends the waiting writes of a record, since they would overwrite a newer one later. Fails when one of them stays. */
  async sendEarlier(account: Account, model: string, id: number): Promise<void> {
    const ofRecord = (rows: OfflineData[]) => rows.filter((row) => row.isOf(model, id));
    if (!(await this.holds(model, id, account))) return;
    await this.alone(async () => {
      const [failure] = await this.replay(ofRecord(await this.getAllUpdates(account)));
      if (failure instanceof Error && !refusalOf(failure)) throw failure;
      const left = ofRecord(await this.getAllUpdates(account));
      if (left.length || !this.localConfig.isCurrent(account)) throw new AppFailure('WAITING_EARLIER_WRITE');
    });
  }

  /** The user has looked, and a row in doubt has not arrived, or still holds: the next replay sends it. */
  async release(row: OfflineData): Promise<void> {
    const known = row.known && { ...row.known, ...row.overtaken };
    await this.alone(() => row.change({ sent: false, known, overtaken: undefined }));
  }

  discard(row: OfflineData): Promise<void> {
    if (!row.sent) {
      this.discarded.add(row.id);
      this.tabs.postMessage(row.id);
    }
    return this.alone(() => row.delete());
  }

  /** One at a time, among all browser tabs. Only pages from https or localhost have locks. */
  private alone<T>(work: () => Promise<T>): Promise<T> {
    const locks = navigator.locks as LockManager | undefined;
    const outcome = this.turn.then(() => (locks ? locks.request(OfflineData.store, work) : work()));
    this.turn = outcome.catch(() => undefined);
    return outcome.finally(() => this.changed());
  }

  private changed(): void {
    this.changes.update((count) => count + 1);
    this.tabs.postMessage(null);
  }

  private async saveAll(account: Account): Promise<true> {
    const outcomes = await Promise.allSettled([this.saveAllCreates(account), this.saveAllUpdate(account)]);
    for (const outcome of outcomes) {
      if (outcome.status === 'rejected') throw outcome.reason;
    }
    return true;
  }

  private getAllCreates({ odooServer, odooDB, odooUser }: Account): Promise<OfflineData[]> {
    return OfflineData.allCreate(odooServer, odooDB, odooUser);
  }

  private getAllUpdates({ odooServer, odooDB, odooUser }: Account): Promise<OfflineData[]> {
    return OfflineData.allUpdate(odooServer, odooDB, odooUser);
  }

  /** Fails with the first failure, after every row had its turn. */
  private async saveAllCreates(account: Account): Promise<void> {
    const failures = await this.replay(await this.getAllCreates(account));
    if (failures.length) throw failures[0];
  }

  private async saveAllUpdate(account: Account): Promise<void> {
    await this.replay(await this.getAllUpdates(account));
  }

  /** Rows that the server did not take stay, and so do later writes of the same record: order counts. */
  private async replay(rows: OfflineData[]): Promise<unknown[]> {
    const failures: unknown[] = [];
    const held = new Set<string>();
    for (const row of rows) {
      try {
        if (held.has(row.record) || row.inDoubt || !(await this.send(row))) held.add(row.record);
      } catch (failure) {
        console.warn('QuotationsOffline: ', failure);
        held.add(row.record);
        failures.push(failure);
      }
    }
    return failures;
  }

  /** Whether the row has left the queue. It is marked first: the app may be ended before the answer is there. */
  private async send(row: OfflineData): Promise<boolean> {
    // A server that is away looks like a connection that broke after the sending: asking first spares the user the doubt.
    if (row.makesRecords) await this.odooRPC.getServerInfo();
    const isCurrent = () => this.localConfig.isCurrent(row);
    // the look takes as long as any request: somebody else may have signed in meanwhile
    if (!isCurrent() || (await this.isOvertaken(row)) || !isCurrent() || !(await row.mark())) return false;
    const sending = row.method === 'create' ? this.saveCreate(row) : this.saveUpdate(row);
    const answer = await sending.catch(async (failure: unknown) => {
      await row.change({ sent: mayHaveBeenWritten(failure), refusal: refusalOf(failure) });
      throw failure;
    });
    if (answer === true) await this.deleteOnline(row);
    else if (answer) await this.createOfflineIdRecord(row, answer);
    else await row.change({ sent: false, refusal: REFUSED });
    return !!answer;
  }

  private async isOvertaken(row: OfflineData): Promise<boolean> {
    if (!row.known) return false;
    try {
      await checkKnown(this.odooRPC, row.model, row.idRecord, row.known, row.args);
      return false;
    } catch (failure) {
      if (!(failure instanceof Overtaken)) throw failure;
      const isLocked = failure.values.state === 'done'; // until it is unlocked, there is nothing for the user to decide
      await row.change(isLocked ? { refusal: 'WAITING_LOCKED' } : { overtaken: failure.values, refusal: undefined });
      return true;
    }
  }

  private async saveCreate(row: OfflineData): Promise<number> {
    const id = Number(await this.odooRPC.call(row.model, 'create', [row.args]));
    return id > 0 ? id : 0;
  }

  private async saveUpdate(row: OfflineData): Promise<boolean> {
    return (await this.odooRPC.call(row.model, 'write', [[row.idRecord], row.args])) === true;
  }

  /** The new id takes the row's place in one step: with both on the phone, the record would be made again. */
  private createOfflineIdRecord(row: OfflineData, serverId: number): Promise<void> {
    return row.replaceBy(new OfflineIdRecord(row.idRecord, serverId));
  }

  private deleteOnline(row: OfflineData): Promise<void> {
    return row.delete();
  }
}
