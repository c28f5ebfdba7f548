import { NotHere, onPhone } from './platform';

export interface Contact {
  name: string;
  phones: string[];
  emails: string[];
}

export async function pickContact(): Promise<Contact> {
  if (!onPhone()) throw new NotHere();
  const { Contacts } = await import('@capacitor-community/contacts');
  const { contact } = await Contacts.pickContact({ projection: { name: true, phones: true, emails: true } });
  return {
    name: contact.name?.display ?? '',
    phones: (contact.phones ?? []).flatMap(({ number }) => number ?? []),
    emails: (contact.emails ?? []).flatMap(({ address }) => address ?? []),
  };
}
