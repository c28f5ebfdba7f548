/*
 * Wraps an Ionic input as a form control for a password. Typing writes to the value model, which a
 * signal form can bind to, and leaving the input emits touch. The eye button flips a local signal
 * that switches the input type, the icon and the pressed state together. That button has type
 * "button", so tapping it does not submit a surrounding form.
 */
import { Component, input, model, output, signal } from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { eyeOffOutline, eyeOutline } from '../navigation/first-icons';

/** A password, hidden until the eye is tapped. */
@Component({
  selector: 'app-password-field',
  imports: [IonIcon, IonInput, TranslatePipe],
  template: `
    <ion-input
      labelPlacement="stacked"
      autocapitalize="off"
      [type]="shown() ? 'text' : 'password'"
      [autocomplete]="autocomplete()"
      [label]="label() | translate"
      [value]="value()"
      (ionInput)="value.set($event.detail.value ?? '')"
      (ionBlur)="touch.emit()"
    >
      <button
        type="button"
        slot="end"
        class="tap"
        [attr.aria-label]="'COMUN_SHOW_PASS' | translate"
        [attr.aria-pressed]="shown()"
        (click)="hideShowPassword()"
      >
        <ion-icon [name]="shown() ? 'eye-outline' : 'eye-off-outline'" aria-hidden="true" />
      </button>
    </ion-input>
  `,
})
export class PasswordField implements FormValueControl<string> {
  /**
   * Stays a string: when Ionic reports null or undefined for an emptied input, the template stores
   * ''.
   */
  readonly value = model('');
  /**
   * Emitted on blur, so that a bound form can count the field as touched. Rules that wait for
   * touched() depend on it.
   */
  readonly touch = output();
  /**
   * A translation key, not the text itself; the template puts it through the translate pipe.
   */
  readonly label = input('COMUN_PASS');
  /**
   * Tells password managers whether to fill in a stored password or to offer a new one. Forms that
   * set a password should pass 'new-password'.
   */
  readonly autocomplete = input<'current-password' | 'new-password'>('current-password');
  /**
   * Belongs to this one field, so two password fields in a form are shown and hidden separately.
   */
  protected readonly shown = signal(false);

  constructor() {
    // The template asks for 'eye-outline' and 'eye-off-outline'; ionicons derives these names from
    // the keys given here, so renaming a key would leave the button without its icon.
    addIcons({ eyeOffOutline, eyeOutline });
  }

  protected hideShowPassword(): void {
    this.shown.update((shown) => !shown);
  }
}
