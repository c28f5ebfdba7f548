import type { PageParams } from '../../navigation/page-names';
import type { Domain, Values } from '../../server/types';
import type { Option } from '../../ui/form/choice-window';
import type { Picker } from '../../ui/form/picked-record';
import { plainText } from '../../ui/pipes/plain-text';
import { toHtml } from '../../ui/pipes/to-html';

/** A record that can be chosen, with whatever was read of it. */
export interface Offered {
  readonly id: Option[0];
  readonly name?: string;
  readonly display_name?: string;
}

/** Where the options of a choice come from. They are read when the form opens, so that they serve without the server. */
export interface OptionSource {
  /** The model whose records are offered, by their names. */
  readonly model?: string;
  /** Which records. A function that fails offers none, and the field stays away. */
  readonly args?: Domain | ((values: Values) => Domain | Promise<Domain>);
  readonly context?: Values | (() => Values);
  /** How many are read at first; 0 for all. The rest is found by a search on the server. */
  readonly limit?: number;
  /** In place of a model's names: all that is offered, as pairs or as records. */
  readonly read?: (values: Values) => Promise<readonly (Option | Offered)[]>;
  /** The field that must be chosen first; with each choice there, the options are read again. */
  readonly dependsOn?: string;
  /** False while they are not to be read yet. */
  readonly ready?: (values: Values) => boolean;
  /** A failed read is told by the alert; else it passes in silence. */
  readonly alert?: boolean;
}

/** The page on which a field's record is picked. */
export type PickerPage = {
  [N in Picker]: {
    readonly page: N;
    /** Where it leaves the record. */ readonly key: string;
    readonly params: PageParams<N>;
  };
}[Picker];

type Rule<V = boolean> = V | ((values: Values) => V);

export interface EditorField<T = Values> {
  readonly name: keyof T & string;
  readonly label: Rule<string>;
  /**
   * "notes" is a text of several lines; "html" looks the same, for what the server holds as HTML. "date" is a day and
   * "datetime" a point in time. "choices" takes several, "radio" shows all its options, "picker" opens a page.
   */
  readonly control: keyof typeof EMPTY;
  /** A title and an explanation above this field and those that follow. */
  readonly section?: { readonly title: string; readonly note?: string };
  /** A line sets this field and those that follow apart. */
  readonly apart?: Rule;
  readonly placeholder?: string;
  readonly show?: Rule;
  /** Only asked of a field that is shown and can be changed. 0 is a number, unless this says "nonzero". */
  readonly required?: Rule<boolean | 'nonzero'>;
  /** Has the star of a required field, yet may stay empty. */
  readonly starred?: boolean;
  /** Shown as a text, which `tap` makes a link. */
  readonly readonly?: Rule;
  readonly tap?: () => unknown;
  /** Sent with every save, changed or not, unless it is empty. */
  readonly always?: boolean;
  /** What it gets when the form opens with it empty, also in a record that exists. */
  readonly fallback?: () => Promise<unknown>;

  /** Of a text of several lines. */
  readonly rows?: number;
  /** Behind a number, such as "%". */
  readonly unit?: string;
  readonly min?: number;

  /** The texts of a fixed list are keys. */
  readonly options?: readonly Option[] | OptionSource;
  readonly picker?: PickerPage;
  /** False: what is chosen can be replaced, but not taken away. */
  readonly clearable?: boolean;
  /** Stands there, disabled, before its options have come; else it appears with them. */
  readonly early?: boolean;
  /** Stays away when nothing is offered; else it stands there disabled. */
  readonly hideEmpty?: boolean;
  /** A value that is not among the options counts as none; else it is shown and kept. */
  readonly offeredOnly?: boolean;
  /** Begins with all its options chosen. */
  readonly allChosen?: boolean;
  /** The texts of what the record holds, when it is more than an id and a name. */
  readonly known?: (record: T) => readonly Option[];
  /** What else a choice changes. It gets the chosen record, or none when the field was cleared. */
  onChoice?(chosen: Offered | undefined, values: Values): Values | undefined;
}

const EMPTY = {
  text: '',
  notes: '',
  html: '',
  number: null,
  check: false,
  date: false,
  datetime: false,
  choice: false,
  choices: [],
  radio: false,
  picker: false,
};

type Control = EditorField['control'];

export const isPair = (value: unknown): value is Option =>
  Array.isArray(value) && value.length === 2 && typeof value[0] === 'number' && typeof value[1] === 'string';

/** Relations by their ids, as the server wants them written. */
export const withIds = (values: object): Values =>
  Object.fromEntries(Object.entries(values).map(([name, value]) => [name, isPair(value) ? value[0] : value]));

export const isEmpty = (value: unknown): boolean => (Array.isArray(value) ? !value.length : value !== 0 && !value);

/** The ids of a relation to many: read as ids or pairs, or given as a default, which is a command. */
const idsOf = (items: readonly unknown[]): unknown[] =>
  items.flatMap((item) => (isPair(item) ? item[0] : Array.isArray(item) ? ((item[2] ?? item[1]) as unknown) : item));

/** A value of the server as its control holds it. */
export function forControl(control: Control, value: unknown): unknown {
  if (value === false || value == null) return EMPTY[control];
  switch (control) {
    case 'html':
      return plainText(value as string);
    case 'choices':
      return idsOf([value].flat());
    case 'choice':
    case 'radio':
    case 'picker':
      return isPair(value) ? value[0] : value !== '0' && (value || false); // 0 and "0" stand for no relation, too
    case 'date':
    case 'datetime':
      return value || false;
    default:
      return value;
  }
}

/** A control's value as the server holds it. */
export function forServer(control: Control, value: unknown): unknown {
  return control === 'html' ? toHtml(value as string) : (value ?? false);
}
