import { type Signal, computed, inject, linkedSignal } from '@angular/core';
import { type FieldTree, form, validate } from '@angular/forms/signals';
import { ThisPage } from '../../navigation/this-page';
import { OdooProvider } from '../../server/odoo-provider';
import { OdooTool } from '../../server/odoo-tool';
import type { Domain, Values } from '../../server/types';
import { LocalConfigProvider } from '../../storage/local-config';
import type { Option } from '../../ui/form/choice-window';
import { OneAtATime } from '../../navigation/one-at-a-time';
import { plainText } from '../../ui/pipes/plain-text';

/** Where the options of a choice come from: the names of a model's records, searched on the server. */
export interface OptionSource {
  readonly model: string;
  /** Which records, where it depends: on what else was chosen, or on the user. */
  readonly args?: Domain | ((values: Values) => Domain | Promise<Domain>);
  readonly context?: Values;
  /** False while something else must be chosen first. */
  readonly ready?: (values: Values) => boolean;
}

export interface EditorField<T> {
  readonly name: keyof T & string;
  readonly label: string;
  /** "choices" takes several; "notes" is a text of several lines, which the server may hold as HTML. */
  readonly control: 'text' | 'notes' | 'number' | 'check' | 'date' | 'datetime' | 'choice' | 'choices';
  readonly required?: boolean;
  readonly show?: (values: Values) => boolean;
  /** Behind the value, such as "%". */
  readonly unit?: string;
  readonly placeholder?: string;
  readonly options?: readonly Option[] | OptionSource;
  /** The texts of what the record holds, when it is more than an id and a name. */
  readonly known?: (record: T) => readonly Option[];
}

/** All that makes one editor of the back office different from the others. See docs/office.md. */
export interface EditorOptions<T extends { id: number }> {
  readonly title: string | (() => string);
  readonly model: string;
  /** The record to change; without one, a new record is made. */
  readonly data: Signal<T | undefined>;
  /** What a new record begins with. It is sent, whether or not a field shows it. */
  readonly start?: () => Values;
  readonly fields: readonly EditorField<T>[];
  /** Set when something was saved, for the screens below. */
  readonly flag?: string;
}

const EMPTY = {
  text: '',
  notes: '',
  number: null,
  check: false,
  date: false,
  datetime: false,
  choice: false,
  choices: [],
};

/** A field's value as its control holds it. */
function shown({ name, control }: EditorField<never>, record: Values): unknown {
  const value = record[name] ?? false;
  if (control === 'choice') return Array.isArray(value) ? (value[0] as unknown) : value;
  if (control === 'notes') return plainText(value as string | false);
  return value === false ? EMPTY[control] : value;
}

/**
 * An editor of the back office. It sends what was changed and nothing else, once, and closes when that is saved.
 * Make one as a field of the page and show it with `<app-office-editor [editor]="editor" />`.
 */
export class OfficeEditor<T extends { id: number }> {
  readonly title = computed(() =>
    typeof this.options.title === 'function' ? this.options.title() : this.options.title,
  );
  private readonly before = computed<Values>(() => {
    const record = (this.options.data() ?? this.options.start?.() ?? {}) as Values;
    return Object.fromEntries(this.options.fields.map((field) => [field.name, shown(field, record)]));
  });
  readonly values = linkedSignal(() => this.before());
  readonly form: FieldTree<Values>;
  readonly saving = new OneAtATime();

  private readonly config = inject(LocalConfigProvider);
  private readonly odoo = inject(OdooProvider);
  private readonly page = inject(ThisPage);

  constructor(readonly options: EditorOptions<T>) {
    this.form = form(this.values, (path) => {
      for (const field of options.fields.filter(({ required }) => required)) {
        validate(path[field.name] as never, ({ value }: { value: () => unknown }) =>
          value() || !this.shows(field) ? undefined : { kind: 'required' },
        );
      }
    });
  }

  shows(field: EditorField<T>): boolean {
    return field.show?.(this.values()) ?? true;
  }

  async save(): Promise<void> {
    if (this.form().invalid()) {
      this.form().markAsTouched();
      return;
    }
    await this.saving.run(() => this.send(), {
      text: 'COMUN_LOADING_SAVE',
      done: () => {
        if (this.options.flag) this.config.setFlag(this.options.flag, true);
        return this.page.close();
      },
    });
  }

  private async send(): Promise<true> {
    const { model, data, start } = this.options;
    const changed = OdooTool.updatePreparateData(this.before(), this.values());
    const id = data()?.id;
    const answer = id
      ? this.odoo.objectupdate(model, id, { id, ...changed })
      : this.odoo.objectSave(model, { ...OdooTool.savePreparateData(start?.() ?? {}), ...changed });
    if (!(await answer)) throw new Error('The server has not saved it');
    return true;
  }
}
