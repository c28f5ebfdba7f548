import type { Step, Trail } from './trail';

type Overlay = HTMLIonAlertElement | HTMLIonLoadingElement;

const KINDS = ['ActionSheet', 'Alert', 'Loading', 'Modal', 'Popover'];

/**
 * Makes a step of every overlay and of the side menu, whoever opens them: Back closes the one in front as its "Cancel"
 * would. One that is still coming in closes as soon as it stands.
 */
export function followOverlays(trail: Trail): void {
  for (const kind of KINDS) {
    document.addEventListener(`ion${kind}WillPresent`, ({ target }) => {
      const overlay = target as Overlay;
      if (overlay.matches('ion-loading') && !overlay.backdropDismiss) return; // Back does not wait for a save
      const step: Step = {
        undo: () => overlay.dismiss(undefined, 'cancel'),
        covers: (stack) => stack.compareDocumentPosition(overlay) === Node.DOCUMENT_POSITION_FOLLOWING,
        stays: () => overlay.matches('ion-loading, :has(ion-nav)') || asksNothing(overlay),
      };
      trail.forward(step);
      void overlay.onWillDismiss().then(() => trail.forget([step]));
    });
  }
  document.addEventListener('ionWillOpen', ({ target }) => {
    const menu = target as HTMLIonMenuElement;
    const step: Step = { undo: () => closeMenu(menu), covers: (stack) => !!menu.parentElement?.contains(stack) };
    trail.forward(step);
    menu.addEventListener('ionDidClose', () => trail.forget([step]), { once: true });
  });
}

/** The overlay of a save stands: nobody can do anything else, and what was typed must outlive a failure. */
export const isSaving = (): boolean =>
  [...document.querySelectorAll('ion-loading')].some(({ backdropDismiss }) => !backdropDismiss);

const asksNothing = (overlay: Element): boolean => overlay.matches('ion-alert') && overlay.buttons.length === 1;

/** Ionic does not close a menu that is still sliding in. */
export async function closeMenu(menu: HTMLIonMenuElement): Promise<void> {
  const comes = !(await menu.close()) && !(await menu.isOpen()) && menu.getClientRects().length > 0;
  if (comes) menu.addEventListener('ionDidOpen', () => void menu.close(), { once: true });
}
