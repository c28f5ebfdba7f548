import { Component, computed, input, linkedSignal } from '@angular/core';
import { PictureSource } from './picture-source';

/** Where a record's picture is, and whether it shows a person. */
export interface Face {
  readonly src: string | false;
  readonly person?: boolean;
}

/** A firm is a square, a person a circle; initials stand in for a missing picture. */
@Component({
  selector: 'app-picture',
  imports: [PictureSource],
  template: `
    @if (shown()) {
      <img [class]="classes()" [appSrc]="shown()" alt="" (error)="shown.set('')" />
    } @else {
      <span [class]="classes()" aria-hidden="true">{{ initials() }}</span>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    :host([slot]) {
      display: block;
    } /* a row keeps its distance from boxes only */
  `,
})
export class Picture {
  readonly src = input<string | null | false>();
  readonly name = input<string | false>('');
  readonly person = input(false);
  readonly size = input<'small' | 'large' | ''>('');

  protected readonly shown = linkedSignal(() => this.src() || '');
  protected readonly classes = computed(() => `pic ${this.size()}${this.person() ? ' person' : ''}`);
  protected readonly initials = computed(() =>
    (this.name() || '')
      .split(/\s+/)
      .filter((word) => /^\p{Lu}/u.test(word))
      .slice(0, 2)
      .map((word) => word[0])
      .join(''),
  );
}
