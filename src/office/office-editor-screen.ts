/*
 * Displays the form of an `OfficeEditor` and feeds its choice fields. The editor holds the values
 * and does the saving; this screen adds the save button, the choices known beforehand and the
 * search for others. A field's choices are either a fixed array or come from `name_search` on a
 * model that may depend on what the form holds at that moment.
 */
import { Component, inject, input } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { TranslatePipe } from '@ngx-translate/core';
import { OdooProvider } from '../server/odoo-provider';
import type { Values } from '../server/types';
import { ChoiceField } from '../ui/choice-field';
import type { Option, Options } from '../ui/choice-window';
import { DateField } from '../ui/date-field';
import { saveButton } from './office-bar';
import { OfficeBar } from './office-bar';
import type { EditorField, OfficeEditor } from './office-editor';

/**
 * The most matches that one search asks for; to reach others the user has to type more.
 */
const FOUND = 80;

@Component({
  selector: 'app-office-editor',
  imports: [ChoiceField, DateField, FormField, IonCheckbox, IonContent, IonHeader, IonInput, IonTextarea, OfficeBar, TranslatePipe],
  templateUrl: './office-editor-screen.html',
  styles: ':host { display: contents }',
})
export class OfficeEditorScreen<T extends { id: number }> {
  readonly editor = input.required<OfficeEditor<T>>();
  /**
   * The editor is fetched at the tap, as a required input cannot be read while the class is being
   * built.
   */
  protected readonly buttons = [saveButton(() => this.editor().save())];

  private readonly odoo = inject(OdooProvider);
  /**
   * Keyed by the field object itself, so a field that is created anew gets a new search.
   */
  private readonly searches = new Map<EditorField<T>, Options>();

  /**
   * Choices to show before any search. Unless the field has its own, this is the record's present
   * relation: `[5, 'WH/IN/0005']` is taken as it is, while `false` or a list of ids such as `[3,
   * 4]` gives `false`. A new record has none.
   */
  protected known(field: EditorField<T>): readonly (Option | false)[] {
    const record = this.editor().options.data();
    if (!record) return [];
    const relation = (record as Values)[field.name];
    return field.known?.(record) ?? [Array.isArray(relation) && typeof relation[1] === 'string' ? (relation as unknown as Option) : false];
  }

  protected options(field: EditorField<T>): Options {
    const { options = [] } = field;
    if (typeof options !== 'function') return options;
    // Nothing can be chosen while the other values yield no source. A promise is truthy and passes
    // this test, which is why the search tests again after awaiting it.
    if (!options(this.editor().values())) return [];
    // the same function each time, or the field would take it for a new one
    const search = this.searches.get(field) ?? (async (name: string) => {
      // Asked again at each search, because the form may have changed since the function was
      // stored.
      const source = await options(this.editor().values());
      if (!source) return [];
      const { model, args = [], context = {} } = source;
      return this.odoo.call<Option[]>(model, 'name_search', [], { name, args, operator: 'ilike', limit: FOUND, context: { ...context } });
    });
    this.searches.set(field, search);
    return search;
  }
}
