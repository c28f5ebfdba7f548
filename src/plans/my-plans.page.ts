/*
 * Lists the user's subscriptions, filtered by state, and leads to the plans on sale. `list`
 * describes the whole screen for `app-record-list`: `read` fetches the rows for a filter,
 * `subscriptionRow` turns each into a title, lines and a state, and `open` answers a tap. The add
 * button and the button of the empty list both go through `onClick_Subscription`.
 */
import { Component, inject } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { documentsOutline } from 'ionicons/icons';
import { Loadings } from '../navigation/loadings';
import { Pages } from '../navigation/pages';
import { GetDataMyAccount, accountPage } from '../records/requests/get-data-my-account';
import { nameOf } from '../server/types';
import type { ListRow } from '../ui/list/list-row';
import { RecordList } from '../ui/list/record-list';
import { RecordListScreen } from '../ui/list/record-list-screen';
import { addButton } from '../ui/page/page-bar';
import { dateUtcToLocalMultiFormat } from '../ui/pipes/date-pipes';
import { planState, planType } from '../ui/pipes/selection-pipes';
import { type Subscription, subscriptionFields } from './plan.fields';

/** The user's subscriptions. The server moves them through their states; the app only shows them. */
@Component({
  selector: 'app-my-plans',
  imports: [RecordListScreen],
  template: '<app-record-list [list]="list" />',
})
export class MyPlansPage {
  private readonly account = inject(GetDataMyAccount);
  private readonly loadings = inject(Loadings);
  private readonly pages = inject(Pages);

  protected readonly list = new RecordList<Subscription>({
    title: 'MYPLANS_TITLE',
    menu: true,
    buttons: [
      { label: 'MY_PROCEDURES', icon: 'documents-outline', tap: () => this.pages.push('MyProceduresPage') },
      addButton(() => this.onClick_Subscription()),
    ],
    searchable: false,
    filters: [
      { name: 'MYPLANS_FILTER_DATA_REG', filter: 'register_data' },
      { name: 'MYPLANS_FILTER_WAIT_CONFIRM', filter: 'wait_confirmation' },
      { name: 'MYPLANS_FILTER_PAYMENT', filter: 'payment' },
      { name: 'MYPLANS_FILTER_PAYMENT_CONFIRM', filter: 'wait_pay_confirmation' },
      { name: 'MYPLANS_FILTER_ACTIVE', filter: 'active' },
      { name: 'MYPLANS_FILTER_CANCELED', filter: 'canceled' },
      { name: 'MYPLANS_FILTER_EXPIRED', filter: 'expired' },
    ],
    // The filter goes to the server, which picks the rows. `last: true` has to stand after the
    // spread to override what `accountPage` makes of the pager: a reply with a `page_count` of 3
    // still leads to no further page.
    read: async ({ filter }) => {
      const fields = { plans: subscriptionFields, pager: [] };
      const reply = await this.account.getListMyPlans<Subscription>({ filter, fields });
      return { ...accountPage(reply, 'plans', 1), last: true }; // the route takes no page: its reply is the whole list
    },
    row: subscriptionRow,
    empty: { text: 'MYPLANS_NOPLAN_MSG', button: 'MYPLANS_BUY', tap: () => this.onClick_Subscription() },
    // A tap brings up a message for a subscription that waits for confirmation. For other states
    // the expression is false and no alert is shown.
    open: ({ state }) =>
      state === 'wait_confirmation' && this.loadings.alert('MYPLANS_WAIT_STATE_MSG', 'MYPLANS_SUBSCRIPTION_TITLE'),
    leadsTo: 'MyPlansListPage',
  });

  constructor() {
    // The button in `list` names its icon by a string, so the drawing must be registered under
    // that name.
    addIcons({ documentsOutline });
  }

  private onClick_Subscription(): void {
    void this.pages.push('MyPlansListPage');
  }
}

function subscriptionRow(plan: Subscription, translate: TranslateService): ListRow {
  // Gives false for a date that is not set, so that no label stands without a value.
  const day = (label: string, date: string | false) =>
    !!date && { label, value: dateUtcToLocalMultiFormat(translate, date, 'DD MMMM YYYY') };
  // Lines that come out as false are left out: with `free_days` at 0 and no `end_date`, neither
  // label appears. The order line has no such condition and stands even when there is no order to
  // name.
  return {
    title: nameOf(plan.plan_id),
    lines: [
      { label: `${translate.instant('MYPLANS_ORDER') as string} #`, value: nameOf(plan.order_id) },
      day('MYPLANS_START_DATE', plan.start_date),
      day('MYPLANS_END_DATE', plan.end_date),
      !!plan.type_day && { label: 'MYPLANS_TYPE', value: planType(translate, plan.type_day) },
      !!plan.free_days && { label: 'MYPLANS_FREE_DAYS', value: plan.free_days },
    ],
    state: { text: planState(translate, plan.state) },
  };
}
