import { Component, computed, input, linkedSignal, model, output } from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import { IonInput } from '@ionic/angular/ion-input';
import { TranslatePipe } from '@ngx-translate/core';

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

/** "1,500" may be meant as 1500, as the app itself would write it, or as one and a half. */
const UNCLEAR = /^([-+]?[1-9]\d{0,2})[.,](\d{3})$/;
const split = (text: string) => UNCLEAR.exec(text.replace(/\s/g, ''));

/**
 * A number. A browser's own number field drops the comma that a Spanish keyboard offers: "50,5" would be 505. What may
 * mean thousands or decimals counts as none, and is asked back.
 */
@Component({
  selector: 'app-number-field',
  imports: [IonInput, TranslatePipe],
  template: `
    <!-- after typing, Ionic sets its own classes anew from those of Angular's forms -->
    <ion-input
      labelPlacement="stacked"
      inputmode="decimal"
      [class.ion-invalid]="invalid() || unclear()"
      [class.ion-touched]="touched()"
      [class.ng-invalid]="invalid() || unclear()"
      [class.ng-touched]="touched()"
      [errorText]="unclear() ? ('COMUN_NUMBER_UNCLEAR' | translate: unclear()) : errorText()"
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
      typed && Object.is(this.understood(typed.value), value) ? typed.value : `${value ?? ''}`,
  });
  /** The two ways to write what was typed. */
  protected readonly unclear = computed(() => {
    const [, whole, rest] = (Number.isNaN(this.value()) && split(this.text())) || [];
    return whole ? { whole: `${whole}${rest}`, decimal: `${whole}.${`${rest}0`.replace(/00$/, '')}` } : undefined;
  });

  protected type(text: string): void {
    this.text.set(text);
    this.value.set(this.understood(text));
  }

  /** Shows how it was understood: "1,50" is one and a half. */
  protected leave(): void {
    if (Number.isFinite(this.value())) this.text.set(`${this.value()}`);
    this.touch.emit();
  }

  private understood(text: string): number | null {
    return split(text) ? NaN : typedNumber(text);
  }
}
