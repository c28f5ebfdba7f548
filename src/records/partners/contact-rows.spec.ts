/*
 * Checks which rows `contactRows` marks to be shown for a partner, and their values. `shown` drops
 * the hidden rows and maps labels to values, so a surplus row fails a case just as a missing one
 * does.
 */
import type { TranslateService } from '@ngx-translate/core';
import { type Reachable, contactRows } from './contact-rows';

/**
 * Returns the key itself, so an empty value appears below as 'COMUN_ANSWER_UNDEFINED'.
 */
const translate = { instant: (key: string) => key } as unknown as TranslateService;
const shown = (partner: Reachable) =>
  Object.fromEntries(
    contactRows(partner, translate)
      .filter(({ show }) => show)
      .map(({ label = '', value }) => [label, value] as const),
  );
/**
 * Has no `visible_` flag, so by itself it yields no rows; the cases add the flag they need.
 */
const everything = {
  phone: '+593 2 555',
  mobile: '+593 99',
  email: 'a@example.com',
  website: 'https://a.example.com',
  city: 'Valdeluna',
  street: 'Tilos 4',
};

// A mobile of `false` and a missing one differ: the first keeps the mobile's row and drops the
// chat, the second does the reverse.
it.each<[string, Reachable, object]>([
  ['nothing that is not to be seen', everything, {}],
  [
    'the chat by the mobile',
    { ...everything, visible_phone: true },
    { CLIENT_PHONE: '+593 2 555', CLIENT_CELLPHONE: '+593 99', Whatsapp: '+593 99' },
  ],
  [
    'no chat without a mobile',
    { phone: '1', mobile: false, visible_phone: true },
    { CLIENT_PHONE: '1', CLIENT_CELLPHONE: 'COMUN_ANSWER_UNDEFINED' },
  ],
  [
    'the chat by the phone where there is no other number',
    { phone: '1', visible_phone: true },
    { CLIENT_PHONE: '1', Whatsapp: '1' },
  ],
  [
    'places as far as they are known',
    { ...everything, country_id: [1, 'Costa Alta'], visible_address: true },
    { INVENTORY_LOCATION: 'Valdeluna - Costa Alta\nTilos 4' },
  ],
])('a partner shows %s', (_, partner, rows) => {
  expect(shown(partner)).toEqual(rows);
});
