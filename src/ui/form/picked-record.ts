import { inject } from '@angular/core';
import type { PageParams } from '../../navigation/page-names';
import { Pages } from '../../navigation/pages';
import { LocalConfigProvider } from '../../storage/local-config';

export type Picker = 'BrenkSelectorPage' | 'SelectorClientPage' | 'SelectorProductPage';

/**
 * A record that is chosen on a picker's page. Make one for each choice, where `inject` may be called, `open` the picker,
 * and `take` the record whenever the page is shown again.
 */
export class PickedRecord<T> {
  private readonly config = inject(LocalConfigProvider);
  private readonly pages = inject(Pages);
  private pending = false;

  /** `key`: where in the local settings the picker leaves the record. */
  constructor(private readonly key: string) {}

  open<N extends Picker>(picker: N, params: PageParams<N>): Promise<boolean> {
    this.pending = true;
    this.config.setObject(this.key, false);
    return this.pages.push(picker, { ...params, res: this.key });
  }

  /** Once only; undefined when nothing was asked for or chosen. */
  take(): T | undefined {
    if (!this.pending) return undefined;
    this.pending = false;
    const record = this.config.getObject<T | false>(this.key);
    this.config.setObject(this.key, false);
    return record || undefined;
  }
}
