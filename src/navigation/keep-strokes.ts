/** How far from the screen's edge a finger begins that means to go back or to open the menu, in px. */
const EDGE = 20;

/**
 * Ionic takes a sideways stroke from the first 50 px for its own, where text fields stand, too: what was typed there
 * would go with the page. The open menu closes by a stroke from anywhere.
 */
export function keepStrokes(page: HTMLElement): void {
  const keep = (event: TouchEvent): void => {
    const inMenu = (event.target as Element).closest('ion-menu');
    if (!inMenu && (event.touches[0]?.clientX ?? 0) > EDGE) event.stopPropagation();
  };
  page.addEventListener('touchstart', keep, { passive: true });
}
