/*
 * Shows the choice fields for country, state and city and passes each choice to the given `Place`.
 * It keeps no values of its own: what is chosen and what is on offer come from that object's
 * signals, so a state cleared there is cleared here. Country and state go through methods because
 * they load the next list; the city is set directly.
 */
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ChoiceField } from '../ui/form/choice-field';
import type { Place } from './place';

/** The three choices of an address; stands in a `.form`. */
@Component({
  selector: 'app-place-chooser',
  imports: [ChoiceField, TranslatePipe],
  template: `
    @let at = place();
    <app-choice-field
      [label]="'MYPLANS_SUBSCRIPTION_LAWFIRM_COUNTRY' | translate"
      [options]="at.country_ids()"
      [value]="at.country_id()"
      [touched]="marked()"
      [invalid]="!at.country_id()"
      [errorText]="'COMUN_REQUIRED' | translate"
      (choice)="at.onClic_Country($event[0]?.[0] ?? false)"
    />
    <app-choice-field
      [label]="'MYPLANS_SUBSCRIPTION_LAWFIRM_STATE' | translate"
      [options]="at.state_ids()"
      [value]="at.state_id()"
      [touched]="marked()"
      [invalid]="!at.state_id() && !!at.state_ids().length"
      [errorText]="'SHOP_FORM_NOT_CHOSEN' | translate"
      (choice)="at.onClic_State($event[0]?.[0] ?? false)"
    />
    <app-choice-field
      [label]="'MYPLANS_SUBSCRIPTION_LAWFIRM_CITY' | translate"
      [options]="at.city_ids()"
      [value]="at.city_id()"
      [touched]="marked()"
      [invalid]="!at.city_id() && !!at.city_ids().length"
      [errorText]="'SHOP_FORM_NOT_CHOSEN' | translate"
      (choice)="at.city_id.set($event[0]?.[0] ?? false)"
    />
  `,
  styles: ':host { display: contents }',
})
export class PlaceChooser {
  /**
   * Choices are written into this object and not emitted. An empty choice is written as `false`.
   */
  readonly place = input.required<Place>();
  /** Marks what could have been chosen and was not. */
  readonly marked = input(false);
}
