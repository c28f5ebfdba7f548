import type { WritableSignal } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import type { ErrorAlert } from '../../navigation/loadings';
import type { PageName } from '../../navigation/page-names';
import type { Domain, Values } from '../../server/types';
import type { ListRow } from '../../ui/list/list-row';
import type { BarButton } from '../../ui/page/page-bar';
import type { GroupKind } from '../../ui/pipes/group-pipes';
import type { Opening } from '../../ui/record/record-opener';
import type { Filter, Grouping, Order, SearchTerm } from './list-query';
import type { ScopeOptions } from './list-scope';
import type { Total } from './list-totals';

/** Groups that the server makes. */
export interface GroupOptions {
  readonly by: readonly Grouping[];
  /** What is asked for beside the grouped field and the totals' fields, unless a grouping has fields of its own. */
  readonly fields?: readonly string[];
  /** Conditions that hold in the grouped view alone. */
  readonly domain?: Domain;
  /** Whose state texts the titles take when the list is grouped by `state`. */
  readonly kind?: GroupKind;
  /** What a title says beside the value and the count. Without it: the group's share of the list's totals. */
  readonly title?: (sums: Values, translate: TranslateService) => { readonly note?: string; readonly amount?: number };
  /** Leaves groups without records out. */
  readonly hideEmpty?: boolean;
}

/** Groups that the phone makes of the rows read so far. They are always open. */
export interface SectionOptions<Row> {
  readonly by: keyof Row & string;
  /** The value is null where the field is empty. */
  readonly title: (translate: TranslateService, value: string | null) => string;
}

/** All that makes one list of the back office different from the others. See docs/office.md. */
export interface ListOptions<Row extends { id: number }> extends ScopeOptions {
  readonly title: string | (() => string);
  readonly menu?: boolean;
  readonly buttons?: () => readonly BarButton[];
  readonly model: string;
  readonly fields: readonly string[];
  readonly search?: readonly SearchTerm[];
  /** The least number of letters that is searched for: two, unless said otherwise. */
  readonly searchFrom?: number;
  /** Puts the search in front of the list's own conditions. */
  readonly searchFirst?: boolean;
  readonly searchContext?: Values;
  /** What is searched for, when several lists share it. */
  readonly text?: WritableSignal<string>;
  /** Counts also when there are no rows. */
  readonly counter?: 'always';
  readonly orders?: readonly Order[];
  /** What is asked for while no order is chosen: where records tie in the model's own, pages would lose some. */
  readonly usualOrder?: string;
  readonly filters?: readonly Filter[];
  /** The names of filters that are in force from the start. */
  readonly filtered?: readonly string[];
  readonly groups?: GroupOptions;
  readonly sections?: SectionOptions<Row>;
  readonly row: (record: Row, translate: TranslateService, grouped: boolean) => ListRow;
  /** A footer with totals: of all matches, or of the rows read so far. While grouped, sums are those of the groups. */
  readonly totals?: readonly Total<Row>[];
  readonly totalsOf?: 'matches' | 'rows';
  /** How the record is read and opened, or what a tap does; it gets the ids to step through. Without it, rows only inform. */
  readonly open?: Opening<object> | ((record: Row, itemsPages: number[]) => unknown);
  /** The page that a tap opens: its code is loaded ahead. */
  readonly leadsTo?: PageName;
  /** False when the page of a record does not step to others: their ids are not read then. */
  readonly steps?: boolean;
  /** Which error alert tells of a base, groups or a tapped record that could not be read, and of a failed `act`. */
  readonly alert?: ErrorAlert;
  /** What the page must be opened with: without it, the page closes again. */
  readonly needs?: () => unknown;
  /**
   * Whether the list is read when the page is shown, for the first time or again. After a save or a while away, what was
   * read is read anew in any case.
   */
  readonly reload?: (first: boolean) => boolean;
}
