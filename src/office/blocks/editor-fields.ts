import { Component, computed, input } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonInput } from '@ionic/angular/ion-input';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { TranslatePipe } from '@ngx-translate/core';
import { ChoiceField } from '../../ui/form/choice-field';
import { DateField, dateText } from '../../ui/form/date-field';
import { NumberField } from '../../ui/form/number-field';
import { type EditorField, isEmpty } from './editor-field';
import type { EditorForm } from './editor-form';

/** The controls of a form, one below the other. */
@Component({
  selector: 'app-editor-fields',
  imports: [
    ChoiceField,
    DateField,
    FormField,
    IonCheckbox,
    IonInput,
    IonRadio,
    IonRadioGroup,
    IonTextarea,
    NumberField,
    TranslatePipe,
  ],
  templateUrl: './editor-fields.html',
  styleUrl: './editor-fields.scss',
  host: { class: 'form' },
})
export class EditorFields {
  readonly form = input.required<EditorForm>();

  protected readonly names = computed(() => {
    const form = this.form();
    return new Map(form.fields.map((field) => [field, form.names(field)]));
  });

  /** The value of a field that cannot be changed. */
  protected text(field: EditorField): string {
    const value = this.form().values()[field.name] as string | number | readonly number[];
    if (isEmpty(value)) return '--';
    if (field.control === 'date' || field.control === 'datetime')
      return dateText(value as string, field.control === 'datetime');
    const names = new Map(this.names().get(field));
    return [value]
      .flat()
      .map((one) => names.get(one) ?? one)
      .join(', ');
  }
}
