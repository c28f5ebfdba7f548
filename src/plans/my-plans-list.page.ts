/*
 * Shows the plans on sale as cards and hands the tapped one on to its own page. The constructor
 * starts the read, `getPlans` asks the server and unwraps the reply, and the template draws the
 * rows that `plans` holds. A repeat asked for by the list state goes through the same `restart` as
 * the first read.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { TranslatePipe } from '@ngx-translate/core';
import { Pages } from '../navigation/pages';
import { GetDataMyAccount } from '../records/requests/get-data-my-account';
import { ListState } from '../ui/list/list-state';
import { PagedRows } from '../ui/list/paged-rows';
import { PageBar } from '../ui/page/page-bar';
import { type Plan, planFields } from './plan.fields';

/** The plans on sale. They are read once: coming back from one of them changes nothing. */
@Component({
  selector: 'app-my-plans-list',
  imports: [CurrencyPipe, IonContent, IonHeader, ListState, PageBar, TranslatePipe],
  template: `
    <ion-header><app-page-bar title="MYPLANS_PLANS" /></ion-header>
    <ion-content>
      <p class="intro note">{{ 'MYPLANS_SUBSCRIPTION_MSG' | translate }}</p>
      <app-list-state empty="COMUN_LABEL_NODATASHOW" [state]="plans.state()" (again)="plans.restart()" />
      @for (plan of plans.rows(); track plan.id) {
        <div class="card">
          <button type="button" class="plain" (click)="onClick_Plan(plan)">
            <h2 class="name">{{ plan.display_name }}</h2>
            <span class="note">{{ 'MYPLANS_SUBSCRIPTION_FORM_PRICE_TXT' | translate }}</span>&ngsp;
            <span class="amount">{{ plan.list_price || 0 | currency }}</span>
          </button>
        </div>
      }
    </ion-content>
  `,
  styles: `
    .intro {
      padding: 16px 16px 4px;
      text-align: center;
    }
    .plain {
      padding: 16px;
      border-radius: inherit;
    }
    .amount {
      font-size: 1.25rem;
    }
  `,
})
export class MyPlansListPage {
  private readonly account = inject(GetDataMyAccount);
  private readonly pages = inject(Pages);

  /**
   * `last: true` tells the list that this one reply is all there is, since `getPlans` has no page
   * to ask for.
   */
  protected readonly plans = new PagedRows<Plan>(async () => ({ rows: await this.getPlans(), last: true }));

  constructor() {
    void this.plans.restart();
  }

  /**
   * The key `data` has to match the input of that name on the next page, which closes itself when
   * the input is empty.
   */
  protected onClick_Plan(data: Plan): void {
    void this.pages.push('MyPlansSubscriptionPage', { data });
  }

  /** The route wraps each plan in a list of its own. */
  private async getPlans(): Promise<Plan[]> {
    const { plans } = await this.account.getListPlans<Plan[]>({
      subscription_type: 'law_firm',
      fields: { plans: planFields },
    });
    // Takes the first plan of each inner list and nothing from an empty one: `[[a], [], [b]]`
    // becomes `[a, b]`. A reply without `plans` counts as an empty list.
    return (plans ?? []).flatMap((wrapped) => wrapped.slice(0, 1));
  }
}
