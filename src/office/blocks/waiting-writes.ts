import { Component, computed, effect, inject, input, output, signal, untracked } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { cloudUploadOutline } from 'ionicons/icons';
import { Loadings } from '../../navigation/loadings';
import { OneAtATime } from '../../navigation/one-at-a-time';
import { Saves } from '../../navigation/saves';
import { Settling } from '../../navigation/settling';
import { AppFailure } from '../../server/failures';
import { OdooProvider } from '../../server/odoo-provider';
import { QuotationsOffline } from '../../server/offline-queue';
import type { OfflineData } from '../../storage/offline-data';

const KINDS: Readonly<Record<string, string>> = { 'sale.order': 'WAITING_SALE', 'purchase.order': 'WAITING_PURCHASE' };

const logged = (error: unknown): void => console.warn('WaitingWrites:', error);

/**
 * What waits on the phone, with a button to send it: inside a list all writes of the account, whatever their model, and on a
 * record its own. Any of them can be thrown away.
 */
@Component({
  selector: 'app-waiting-writes',
  imports: [IonButton, IonIcon, TranslatePipe],
  templateUrl: './waiting-writes.html',
  styleUrl: './waiting-writes.scss',
})
export class WaitingWrites {
  /** The record on which it stands. */
  readonly model = input<string>();
  readonly id = input<number>();
  /** What stands below comes from the phone, so that nobody can see there what has arrived. */
  readonly stale = input(false);
  /** What stands below is to be read again: the server has answered a write, also from another browser tab, or may have it. */
  readonly reread = output();

  private readonly loadings = inject(Loadings);
  private readonly odoo = inject(OdooProvider);
  private readonly queue = inject(QuotationsOffline);
  private readonly saves = inject(Saves);
  protected readonly settling = inject(Settling).settling;
  private readonly translate = inject(TranslateService);
  private readonly working = new OneAtATime();

  private readonly waiting = signal<readonly OfflineData[]>([]);
  /** Why what stands below is to be read again, once nothing is being sent. */
  private readonly news = signal<'answered' | 'doubted' | undefined>(undefined);
  protected readonly rows = computed(() => this.waiting().filter((row) => this.isShown(row)));
  protected readonly sendable = computed(() => this.rows().some((row) => !row.inDoubt));

  constructor() {
    addIcons({ cloudUploadOutline });
    effect(() => {
      this.queue.changes();
      this.read().catch(logged);
    });
    effect(() => {
      const news = this.news();
      if (!news || this.working.busy()) return;
      this.news.set(undefined);
      if (news === 'answered' && this.model()) this.saves.note();
      this.reread.emit();
    });
  }

  protected titleOf({ method, model, name }: OfflineData): string {
    const text = (key: string, values?: object) => this.translate.instant(key, values) as string;
    if (method === 'write' && name) return text('WAITING_WRITE_OF', { name });
    const title = text(method === 'create' ? 'WAITING_CREATE' : 'WAITING_WRITE', {
      kind: text(KINDS[model] ?? 'WAITING_RECORD'),
    });
    return name ? `${title}: ${name}` : title;
  }

  protected doubtOf({ overtaken, method }: OfflineData): string {
    if (overtaken) return 'WAITING_OVERTAKEN';
    return method === 'create' ? 'WAITING_IN_DOUBT' : 'WAITING_CHANGE_IN_DOUBT';
  }

  /** With a row that is in doubt, that one goes too. */
  protected async send(doubted?: OfflineData): Promise<void> {
    const before = this.rows();
    const looked = before.filter((row) => row.inDoubt && row !== doubted);
    await this.working.run(
      async () => {
        if (doubted) await this.queue.release(doubted);
        await this.odoo.clickRetryOffline().catch(logged);
        await this.read();
        const left = this.rows();
        if (left.some((row) => row.inDoubt)) this.news.update((news) => news ?? 'doubted');
        // A refusal, a question or an older doubt stands beside its row, and explains those that wait behind it.
        const isOld = ({ id }: OfflineData) => looked.some((row) => row.id === id);
        const explained = left.filter((row) => row.refusal || row.overtaken || isOld(row));
        if (left.some((row) => !explained.some(({ record }) => record === row.record)))
          throw new AppFailure('WAITING_NOT_SENT');
        // A question may have come to stand under the finger.
        return left.length < before.length || left.some((row) => row.overtaken && !isOld(row));
      },
      { text: 'COMUN_LOADING_SAVE', reads: (changed) => !changed },
    );
  }

  protected async discard(row: OfflineData): Promise<void> {
    if (!(await this.loadings.confirm('WAITING_DISCARD_QUESTION'))) return;
    await this.working.run(() => this.queue.discard(row), { text: null, reads: true });
  }

  private isShown(row: OfflineData): boolean {
    const model = this.model();
    return !model || row.isOf(model, this.id() ?? 0);
  }

  private async read(): Promise<void> {
    const rows = await this.queue.waiting();
    const left = new Map(rows.map((row) => [row.id, row]));
    // What the server refuses, or others have overtaken, tells that the record is no longer as it was.
    const reasonOf = ({ refusal, overtaken }: OfflineData) => refusal ?? JSON.stringify(overtaken);
    const answered = untracked(this.rows).some((row) => {
      const now = left.get(row.id);
      return now ? !!reasonOf(now) && reasonOf(now) !== reasonOf(row) : !this.queue.discarded.has(row.id);
    });
    this.waiting.set(rows);
    if (answered) this.news.set('answered');
  }
}
