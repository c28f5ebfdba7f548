import { DestroyRef, computed, inject, linkedSignal, signal } from '@angular/core';
import { Loadings } from '../../navigation/loadings';
import { onEnterOrLateSave } from '../../navigation/late-saves';
import { onOnline, whetherInView } from '../../navigation/on-enter';
import { OneAtATime } from '../../navigation/one-at-a-time';
import { Settling } from '../../navigation/settling';
import { ThisPage } from '../../navigation/this-page';
import { AppFailure, ChangedMeanwhile, isRightMissing } from '../../server/failures';
import { OdooProvider } from '../../server/odoo-provider';
import type { Values } from '../../server/types';
import { LocalConfigProvider } from '../../storage/local-config';
import { TextPrompt } from '../form/text-prompt';
import { PagedRows } from '../list/paged-rows';
import { Freshness } from './freshness';
import { NewMessage } from './new-message';
import { RecordGone, readOwn } from './record-gone';
import type { RecordMessage } from './record-messages';
import { RecordOpener } from './record-opener';
import type { ActOptions, RecordAction, RecordButton, RecordData, RecordOptions } from './record-options';
import { RecordStep } from './record-step';
import { readRelated } from './related-reads';
import { SecondLook } from './second-look';

export type * from './record-options';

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
  /** The server itself refuses the record or has none: nothing of it shows, and nothing can be done with it. */
  readonly gone = signal(false);
  readonly shown = computed(() => (this.gone() ? undefined : this.data()));
  /** What is on screen may be out of date: a newer reading is under way. */
  readonly reading = signal(false);
  /** Something was saved since the server itself has last given this record: it may be out of date. */
  readonly outdated = computed(() => !!this.options.reading && this.freshness.isOutdated(this.shown()?.id));
  /** Whether the screen says that it may be out of date: not while it is acted on or read again, or is about to be. */
  readonly warns = computed(() => this.outdated() && !this.acting() && !this.reading() && !this.settling.settling());
  /** Whether what was not read is still loading, or has failed. */
  readonly missing = computed(() =>
    this.reading() || this.readingLater() || !this.step.id() ? 'loading' : ('failed' as const),
  );
  /** What stands there while there is no record. */
  readonly absent = computed(() => (this.options.dataId?.() ? this.missing() : 'empty'));
  /** The fields are read. A row of a list may lack some, and they are not empty for that. */
  readonly known = computed(() => {
    const record = this.shown() as Values | undefined;
    if (!record || this.given()) return !!record;
    return !!this.options.reading?.read.fields?.every((field) => record[field] !== undefined);
  });
  readonly title = computed(() =>
    typeof this.options.title === 'function' ? this.options.title() : this.options.title,
  );
  readonly segments = computed(() => (this.options.segments ?? []).filter(({ show }) => show?.() ?? true));
  readonly buttons = computed(() => this.offered(this.options.buttons));
  readonly actions = computed(() => {
    if (this.unread()) return this.offered(({ ids }) => (this.lacksSection(ids) ? [] : [this.again]));
    return this.options.actionsOnceRead && !this.wasRead() ? [] : this.offered(this.options.actions);
  });

  private readonly config = inject(LocalConfigProvider);
  private readonly freshness = new Freshness();
  private readonly inView = whetherInView();
  private readonly life = inject(DestroyRef);
  private readonly loadings = inject(Loadings);
  private readonly newMessage = inject(NewMessage);
  private readonly odoo = inject(OdooProvider);
  private readonly opener = inject(RecordOpener);
  private readonly page = inject(ThisPage);
  private readonly prompt = inject(TextPrompt);
  private readonly settling = inject(Settling);
  private readonly working = new OneAtATime();
  private readonly secondLook: SecondLook<T>;
  private readonly wasRead = signal(false);
  /** It is the whole record: read here, or by whoever opened the page. */
  private readonly given = computed(() => this.wasRead() || this.options.reread !== 'shown');
  /** So is what it needs of others. An editor that can save without the server makes do with that. */
  private readonly whole = computed(() => {
    const ids = this.shown()?.ids ?? {};
    return this.known() && Object.keys(this.options.reading?.related ?? {}).every((key) => key in ids);
  });
  /** Its facts stand there, but its actions wait for a first reading, and that has failed. */
  private readonly unread = signal(false);
  private readonly again: RecordAction = {
    text: 'COMUN_BTN_RELOAD',
    harmless: true,
    handler: () => this.tryAgain(),
  };
  /** A section that was not read offers to try again by itself. */
  private readonly lacksSection = (ids: object = {}) => this.options.sections?.some(({ of }) => of && !(of in ids));
  /** From the tap on an action to its end, with its questions and notices. */
  private readonly acting = signal(false);
  private readonly readingLater = signal(false);
  /** What was typed for an action that failed, by the record and the title of its question. */
  private readonly typed = new Map<string, string>();
  /** An editor is about to open. */
  private opening = false;
  private readings = 0;
  private showings = 0;

  constructor(readonly options: RecordOptions<T>) {
    this.secondLook = new SecondLook(options);
    onEnterOrLateSave(
      () => this.enter(),
      () => this.readUnasked(),
    );
    onOnline(() => this.readOnceOnline());
  }

  /** Does something to the record, one thing at a time, and reads it again. Tells whether it was done. */
  async act(work: (record: T, typed: string) => Promise<unknown>, options: ActOptions<T> = {}): Promise<boolean> {
    if (this.acting() || !this.data()) return false;
    this.acting.set(true);
    let outcome: 'done' | 'failed' | 'declined';
    try {
      outcome = await this.attempt(work, options);
    } finally {
      this.acting.set(false);
    }
    if (outcome === 'done') await this.conclude(options);
    else if (outcome === 'failed' && this.outdated()) await this.refresh();
    return outcome === 'done';
  }

  /**
   * For work that leaves the record as it is, such as asking which list `next` is to open. Undefined when it failed.
   */
  async run<R>(work: (record: T) => Promise<R>, next?: (result: R) => unknown): Promise<R | undefined> {
    const record = this.data();
    return record && this.working.run(() => work(record), { reads: true, alert: this.options.alert, next });
  }

  /** The user asks for a reading: when it fails they hear of it, also where the phone has answered in its place. */
  async tryAgain(): Promise<void> {
    const failure = await this.readAgain().then(
      () => this.data()?.syncdate && new AppFailure('COMUN_LOADING_DATA_ERROR'),
      (error: unknown) => error,
    );
    if (failure && !this.gone()) await this.tell(failure);
  }

  /**
   * Reads the record again while it stays on screen. That this failed after a save is said there: an alert would read as
   * if the save had failed.
   */
  async refresh(): Promise<boolean> {
    try {
      await this.settling.through(() => this.readAgain());
      return true;
    } catch (error) {
      if (this.options.silent || error instanceof RecordGone || this.outdated()) logged(error);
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

  /** Buttons wait while the record that they would act on is about to be replaced, or may be another by now. */
  private offered<B extends RecordButton | RecordAction>(buttons: ((record: T) => readonly B[]) | undefined): B[] {
    const record = this.shown();
    const waits = ({ needs, harmless }: B) =>
      this.step.busy() || (this.reading() && !(needs === 'whole' && this.whole())) || (this.outdated() && !harmless);
    return ((record && buttons?.(record)) ?? [])
      .filter(({ show }) => show !== false)
      .map((button) => (waits(button) ? { ...button, disabled: true } : button))
      .map((button) => {
        const { needs } = button;
        const isSame = (one: B) => one.show !== false && one.needs === needs && textOf(one) === textOf(button);
        const open = () => {
          const shown = this.data()!;
          return this.edit(needs!, (now) => {
            // an editor shows what it changes; what an action opens need not
            const isKnown = 'tap' in button || this.secondLook.isAlike(shown, now);
            const still = isKnown && buttons!(now).find(isSame);
            return still ? press(still) : this.tell(new ChangedMeanwhile('RECORD_CHANGED'));
          });
        };
        return needs ? { ...button, ['tap' in button ? 'tap' : 'handler']: open } : button;
      });
  }

  /** A row of a list is not, however new on this screen. */
  private isJustRead(): boolean {
    return this.given() && this.freshness.isRecent(this.shown());
  }

  private async edit(needs: 'whole' | 'fresh', open: (record: T) => unknown): Promise<void> {
    if (this.opening) return;
    this.opening = true;
    try {
      await this.openEditor(needs, open);
    } finally {
      this.opening = false;
    }
  }

  /**
   * An editor opens on the whole record, and unless it can save without the server, on an answer that the server itself has
   * just given: with an older one, the save would drop what others have written since.
   */
  private async openEditor(needs: 'whole' | 'fresh', open: (record: T) => unknown): Promise<void> {
    const isReady = () => (needs === 'whole' ? this.whole() : this.isJustRead());
    let failure: unknown;
    if (!isReady()) {
      const [id, isHere] = [this.step.id(), this.opener.place()];
      await this.readAgain().catch((error: unknown) => logged((failure = error)));
      if (this.step.id() !== id || !isHere()) return; // the user has gone on meanwhile
    }
    if (isReady()) await open(this.data()!);
    else if (!this.gone()) await this.tell(isRightMissing(failure) ? failure : new AppFailure('RECORD_EDIT_UNREAD'));
  }

  private async attempt(
    work: (record: T, typed: string) => Promise<unknown>,
    { confirm, prompt, falseFails, notice }: ActOptions<T>,
  ): Promise<'done' | 'failed' | 'declined'> {
    if (confirm && !(await this.loadings.confirm(confirm.text, confirm.title, 'COMUN_BTN_CONFIRM'))) return 'declined';
    const question = `${this.data()!.id} ${prompt}`;
    const typed = prompt ? await this.prompt.ask(prompt, this.typed.get(question)) : '';
    if (typed === null) return 'declined';
    const record = this.data()!;
    const write = async () => {
      if (!this.isJustRead()) await this.secondLook.take(record); // a colleague may have been quicker
      if ((await work(record, typed)) === false && falseFails) throw new Error('The server has refused');
      return true;
    };
    const done = await this.working.run(write, { alert: this.options.alert, onShown: true });
    if (prompt) this.typed.set(question, done ? '' : typed);
    if (!done) return 'failed';
    if (notice) await (await this.loadings.alert(notice.text, notice.title, 'OKAYBTN')).closed;
    return 'done';
  }

  private async conclude({ segment, done, next }: ActOptions<T>): Promise<void> {
    const record = this.data()!;
    if (segment) this.segment.set(segment);
    if (done === 'close') {
      this.acting.set(true); // nothing more is done on a page that is leaving
      await this.page.close();
    } else if (done) {
      this.data.set({ ...record, ...done });
      this.freshness.keepUp(record.id);
    } else await Promise.all([this.refresh(), this.life.destroyed || next?.(record)]);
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
    const stale = this.isStale(first) || !record || this.outdated();
    const refreshed = stale && (await this.refresh());
    // after a failed reading, one alert is enough
    if (first && record && !refreshed && !this.wasRead() && !this.gone()) this.show(record, { quiet: stale });
  }

  private isStale(first: boolean): boolean {
    const { reread } = this.options;
    if (!reread) return false;
    if (typeof reread === 'string') return reread === 'shown' || !first;
    const stale = this.config.getFlag(reread.flag);
    if (stale) this.config.setFlag(reread.flag, false);
    return stale;
  }

  private read(id: number): Promise<T | undefined> {
    const { reading } = this.options;
    return this.freshness.ask(async () => {
      const found = reading && (await readOwn(this.odoo, (server) => reading.read(server, id)));
      return found && this.opener.complete(found, reading.related);
    });
  }

  /** What waits for the server's answer does not wait for a tap, too. */
  private async readOnceOnline(): Promise<void> {
    if (this.outdated() || !this.known() || !this.given()) await this.readUnasked();
  }

  /** No failure is told, and what a question is about stays on screen until it is answered. */
  private async readUnasked(): Promise<void> {
    const can = this.options.reading && this.step.id();
    if (can && !this.reading() && !this.acting()) await this.readAgain().catch(logged);
  }

  /** What comes late, or for a record that has gone from the screen, is dropped: an answer as well as a failure. */
  private async readAgain(): Promise<void> {
    const turn = ++this.readings;
    this.reading.set(true);
    try {
      const record = await this.read(this.step.id());
      if (!record) throw new RecordGone();
      if (turn === this.readings) this.take(record);
    } catch (error) {
      if (turn !== this.readings) return;
      this.reading.set(false);
      this.unread.set(!!this.options.actionsOnceRead && !this.wasRead() && this.known());
      if (error instanceof RecordGone) this.gone.set(true);
      throw error;
    }
  }

  /** A record that has just been read makes all readings that are still under way too late. */
  private take(record: T): void {
    this.readings++;
    if (this.unread()) this.settling.begin(); // an action comes to stand where "try again" was
    this.unread.set(false);
    this.reading.set(false);
    this.wasRead.set(true);
    this.gone.set(false);
    this.show(record);
  }

  private show(record: T, { quiet = false } = {}): void {
    const { later, messages, loaded } = this.options;
    const before = this.data();
    const keep = record.id === before?.id;
    const changed = this.outdated();
    this.freshness.show(record, before?.id);
    this.data.set(later && keep ? { ...record, ids: { ...before.ids, ...record.ids } } : record);
    if (messages) void this.messages.restart({ keep });
    if (later) void this.readLater(record, { ...later, ...(quiet && { tell: false }) }, changed);
    loaded?.(record);
  }

  /** What was there before stays when it cannot be read again, unless the record has changed since. */
  private async readLater(
    record: T,
    { reads, tell }: NonNullable<RecordOptions<T>['later']>,
    changed: boolean,
  ): Promise<void> {
    const turn = ++this.showings;
    const arrived: Values = { ...record.ids };
    const landed = (key: string, answer: unknown): void => {
      arrived[key] = answer;
      if (turn === this.showings)
        this.data.update((shown) => shown && { ...shown, ids: { ...shown.ids, [key]: answer } });
    };
    this.readingLater.set(true);
    try {
      await Promise.all(readRelated(this.odoo, record, reads, landed));
    } catch (error) {
      logged(error);
      if (turn !== this.showings) return;
      if (changed) this.data.update((shown) => shown && { ...shown, ids: arrived });
      if (tell) await this.tell(error);
    } finally {
      if (turn === this.showings) this.readingLater.set(false);
    }
  }

  private async readMessages(): Promise<RecordMessage[]> {
    const ids = this.data()?.message_ids ?? [];
    const reader = this.options.messages?.reader ?? 'read';
    return ids.length ? this.odoo.call<RecordMessage[]>('mail.message', reader, [ids], {}) : [];
  }

  /** Nobody needs to hear of a record that they have left, be it for its editor. */
  private async tell(error: unknown): Promise<void> {
    if (this.inView()) await this.loadings.showError(error, this.options.alert);
  }
}

const textOf = (button: RecordButton | RecordAction): string => ('tap' in button ? button.label : button.text);

const press = (button: RecordButton | RecordAction): unknown => ('tap' in button ? button.tap() : button.handler());

function logged(error: unknown): void {
  console.warn('RecordView:', error);
}
