import { Component, input } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { TranslatePipe } from '@ngx-translate/core';
import type { Address, AddressText } from './address';
import { PlaceChooser } from './place-chooser';

interface Field {
  readonly name: AddressText;
  readonly label: string;
  /** Of a required field: what is said when it does not pass. */
  readonly error?: string;
  readonly keyboard?: 'email' | 'tel';
  readonly half?: true;
}

const FIELDS: readonly Field[] = [
  { name: 'name', label: 'SHOP_FORM_NAME_LASTNAME', error: 'COMUN_REQUIRED' },
  { name: 'email', label: 'LOGIN_REGISTER_EMAIL', error: 'SHOP_FORM_EMAIL_ERROR', keyboard: 'email' },
  { name: 'phone', label: 'SHOP_FORM_PHONE_MOBILE', error: 'COMUN_REQUIRED', keyboard: 'tel' },
  { name: 'street', label: 'SHOP_FORM_MAIN_STREET', error: 'COMUN_REQUIRED' },
  { name: 'street2', label: 'SHOP_FORM_INTERSECTION', half: true },
  { name: 'zip', label: 'SHOP_FORM_ZIPCODE', half: true },
];

@Component({
  selector: 'app-address-form',
  host: { class: 'form' },
  imports: [IonInput, PlaceChooser, TranslatePipe],
  template: `
    <div class="texts">
      @for (field of fields; track field.name) {
        @let wrong = marked() && !!address().wrong()[field.name];
        <!-- after typing, Ionic sets its own classes anew from those of Angular's forms -->
        <ion-input
          labelPlacement="stacked"
          [class.half]="field.half"
          [class.ion-invalid]="wrong"
          [class.ion-touched]="wrong"
          [class.ng-invalid]="wrong"
          [class.ng-touched]="wrong"
          [inputmode]="field.keyboard"
          [label]="(field.label | translate) + (field.error ? ' *' : '')"
          [errorText]="field.error && (field.error | translate)"
          [value]="address().texts()[field.name]"
          (ionInput)="address().type(field.name, $event.detail.value ?? '')"
        />
      }
    </div>
    <app-place-chooser [place]="address()" [marked]="marked()" />
  `,
  styles: `
    .texts {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      gap: inherit;
    }
    ion-input:not(.half) {
      grid-column: span 2;
    }
  `,
})
export class AddressForm {
  readonly address = input.required<Address>();
  /** Marks what is missing or wrong. */
  readonly marked = input(false);

  protected readonly fields = FIELDS;
}
