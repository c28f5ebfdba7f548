import { Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { mail, phone, website, whatsapp } from '../device/outside';
import { nameOf } from '../server/types';
import { type InfoRow, InfoRows } from '../ui/info-rows';
import { type NetworkLinks, Networks } from '../ui/networks';
import type { Partner } from './provider-records';

export interface ProviderInfo {
  readonly about: { readonly label: string; readonly text: string | false | undefined };
  readonly rows: readonly InfoRow[];
  readonly specialities: readonly { readonly name: string }[];
  readonly networks: NetworkLinks;
}

const joined = (parts: readonly (string | false | undefined)[], between = ' - ') => parts.filter(Boolean).join(between);

/** How to reach a firm or a professional, as far as they let it be seen. */
export function contactRows(partner: Partner, translate: TranslateService): InfoRow[] {
  const { city, state_id, country_id, street, street2, website: site, phone: number, email } = partner;
  const undefinedAnswer = translate.instant('COMUN_ANSWER_UNDEFINED') as string;
  const place = joined([city, nameOf(state_id), nameOf(country_id)]);
  return [
    { label: 'INVENTORY_LOCATION', show: partner.visible_address, value: joined([place, joined([street, street2])], '\n') || undefinedAnswer },
    { label: 'CLIENT_WEB', show: partner.visible_website, value: site ? site.replace(/^https?:\/\//i, '') : undefinedAnswer, tap: site ? () => website(site) : undefined },
    { label: 'CLIENT_PHONE', show: partner.visible_phone, value: number || undefinedAnswer, tap: number ? () => phone(number) : undefined },
    { label: 'Whatsapp', show: !!partner.visible_phone && !!number, value: number, tap: () => whatsapp(number || '') },
    { label: 'CLIENT_EMAIL', show: partner.visible_email, value: email || undefinedAnswer, tap: email ? () => mail(email) : undefined },
  ];
}

/** What a firm or a professional says about itself. */
@Component({
  selector: 'app-provider-info',
  imports: [InfoRows, Networks, TranslatePipe],
  templateUrl: './provider-info.html',
  styleUrl: './provider-info.scss',
})
export class ProviderInfoView {
  readonly info = input.required<(translate: TranslateService) => ProviderInfo>();

  protected readonly shown = computed(() => {
    this.translate.currentLang();
    return this.info()(this.translate);
  });
  protected readonly viewMoreSpec = signal(false);
  private readonly translate = inject(TranslateService);
}
