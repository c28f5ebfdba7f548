/*
 * Turns the contact fields of a partner into rows with a label, a value and mostly a tap that
 * calls, writes or opens the site. Hidden rows are returned too, with `show` set to false, so
 * whoever renders them has to heed it. Empty fields get a translated placeholder and no tap,
 * except that the chat row is hidden instead.
 */
import type { TranslateService } from '@ngx-translate/core';
import { mail, phone, website, whatsapp } from '../../device/outside';
import { type Many2one, nameOf } from '../../server/types';
import type { InfoRow } from '../../ui/record/info-rows';

type Text = string | false;

/** What a partner can be reached by, and which of it others may see. */
export interface Reachable {
  /**
   * A flag that is missing counts as false, so its rows stay hidden.
   */
  readonly visible_address?: boolean;
  readonly visible_website?: boolean;
  readonly visible_phone?: boolean;
  readonly visible_email?: boolean;
  readonly street?: Text;
  readonly street2?: Text;
  readonly city?: Text;
  readonly state_id?: Many2one;
  readonly country_id?: Many2one;
  readonly website?: Text;
  readonly phone?: Text;
  /** Those who have one chat by it. */
  readonly mobile?: Text;
  readonly email?: Text;
}

/**
 * Drops `false`, undefined and empty parts, so no separator is left dangling: 'Valdeluna', no
 * state and 'Costa Alta' give 'Valdeluna - Costa Alta'. With no parts left the result is an empty
 * string, which lets `||` fall back to the placeholder.
 */
export const joined = (parts: readonly (Text | undefined)[], between = ' - '): string =>
  parts.filter(Boolean).join(between);

/** How to reach a partner, as far as it lets that be seen. */
export function contactRows(partner: Reachable, translate: TranslateService): InfoRow[] {
  // `website` and `phone` are renamed because the imported functions of those names are called in
  // the taps below.
  const { city, state_id, country_id, street, street2, website: site, phone: number, mobile, email } = partner;
  const undefinedAnswer = translate.instant('COMUN_ANSWER_UNDEFINED') as string;
  const place = joined([city, nameOf(state_id), nameOf(country_id)]);
  // An undefined `mobile` means there is no such field, and the phone stands in; `false` means it
  // is empty, and there is no chat. With phone '1', a missing mobile gives '1' and a mobile of
  // `false` gives `false`. Writing `||` here would offer a chat by the phone in both cases.
  const chat = mobile === undefined ? number : mobile;
  return [
    {
      label: 'INVENTORY_LOCATION',
      show: !!partner.visible_address,
      value: joined([place, joined([street, street2])], '\n') || undefinedAnswer,
    },
    {
      label: 'CLIENT_WEB',
      show: !!partner.visible_website,
      value: site ? site.replace(/^https?:\/\//i, '') : undefinedAnswer,
      tap: site ? () => website(site) : undefined,
    },
    {
      label: 'CLIENT_PHONE',
      show: !!partner.visible_phone,
      value: number || undefinedAnswer,
      tap: number ? () => phone(number) : undefined,
    },
    {
      label: 'CLIENT_CELLPHONE',
      show: !!partner.visible_phone && mobile !== undefined,
      value: mobile || undefinedAnswer,
      tap: mobile ? () => phone(mobile) : undefined,
    },
    { label: 'Whatsapp', show: !!partner.visible_phone && !!chat, value: chat, tap: () => whatsapp(chat || '') },
    {
      label: 'CLIENT_EMAIL',
      show: !!partner.visible_email,
      value: email || undefinedAnswer,
      tap: email ? () => mail(email) : undefined,
    },
  ];
}
