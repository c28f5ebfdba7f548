import { Component, DestroyRef, ElementRef, computed, inject, input, model, output, signal } from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import { IonSelect } from '@ionic/angular/ion-select';
import { addIcons } from 'ionicons';
import { chevronForwardOutline } from 'ionicons/icons';
import { injectOverlays } from '../../navigation/inject-overlays';
import { TryAgain } from '../../navigation/try-again';
import { ChoiceWindow, type Option, type Options } from './choice-window';

type Id = Option[0];
type Value = Id | false | null | undefined | readonly Id[];

/** Texts of options that a search found and somebody chose. Kept here, since a form's steps make their fields anew. */
const FOUND = new WeakMap<Options, readonly Option[]>();

const isList = (value: Value): value is readonly Id[] => Array.isArray(value);

/**
 * A field whose value is chosen in a window with a search. A value that is a list holds the ids of all that are chosen;
 * any other holds one id, or false for none.
 */
@Component({
  selector: 'app-choice-field',
  imports: [IonSelect],
  template: `
    <!-- when it loses the focus, Ionic sets its own classes anew from those of Angular's forms -->
    <ion-select
      labelPlacement="stacked"
      [class.ion-invalid]="invalid()"
      [class.ion-touched]="touched()"
      [class.ng-invalid]="invalid()"
      [class.ng-touched]="touched()"
      [disabled]="off()"
      [errorText]="errorText()"
      [label]="label()"
      [placeholder]="placeholder()"
      [toggleIcon]="onPage() ? 'chevron-forward-outline' : undefined"
      [selectedText]="text()"
    />
  `,
  styles: `
    ion-select::part(text) {
      padding-block: 10px 8px;
      overflow-wrap: anywhere;
      white-space: normal;
    }
    ion-select.select-disabled {
      --background: transparent;
      opacity: 1;
    } // what was chosen stays readable
    ion-select.select-disabled::part(icon) {
      visibility: hidden;
    }
  `,
})
export class ChoiceField implements FormValueControl<Value> {
  readonly value = model<Value>(false);
  readonly label = input('');
  readonly options = input<Options>([]);
  /** Texts of what was chosen earlier, such as a relation of the record: a search on the server may not bring them. */
  readonly known = input<readonly (Option | false)[]>([]);
  readonly clearable = input(true);
  readonly placeholder = input('');
  /** The key of what a search says when it finds nothing. */
  readonly noMatch = input<string>();
  /** It is chosen on a page of its own: a tap only says `openPage`. */
  readonly onPage = input(false);
  readonly errorText = input<string>();
  readonly disabled = input(false);
  readonly invalid = input(false);
  readonly touched = input(false);
  readonly touch = output();
  readonly openPage = output();
  /** The user has chosen, even if the same as before. */
  readonly choice = output<readonly Option[]>();

  private readonly destroyRef = inject(DestroyRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly overlays = injectOverlays();
  private readonly tryAgain = inject(TryAgain);
  private readonly picked = signal<readonly Option[]>([]);
  private readonly texts = computed(() => {
    const options = this.options();
    return new Map([
      ...this.known().filter((option) => option !== false),
      ...(typeof options === 'function' ? (FOUND.get(options) ?? []) : options),
      ...this.picked(),
    ]);
  });
  private readonly chosen = computed(() => {
    const value = this.value();
    const ids = isList(value) ? value : value === false || value == null ? [] : [value];
    return ids.map((id): Option => [id, this.texts().get(id) ?? '']);
  });
  /** What has no name, or none yet, is not shown as nothing. */
  protected readonly text = computed(() =>
    this.chosen()
      .flatMap(([id, text]) => text || (id ? '--' : []))
      .join(', '),
  );
  protected readonly off = computed(
    () => this.disabled() || (!this.onPage() && typeof this.options() !== 'function' && !this.options().length),
  );
  private open = false;

  constructor() {
    addIcons({ chevronForwardOutline });
    // ion-select only draws the field: its own list would hold every option and has no search
    const instead = (event: Event): void => {
      event.preventDefault();
      event.stopPropagation();
      if (this.off() || this.open) return;
      if (this.onPage()) this.openPage.emit();
      else void this.choose();
    };
    this.host.addEventListener('click', instead, { capture: true });
  }

  focus(): void {
    this.host.querySelector('ion-select')?.shadowRoot?.querySelector('button')?.focus();
  }

  private async choose(): Promise<void> {
    this.open = true;
    this.focus(); // where the window gives the focus back
    const multiple = isList(this.value());
    const label = this.label().replace(/ \*$/, '');
    const overlays = await this.tryAgain.open(this.overlays);
    this.open = !!overlays;
    if (!overlays) return;
    const window: HTMLIonModalElement = await overlays.modals.create({
      component: ChoiceWindow,
      backdropDismiss: !multiple, // a click beside it would lose the ticks
      htmlAttributes: { 'aria-label': label },
      componentProps: {
        label,
        options: this.options(),
        chosen: this.chosen(),
        multiple,
        noMatch: this.noMatch(),
        clearable: this.clearable(),
        done: (chosen?: readonly Option[]) => void window.dismiss(chosen),
      },
    });
    const leave = this.destroyRef.onDestroy(() => void window.dismiss());
    await window.present();
    const { data } = await window.onDidDismiss<readonly Option[] | undefined>();
    if (this.destroyRef.destroyed) return;
    leave();
    this.open = false;
    if (data) {
      this.picked.set(data);
      FOUND.set(this.options(), [...(FOUND.get(this.options()) ?? []), ...data]);
      this.value.set(multiple ? data.map(([id]) => id) : (data[0]?.[0] ?? false));
      this.choice.emit(data);
    }
    this.touch.emit();
  }
}
