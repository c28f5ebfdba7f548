import { Directive, ElementRef, effect, inject, input, untracked } from '@angular/core';
import { Pictures } from '../../server/pictures';

/** Holds the place until the picture is there. */
const BLANK = 'data:image/gif;base64,R0lGODlhAQABAAAAACH5BAEKAAEALAAAAAABAAEAAAICTAEAOw==';
const NEAR = '600px';

/** In place of `[src]`: a picture of the server comes with the session, and from the phone when the server is gone. */
@Directive({ selector: 'img[appSrc]' })
export class PictureSource {
  readonly appSrc = input.required<string | false | undefined>();

  constructor() {
    const image = inject<ElementRef<HTMLImageElement>>(ElementRef).nativeElement;
    const pictures = inject(Pictures);
    let before: string | undefined;
    effect((onCleanup) => {
      const address = this.appSrc() || BLANK;
      pictures.changed();
      const again = address === before;
      before = address;
      onCleanup(untracked(() => fillPicture(pictures, image, address, again)));
    });
  }
}

/**
 * A picture of the server is fetched when it comes near the screen; with `again`, what is shown stays until then.
 * Gives the function that calls it off.
 */
export function fillPicture(pictures: Pictures, image: HTMLImageElement, address: string, again = false): () => void {
  const path = pictures.pathOf(address);
  if (!again) image.src = path || pictures.isRoute(address) ? BLANK : address;
  if (!path) return () => undefined;
  let wanted = true;
  const paint = (source: string): void => {
    if (wanted && image.src !== source) image.src = source;
  };
  const watch = new IntersectionObserver(
    (sights) => {
      if (!sights.some(({ isIntersecting }) => isIntersecting)) return;
      watch.disconnect();
      // What leads to another host the browser may still get; else it tells of the error in the usual way.
      pictures.show(path, paint).catch(() => paint(address));
    },
    { rootMargin: NEAR, scrollMargin: NEAR },
  );
  watch.observe(image);
  return () => {
    wanted = false;
    watch.disconnect();
  };
}
