import { inject, Injectable } from '@angular/core';
import { LocalConfigProvider, type Account } from '../storage/local-config';
import { OfflineData } from '../storage/offline-data';
import { OfflineIdRecord } from '../storage/offline-id-record';
import { OdooRPCService } from './odoo-rpc';
import type { Values } from './types';

/** Sends what was saved while the server was out of reach, of every model. */
@Injectable({ providedIn: 'root' })
export class QuotationsOffline {
  private readonly odooRPC = inject(OdooRPCService);
  private readonly localConfig = inject(LocalConfigProvider);
  private running: Promise<true> | undefined;

  /** Keeps a write for later. A create gets a temporary id. */
  async keep(account: Account, model: string, data: Values, id?: number): Promise<void> {
    const { odooServer, odooDB, odooUser } = account;
    const method = id === undefined ? 'create' : 'write';
    const idRecord = id ?? this.localConfig.getNumberAutoIncrementOffline();
    await new OfflineData(odooServer, odooDB, odooUser, model, method, data, {}, idRecord).save();
  }

  /** One replay at a time: whoever asks while one runs gets its outcome. */
  saveAllOffline(): Promise<true> {
    this.running ??= this.saveAll().finally(() => {
      this.running = undefined;
    });
    return this.running;
  }

  private async saveAll(): Promise<true> {
    const account = this.localConfig.getAccount();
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
    const failures = await this.replay(await this.getAllCreates(account), (row) => this.saveCreate(row));
    if (failures.length) throw failures[0];
  }

  private async saveAllUpdate(account: Account): Promise<void> {
    await this.replay(await this.getAllUpdates(account), (row) => this.saveUpdate(row));
  }

  /** Rows that the server did not take stay, and so do later writes of the same record: order counts. */
  private async replay(rows: OfflineData[], send: (row: OfflineData) => Promise<boolean>): Promise<unknown[]> {
    const failures: unknown[] = [];
    const held = new Set<string>();
    for (const row of rows) {
      const record = `${row.model} ${row.idRecord}`;
      if (held.has(record) || !this.localConfig.isCurrent(row)) continue;
      try {
        if (await send(row)) await this.deleteOnline(row);
        else held.add(record);
      } catch (failure) {
        console.warn('QuotationsOffline: ', failure);
        held.add(record);
        failures.push(failure);
      }
    }
    return failures;
  }

  private async saveCreate(row: OfflineData): Promise<boolean> {
    const id = Number(await this.odooRPC.call(row.model, 'create', [row.args]));
    if (id > 0) await this.createOfflineIdRecord(row.idRecord, id);
    return id > 0;
  }

  private async saveUpdate(row: OfflineData): Promise<boolean> {
    return (await this.odooRPC.call(row.model, 'write', [[row.idRecord], row.args])) === true;
  }

  /** Never fails: the record exists by now, and its row must not be sent again. */
  private async createOfflineIdRecord(idRecord: number, serverId: number): Promise<void> {
    await new OfflineIdRecord(idRecord, serverId)
      .save()
      .catch((error: unknown) => console.warn('QuotationsOffline: ', error));
  }

  private deleteOnline(row: OfflineData): Promise<void> {
    return row.delete();
  }
}
