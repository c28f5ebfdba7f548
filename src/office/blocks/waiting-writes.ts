import { Component, computed, effect, inject, output, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { cloudUploadOutline } from 'ionicons/icons';
import { Loadings } from '../../navigation/loadings';
import { OneAtATime } from '../../navigation/one-at-a-time';
import { AppFailure, isUnreachable } from '../../server/failures';
import { OdooProvider } from '../../server/odoo-provider';
import { QuotationsOffline } from '../../server/offline-queue';
import type { OfflineData } from '../../storage/offline-data';

const KINDS: Readonly<Record<string, string>> = { 'sale.order': 'WAITING_SALE', 'purchase.order': 'WAITING_PURCHASE' };

const needsUser = (row: OfflineData): boolean => row.inDoubt || !!row.refusal;

/** Inside a list: how many writes of the account wait on the phone, a button to send them, and those that need a decision. */
@Component({
  selector: 'app-waiting-writes',
  imports: [IonButton, IonIcon, TranslatePipe],
  templateUrl: './waiting-writes.html',
  styleUrl: './waiting-writes.scss',
})
export class WaitingWrites {
  /** Something has reached the server: the list is out of date. */
  readonly sent = output();

  private readonly loadings = inject(Loadings);
  private readonly odoo = inject(OdooProvider);
  private readonly queue = inject(QuotationsOffline);
  private readonly working = new OneAtATime();

  protected readonly rows = signal<readonly OfflineData[]>([]);
  protected readonly troubled = computed(() => this.rows().filter(needsUser));
  protected readonly sendable = computed(() => this.rows().some((row) => !row.inDoubt));

  constructor() {
    addIcons({ cloudUploadOutline });
    effect(() => {
      this.queue.changes();
      this.read().catch((error: unknown) => console.warn('WaitingWrites:', error));
    });
  }

  protected kind({ model }: OfflineData): string {
    return KINDS[model] ?? 'WAITING_RECORD';
  }

  /** With a row that is in doubt, that one goes too. */
  protected async send(doubted?: OfflineData): Promise<void> {
    const before = this.rows().length;
    await this.working.run(
      async () => {
        if (doubted) await this.queue.release(doubted);
        const failure = await this.odoo.clickRetryOffline().then(
          () => undefined,
          (error: unknown) => error,
        );
        const left = await this.read();
        if (left.length < before) this.sent.emit();
        // A refusal stands beside its row, and explains those that wait behind it.
        const explained = new Set(left.filter(needsUser).map((row) => row.record));
        if (isUnreachable(failure) || left.some((row) => !explained.has(row.record)))
          throw new AppFailure('WAITING_NOT_SENT');
      },
      { text: 'COMUN_LOADING_SAVE' },
    );
  }

  protected async discard(row: OfflineData): Promise<void> {
    if (await this.loadings.confirm('WAITING_DISCARD_QUESTION'))
      await this.working.run(() => this.queue.discard(row), { text: null });
  }

  private async read(): Promise<readonly OfflineData[]> {
    const rows = await this.queue.waiting();
    this.rows.set(rows);
    return rows;
  }
}
