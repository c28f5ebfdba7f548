import { Component, ElementRef, SecurityContext, effect, inject, input, output, untracked } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { openOutside } from '../../device/outside';
import { Pictures } from '../../server/pictures';
import { fillPicture } from './picture-source';

/** Where else than in a picture's `src` a browser finds what it asks for by itself. */
const SOURCES = ['src', 'poster', 'background'];

/**
 * The one door for markup: what others have written shows with its paragraphs, links and pictures, but with none of
 * the app's looks, and inside its own box. No link in it takes the app away.
 */
@Component({
  selector: 'app-written',
  template: '',
  host: { class: 'written', '(click)': 'onClick($event)' },
})
export class Written {
  readonly html = input.required<string | false | null | undefined>();
  /** The page opens links itself; else the system's browser does. */
  readonly routed = input(false);
  readonly link = output<string>();
  private readonly pictures = inject(Pictures);

  constructor() {
    const box = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const sanitizer = inject(DomSanitizer);
    const { pictures } = this;
    effect((onCleanup) => {
      // eslint-disable-next-line no-restricted-syntax -- this is the door
      box.innerHTML = sanitizer.sanitize(SecurityContext.HTML, this.html() || '') ?? '';
      // The sanitiser drops ids and styles, but with a class such as "ion-page" a link would lie over everything.
      for (const element of box.querySelectorAll('[class]')) element.removeAttribute('class');
      for (const element of box.querySelectorAll('[srcset]')) element.removeAttribute('srcset');
      for (const name of SOURCES) {
        for (const element of box.querySelectorAll(`[${name}]`)) {
          const address = pictures.completed(element.getAttribute(name)!);
          if (!element.matches('img') && pictures.isRoute(address)) element.removeAttribute(name);
          else element.setAttribute(name, address);
        }
      }
      for (const image of box.querySelectorAll('img')) {
        onCleanup(untracked(() => fillPicture(pictures, image, image.src)));
      }
    });
  }

  protected onClick(event: Event): void {
    const address = (event.target as Element).closest('a, area')?.getAttribute('href');
    if (address == null) return;
    event.preventDefault();
    if (this.routed()) this.link.emit(address);
    else void openOutside(this.pictures.completed(address));
  }
}
