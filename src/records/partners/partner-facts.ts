/*
 * Shows a partner's sex, birth date and country in three columns. The texts come from `partner`
 * through pipes and `nameOf`, while the flag arrives as a finished address in an input of its own,
 * so that this component needs neither the server nor its configuration.
 */
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type Many2one, nameOf } from '../../server/types';
import { DateMultiFormatPipe } from '../../ui/pipes/date-pipes';
import { PartnerSexPipe } from '../../ui/pipes/selection-pipes';
import { PictureSource } from '../../ui/page/picture-source';

/**
 * All three are optional, so a record that was read with fewer fields fits as well. False stands
 * for an empty field.
 */
export interface PersonalFacts {
  readonly sex?: 'f' | 'm' | false;
  readonly birth_date?: string | false;
  readonly country_id?: Many2one;
}

/** What the head of a partner's profile tells beside the name. */
@Component({
  selector: 'app-partner-facts',
  imports: [DateMultiFormatPipe, PartnerSexPipe, PictureSource, TranslatePipe],
  template: `
    <dl class="counts">
      <div>
        <dt>{{ 'PROFILE_VIEW_LABEL_SEX' | translate }}</dt>
        <dd>{{ (partner().sex | partnerSex) || '--' }}</dd>
      </div>
      <div>
        <dt>{{ 'PROFILE_VIEW_LABEL_DOB' | translate }}</dt>
        <dd>{{ partner().birth_date | dateMultiFormat: 'MMMM D, YYYY' }}</dd>
      </div>
      <div>
        <dt>{{ country() || ('PROFILE_VIEW_LABEL_ADDRESS_PH5' | translate) }}</dt>
        <dd>
          @if (flag()) {
            <img [appSrc]="flag()" alt="" width="24" height="16" />
          } @else {
            --
          }
        </dd>
      </div>
    </dl>
  `,
  styles: `
    .counts {
      padding-top: 12px;
    }
    img {
      vertical-align: middle;
    }
  `,
})
export class PartnerFacts {
  /**
   * A sex that the pipe turns into nothing shows as "--".
   */
  readonly partner = input.required<PersonalFacts>();
  /** Where the country's flag is. */
  readonly flag = input<string>();
  /**
   * While this is empty the template puts a translated label in its place. Name and flag are
   * independent: a country without a flag address shows its name over "--".
   */
  protected readonly country = computed(() => nameOf(this.partner().country_id));
}
