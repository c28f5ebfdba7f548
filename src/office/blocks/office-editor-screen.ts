import { Component, ElementRef, inject, input } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { TranslatePipe } from '@ngx-translate/core';
import { OdooProvider } from '../../server/odoo-provider';
import type { Values } from '../../server/types';
import { ChoiceField } from '../../ui/form/choice-field';
import type { Option, Options } from '../../ui/form/choice-window';
import { DateField } from '../../ui/form/date-field';
import { PageBar, saveButton } from '../../ui/page/page-bar';
import type { EditorField, OfficeEditor, OptionSource } from './office-editor';

const FOUND = 80;

@Component({
  selector: 'app-office-editor',
  imports: [
    ChoiceField,
    DateField,
    FormField,
    IonCheckbox,
    IonContent,
    IonHeader,
    IonInput,
    IonTextarea,
    PageBar,
    TranslatePipe,
  ],
  templateUrl: './office-editor-screen.html',
  styles: ':host { display: contents }',
})
export class OfficeEditorScreen<T extends { id: number }> {
  readonly editor = input.required<OfficeEditor<T>>();
  protected readonly buttons = [saveButton(() => this.save())];

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly odoo = inject(OdooProvider);
  private readonly searches = new Map<EditorField<T>, Options>();

  protected async save(): Promise<void> {
    await this.editor().save();
    if (this.editor().form().invalid())
      this.host.querySelector('.ion-invalid')?.scrollIntoView({ block: 'center', behavior: 'smooth' });
  }

  protected known(field: EditorField<T>): readonly (Option | false)[] {
    const record = this.editor().options.data();
    if (!record) return [];
    const relation = (record as Values)[field.name];
    return (
      field.known?.(record) ?? [
        Array.isArray(relation) && typeof relation[1] === 'string' ? (relation as unknown as Option) : false,
      ]
    );
  }

  protected options(field: EditorField<T>): Options {
    const { options = [] } = field;
    if (!('model' in options)) return options;
    if (options.ready?.(this.editor().values()) === false) return [];
    // the same function each time, or the field would take it for another list
    const search = this.searches.get(field) ?? ((name: string) => this.search(options, name));
    this.searches.set(field, search);
    return search;
  }

  private async search({ model, args = [], context }: OptionSource, name: string): Promise<readonly Option[]> {
    const domain = typeof args === 'function' ? await args(this.editor().values()) : args;
    return this.odoo.call<Option[]>(model, 'name_search', [], {
      name,
      args: domain,
      operator: 'ilike',
      limit: FOUND,
      context: { ...context },
    });
  }
}
