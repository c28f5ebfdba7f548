/*
 * Shows the plan it was handed and leads on to the form that subscribes to it. The footer button
 * calls `subscribe`, which asks the server about subscribing to this plan and pushes the form with
 * the plan and the reply. The plan itself is not read here, so the page closes when it is opened
 * without one.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, type OnInit, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { TranslatePipe } from '@ngx-translate/core';
import { OneAtATime } from '../navigation/one-at-a-time';
import { Pages } from '../navigation/pages';
import { ThisPage } from '../navigation/this-page';
import { GetDataMyAccount } from '../records/requests/get-data-my-account';
import { type FooterButton, FooterButtons } from '../ui/page/footer-buttons';
import { PageBar } from '../ui/page/page-bar';
import { Written } from '../ui/page/written';
import type { Plan } from './plan.fields';

/** One plan in full, as the list has handed it over. */
@Component({
  selector: 'app-my-plans-subscription',
  imports: [CurrencyPipe, FooterButtons, IonContent, IonFooter, IonHeader, PageBar, TranslatePipe, Written],
  templateUrl: './my-plans-subscription.page.html',
  styles: `
    .head {
      border-bottom: 1px solid var(--line);
    }
    .price {
      margin-top: 12px;
    }
    .card {
      display: grid;
      gap: 12px;
      padding: 16px;
    }
  `,
})
export class MyPlansSubscriptionPage implements OnInit {
  readonly data = input<Plan>();

  protected readonly buttons: FooterButton[] = [
    { text: 'MYPLANS_SUBSCRIPTION_FORM_BTN', handler: () => this.subscribe() },
  ];

  private readonly account = inject(GetDataMyAccount);
  private readonly page = inject(ThisPage);
  private readonly pages = inject(Pages);
  private readonly asking = new OneAtATime();

  /**
   * Inputs are not yet set in the constructor, so the check has to wait until here.
   */
  ngOnInit(): void {
    if (!this.data()) void this.page.close();
  }

  private async subscribe(): Promise<void> {
    const plan = this.data();
    if (!plan) return;
    await this.asking.run(() => this.account.getListPlanSubscriptions({ plan: plan.id }), {
      reads: true,
      // Runs with the reply in hand, so the form has its `info` from the start. It looks there for
      // `type_days`, the periods to choose from.
      next: (info) => this.pages.push('MyPlansSubscriptionFormPage', { plan, info }),
    });
  }
}
