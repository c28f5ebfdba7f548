import { Component, computed, inject, input, model } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { type InfoRow, InfoRows } from '../ui/record/info-rows';
import { type NetworkLinks, Networks } from '../records/partners/networks';

export interface ProviderInfo {
  readonly about: { readonly label: string; readonly text: string | false | undefined };
  readonly rows: readonly InfoRow[];
  readonly specialities: readonly { readonly name: string }[];
  readonly networks: NetworkLinks;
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
  /** Whether all specialities show. */
  readonly viewMoreSpec = model(false);

  protected readonly shown = computed(() => {
    this.translate.currentLang();
    return this.info()(this.translate);
  });
  private readonly translate = inject(TranslateService);
}
