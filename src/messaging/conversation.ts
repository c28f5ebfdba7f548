import { DestroyRef, ElementRef, computed, inject, signal } from '@angular/core';
import { AppEvents } from '../session/app-events';
import { CommunicationProvider } from '../session/communication-provider';
import { User } from '../session/user';
import { whileShown } from '../session/while-shown';
import { onEnter } from '../navigation/on-enter';
import { ThisPage } from '../navigation/this-page';
import { isUnreachable } from '../server/failures';
import { OdooProvider } from '../server/odoo-provider';
import { type Answer, type Domain, type Many2one, syncdateOf } from '../server/types';
import { LocalConfigProvider } from '../storage/local-config';
import { Loadings } from '../navigation/loadings';
import { PagedRows, type RowsPage, type RowsPlace } from '../ui/list/paged-rows';
import { toHtml } from '../ui/pipes/to-html';
import { type Person, loadMe } from './author';
import { type Draft, Outbox } from './outbox';
import { wordsOf } from './words';

export interface ChatMessage {
  readonly id: number;
  readonly author_id: Many2one;
  /** In UTC; a number for what was written just now. */
  readonly date: string | number;
  readonly body: string | false;
}

/** Messages of a channel that fulfil the conditions, newest first. The server decides how many. */
export type ReadMessages<M> = (server: OdooProvider, channel: number, conditions: Domain) => Promise<Answer<M[]>>;

/** Gives the id of the new message. */
export function postMessage(server: OdooProvider, channel: number, text: string): Promise<number> {
  return server.call('mail.channel', 'message_post', [channel], {
    partner_ids: [],
    body: toHtml(text),
    attachment_ids: [],
    message_type: 'comment',
    content_subtype: 'html',
    subtype: 'mail.mt_comment',
  });
}

/** An answer with fewer messages holds all there are. */
const FULL = 10;

/**
 * The messages of one chat or channel. While its page is shown, new ones arrive by themselves and count as seen.
 * Make one as a field of the page and show it with `<app-message-log [chat]="conversation" />`.
 */
export class Conversation<M extends ChatMessage = ChatMessage> {
  /** From the newest backwards: the next page is the one above. */
  readonly list = new PagedRows<M>((place) => this.readOlder(place));
  readonly messages = computed((): readonly M[] => this.list.rows().toReversed());
  readonly drafts = computed(() => this.box().drafts());
  readonly me = signal<Person>({ id: 0, name: '' });
  /** Those in it whose plain names are known. */
  readonly people = computed(() => [this.me(), ...(this.channel()?.direct_partner ?? [])]);

  private readonly communication = inject(CommunicationProvider);
  private readonly config = inject(LocalConfigProvider);
  private readonly destroyRef = inject(DestroyRef);
  private readonly events = inject(AppEvents);
  private readonly loadings = inject(Loadings);
  private readonly odoo = inject(OdooProvider);
  private readonly outbox = inject(Outbox);
  private readonly page = inject(ThisPage);
  private readonly known = loadMe(inject(User)).then((me) => this.me.set(me));
  private readonly box = computed(() => this.outbox.of(this.channel()?.id ?? 0));
  private readonly account = this.config.getAccount();
  private shown = false;
  private started = false;
  private failing = false;
  /** The newest message that was read, not merely sent: somebody else's may stand before one's own. */
  private newest = 0;
  private sending: Promise<void> = Promise.resolve();

  constructor(
    private readonly channel: () => { readonly id: number; readonly direct_partner?: readonly Person[] } | undefined,
    private readonly read: ReadMessages<M>,
  ) {
    onEnter(() => this.enter());
    whileShown('communication:poll_update', () => this.update());
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener('ionViewWillLeave', () => this.leave());
  }

  /** Reads the conversation anew, for those who came to it see others of its messages. */
  restart(): Promise<void> {
    return this.list.restart({ keep: true });
  }

  send(text: string): void {
    const draft: Draft = { text, date: Date.now(), failed: signal(false) };
    this.change((drafts) => [...drafts, draft]);
    this.post(draft);
  }

  sendAgain(draft: Draft): void {
    if (!draft.failed()) return;
    draft.failed.set(false);
    this.post(draft);
  }

  discard(draft: Draft): void {
    this.change((drafts) => drafts.filter((other) => other !== draft));
  }

  private change(next: (drafts: readonly Draft[]) => readonly Draft[]): void {
    this.box().drafts.update(next);
    void this.outbox.keep(this.box());
  }

  private enter(): void {
    if (!this.channel()) return void this.page.close();
    this.shown = true;
    this.communication.poll();
    this.update();
  }

  private leave(): void {
    this.shown = false;
    if (this.channel()) void this.markSeen();
  }

  private update(): void {
    if (this.started) void this.catchUp();
    else if (!this.list.loading()) void this.list.restart();
  }

  /** Every piece of news tries again: a row of failures is told once. */
  private async catchUp(): Promise<void> {
    try {
      await this.readNewer();
      this.failing = false;
    } catch (error) {
      if (this.failing || !this.shown) return;
      this.failing = true;
      await this.loadings.showError(error);
    }
  }

  private async readOlder({ page }: RowsPlace): Promise<RowsPage<M>> {
    const oldest = page > 1 && this.list.rows().at(-1)?.id;
    const [found] = await Promise.all([
      this.fetch(oldest ? [['id', '<', oldest]] : []),
      this.known,
      this.box().restored,
    ]);
    const syncdate = syncdateOf(found);
    if (oldest) return { rows: found, last: found.length < FULL, syncdate };
    this.started = true;
    this.arrived(found);
    if (!syncdate) await this.lookAbove(found).catch((error: unknown) => console.warn('Conversation:', error));
    const newer = this.list.rows().filter(({ id }) => id > (found[0]?.id ?? 0)); // came while this was read
    return { rows: [...newer, ...found], last: found.length <= FULL, syncdate };
  }

  /** Whether the server itself has answered. */
  private async readNewer(): Promise<boolean> {
    const { found, fresh } = await this.readAll(this.newest ? [['id', '>', this.newest]] : []);
    if (found.length) {
      this.add(found);
      this.arrived(found);
    }
    if (fresh) this.list.syncdate.set('');
    return fresh;
  }

  /** After a draft went out, so much may have been said that its message stands above those read. Answers as `readNewer`. */
  private async lookAbove(read = this.list.rows()): Promise<boolean> {
    const oldest = read.at(-1)?.id ?? 0;
    const after = Math.min(...this.drafts().map((draft) => draft.after ?? oldest));
    if (after >= oldest) return true;
    const { found, fresh } = await this.readAll([
      ['id', '>', after],
      ['id', '<', oldest],
      ['author_id', '=', this.me().id],
    ]);
    this.settle(found);
    return fresh;
  }

  /** After a long absence it takes several reads to close the gap. */
  private async readAll(conditions: Domain): Promise<{ found: M[]; fresh: boolean }> {
    const found: M[] = [];
    let fresh = true;
    for (let full = true; full;) {
      const page = await this.fetch([...conditions, ...(found.length ? [['id', '<', found.at(-1)!.id] as const] : [])]);
      found.push(...page);
      fresh &&= !syncdateOf(page);
      full = page.length >= FULL;
    }
    return { found, fresh };
  }

  private fetch(conditions: Domain): Promise<Answer<M[]>> {
    return this.read(this.odoo, this.channel()!.id, conditions);
  }

  private add(messages: readonly M[]): void {
    const all = (shown: readonly M[]) => new Map([...shown, ...messages].map((message) => [message.id, message]));
    this.list.rows.update((shown) => [...all(shown).values()].sort((a, b) => b.id - a.id));
  }

  private arrived(found: readonly M[]): void {
    this.newest = Math.max(this.newest, found[0]?.id ?? 0);
    this.settle(found);
    if (this.shown) void this.markSeen();
  }

  /** The answer to a message may come late or get lost; the message itself is here then. */
  private settle(found: readonly M[]): void {
    const own = found.filter(({ author_id }) => author_id && author_id[0] === this.me().id);
    const { delivered } = this.box();
    const isHere = (draft: Draft): boolean => {
      const { text, after } = draft;
      const words = wordsOf(toHtml(text));
      if (after === undefined) return false;
      const message = own.findLast(({ id, body }) => id > after && !delivered.has(id) && wordsOf(body) === words);
      if (message) delivered.set(message.id, draft);
      return !!message;
    };
    if (this.drafts().length) this.change((drafts) => drafts.filter((draft) => !isHere(draft)));
  }

  /** Read before this was answered, the message may have been taken for another draft of the same words: that one is back, unsent. */
  private becomes(draft: Draft, id: number): void {
    const { delivered } = this.box();
    for (const [taken, one] of delivered) if (one === draft) delivered.delete(taken); // once arrived, it never comes back
    const other = delivered.get(id);
    other?.failed.set(true); // it may have been tried again meanwhile
    delivered.set(id, draft);
    this.change((drafts) => drafts.flatMap((one) => (one === draft ? (other ?? []) : one)));
  }

  /**
   * In the order of writing. It must be known what stands there before: a lost answer to "Thanks" is told from an older
   * "Thanks" by that, and before a second try it shows what the first one has done.
   */
  private post(draft: Draft): void {
    this.sending = this.sending.then(async () => {
      try {
        if (!this.started) await this.list.restart();
        const current = this.started && !this.list.syncdate() && draft.after === undefined;
        const known = current || (this.started && (await this.readNewer()) && (await this.lookAbove()));
        if (!known) throw new Error('The conversation is not known');
        draft.after ??= this.newest; // the first rows may still be on their way to the list
        await this.outbox.keep(this.box()); // the app may be closed before the answer is there
        if (!this.drafts().includes(draft)) return;
        if (!this.config.isCurrent(this.account)) throw new Error('Its author has left');
        const id = await postMessage(this.odoo, this.channel()!.id, draft.text);
        this.communication.poll(); // a lost connection has ended it
        this.becomes(draft, id);
        const message: ChatMessage = {
          id,
          author_id: [this.me().id, this.me().name],
          date: draft.date,
          body: toHtml(draft.text),
        };
        if (!this.list.rows().some((known) => known.id === id)) this.add([message as M]);
      } catch (error) {
        if (!this.drafts().includes(draft)) return;
        console.warn('Conversation.post:', error);
        draft.failed.set(true);
        if (!this.config.isCurrent(this.account)) return;
        // whoever has left does not see that it failed
        if (this.destroyRef.destroyed || !isUnreachable(error)) await this.loadings.showError(error);
      }
    });
  }

  private async markSeen(): Promise<void> {
    if (!this.config.isCurrent(this.account)) return; // the next user has not seen it
    try {
      await this.odoo.call('mail.channel', 'channel_seen', [[this.channel()!.id]], {});
      this.events.publish('notification:update', { update: true });
    } catch (error) {
      console.warn('Conversation.markSeen:', error);
    }
  }
}
