import { onPhone } from './platform';

const OPENED = ['http:', 'https:', 'mailto:', 'tel:'];

/** The address as it may be handed to the system, or null when it is none that the app opens. */
export function outsideAddress(address: string): string | null {
  let url: URL;
  try {
    url = new URL(address);
  } catch {
    return null;
  }
  // The parser leaves spaces, pipes and braces in some parts, and iPhones refuse an address that holds them.
  return OPENED.includes(url.protocol) ? url.href.replace(/[^\w\-.~:/?#[\]@!$&'()*+,;=%]/g, encodeURIComponent) : null;
}

/** Hands an address to the system's browser, mail app or dialler; false when nothing was opened. Call it straight from a tap. */
export async function openOutside(address: string): Promise<boolean> {
  const url = outsideAddress(address);
  if (!url) return false;
  if (onPhone()) {
    const { AppLauncher } = await import('@capacitor/app-launcher');
    return (await AppLauncher.openUrl({ url })).completed;
  }
  // A browser tab of its own would stay behind empty when a mail app or a dialler takes over.
  window.open(url, url.startsWith('http') ? '_blank' : '_self', 'noopener');
  return true;
}

/** People write their sites with and without "https://". */
export const website = (link: string): Promise<boolean> =>
  openOutside(/^https?:/i.test(link) ? link : `https://${link}`);

export async function mail(address: string, subject?: string): Promise<boolean> {
  const to = encodeURIComponent(address.trim()).replaceAll('%40', '@');
  return to !== '' && openOutside(`mailto:${to}${query({ subject })}`);
}

/** The digits of a number up to its extension, which begins with a word or with a sign that diallers pause at. */
const digitsOf = (number: string): string => (/\d[^\p{L}#,;]*/u.exec(number)?.[0] ?? '').replace(/\D/g, '');

export async function phone(number: string): Promise<boolean> {
  const digits = digitsOf(number);
  return digits !== '' && openOutside(`tel:${/^\D*\+/.test(number) ? '+' : ''}${digits}`);
}

/** The chat's address wants the number with its country code, without the plus or the zeros in front of it. */
export async function whatsapp(number: string, text?: string): Promise<boolean> {
  const digits = digitsOf(number).replace(/^00?/, '');
  return digits !== '' && openOutside(`https://api.whatsapp.com/send${query({ phone: digits, text })}`);
}

/** Spaces as %20: mail apps show the plus signs that URLSearchParams writes. */
export function query(values: Record<string, string | undefined>): string {
  const parts = Object.entries(values).flatMap(([key, value]) => (value ? `${key}=${encodeURIComponent(value)}` : []));
  return parts.length ? `?${parts.join('&')}` : '';
}
