import { type Signal, computed, inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { OdooProvider } from '../../server/odoo-provider';
import type { Values } from '../../server/types';
import { type Option, type Options, optionsLike } from '../../ui/form/choice-window';
import { type EditorField, type Offered, type OptionSource, isEmpty } from './editor-field';

/** How many names the server gives when it is not told. */
const SERVER_LIMIT = 100;

export const optionOf = ({ id, name, display_name }: Offered): Option => [id, display_name ?? name ?? ''];
const recordOf = (row: Option | Offered): Offered => ('id' in row ? row : { id: row[0], name: row[1] });

/** What one field of a form offers. Make it where `inject` may be called. */
export class FieldOptions {
  private readonly odoo = inject(OdooProvider);
  private readonly translate = inject(TranslateService);

  /** Undefined until they have come. */
  readonly records = signal<readonly Offered[] | undefined>(undefined);
  readonly failed = signal(false);
  /** The last read has found nothing; false while another is under way. */
  readonly none = signal(false);
  readonly list = computed(() => this.records()?.map(optionOf) ?? []);
  /** Changes whenever the options are to be read again; false while they must wait. */
  readonly wanted = computed(() => {
    const { dependsOn, ready } = this.source;
    const on = dependsOn ? this.values()[dependsOn] : true;
    return !isEmpty(on) && ready?.(this.values()) !== false && on;
  });
  /** For a choice field: the list where it is whole, else a search on the server. */
  readonly offer = computed<Options>(() => {
    const { read, limit = SERVER_LIMIT } = this.source;
    if (!this.wanted()) return [];
    if (this.failed() && !this.records()) return this.tryAgain;
    return !read && limit && this.list().length >= limit ? this.search : this.list();
  });

  readonly source: OptionSource;
  private reads = 0;
  private reading?: Promise<void>;

  constructor(
    options: NonNullable<EditorField['options']>,
    private readonly values: Signal<Values>,
  ) {
    const translated = ([id, text]: Option): Option => [id, this.translate.instant(text) as string];
    this.source = 'length' in options ? { read: () => Promise.resolve(options.map(translated)) } : options;
  }

  read(): Promise<void> {
    return (this.reading = this.readNow());
  }

  /** All that is offered, once the read under way has come or a failed one was tried again; undefined without an answer. */
  async known(): Promise<readonly Offered[] | undefined> {
    if (!this.records()) await (this.failed() ? this.read() : this.reading)?.catch(() => undefined);
    return this.records();
  }

  /** An answer that a later read has overtaken replaces nothing. */
  private async readNow(): Promise<void> {
    const mine = ++this.reads;
    this.failed.set(false);
    this.none.set(false);
    try {
      const rows = await (this.source.read?.(this.values()) ?? this.nameSearch(''));
      if (mine !== this.reads) return;
      this.records.set(rows.map(recordOf));
      this.none.set(!rows.length);
    } catch (error) {
      if (mine !== this.reads) return;
      this.failed.set(true);
      throw error;
    }
  }

  /** The names of records that the list lacks, as far as they can be had. */
  async namesOf(ids: readonly unknown[]): Promise<readonly Option[]> {
    const { model } = this.source;
    return model && ids.length ? this.odoo.call<Option[]>(model, 'name_get', [ids], {}).catch(() => []) : [];
  }

  private readonly tryAgain = async (text: string): Promise<readonly Option[]> => {
    if (!this.records()) await this.read();
    return optionsLike(this.list(), text);
  };

  private readonly search = async (text: string): Promise<readonly Option[]> =>
    text ? this.nameSearch(text).catch(() => optionsLike(this.list(), text)) : this.list();

  private async nameSearch(name: string): Promise<readonly Option[]> {
    const { model = '', args = [], context, limit } = this.source;
    return this.odoo.call<Option[]>(model, 'name_search', [], {
      name,
      args: typeof args === 'function' ? await args(this.values()) : args,
      operator: 'ilike',
      ...(limit !== undefined && { limit }),
      context: { ...(typeof context === 'function' ? context() : context) },
    });
  }
}
