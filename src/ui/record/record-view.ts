import { DestroyRef, computed, inject, linkedSignal, signal } from '@angular/core';
import { Loadings } from '../../navigation/loadings';
import { onEnterOrLateSave } from '../../navigation/late-saves';
import { OneAtATime } from '../../navigation/one-at-a-time';
import { Settling } from '../../navigation/settling';
import { ThisPage } from '../../navigation/this-page';
import { OdooProvider } from '../../server/odoo-provider';
import { LocalConfigProvider } from '../../storage/local-config';
import { TextPrompt } from '../form/text-prompt';
import { PagedRows } from '../list/paged-rows';
import { NewMessage } from './new-message';
import type { RecordMessage } from './record-messages';
import { RecordOpener } from './record-opener';
import type { ActOptions, RecordData, RecordOptions } from './record-options';
import { RecordStep } from './record-step';
import { readRelated } from './related-reads';

export type * from './record-options';

/** Ends an action with a text of the app's own, given by its key. */
export class Refusal extends Error {
  /** Where the error alert looks for the text. */
  readonly data = { message: this.message };
}

class Gone extends Error {}

/**
 * A record on a screen of its own: its facts, messages and actions, and the way to its neighbours.
 * Make one as a field of the page and show it with `<app-record-view [record]="record" />`.
 */
export class RecordView<T extends RecordData> {
  readonly data = linkedSignal(() => this.options.data());
  readonly messages = new PagedRows<RecordMessage>(async () => ({ rows: await this.readMessages(), last: true }));
  readonly step = new RecordStep<T>(
    (id) => this.read(id),
    (record) => this.take(record),
    (error) => this.tell(error),
  );
  readonly segment = signal('info');
  /** What is on screen may be out of date: a newer reading is under way. */
  readonly reading = signal(false);
  /** What stands there while there is no record. */
  readonly absent = computed(() => {
    if (!this.options.dataId?.()) return 'empty';
    return this.reading() || !this.step.id() ? 'loading' : 'failed';
  });
  readonly title = computed(() =>
    typeof this.options.title === 'function' ? this.options.title() : this.options.title,
  );
  readonly segments = computed(() => (this.options.segments ?? []).filter(({ show }) => show?.() ?? true));
  readonly buttons = computed(() => this.offered(this.options.buttons));
  readonly actions = computed(() =>
    this.options.actionsOnceRead && !this.wasRead() ? [] : this.offered(this.options.actions),
  );

  private readonly config = inject(LocalConfigProvider);
  private readonly life = inject(DestroyRef);
  private readonly loadings = inject(Loadings);
  private readonly newMessage = inject(NewMessage);
  private readonly odoo = inject(OdooProvider);
  private readonly opener = inject(RecordOpener);
  private readonly page = inject(ThisPage);
  private readonly prompt = inject(TextPrompt);
  private readonly settling = inject(Settling);
  private readonly working = new OneAtATime();
  private readonly wasRead = signal(false);
  /** From the tap on an action to its end, with its questions and notices. */
  private acting = false;
  private readings = 0;
  private showings = 0;

  constructor(readonly options: RecordOptions<T>) {
    onEnterOrLateSave(() => this.enter());
  }

  /** Does something to the record, one thing at a time, and reads it again. Tells whether it was done. */
  async act(work: (record: T, typed: string) => Promise<unknown>, options: ActOptions<T> = {}): Promise<boolean> {
    if (this.acting || !this.data()) return false;
    this.acting = true;
    let outcome: 'done' | 'failed' | 'declined';
    try {
      outcome = await this.attempt(work, options);
    } finally {
      this.acting = false;
    }
    if (outcome === 'done') await this.conclude(options);
    else if (outcome === 'failed' && options.rereadOnFailure) await this.readAgain().catch(logged);
    return outcome === 'done';
  }

  /** For work that leaves the record as it is, such as asking which list `next` is to open. Undefined when it failed. */
  async run<R>(work: (record: T) => Promise<R>, next?: (result: R) => unknown): Promise<R | undefined> {
    const record = this.data();
    return record && this.working.run(() => work(record), { reads: true, alert: this.options.alert, next });
  }

  /** Reads the record again while it stays on screen. */
  async refresh(): Promise<boolean> {
    try {
      await this.settling.through(() => this.readAgain());
      return true;
    } catch (error) {
      const { silent } = this.options;
      if (silent === true || (silent && error instanceof Gone)) logged(error);
      else await this.tell(error);
      return false;
    }
  }

  async writeMessage(): Promise<void> {
    const { messages } = this.options;
    const record = this.data();
    if (!messages || !record) return;
    await this.newMessage.openNewMessage(record, messages.model);
    await this.refresh();
  }

  /** Buttons wait while the record that they would act on is about to be replaced. */
  private offered<B extends { readonly show?: boolean; readonly disabled?: boolean }>(
    buttons: ((record: T) => readonly B[]) | undefined,
  ): B[] {
    const record = this.data();
    const wait = this.reading() || this.step.busy();
    return ((record && buttons?.(record)) ?? [])
      .filter(({ show }) => show !== false)
      .map((button) => (wait ? { ...button, disabled: true } : button));
  }

  private async attempt(
    work: (record: T, typed: string) => Promise<unknown>,
    { confirm, prompt, falseFails, notice }: ActOptions<T>,
  ): Promise<'done' | 'failed' | 'declined'> {
    if (confirm && !(await this.loadings.confirm(confirm.text, confirm.title, 'COMUN_BTN_CONFIRM'))) return 'declined';
    const typed = prompt ? await this.prompt.ask(prompt) : '';
    if (typed === null) return 'declined';
    const record = this.data()!;
    const write = async () => {
      if ((await work(record, typed)) === false && falseFails) throw new Error('The server has refused');
      return true;
    };
    const done = await this.working.run(write, { alert: this.options.alert });
    if (!done) return 'failed';
    if (notice) await (await this.loadings.alert(notice.text, notice.title, 'OKAYBTN')).closed;
    return 'done';
  }

  private async conclude({ segment, done }: ActOptions<T>): Promise<void> {
    if (segment) this.segment.set(segment);
    if (done === 'close') {
      this.acting = true; // nothing more is done on a page that is leaving
      await this.page.close();
    } else if (done) this.data.update((record) => record && { ...record, ...done });
    else await this.refresh();
  }

  private async enter(): Promise<void> {
    const record = this.data();
    const id = record?.id ?? this.options.dataId?.();
    if (!id) {
      if (this.options.closesWithoutRecord) await this.page.close();
      return;
    }
    const first = !this.step.id();
    if (first) this.step.start(id, this.options.itemsPages?.());
    const stale = this.isStale(first) || !record;
    const refreshed = stale && (await this.refresh());
    // after a failed reading, one alert is enough
    if (first && record && !refreshed && !this.wasRead()) this.show(record, { quiet: stale });
  }

  private isStale(first: boolean): boolean {
    const { reread } = this.options;
    if (!reread) return false;
    if (typeof reread === 'string') return reread === 'shown' || !first;
    const stale = this.config.getFlag(reread.flag);
    if (stale) this.config.setFlag(reread.flag, false);
    return stale;
  }

  private async read(id: number): Promise<T | undefined> {
    const { reading } = this.options;
    const record = await reading?.read(this.odoo, id);
    return record && this.opener.complete(record, reading?.related);
  }

  /** What comes late, or for a record that has gone from the screen, is dropped: an answer as well as a failure. */
  private async readAgain(): Promise<void> {
    const turn = ++this.readings;
    this.reading.set(true);
    try {
      const record = await this.read(this.step.id());
      if (!record) throw new Gone(`There is no record ${this.step.id()}`);
      if (turn === this.readings) this.take(record);
    } catch (error) {
      if (turn !== this.readings) return;
      this.reading.set(false);
      throw error;
    }
  }

  /** A record that has just been read makes all readings that are still under way too late. */
  private take(record: T): void {
    this.readings++;
    this.reading.set(false);
    this.wasRead.set(true);
    this.show(record);
  }

  private show(record: T, { quiet = false } = {}): void {
    const { later, messages, loaded } = this.options;
    const before = this.data();
    const keep = record.id === before?.id;
    this.data.set(later && keep ? { ...record, ids: { ...before.ids, ...record.ids } } : record);
    if (messages) void this.messages.restart({ keep });
    if (later) void this.readLater(record, { ...later, ...(quiet && { tell: false }) });
    loaded?.(record);
  }

  private async readLater(record: T, { reads, tell }: NonNullable<RecordOptions<T>['later']>): Promise<void> {
    const turn = ++this.showings;
    const landed = (key: string, answer: unknown): void => {
      if (turn === this.showings)
        this.data.update((shown) => shown && { ...shown, ids: { ...shown.ids, [key]: answer } });
    };
    try {
      await Promise.all(readRelated(this.odoo, record, reads, landed));
    } catch (error) {
      if (tell && turn === this.showings) await this.tell(error);
      else logged(error);
    }
  }

  private async readMessages(): Promise<RecordMessage[]> {
    const ids = this.data()?.message_ids ?? [];
    const reader = this.options.messages?.reader ?? 'read';
    return ids.length ? this.odoo.call<RecordMessage[]>('mail.message', reader, [ids], {}) : [];
  }

  /** Nobody needs to hear of a record that they have left. */
  private async tell(error: unknown): Promise<void> {
    if (!this.life.destroyed) await this.loadings.showError(error, this.options.alert);
  }
}

function logged(error: unknown): void {
  console.warn('RecordView:', error);
}
