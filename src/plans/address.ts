import { computed, signal } from '@angular/core';
import { EMAIL } from '../ui/form/email-pattern';
import { Place } from './place';

const EMPTY = { name: '', email: '', phone: '', street: '', street2: '', zip: '' };
export type AddressText = keyof typeof EMPTY;

/** Where an invoice or a delivery goes. It outlives its fields, which are made anew with each step. */
export class Address extends Place {
  readonly texts = signal(EMPTY);
  /** Which texts keep it from being used. */
  readonly wrong = computed<Partial<Record<AddressText, boolean>>>(() => {
    const { name, email, phone, street } = this.texts();
    return { name: !name, email: !EMAIL.test(email), phone: !phone, street: !street };
  });
  /** State and city are asked for, but never required. */
  readonly complete = computed(() => !!this.country_id() && !Object.values(this.wrong()).includes(true));

  type(name: AddressText, text: string): void {
    this.texts.update((texts) => ({ ...texts, [name]: text }));
  }
}
