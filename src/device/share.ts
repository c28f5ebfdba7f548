import { openOutside, query } from './outside';
import { NotHere, onPhone } from './platform';

export type ShareWay = 'facebook' | 'twitter' | 'whatsapp' | 'email';

export interface Shared {
  text: string;
  link?: string;
  /** The subject, which only an e-mail has. */
  subject?: string;
}

const ADDRESSES: Record<ShareWay, (shared: Shared) => string> = {
  facebook: ({ link }) => `https://www.facebook.com/sharer/sharer.php${query({ u: link })}`,
  twitter: ({ text, link }) => `https://twitter.com/intent/tweet${query({ text, url: link })}`,
  whatsapp: (shared) => `https://api.whatsapp.com/send${query({ text: whole(shared) })}`,
  email: (shared) => `mailto:${query({ subject: shared.subject, body: whole(shared) })}`,
};

const whole = ({ text, link }: Shared) => [text, link].filter(Boolean).join('\n');

/** Opens the network with the text and the link filled in; the user sends it there. Call it straight from a tap. */
export async function share(way: ShareWay, shared: Shared): Promise<void> {
  // Facebook's address takes links alone.
  if (way === 'facebook' && !shared.link) return shareSheet(shared.text);
  if (!(await openOutside(ADDRESSES[way](shared)))) throw new NotHere();
}

async function shareSheet(text: string): Promise<void> {
  try {
    if (onPhone()) {
      const { Share } = await import('@capacitor/share');
      await Share.share({ text });
    } else if ('share' in navigator) {
      await navigator.share({ text });
    } else {
      throw new NotHere();
    }
  } catch (error) {
    const closed = error instanceof Error && (error.name === 'AbortError' || /cancell?ed/i.test(error.message));
    if (!closed) throw error;
  }
}
