import {
  Component,
  ElementRef,
  afterRenderEffect,
  computed,
  input,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { addIcons } from 'ionicons';
import { calendarOutline } from 'ionicons/icons';
import { SERVER_DATETIME, dayjs } from '../../dates';

const local = (value: string, time: boolean) => (time ? dayjs.utc(value).local() : dayjs(value.slice(0, 10)));

/** A day or a point in time of the server, as a form shows it. */
export const dateText = (value: string, time: boolean): string =>
  local(value, time).format(time ? 'DD/MM/YYYY HH:mm' : 'DD/MM/YYYY');

/**
 * A day, or with `time` a point in time, picked with the phone's own picker. The value is what the server holds:
 * a day is the same everywhere, a time is in UTC; false stands for none.
 */
@Component({
  selector: 'app-date-field',
  imports: [IonIcon, IonInput],
  template: `
    <input
      #native
      [type]="time() ? 'datetime-local' : 'date'"
      [max]="time() ? '2070-12-31T23:59' : '2070-12-31'"
      [attr.aria-label]="label()"
      [attr.aria-invalid]="invalid() && touched()"
      [disabled]="disabled()"
      (click)="open(native)"
      (keydown)="typing ||= $event.key !== 'Enter' && $event.key !== ' '"
      (change)="typing || pick(native)"
      (focus)="focused.set(true)"
      (blur)="leave(native)"
    />
    <ion-input
      inert
      readonly
      labelPlacement="stacked"
      [class.has-focus]="focused()"
      [class.ion-invalid]="invalid()"
      [class.ion-touched]="touched()"
      [disabled]="disabled()"
      [errorText]="errorText()"
      [label]="label()"
      [value]="text()"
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
      padding: 0 16px;
      border: 0;
      opacity: 0;
      cursor: pointer;
    }
    /* With a keyboard one sees what one types. */
    @media (pointer: fine) {
      input {
        height: 3.75rem; /* of the box, without the error below it */
        padding-block: 1.5rem 0.25rem;
        font: inherit;
      }
      ion-icon {
        translate: 0 0.625rem; /* over the browser's own, which opens the calendar */
      }
      input:focus {
        outline: none;
        background: none;
        color: inherit;
        opacity: 1;
      }
      input:focus + ion-input {
        --color: transparent;
      }
      input:focus + ion-input ion-icon {
        visibility: hidden;
      }
    }
  `,
})
export class DateField implements FormValueControl<string | false | null | undefined> {
  readonly value = model<string | false | null | undefined>(false);
  readonly time = input(false);
  readonly label = input('');
  readonly errorText = input<string>();
  readonly disabled = input(false);
  readonly invalid = input(false);
  readonly touched = input(false);
  readonly touch = output();

  protected readonly focused = signal(false);
  protected readonly text = computed(() => {
    const value = this.value();
    return value ? dateText(value, this.time()) : '';
  });
  protected readonly picked = computed(() => {
    const value = this.value();
    return value ? local(value, this.time()).format(this.time() ? 'YYYY-MM-DDTHH:mm' : 'YYYY-MM-DD') : '';
  });

  private readonly native = viewChild<ElementRef<HTMLInputElement>>('native');
  /** What stands in the browser's field. */
  private written = '';
  /** What the keys make of a date on the way to another is none yet: it counts once the field is left. */
  protected typing = false;

  constructor() {
    addIcons({ calendarOutline });
    // No binding: it would write what was just picked once more, over the keys that were pressed since.
    afterRenderEffect(() => {
      const [native, picked] = [this.native()?.nativeElement, this.picked()];
      if (native && picked !== this.written) native.value = this.written = picked;
    });
  }

  /** What is half typed is none: browsers tell a year of one or three digits as it stands. */
  protected pick({ validity, value }: HTMLInputElement): void {
    const whole = value.replace(/^00(?=[1-9])/, '20'); // a year of two digits
    if (validity.badInput || whole.startsWith('0') || whole === this.picked()) return;
    this.written = value;
    const server = this.time() && whole ? dayjs(whole).utc().format(SERVER_DATETIME) : whole;
    this.value.set(server || false);
  }

  /** No event tells that the last part of a date was deleted. One that is half typed goes, but not with the window. */
  protected leave(native: HTMLInputElement): void {
    if (native === document.activeElement) return;
    this.pick(native);
    this.typing = false;
    native.value = this.written = this.picked();
    this.focused.set(false);
    this.touch.emit();
  }

  /** With a mouse, the browser's own icon opens the calendar. Of touch screens, some open none for a tap on the date. */
  protected open(native: HTMLInputElement): void {
    if (matchMedia('(pointer: fine)').matches) return;
    try {
      native.showPicker();
    } catch {
      // the phone opens it by itself
    }
  }
}
