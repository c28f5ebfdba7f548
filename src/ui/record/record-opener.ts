import { Injectable, inject } from '@angular/core';
import { AppFailure } from '../../server/failures';
import { OdooProvider } from '../../server/odoo-provider';
import { OdooTool } from '../../server/odoo-tool';
import type { Values } from '../../server/types';
import { type ErrorAlert, Loadings } from '../../navigation/loadings';
import { isRecent } from './asked-at';
import { PagsTool } from './pags-tool';
import { RecordGone } from './record-gone';
import { notingStored } from './noting-stored';
import { Pages } from '../../navigation/pages';
import { type RelatedReads, readRelated } from './related-reads';
import { Stacks } from '../../navigation/stacks';
import { Trail } from '../../navigation/trail';

export type { RelatedReads };

type Rows = Parameters<typeof PagsTool.getListofPages>[0];

/** What a page that is open already still waits for. */
export interface Coming<T extends object = Values> {
  readonly record: Promise<T | undefined>;
  /** Never fails. */
  readonly itemsPages: Promise<number[]>;
  /** Reads both once more. */
  again(): Coming<T>;
}

export interface RecordRead<T extends object = Values> {
  (server: OdooProvider, id: number): Promise<T | undefined>;
  /** What it reads, where that is known: a row that has all this is as good as the record. */
  readonly fields?: readonly string[];
}

/** How a kind of record is opened. `records/reads.ts` has the usual ways of reading. */
export interface Opening<T extends object = Values> {
  /** The model that counts the opening as a view. */
  readonly viewed?: string;
  /** The page is an editor that needs the server: it opens on nothing but the server's own answer. */
  readonly edits?: true;
  /** The page opens with what the caller shows of the record, its id at least, and takes the rest when it comes. */
  readonly atOnce?: boolean;
  readonly read: RecordRead<T>;
  readonly related?: RelatedReads;
  /** Which error alert tells that it could not be read, unless the caller has its own. */
  readonly alert?: ErrorAlert;
  /** The id to step to, where a row of the caller has another. */
  idOf?(row: object): number | undefined;
  /** The records to step through when the caller shows none. */
  neighbours?(server: OdooProvider, record: T, kind?: string): Promise<Rows>;
  open(pages: Pages, record: T, itemsPages: number[], kind?: string, coming?: Coming<T>): unknown;
}

export interface OpenedFrom {
  /** The records that the caller shows: the page steps through them. */
  readonly datas?: Rows | null;
  /** Which kind of firm, professional or partner the caller shows. */
  readonly config?: string;
  /** What the caller shows of the record itself, when it is not among `datas`. */
  readonly row?: object;
  /** Which error alert tells that it could not be read. */
  readonly alert?: ErrorAlert;
  /** The record was made or changed just before: the alert's text, which says that this stands. */
  readonly failure?: string;
}

/** Reads a record and opens its page. */
@Injectable({ providedIn: 'root' })
export class RecordOpener {
  private readonly odoo = inject(OdooProvider);
  private readonly tool = inject(OdooTool);
  private readonly loadings = inject(Loadings);
  private readonly pages = inject(Pages);
  private readonly stacks = inject(Stacks);
  private readonly trail = inject(Trail);
  private last = 0;
  /** Where a page is opening: until it stands, a tap on what it is about to cover opens no other. */
  private opening: (() => boolean) | undefined;

  async open<T extends object>(opening: Opening<T>, id: number, from: OpenedFrom = {}): Promise<void> {
    if (this.opening?.()) return;
    const turn = ++this.last;
    if (opening.viewed) this.tool.getMethod(opening.viewed, 'set_app_viewed', [[id]]).catch(logged);
    await (opening.atOnce ? this.showThenRead(opening, id, from) : this.readThenShow(turn, opening, id, from));
  }

  /** Opens an editor at once on what is at hand, when the server itself has just given that. */
  async edit<T extends object>(opening: Opening<T>, id: number, atHand?: T): Promise<void> {
    if (atHand && isRecent(atHand)) return void (await opening.open(this.pages, atHand, []));
    await this.open({ ...opening, edits: true }, id);
  }

  /** The page tells when the read fails, and goes again when there is no such record. */
  private async showThenRead<T extends object>(opening: Opening<T>, id: number, from: OpenedFrom): Promise<void> {
    const { datas, config, row = datas?.find((shown) => shown.id === id) ?? { id } } = from;
    const coming = this.coming(opening, id, from);
    coming.record.catch(logged); // it may fail before the page is there to hear it
    await this.show(() => opening.open(this.pages, row as T, PagsTool.getListofPages(datas ?? []), config, coming));
  }

  private async show(open: () => unknown): Promise<void> {
    const [{ front }, isWanted] = [this.stacks, this.trail.place()];
    const opening = (this.opening = () => front === this.stacks.front && isWanted());
    try {
      await open();
    } finally {
      if (this.opening === opening) this.opening = undefined;
    }
  }

  private coming<T extends object>(opening: Opening<T>, id: number, from: OpenedFrom): Coming<T> {
    const record = opening.read(this.odoo, id).then((found) => found && this.complete(found, opening.related));
    return {
      record,
      itemsPages: record
        .then((found) => (found ? this.neighbours(opening, found, from.datas, from.config) : []))
        .catch(() => []),
      again: () => this.coming(opening, id, from),
    };
  }

  /** The overlay can be closed before the answer is there: whoever has gone elsewhere or back meanwhile stays there. */
  private async readThenShow<T extends object>(
    turn: number,
    opening: Opening<T>,
    id: number,
    { datas, config, alert = opening.alert, failure }: OpenedFrom,
  ): Promise<void> {
    const settled = Promise.all([
      this.loadings.showLoading('COMUN_LOADING_DATA', true, () => this.last++),
      this.stacks.front.slide,
    ]);
    const waiting = settled.then(([overlay]) => ({ overlay, isHere: this.place() }));
    const tell = (error: unknown) =>
      failure ? this.loadings.showError(failure) : this.loadings.showError(error, alert);
    let finish: () => unknown = () => tell(new RecordGone());
    try {
      let refused: true | undefined; // the phone has it still, from the time when the user could read it
      const server = notingStored(this.odoo, (answer) => (refused ??= answer.refused));
      const record = await opening.read(server, id);
      if (record && !refused) {
        const [itemsPages] = await Promise.all([
          this.neighbours(opening, record, datas, config),
          this.complete(record, opening.related),
        ]);
        finish = () => opening.open(this.pages, record, itemsPages, config);
        if (opening.edits && 'syncdate' in record)
          finish = () => this.loadings.showError(new AppFailure('RECORD_EDIT_UNREAD'), alert);
      }
    } catch (error) {
      logged(error);
      finish = () => tell(error);
    }
    const { overlay, isHere } = await waiting;
    void this.loadings.dismissLoading(overlay); // the page comes while it fades
    if (turn === this.last && isHere()) await this.show(finish);
  }

  /** Fills the record's `ids`; fails when one of the reads does. One of them from the phone makes it a stored record. */
  async complete<T extends object>(record: T, related?: RelatedReads): Promise<T> {
    if (!related) return record;
    const ids: Values = {};
    Object.assign(record, { ids });
    const stored: Values = {};
    const server = notingStored(this.odoo, ({ syncdate }) => (stored.syncdate = syncdate));
    await Promise.all(readRelated(server, record, related, (key, answer) => (ids[key] = answer)));
    return Object.assign(record, stored);
  }

  /** A page without arrows is better than no page. */
  private async neighbours<T extends object>(
    opening: Opening<T>,
    record: T,
    datas: OpenedFrom['datas'],
    config?: string,
  ): Promise<number[]> {
    try {
      if (datas && opening.idOf) return datas.flatMap((row) => opening.idOf?.(row) ?? []);
      return PagsTool.getListofPages(datas ?? (await opening.neighbours?.(this.odoo, record, config)) ?? []);
    } catch (error) {
      logged(error);
      return [];
    }
  }

  /** Tells later whether the page that is in front now still is. */
  place(): () => boolean {
    const { front } = this.stacks;
    const { top, depth } = front;
    return () => front === this.stacks.front && top === front.top && depth === front.depth;
  }
}

function logged(error: unknown): void {
  console.warn('RecordOpener:', error);
}
