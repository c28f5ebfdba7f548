import { Component, input, model, output } from '@angular/core';
import { type FormValueControl, transformedValue } from '@angular/forms/signals';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { calendarOutline } from 'ionicons/icons';
import { SERVER_DATETIME, dayjs } from '../../dates';

type Value = string | false | null | undefined;

const DAY = 'DD/MM/YYYY';
const TIME = `${DAY} HH:mm`;

/** A day or a point in time of the server, as a form shows it. */
export const dateText = (value: string, time: boolean): string =>
  time ? dayjs.utc(value).local().format(TIME) : dayjs(value.slice(0, 10)).format(DAY);

/**
 * What somebody typed, the day first, or copied from a record; a short year is one of this century. Undefined for what
 * is no date, or lacks the time of day that is asked for.
 */
function typedDate(typed: string, time: boolean): dayjs.Dayjs | undefined {
  const text = typed
    .trim()
    .replace(/^(\d{4})-(\d\d)-(\d\d)/, '$3/$2/$1')
    .replace(/^(\d\d)(\d\d)(?=\d\d)/, '$1/$2/');
  const [, day, month, year, hour, minute = 0, half] =
    /^(\d\d?)[-/. ](\d\d?)[-/. ]((?:19|2\d)?\d\d)(?:[ ,]+(\d\d?)[:.]?(\d\d)(?: ?([ap])m)?)?$/i.exec(text) ?? [];
  const hours = half ? (Number(hour) % 12) + (/p/i.test(half) ? 12 : 0) : (hour ?? 0);
  const date = dayjs(`${year?.padStart(4, '20')}-${month}-${day} ${hours}:${minute}`);
  const exists = date.format('D M m') === [day, month, minute].map(Number).join(' '); // 31 February would be 3 March
  return exists && (hour || !time) ? date : undefined;
}

/**
 * A day, or with `time` a point in time: typed, or picked in the browser's calendar. The value is what the server holds:
 * a day is the same everywhere, a time is in UTC; false stands for none.
 *
 * Nobody types into the browser's own field: it begins with the month where the browser speaks American English, and tells
 * each date on the way to another. On a phone it lies over the whole box, so that a tap opens the phone's picker.
 */
@Component({
  selector: 'app-date-field',
  imports: [IonIcon, IonInput, TranslatePipe],
  template: `
    <input
      #calendar
      [class.icon]="keys"
      [type]="time() ? 'datetime-local' : 'date'"
      [max]="time() ? '2070-12-31T23:59' : '2070-12-31'"
      [value]="picked()"
      [disabled]="disabled()"
      [tabIndex]="keys ? -1 : 0"
      [attr.aria-hidden]="keys || null"
      [attr.aria-label]="label()"
      [attr.aria-invalid]="invalid() && touched()"
      (mousedown)="keepFocus($event)"
      (click)="open(calendar, field, $event)"
      (change)="pick(calendar.value)"
      (focus)="picking = true"
      (blur)="picking = false; touch.emit()"
    />
    <!-- after typing, Ionic sets its own classes anew from those of Angular's forms -->
    <ion-input
      #field
      labelPlacement="stacked"
      [inert]="!keys"
      [class.has-focus]="picking"
      [class.ion-invalid]="invalid()"
      [class.ion-touched]="touched()"
      [class.ng-invalid]="invalid()"
      [class.ng-touched]="touched()"
      [disabled]="disabled()"
      [errorText]="errorText()"
      [label]="label()"
      [placeholder]="keys ? ('COMUN_DATE_PATTERN' | translate) + (time() ? ' hh:mm' : '') : ''"
      [value]="text()"
      (ionInput)="text.set($event.detail.value ?? '')"
      (ionBlur)="leave()"
    >
      <ion-icon slot="end" name="calendar-outline" aria-hidden="true" />
    </ion-input>
  `,
  styles: `
    :host {
      display: block;
      position: relative;
    }
    input {
      position: absolute;
      inset: 0;
      z-index: 3;
      width: 100%;
      border: 0;
      opacity: 0;
      cursor: pointer;
    }
    .icon {
      left: auto;
      width: 3rem;
      height: 3.75rem; /* of the box, without the error below it */
    }
  `,
})
export class DateField implements FormValueControl<Value> {
  readonly value = model<Value>(false);
  readonly time = input(false);
  readonly label = input('');
  readonly errorText = input<string>();
  readonly disabled = input(false);
  readonly invalid = input(false);
  readonly touched = input(false);
  readonly touch = output();

  /** Whether there is a mouse, and so a keyboard. */
  protected readonly keys = matchMedia('(pointer: fine)').matches;
  protected picking = false;

  protected readonly text = transformedValue<Value, string>(this.value, {
    format: (value) => (value ? dateText(value, this.time()) : ''),
    parse: (text) => {
      const [value, time] = [this.value(), this.time()];
      if (value && text === dateText(value, time)) return { value }; // a time keeps its seconds
      if (!text.trim()) return { value: false };
      const date = typedDate(text, time);
      if (!date) return { error: { kind: time ? 'COMUN_NOT_A_TIME' : 'COMUN_NOT_A_DATE' } };
      return { value: time ? date.utc().format(SERVER_DATETIME) : date.format('YYYY-MM-DD') };
    },
  });

  constructor() {
    addIcons({ calendarOutline });
  }

  /** What the calendar opens with: nothing while the text is no date, so that each day can be picked. */
  protected picked(): string {
    const date = typedDate(this.text(), this.time());
    return date?.format(this.time() ? 'YYYY-MM-DDTHH:mm' : 'YYYY-MM-DD') ?? '';
  }

  protected pick(picked: string): void {
    this.text.set(picked && dayjs(picked).format(this.time() ? TIME : DAY));
  }

  /** Shows how it was understood: "5/3/31" is 05/03/2031. */
  protected leave(): void {
    if (this.picked()) this.pick(this.picked());
    this.touch.emit();
  }

  /** The text has the focus, so that no key reaches the browser's field. */
  protected keepFocus(press: Event): void {
    if (this.keys) press.preventDefault();
  }

  protected open(calendar: HTMLInputElement, field: IonInput, click: Event): void {
    if (this.keys) {
      click.preventDefault(); // Firefox would close it again
      void field.setFocus(); // for what is typed after picking
      const picked = this.picked();
      // Firefox gives no day before there is a time, and opens nothing more if the type changes while it is open
      calendar.type = picked.includes('T') ? 'datetime-local' : 'date';
      calendar.value = picked;
      calendar.getBoundingClientRect(); // WebKit opens none whose type has just changed, unless it is laid out
    }
    try {
      calendar.showPicker();
    } catch {
      // the phone opens it by itself
    }
  }
}
