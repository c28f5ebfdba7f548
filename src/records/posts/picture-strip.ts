/*
 * Shows pictures in a row that scrolls sideways and snaps to one at a time. Each scroll event
 * sends the strip through `pageOf` into `page`, and the dot with that index lights up. With fewer
 * than two pictures there are no dots, and the strip takes no keyboard focus.
 */
import { Component, input, signal } from '@angular/core';
import { PictureSource } from '../../ui/page/picture-source';

/** Pictures side by side, one in view; dots tell which. */
@Component({
  selector: 'app-picture-strip',
  imports: [PictureSource],
  template: `
    <div class="pictures" #strip [attr.tabindex]="pictures().length > 1 ? 0 : null" (scroll)="page.set(pageOf(strip))">
      @for (src of pictures(); track $index) {
        <img [appSrc]="src" alt="" />
      }
    </div>
    @if (pictures().length > 1) {
      <div class="dots" aria-hidden="true">
        @for (src of pictures(); track $index) {
          <i [class.on]="$index === page()"></i>
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .pictures {
      display: flex;
      overflow-x: auto;
      overscroll-behavior-x: contain;
      scroll-snap-type: x mandatory;
      scrollbar-width: none;
    }
    @media (pointer: fine) {
      .pictures {
        scrollbar-width: thin;
      }
    } /* a mouse has nothing else to push */
    .pictures:focus-visible {
      outline: 2px solid var(--ion-color-primary);
      outline-offset: -2px;
    }
    img {
      flex: none;
      width: 100%;
      aspect-ratio: 8 / 5;
      object-fit: contain; /* nothing else shows the whole of an upright one */
      background: var(--soft);
      scroll-snap-align: start;
    }
  `,
})
export class PictureStrip {
  readonly pictures = input.required<readonly string[]>();
  /**
   * Counts from 0, like the `$index` it is compared with. Only scrolling changes it.
   */
  protected readonly page = signal(0);

  protected pageOf({ scrollLeft, clientWidth }: HTMLElement): number {
    // Each picture is as wide as the strip and there are no gaps, so the quotient is the index.
    // Rounding moves the dot at the halfway point: in a strip 360 wide, 500 gives 1.39 and so 1,
    // while 560 gives 1.56 and so 2.
    return Math.round(scrollLeft / clientWidth);
  }
}
