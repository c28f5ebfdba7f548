import { Injectable, inject } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import { mail } from '../../device/outside';
import { BaseOnClickEvents } from '../../records/link-router';
import { Pages } from '../../navigation/pages';
import type { CrmRecord } from '../../records/crm/crm.fields';
import { nameOf } from '../../server/types';
import type { InfoRow } from '../../ui/record/info-rows';
import { dataUtcToLocalNoHours } from '../../ui/pipes/date-pipes';
import { crmViewRating } from '../../ui/pipes/selection-pipes';
import type { RecordHead } from '../../ui/record/record-view';

/** Somebody has won or lost it. Its stage tells so by an English name only where the server speaks English. */
export function isClosed({ active, probability, stage_id }: CrmRecord): boolean {
  return !active || probability >= 100 || ['Lost', 'Won'].includes(nameOf(stage_id));
}

export const crmHead = (lead: CrmRecord, translate: TranslateService): RecordHead => ({
  // a lost one keeps the stage that it was in, even that of the won ones
  state: lead.active ? nameOf(lead.stage_id) : (translate.instant('CRM_VIEW_BUTTON_LOST') as string),
  tone: !lead.active ? 'danger' : lead.probability >= 100 ? 'success' : 'info',
  name: lead.name,
  amount: lead.planned_revenue,
  detail: `${translate.instant('CRM_VIEW_LABEL_AT') as string} ${lead.probability} %`,
});

/** What a lead and an opportunity tell of themselves: each screen takes its rows in its own order. */
@Injectable({ providedIn: 'root' })
export class CrmFacts {
  private readonly links = inject(BaseOnClickEvents);
  private readonly pages = inject(Pages);

  rows(lead: CrmRecord, translate: TranslateService) {
    const { id, partner_id, product_id, email_from: email } = lead;
    const day = (date: string | false) => dataUtcToLocalNoHours(translate, date);
    const activity = `${nameOf(lead.next_activity_id)} ${translate.instant('CRM_VIEW_LABEL_ON') as string} ${day(lead.date_action)}`;
    return {
      meetings: {
        label: 'CRM_VIEW_LABEL_MEETING',
        count: lead.meeting_count,
        show: lead.meeting_count > 0,
        tap: () => void this.pages.push('MeetingPage', { data: id }),
      },
      activities: {
        label: 'CRM_ACTIVITIES_TITLE',
        count: lead.activity_count,
        show: lead.activity_count > 0,
        tap: () => void this.pages.push('ActivityPage', { data: id }),
      },
      quotations: {
        label: 'CRM_VIEW_LABEL_QUOTES',
        count: lead.sale_number,
        show: lead.sale_number > 0,
        tap: () => void this.pages.push('QuotationsPage', { data: id }),
      },
      orders: {
        label: 'SALE_VIEW_TITLE',
        count: lead.sale_order_number,
        show: lead.sale_order_number > 0,
        tap: () => this.openOrders(id),
      },
      customer: {
        label: 'SALE_VIEW_LABEL_CUSTOMER',
        value: nameOf(partner_id),
        tap: this.links.tapOn(this.links.onClick_accionclient, partner_id),
      },
      email: { label: 'CRM_VIEW_LABEL_EMAIL', value: email, show: !!email, tap: () => void mail(email || '') },
      phone: { label: 'CRM_VIEW_LABEL_PHONE', value: lead.phone, show: !!lead.phone },
      salesperson: { label: 'CRM_SALESPERSON', value: nameOf(lead.user_id) },
      nextActivity: {
        label: 'CRM_VIEW_LABEL_NEXTA',
        value: `${activity}\n${lead.title_action || '--'}`,
        show: !!lead.next_activity_id,
      },
      closing: { label: 'CRM_VIEW_LABEL_EXPCLOSING', value: day(lead.date_deadline), show: !!lead.date_deadline },
      product: {
        label: 'SALE_VIEW_LABEL_ORDENLINE_NAME',
        value: nameOf(product_id),
        show: !!product_id,
        tap: this.links.tapOn(this.links.onClick_accionproduct, product_id),
      },
      rating: { label: 'CRM_VIEW_LABEL_RATING', value: crmViewRating(translate, lead.priority), show: !!lead.priority },
      tags: {
        label: 'CRM_VIEW_LABEL_TAGS',
        tags: lead.ids?.tags,
        show: !!lead.ids?.tags.length,
      },
      notes: { label: 'CRM_VIEW_LABEL_NOTES', text: lead.description, show: !!lead.description },
    } satisfies Record<string, InfoRow>;
  }

  /** The list of sales orders takes any condition for the one it begins with. */
  private openOrders(opportunity: number): void {
    const product = [
      ['opportunity_id', '=', opportunity],
      ['state', 'in', ['sale', 'done']],
    ];
    void this.pages.push('SalesOrdersPage', { product });
  }
}
