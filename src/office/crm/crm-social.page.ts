import { Component, computed, inject, signal } from '@angular/core';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { eyeOutline } from 'ionicons/icons';
import { nameOf } from '../../server/types';
import { person } from '../../ui/list/list-row';
import { trueFalse } from '../../ui/pipes/value-pipes';
import type { ListOptions } from '../blocks/list-options';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { OfficeUser } from '../blocks/office-user';
import { crmSocialLikesListModel, crmSocialViewsListModel, type ServiceInterest } from './crm-social.fields';

/** Who liked the services of the signed-in user, and who looked at them. */
@Component({
  selector: 'app-crm-social',
  imports: [IonLabel, IonSegment, IonSegmentButton, OfficeListScreen, TranslatePipe],
  template: `
    <app-office-list [list]="list()">
      <ion-segment [value]="segment()" (ionChange)="show($any($event.detail.value))">
        <ion-segment-button value="data">
          <ion-label>{{ 'CRM_SOCIAL_LABEL_RELATION' | translate }}</ion-label>
        </ion-segment-button>
        <ion-segment-button value="view" (click)="show('view')">
          <ion-label>{{ 'CRM_SOCIAL_LABEL_VIEWS' | translate }}</ion-label>
        </ion-segment-button>
      </ion-segment>
    </app-office-list>
  `,
})
export class CrmSocialPage {
  private readonly user = inject(OfficeUser);

  protected readonly segment = signal<'data' | 'view'>('data');
  protected readonly list = computed(() => (this.segment() === 'data' ? this.datas : this.views));

  private readonly shared = {
    title: 'CRM_SOCIAL_TITLE',
    domain: () => [
      ['product_id', '!=', false] as const,
      ['product_id.lawyer_service_ids.user_ids.id', '=', this.user.uid] as const,
    ],
    search: ['product_id'],
    searchFirst: true,
    text: signal(''),
  } satisfies Partial<ListOptions<ServiceInterest>>;

  private readonly datas = new OfficeList<ServiceInterest>({
    ...this.shared,
    model: 'user.vote',
    fields: crmSocialLikesListModel,
    orders: [
      ...byService,
      { name: 'CRM_SOCIAL_ORDERBY_LABEL_LIKEZA', orderby: 'is_like DESC' },
      { name: 'CRM_SOCIAL_ORDERBY_LABEL_DISLIKEZA', orderby: 'is_like ASC' },
    ],
    row: (vote, translate) => ({
      ...who(vote),
      note: { label: 'CRM_SOCIAL_LABEL_LIKES', value: trueFalse(translate, vote.is_like) },
    }),
    reload: (first) => first,
  });

  private readonly views = new OfficeList<ServiceInterest>({
    ...this.shared,
    model: 'user.viewed',
    fields: crmSocialViewsListModel,
    orders: [
      ...byService,
      { name: 'LAWFIRMS_ORDERBY_LABEL_MORESEEN', orderby: 'count DESC' },
      { name: 'LAWFIRMS_ORDERBY_LABEL_LESSSEEN', orderby: 'count ASC' },
    ],
    row: (views) => ({ ...who(views), note: { icon: 'eye-outline', value: views.count } }),
    reload: () => false,
  });

  constructor() {
    addIcons({ eyeOutline });
  }

  /** Read at each tap, since the other list may have been searched meanwhile; the views also when they are shown already. */
  protected show(segment: 'data' | 'view'): void {
    this.segment.set(segment);
    if (!this.list().rows.pages.loading()) this.list().reload();
  }
}

const byService = [
  { name: 'CRM_SOCIAL_ORDERBY_LABEL_PRODUCTAZ', orderby: 'product_id ASC' },
  { name: 'CRM_SOCIAL_ORDERBY_LABEL_PRODUCTZA', orderby: 'product_id DESC' },
];

const who = ({ partner_id, product_id }: ServiceInterest) => ({
  title: person(partner_id),
  lines: [{ label: 'SALE_VIEW_LABEL_ORDENLINE_NAME', value: nameOf(product_id) }],
});
