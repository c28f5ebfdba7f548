import { NotHere, adorn, onPhone } from './platform';
import { hasPush } from './push';

/** What the icon is to show, also while it must wait. */
let wanted = 0;

/**
 * The number on the app's icon; 0 takes it away. An iPhone asks its user once about notices of every kind, and setting
 * a badge would ask for the badge alone: push messages ask first, after which this is called once more without a count.
 */
export const setBadge = (count = wanted): Promise<void> =>
  adorn('badge', async () => {
    wanted = count;
    const { Badge } = await import('@capawesome/capacitor-badge');
    const undecided = (await Badge.checkPermissions()).display.startsWith('prompt');
    if (undecided && (count === 0 || (await hasPush()))) return;
    await Badge.set({ count });
  });

export async function badgeState(): Promise<{ allowed: boolean; supported: boolean }> {
  if (!onPhone()) throw new NotHere();
  const { Badge } = await import('@capawesome/capacitor-badge');
  const { display } = await Badge.checkPermissions();
  const { isSupported } = await Badge.isSupported();
  return { allowed: display === 'granted', supported: isSupported };
}
