import { computed, inject, signal } from '@angular/core';
import { OdooProvider } from '../../server/odoo-provider';
import { type Option, optionsLike } from './choice-window';

/** The names of all records of a model, for a choice field. They are read at once, and again at the field when that failed. */
export class AllNames {
  private readonly odoo = inject(OdooProvider);
  private readonly records = signal<readonly Option[]>([]);
  private readonly names = computed(() => new Map(this.records()));

  constructor(private readonly model: string) {
    this.read().catch((error: unknown) => console.warn(`${model}:`, error));
  }

  readonly options = async (text: string): Promise<readonly Option[]> => {
    if (!this.records().length) await this.read();
    return optionsLike(this.records(), text);
  };

  of(id: number | false): string | undefined {
    return id ? this.names().get(id) : undefined;
  }

  private async read(): Promise<void> {
    const { records } = await this.odoo.searchRead<{ id: number; name: string }>(this.model, [], ['name'], 0);
    this.records.set(records.map(({ id, name }) => [id, name]));
  }
}
