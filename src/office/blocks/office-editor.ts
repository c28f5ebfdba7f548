import { DestroyRef, type Signal, computed, effect, inject, signal, untracked } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import { type ErrorAlert, Loadings } from '../../navigation/loadings';
import { onEnter } from '../../navigation/on-enter';
import { OneAtATime } from '../../navigation/one-at-a-time';
import { Settling } from '../../navigation/settling';
import { ThisPage } from '../../navigation/this-page';
import { ChangedMeanwhile, isUnreachable } from '../../server/failures';
import { OdooProvider } from '../../server/odoo-provider';
import { Overtaken } from '../../server/overtaken';
import type { Values } from '../../server/types';
import { LocalConfigProvider } from '../../storage/local-config';
import type { RecordHead } from '../../ui/record/record-view';
import { type EditorField, isEmpty, withIds } from './editor-field';
import { EditorForm } from './editor-form';
import { createdFields, prepared, writtenFields } from './editor-values';
import type { LineEditor } from './line-editor';

/** The footer of a window. */
export const CANCEL_OK = { cancel: 'DISMISSBTN', ok: 'OKAYBTN' };

interface Saved<T> {
  /** Its record is created, or written when `data` has one. */
  readonly model: string;
  /**
   * Without the server the save waits on the phone: the user is told, and the editor closes. It waits under the record's own
   * name; this field names a new one.
   */
  readonly offline?: keyof T & string;
  /** Whether nothing is saved any more once a colleague has brought the record into this state, such as "posted". */
  readonly isOver?: (state: string) => boolean;
}

interface Sent {
  /** Another end, such as a wizard. It gets all fields, changed or not, and has succeeded unless it fails. */
  readonly send: (values: Values) => Promise<unknown>;
}

/** All that makes one editor of the back office different from the others. See docs/office.md. */
export type EditorOptions<T extends object> = (Saved<T> | Sent) & {
  readonly title: string | (() => string);
  /** The record to change; without one, a new record is made. */
  readonly data?: Signal<(T & { readonly id: number }) | undefined>;
  /** What a new record begins with. It is sent, whether or not a field shows it. */
  readonly start?: () => object;
  /** More of that, from the server. It fills the fields at which the user has not been; a failure leaves `start`. */
  readonly defaults?: () => Promise<Values>;
  readonly fields: readonly EditorField<T>[];
  readonly lines?: Pick<LineEditor, 'finish' | 'values'>;
  /** It gets the record as the user knows it, with what others have made of it meanwhile. */
  readonly head?: (
    translate: TranslateService,
    record: T | undefined,
  ) => Pick<RecordHead, 'state' | 'tone' | 'name'> | undefined;

  /** While this is false there is only the title, and nothing is read or saved. */
  readonly show?: () => boolean;
  /** When this is true, the page closes at once: it cannot work with what it was handed. */
  readonly closeIf?: () => boolean;
  /** The form is held back until the options of these fields have come. */
  readonly waitFor?: readonly (keyof T & string)[];
  /** Each time the page is shown again it begins anew, but for these fields. */
  readonly anewExcept?: readonly (keyof T & string)[];
  /** Footer buttons in place of the check mark. `ok` is disabled while something is missing; both close with false. */
  readonly buttons?: { readonly cancel?: string; readonly ok: string };

  /** A data tool's preparation of the fields that are about to be sent. It gets points in time as local clock time. */
  readonly repair?: (values: Values) => object;
  /** Set over what is about to be sent; an undefined value adds nothing. */
  readonly extra?: (values: Values) => Values | Promise<Values>;
  /** Set when something was saved, or was found changed, for the screens below. */
  readonly flag?: string;
  /** It fetches something, such as a report, and can always be tried again. The page stays open after a success. */
  readonly reads?: boolean;
  /** What follows a success once the overlay is gone, such as a download. It gets what `send` or the save answered. */
  done?(answer: unknown): unknown;
  readonly alert?: ErrorAlert;
  /** The text of a failed save, in place of what the server said. */
  readonly failure?: (error: unknown) => string;
};

/**
 * An editor of the back office. It sends what was changed and nothing else, once, and closes when that is saved.
 * Make one as a field of the page and show it with `<app-office-editor [editor]="editor" />`.
 */
export class OfficeEditor<T extends object = Values> {
  readonly title = computed(() =>
    typeof this.options.title === 'function' ? this.options.title() : this.options.title,
  );
  readonly form: EditorForm;
  /** Undefined while there is no form. */
  readonly state = computed<'loading' | 'failed' | 'rows' | undefined>(() => {
    if (!this.open()) return undefined;
    const missing = (this.options.waitFor ?? [])
      .map((name) => this.form.optionsOf(name))
      .filter((one) => !one?.records());
    return !missing.length ? 'rows' : missing.some((one) => one?.failed()) ? 'failed' : 'loading';
  });

  private readonly config = inject(LocalConfigProvider);
  private readonly life = inject(DestroyRef);
  private readonly loadings = inject(Loadings);
  private readonly odoo = inject(OdooProvider);
  private readonly page = inject(ThisPage);
  private readonly saving = new OneAtATime();
  private readonly settling = inject(Settling);
  private readonly open = computed(() => this.options.show?.() !== false && !this.options.closeIf?.());
  private readonly start = computed<Values>(() => ({ ...this.options.start?.() }));
  /** What has come of the defaults, once they and the fallbacks stand in the form. */
  private filled: Promise<Values> = Promise.resolve({});
  /** What others have made of the record meanwhile, as the user was told. */
  private readonly told = signal<Values>({});
  /** The record as the user knows it. */
  readonly record = computed(() => {
    const record = this.options.data?.();
    return record && { ...record, ...this.told() };
  });

  constructor(readonly options: EditorOptions<T>) {
    this.form = new EditorForm({
      fields: options.fields as readonly EditorField[],
      record: computed(() => (options.data?.() as Values | undefined) ?? this.start()),
      open: this.open,
      failed: (error) => this.loadings.showError(error, options.alert),
    });
    effect(() => {
      if (options.closeIf?.()) untracked(() => void this.close());
      else if (this.open()) this.filled = untracked(() => this.fill());
    });
    // "save" may stand where "edit" or "reassign" was, and a page takes taps before it slides in
    this.settling.begin();
    onEnter(() => this.settling.begin());
    if (options.anewExcept) this.beginAnewOnReturn(options.anewExcept);
  }

  /** Keeps an open line, and marks what is missing or wrong. */
  check(): boolean {
    const lines = this.options.lines?.finish() ?? true;
    return this.form.check() && lines;
  }

  async save(): Promise<void> {
    if (!this.open() || !this.check()) return;
    const { flag, reads } = this.options;
    await this.saving.run(() => this.send(), {
      text: 'send' in this.options ? 'COMUN_LOADING_DATA' : 'COMUN_LOADING_SAVE',
      reads,
      waits: !!this.waitsAs(),
      failed: (error) => this.failed(error),
      done: async (answer) => {
        if (flag) this.config.setFlag(flag, true);
        await this.options.done?.(answer);
        if (!reads) await this.close();
      },
    });
  }

  close(): Promise<boolean> {
    return this.options.buttons ? this.page.close(false) : this.page.close();
  }

  readAgain(): void {
    for (const field of this.form.fields) void this.form.read(field);
  }

  private async fill(): Promise<Values> {
    const { data, defaults } = this.options;
    const quietly = <V>(work: Promise<V> | undefined) => work?.catch((error) => console.warn('OfficeEditor:', error));
    const { syncdate: _, ...given } = (await quietly(data?.() ? undefined : defaults?.())) ?? {};
    this.form.fill(given);
    for (const { name, fallback } of this.form.fields) {
      const value = isEmpty(this.form.values()[name]) && (await quietly(fallback?.()));
      if (value) this.form.fill({ [name]: value });
    }
    return given;
  }

  private beginAnewOnReturn(keep: readonly string[]): void {
    let shown = false;
    onEnter(() => {
      if (shown) {
        this.form.reset(keep);
        for (const field of this.form.fields) if (!keep.includes(field.name)) void this.form.read(field);
      }
      shown = true;
    });
  }

  private async send(): Promise<unknown> {
    const { options } = this;
    const values = await this.values();
    if ('send' in options) return options.send(values);
    const id = options.data?.()?.id;
    const answer = id
      ? this.write(options.model, id, values)
      : this.odoo.objectSave(options.model, values, false, this.waitsAs());
    if (!(await answer)) throw new Error('The server has not saved it');
    return answer;
  }

  private async write(model: string, id: number, values: Values): Promise<boolean> {
    const known = this.known(values);
    try {
      return await this.odoo.objectupdate(model, id, { id, ...values }, false, this.waitsAs(), { known });
    } catch (error) {
      throw error instanceof Overtaken ? await this.follow(model, id, error.values) : error;
    }
  }

  /**
   * Shows what others have made of the record: of all its fields, where the server says it. Gives what to tell the user, who
   * may save all the same, unless the record is beyond that.
   */
  private async follow(model: string, id: number, others: Values): Promise<ChangedMeanwhile> {
    const names = [...this.form.fields.map(({ name }) => name), 'state', 'amount_total', 'order_line'];
    const fields = names.filter((name) => name in this.record()!);
    const [row] = await this.odoo.callCreate<Values[]>(model, 'read', [[id], fields]).catch(() => []);
    this.told.update((told) => ({ ...told, ...row, ...others }));
    const isLost = this.form.follow(this.record()!) || this.isOver();
    if (this.options.flag) this.config.setFlag(this.options.flag, true); // whoever goes back sees what has changed
    return new ChangedMeanwhile(this.life.destroyed ? 'RECORD_CHANGED' : isLost ? 'EDIT_OTHER_STATE' : 'EDIT_CHANGED');
  }

  /** What the user has seen of what is about to be written over; of an order, its state and total are part of that. */
  private known(values: Values): Values {
    const first = this.options.data!() as Values;
    const record: Values = { ...first, ...this.told() };
    if (this.isOver()) record.state = first.state; // so that each save is found overtaken while it is over
    const whole = 'amount_total' in record || 'isOver' in this.options ? ['state', 'amount_total'] : [];
    const fields = [...Object.keys(values), ...whole].filter((field) => record[field] !== undefined);
    return Object.fromEntries(fields.map((field) => [field, record[field]]));
  }

  /** The name under which it waits on the phone; false when it does not. */
  private waitsAs(): string | boolean {
    const { form, options } = this;
    const field = 'model' in options && !this.isOver() && options.offline;
    if (!field) return false;
    const { name } = (options.data?.() ?? {}) as { name?: string };
    const names = form.fields.filter((one) => one.name === field).flatMap((one) => form.names(one));
    return name || names.find(([id]) => id === form.values()[field])?.[1] || true;
  }

  private async values(): Promise<Values> {
    const { form, options } = this;
    const defaults = await this.filled;
    const exists = !!options.data?.();
    const start = exists ? {} : withIds({ ...this.start(), ...defaults });
    const own = () => (exists ? writtenFields(form) : createdFields(form, start, defaults));
    const fields = 'send' in options ? form.output(form.fields.map(({ name }) => name)) : own();
    const lines = await options.lines?.values(form.values());
    const values = { ...start, ...prepared(form, fields, options.repair), ...lines };
    const extra = Object.entries((await options.extra?.(values)) ?? {}).filter(([, value]) => value !== undefined);
    return { ...values, ...Object.fromEntries(extra) };
  }

  private async failed(error: unknown): Promise<void> {
    const { options } = this;
    if (this.waitsAs() && isUnreachable(error)) {
      // still locked: saving again would make it wait twice
      const { closed } = await this.loadings.alert('COMUN_LOADING_ERROR_OFFLINE', 'COMUN_DIALOG_ERROR_TITLE');
      await closed;
      await this.close();
    } else if (options.failure) await this.loadings.showFailure(error, options.failure(error));
    else await this.loadings.showError(error, options.alert);
  }

  /** A colleague has brought the record into a state that ends the editing. */
  private isOver(): boolean {
    const first = this.options.data?.() as Values | undefined;
    const { state = first?.state } = this.told();
    return state !== first?.state && 'isOver' in this.options && !!this.options.isOver?.(state as string);
  }
}
