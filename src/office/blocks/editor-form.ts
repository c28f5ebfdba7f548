import { type Signal, computed, effect, linkedSignal, signal, untracked } from '@angular/core';
import { type FieldTree, form, validate } from '@angular/forms/signals';
import { onEnter } from '../../navigation/on-enter';
import { OdooTool } from '../../server/odoo-tool';
import type { Values } from '../../server/types';
import type { Option } from '../../ui/form/choice-window';
import { PickedRecord } from '../../ui/form/picked-record';
import { type EditorField, type Offered, forControl, forServer, isEmpty, isPair } from './editor-field';
import { FieldOptions, optionOf } from './field-options';

interface FormOptions {
  readonly fields: readonly EditorField[];
  /** What the form begins with, as the server holds it. Another record begins it anew. */
  readonly record: Signal<Values>;
  /** False while there is no form, so that nothing is read for it. */
  readonly open?: Signal<boolean>;
  /** Tells that options could not be read. */
  readonly failed?: (error: unknown) => unknown;
}

/** The fields of an editor or of one of its lines: their values, what they offer, what is missing and what has changed. */
export class EditorForm {
  readonly fields: readonly EditorField[];
  private readonly first = computed<Values>(() => this.forControls(this.options.record(), this.fields));
  /** What it began with, and what others have made of that since. */
  private readonly before = linkedSignal(() => this.first());
  /** As the controls hold them. */
  readonly values = linkedSignal(() => this.first());
  readonly tree: FieldTree<Values>;

  private readonly offers = new Map<string, FieldOptions>();
  private readonly pickers = new Map<string, PickedRecord<Offered>>();
  /** By field: records that were picked, or whose names were asked for. */
  private readonly met = signal<Readonly<Record<string, readonly Offered[]>>>({});

  constructor(private readonly options: FormOptions) {
    this.fields = options.fields;
    this.tree = form(this.values, (path) => {
      for (const field of this.fields) validate(path[field.name] as never, () => this.problem(field));
    });
    for (const field of this.fields) {
      if (field.options) this.offer(field, new FieldOptions(field.options, this.values));
      if (field.picker) this.listen(field, new PickedRecord<Offered>(field.picker.key));
    }
  }

  /** What a field says of itself at this moment. */
  rule<V extends boolean | string>(rule: V | ((values: Values) => V) | undefined): V | undefined {
    return typeof rule === 'function' ? rule(this.values()) : rule;
  }

  /** A choice appears with its options. One that is needed stays when they fail to come: a tap asks again. */
  shows(field: EditorField): boolean {
    if (this.rule(field.show) === false) return false;
    const offer = this.offers.get(field.name);
    if (field.hideEmpty && !offer?.list().length) return false;
    if (!offer || offer.records() || field.early || this.rule(field.readonly)) return true;
    return offer.failed() && !!this.rule(field.required);
  }

  optionsOf(name: string): FieldOptions | undefined {
    return this.offers.get(name);
  }

  /** The names of all that the field holds or may come to hold. */
  names(field: EditorField): readonly Option[] {
    const record = this.options.record();
    const held = record[field.name];
    return [
      ...(isPair(held) ? [held] : [held].flat().filter(isPair)),
      ...(field.known?.(record) ?? []),
      ...this.recordsOf(field.name).map(optionOf),
    ];
  }

  /** The record that a field has chosen, with all that was read of it. */
  chosen(name: string): Offered | undefined {
    return this.recordsOf(name).find(({ id }) => id === this.values()[name]);
  }

  /** Whether the user has been at it, even if only to choose the same again. */
  edited(name: string): boolean {
    return this.tree[name]!().dirty();
  }

  /** What differs from the record, as the server would hold it. */
  changes(): Values {
    return this.output(Object.keys(OdooTool.updatePreparateData(this.before(), this.values())));
  }

  /** These fields as the server would hold them; a relation to many is a list of ids. */
  output(names: readonly string[]): Values {
    const values = this.values();
    const control = (name: string) => this.fields.find((field) => field.name === name)?.control ?? 'text';
    return Object.fromEntries(names.map((name) => [name, forServer(control(name), values[name])]));
  }

  /** Marks what is missing or wrong. */
  check(): boolean {
    if (this.tree().invalid()) this.tree().markAsTouched();
    return !this.tree().invalid();
  }

  /** Values that come late go only where the user has not been. */
  fill(record: Values): void {
    const changed = this.changes();
    const free = this.fields.filter(({ name }) => name in record && !(name in changed) && !this.edited(name));
    this.take(free, record);
  }

  /**
   * What others have made of the record is no change of the user's. It is shown where the user has changed nothing, or can
   * change nothing any more. Tells whether that took back a change of theirs.
   */
  follow(record: Values): boolean {
    const changed = this.changes();
    const fields = this.fields.filter(({ name }) => name in record);
    this.before.update((before) => ({ ...before, ...this.forControls(record, fields) }));
    const free = fields.filter(({ name, readonly }) => !(name in changed) || this.rule(readonly));
    this.take(free, record);
    return free.some(({ name }) => name in changed);
  }

  /** Back to the record, without marks. */
  reset(keep: readonly string[] = []): void {
    const kept = keep.map((name) => [name, this.values()[name]] as const);
    this.tree().reset({ ...this.before(), ...Object.fromEntries(kept) });
  }

  async read(field: EditorField): Promise<void> {
    const offer = this.offers.get(field.name);
    if (!offer?.wanted()) return;
    try {
      await offer.read();
    } catch (error) {
      if (offer.source.alert) void this.options.failed?.(error);
      else console.warn(`options of ${field.name}:`, error);
    }
  }

  openPicker({ name, picker }: EditorField): void {
    if (picker) void this.pickers.get(name)?.open(picker.page, picker.params);
  }

  /** The user has chosen: the field holds it already. */
  onChoice(field: EditorField, chosen: readonly Option[]): void {
    this.meet(field, chosen);
    const changes = field.onChoice?.(this.chosen(field.name), this.values()) ?? {};
    const fields = this.fields.filter(({ name }) => name in changes);
    this.set({ ...changes, ...this.forControls(changes, fields) });
    for (const other of fields) void this.lookUp(other);
  }

  private take(fields: readonly EditorField[], record: Values): void {
    this.set(this.forControls(record, fields));
    for (const field of fields) {
      const value = record[field.name];
      if (isPair(value)) this.meet(field, [value]);
      else void this.lookUp(field);
    }
  }

  private offer(field: EditorField, offer: FieldOptions): void {
    this.offers.set(field.name, offer);
    const wanted = computed(() => this.options.open?.() !== false && this.rule(field.show) !== false && offer.wanted());
    effect(() => {
      if (wanted()) untracked(() => void this.read(field));
    });
    effect(() => {
      const records = offer.records();
      this.options.record();
      if (records || offer.failed()) untracked(() => this.settle(field, records));
    });
  }

  /** Brings a field's value into line with its options. */
  private settle(field: EditorField, records: readonly Offered[] | undefined): void {
    const { name, control } = field;
    const ids: unknown[] = records?.map(({ id }) => id) ?? [];
    if (field.allChosen && !this.edited(name)) this.set({ [name]: ids });
    if (field.offeredOnly && records) {
      const offered = [this.values()[name]].flat().filter((id) => ids.includes(id));
      this.set({ [name]: control === 'choices' ? offered : (offered[0] ?? false) });
    }
    void this.lookUp(field);
  }

  /** Finds the names of ids that came without any and are not among the options. */
  private async lookUp(field: EditorField): Promise<void> {
    const offer = this.offers.get(field.name);
    if (!offer?.records() && !offer?.failed()) return;
    const names = new Map<unknown, string>(this.names(field));
    const nameless = [this.values()[field.name]].flat().filter((id) => id && !names.has(id));
    if (nameless.length) this.meet(field, await offer.namesOf(nameless));
  }

  private listen(field: EditorField, picker: PickedRecord<Offered>): void {
    this.pickers.set(field.name, picker);
    onEnter(() => {
      const record = picker.take();
      if (!record) return;
      this.met.update((met) => ({ ...met, [field.name]: [record, ...(met[field.name] ?? [])] }));
      this.set({ [field.name]: record.id });
      this.tree[field.name]!().markAsDirty();
      this.onChoice(field, []);
    });
  }

  private meet({ name }: EditorField, options: readonly Option[]): void {
    const records = options.map(([id, text]) => ({ id, name: text }));
    this.met.update((met) => ({ ...met, [name]: [...(met[name] ?? []), ...records] }));
  }

  private recordsOf(name: string): readonly Offered[] {
    return [...(this.offers.get(name)?.records() ?? []), ...(this.met()[name] ?? [])];
  }

  private set(changes: Values): void {
    this.values.update((values) => ({ ...values, ...changes }));
  }

  private forControls(record: Values, fields: readonly EditorField[]): Values {
    return Object.fromEntries(fields.map(({ name, control }) => [name, forControl(control, record[name])]));
  }

  /** The kind of a problem is the key of its text. */
  private problem(field: EditorField): { kind: string } | undefined {
    if (this.rule(field.show) === false || this.rule(field.readonly)) return undefined;
    const value = this.values()[field.name];
    if (Number.isNaN(value)) return { kind: 'COMUN_NOT_A_NUMBER' };
    const typed = typeof value === 'number' && value !== this.before()[field.name];
    if (typed && value < (field.min ?? -Infinity)) return { kind: 'COMUN_NUMBER_TOO_LOW' };
    const required = this.rule(field.required);
    if (required === 'nonzero' && value === 0) return { kind: 'COMUN_NUMBER_NOT_ZERO' };
    const unseen = field.offeredOnly && !this.offers.get(field.name)?.records();
    return required && (isEmpty(value) || unseen) ? { kind: 'COMUN_REQUIRED' } : undefined;
  }
}
