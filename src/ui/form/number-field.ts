import { Component, input, linkedSignal, model, output } from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import { IonInput } from '@ionic/angular/ion-input';

type Value = number | string | null;

/**
 * What somebody typed, with a comma or a point before the decimals. A sign that is repeated, or followed by the other
 * one, groups thousands. Null for nothing, NaN for what is no number.
 */
export function typedNumber(typed: string): number | null {
  const text = typed.replace(/\s/g, '');
  if (!text) return null;
  if (/^[-+]?\d*[.,]?\d*$/.test(text)) return Number(text.replace(',', '.'));
  const [, whole, , decimals = ''] = /^([-+]?\d{1,3}([.,])\d{3}(?:\2\d{3})*)(?:(?!\2)[.,](\d*))?$/.exec(text) ?? [];
  return whole ? Number(`${whole.replace(/[.,]/g, '')}.${decimals}`) : NaN;
}

/** A number. A browser's own number field drops the comma that a Spanish keyboard offers: "50,5" would be 505. */
@Component({
  selector: 'app-number-field',
  imports: [IonInput],
  template: `
    <!-- after typing, Ionic sets its own classes anew from those of Angular's forms -->
    <ion-input
      labelPlacement="stacked"
      inputmode="decimal"
      [class.ion-invalid]="invalid()"
      [class.ion-touched]="touched()"
      [class.ng-invalid]="invalid()"
      [class.ng-touched]="touched()"
      [errorText]="errorText()"
      [label]="label()"
      [placeholder]="placeholder()"
      [value]="text()"
      (ionInput)="type($event.detail.value ?? '')"
      (ionBlur)="leave()"
    >
      @if (unit()) {
        <span slot="end">{{ unit() }}</span>
      }
    </ion-input>
  `,
})
export class NumberField implements FormValueControl<Value> {
  /** Null while it is empty, NaN while it holds no number. A text to begin with, such as "0.00", is shown as it is. */
  readonly value = model<Value>(null);
  readonly label = input('');
  readonly placeholder = input('');
  /** Behind the value, such as "%". */
  readonly unit = input('');
  readonly errorText = input<string>();
  readonly invalid = input(false);
  readonly touched = input(false);
  readonly touch = output();

  /** What is being typed stays as it is, as long as it means the value. */
  protected readonly text = linkedSignal<Value, string>({
    source: this.value,
    computation: (value, typed) =>
      typed && Object.is(typedNumber(typed.value), value) ? typed.value : `${value ?? ''}`,
  });

  protected type(text: string): void {
    this.text.set(text);
    this.value.set(typedNumber(text));
  }

  /** Shows how it was understood: "1,500" is one and a half. */
  protected leave(): void {
    if (Number.isFinite(this.value())) this.text.set(`${this.value()}`);
    this.touch.emit();
  }
}
