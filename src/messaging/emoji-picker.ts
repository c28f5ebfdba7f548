import { Component, inject, model, signal } from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import { EmojiProvider } from './emoji-provider';

/** Adds emoji to the end of a text. */
@Component({
  selector: 'emoji-picker',
  template: `
    <div class="slides" #slides (scroll)="shown.set(slideOf(slides))">
      @for (slide of emojiArr; track $index) {
        <div>
          @for (emoji of slide; track $index) {
            <button type="button" class="tap" (mousedown)="$event.preventDefault()" (click)="setValue(emoji)">
              {{ emoji }}
            </button>
          }
        </div>
      }
    </div>
    <div class="dots" aria-hidden="true">
      @for (slide of emojiArr; track $index) {
        <i [class.on]="$index === shown()"></i>
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
      border-top: 1px solid var(--line);
    }
    .slides {
      display: flex;
      overflow-x: auto;
      overscroll-behavior-x: contain;
      scroll-snap-type: x mandatory;
      scrollbar-width: none;
    }
    .slides > div {
      flex: none;
      display: grid;
      grid-template-columns: repeat(8, 1fr);
      align-content: start;
      width: 100%;
      padding: 8px;
      scroll-snap-align: start;
      scroll-snap-stop: always;
    }
    .tap {
      min-width: 0;
      padding: 0;
      color: inherit;
      font-size: 1.5rem;
    }
    .dots {
      margin-block: -4px 4px;
    }
  `,
})
export class EmojiPickerComponent implements FormValueControl<string> {
  readonly value = model('');
  protected readonly emojiArr = inject(EmojiProvider).getEmojis();
  protected readonly shown = signal(0);

  protected setValue(emoji: string): void {
    this.value.update((text) => text + emoji);
  }

  protected slideOf({ scrollLeft, clientWidth }: HTMLElement): number {
    return Math.round(scrollLeft / clientWidth);
  }
}
