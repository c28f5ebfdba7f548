import type { Signal } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import type { ErrorAlert } from '../../navigation/loadings';
import type { ListRow } from '../list/list-row';
import type { FooterButton } from '../page/footer-buttons';
import type { BarButton } from '../page/page-bar';
import type { Face } from '../page/picture';
import type { FactRows } from './info-rows';
import type { Opening } from './record-opener';
import type { RelatedReads } from './related-reads';
import type { Tone } from './state-tone';

type Of<T, R> = (record: T, translate: TranslateService) => R;

export interface RecordData {
  readonly id: number;
  readonly message_ids?: readonly number[];
  /** What was read of other records. */
  readonly ids?: object;
  /** Set when the record comes from the phone. */
  readonly syncdate?: string;
}

/** Top of a record: its state as a badge, its name, and the figure that matters. */
export interface RecordHead {
  readonly state?: string | false;
  readonly tone?: Tone;
  /** A second badge, for what must not be overlooked. */
  readonly alert?: string | false;
  readonly name: string | false | undefined;
  readonly picture?: Face;
  readonly amount?: number | false;
  readonly detail?: string;
  /** Lines below the name, each a value behind its label. */
  readonly facts?: readonly HeadFact[];
}

export interface HeadFact {
  readonly label: string;
  readonly value: string | false | undefined;
  /** The value is a badge. */
  readonly badge?: boolean;
  readonly tone?: Tone;
}

/** It leaves the record as it is, like printing: it also works on one that is out of date. */
interface Harmless {
  readonly harmless?: true;
}

export type RecordButton = BarButton & Harmless;

export interface RecordAction extends FooterButton, Harmless {
  readonly show?: boolean;
  /** It opens something that works on the record, as an edit button does. */
  readonly needs?: BarButton['needs'];
}

/** Stands between the information and the messages; each item is a block of rows. */
export interface RecordSegment<T extends RecordData> {
  readonly title: string;
  readonly show?: () => boolean;
  readonly items?: Of<T, readonly FactRows[]>;
  readonly sections?: readonly RecordSection<T>[];
}

/** Stands below the information, or in a segment, and has one of `rows`, `facts` and `content`. */
export interface RecordSection<T extends RecordData> {
  /** Left out where the name of the segment says it already. */
  readonly title?: string;
  readonly show?: (record: T) => boolean;
  /** What it shows stands under this key of the record's `ids`. Until that is read, it loads, or offers to try again. */
  readonly of?: keyof NonNullable<T['ids']>;
  /** Records that belong to this one, as a list shows them. */
  readonly rows?: Of<T, readonly (ListRow & { readonly tap?: () => unknown })[]>;
  /** Stands there when there are no rows; without it, the section is left out. */
  readonly empty?: string | ((record: T) => string);
  readonly facts?: Of<T, FactRows>;
  /** What the page puts inside `<app-record-view>`. */
  readonly content?: true;
}

/** All that makes one record screen different from the others. See docs/office.md. */
export interface RecordOptions<T extends RecordData> {
  readonly title: string | (() => string);
  readonly buttons?: (record: T) => readonly RecordButton[];
  /** What the opener handed to the page. */
  readonly data: Signal<T | undefined>;
  /** In place of `data`: the page reads the record itself. */
  readonly dataId?: Signal<number | undefined>;
  /** Handed no record, the page goes again; else it says that there is nothing to show. */
  readonly closesWithoutRecord?: boolean;
  readonly itemsPages?: Signal<readonly number[] | null | undefined>;
  readonly reading?: Pick<Opening<T>, 'read' | 'related'>;
  /**
   * Read after each reading, without holding the record back: each answer joins its `ids` as it comes. One that fails
   * leaves what was there, and is told only with `tell`.
   */
  readonly later?: { readonly reads: RelatedReads; readonly tell?: boolean };
  /**
   * When it is read again: on each showing; on each but the first, when the opener has just read it; or when a flag is set.
   * Without it, the record stays as it was handed over.
   */
  readonly reread?: 'shown' | 'shown again' | { readonly flag: string };
  /** No alert when reading it again fails, unless the user has asked for that. */
  readonly silent?: true;
  /** The short form of the error alert has no text of its own for a refused access. */
  readonly alert?: ErrorAlert;
  /** Which model its messages are written to, and how they are read. */
  readonly messages?: { readonly model: string; readonly reader: 'read' | 'message_format' };
  readonly head: Of<T, RecordHead>;
  readonly rows: Of<T, FactRows>;
  readonly sections?: readonly RecordSection<T>[];
  readonly segments?: readonly RecordSegment<T>[];
  readonly actions?: (record: T) => readonly RecordAction[];
  /** The actions stand under the name, not in the footer. */
  readonly actionsInHead?: boolean;
  /** What was handed over does not tell which actions there are: none shows before the first reading. */
  readonly actionsOnceRead?: boolean;
  /** Runs for each record that comes on screen and after each reading: for lists that its actions offer. */
  readonly loaded?: (record: T) => unknown;
}

/** What stands around the work of an action. Texts are keys. */
export interface ActOptions<T> {
  /** Asks first whether the user means it. */
  readonly confirm?: { readonly title: string; readonly text: string };
  /** Asks first for a text under this title, which the work is given. */
  readonly prompt?: string;
  /** The answer false is the server's way to refuse. */
  readonly falseFails?: boolean;
  /** Tells of the success; what follows waits until that is closed. */
  readonly notice?: { readonly title: string; readonly text: string };
  /** The segment to show after a success: "info", or a segment's title. */
  readonly segment?: string;
  /** In place of reading the record again: the page closes, or the record takes these values. */
  readonly done?: 'close' | Partial<T>;
  /** Runs beside that reading, unless the page was left: for a page that is to open. */
  readonly next?: (record: T) => unknown;
}
