import { NotHere, adorn, onPhone } from './platform';

/** The number on the app's icon; 0 takes it away. */
export const setBadge = (count: number): Promise<void> =>
  adorn('badge', async () => {
    const { Badge } = await import('@capawesome/capacitor-badge');
    await Badge.set({ count });
  });

export async function badgeState(): Promise<{ allowed: boolean; supported: boolean }> {
  if (!onPhone()) throw new NotHere();
  const { Badge } = await import('@capawesome/capacitor-badge');
  const { display } = await Badge.checkPermissions();
  const { isSupported } = await Badge.isSupported();
  return { allowed: display === 'granted', supported: isSupported };
}
