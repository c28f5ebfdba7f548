// No screen uses this yet.
import { NotHere, onPhone } from './platform';

export interface Contact {
  name: string;
  numbers: string[];
}

/** Lets the user pick somebody from the phone's contacts. */
export async function pickContact(): Promise<Contact> {
  if (!onPhone()) throw new NotHere();
  const { Contacts } = await import('@capacitor-community/contacts');
  const { contact } = await Contacts.pickContact({ projection: { name: true, phones: true } });
  return { name: contact.name?.display ?? '', numbers: contact.phones?.flatMap(({ number }) => number ?? []) ?? [] };
}
