/**
 * Keeps the keyboard's place: a page that comes into view takes the focus from the one that has gone, and gives it to
 * the control that had it last. Focus that is elsewhere, in the tab bar or an alert, stays there.
 */
export function keepFocus(page: HTMLElement): void {
  let last: HTMLElement | undefined;

  page.addEventListener('ionViewWillLeave', () => {
    const control = page.contains(document.activeElement) ? focused() : undefined;
    last = control?.matches('input, textarea') ? undefined : control; // a phone would raise its keyboard
  });

  page.addEventListener('ionViewDidEnter', () => {
    const now = document.activeElement;
    const lost = now === document.body || page.parentElement?.contains(now);
    if (!lost || page.contains(now)) return;
    last?.focus({ preventScroll: true });
    if (page.contains(document.activeElement)) return;
    page.tabIndex = -1;
    page.focus({ preventScroll: true });
  });

  // else a click would focus the whole page, and the arrow keys would not scroll its content
  page.addEventListener('pointerdown', () => page.removeAttribute('tabindex'));
}

/**
 * Ionic gives the focus back when an overlay closes, but no control takes it that waits or has gone. What this answers
 * does so later: to the control that has the focus now, else to its place, from where the next key goes on.
 */
export function focusBack(): () => void {
  const control = focused();
  const place = document.activeElement?.parentElement;
  const lost = () => document.activeElement === document.body;
  if (!place || lost()) return () => undefined;
  return () => {
    if (lost()) control.focus({ preventScroll: true });
    if (!lost()) return;
    place.tabIndex = -1;
    place.focus({ preventScroll: true });
  };
}

/** Ionic's controls hold the element that takes the focus in their shadow. */
function focused(): HTMLElement {
  let element = document.activeElement;
  while (element?.shadowRoot?.activeElement) element = element.shadowRoot.activeElement;
  return element as HTMLElement;
}
