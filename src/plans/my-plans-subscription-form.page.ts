/*
 * Takes the details of a subscription and, on saving, starts it for the plan given as input.
 * `onClick_Save` checks the name and then runs `start` through `saving`; `start` sends two
 * requests in order, and the user is told and the page closed after both. The other entries, the
 * address and the quantity live in this page's signals and stop nothing when they are left empty.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { FormField, form, required } from '@angular/forms/signals';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { addOutline, removeOutline } from 'ionicons/icons';
import { Loadings } from '../navigation/loadings';
import { OneAtATime } from '../navigation/one-at-a-time';
import { ThisPage } from '../navigation/this-page';
import { GetDataMyAccount } from '../records/requests/get-data-my-account';
import { AppFailure, MissingEntry } from '../server/failures';
import { ChoiceField } from '../ui/form/choice-field';
import type { Option } from '../ui/form/choice-window';
import { NumberField } from '../ui/form/number-field';
import { DateTool } from '../ui/list/date-tool';
import { PageBar, saveButton } from '../ui/page/page-bar';
import { dateYear } from '../ui/pipes/date-pipes';
import { type InfoRow, InfoRows } from '../ui/record/info-rows';
import { Place, countryList } from './place';
import { PlaceChooser } from './place-chooser';
import type { Plan } from './plan.fields';

/**
 * Used when the server offers no periods. The place in this list gives the value, so a new order
 * would change what each value means.
 */
const PERIODS = ['COMUN_DATE_DAY', 'COMUN_DATE_WEEK', 'COMUN_DATE_MONTH', 'COMUN_DATE_YEAR'];

/** Starts a subscription. The server's routes take the plan and nothing else: the user is told that the rest stays here. */
@Component({
  selector: 'app-my-plans-subscription-form',
  imports: [
    ChoiceField,
    FormField,
    InfoRows,
    IonContent,
    IonHeader,
    IonIcon,
    IonInput,
    IonTextarea,
    NumberField,
    PageBar,
    PlaceChooser,
    TranslatePipe,
  ],
  templateUrl: './my-plans-subscription-form.page.html',
  styles: `
    .name {
      margin-top: 4px;
    }
    .beside {
      display: flex;
      align-items: center;
      gap: 8px;
    }
    .beside > :is(app-number-field, app-choice-field) {
      flex: 1;
      min-width: 0;
    }
  `,
})
export class MyPlansSubscriptionFormPage {
  /**
   * May be unset; saving then ends at once and sends nothing.
   */
  readonly plan = input<Pick<Plan, 'id'>>();
  /** What the server has told about subscribing to this plan. */
  readonly info = input<{ readonly type_days?: unknown } | null>();

  private readonly account = inject(GetDataMyAccount);
  private readonly loadings = inject(Loadings);
  private readonly page = inject(ThisPage);
  private readonly translate = inject(TranslateService);
  /**
   * Must stand above `place`, whose initializer reads `countries.rows`: fields are set up in the
   * order in which they are written.
   */
  private readonly countries = countryList();
  private readonly saving = new OneAtATime();
  private readonly qty = signal<number | null>(1);

  /**
   * `required` turns down the empty string but does not trim, so a name of one space passes.
   */
  protected readonly entries = form(
    signal({ name: '', license: '', email: '', phone: '', website_short_description: '', type_day: 'months' }),
    (path) => required(path.name),
  );
  protected readonly place = new Place(this.countries.rows);
  protected readonly quantity = form(this.qty);
  /**
   * A list from the server is used as it stands. Otherwise each key is paired with its place
   * counted from 1, so `COMUN_DATE_WEEK` at index 1 becomes the option 2 with its translated
   * label.
   */
  protected readonly periods = computed<readonly Option[]>(() => {
    const offered = this.info()?.type_days;
    if (Array.isArray(offered)) return offered as Option[];
    return PERIODS.map((key, index) => [index + 1, this.translate.instant(key) as string]);
  });
  /** The end, the price and the total are the server's to work out. */
  protected readonly terms: InfoRow[] = [
    { label: 'MYPLANS_SUBSCRIPTION_PAYMENT_STARTDATE', value: dateYear(this.translate, DateTool.getThisDayNoHour()) },
    { label: 'MYPLANS_SUBSCRIPTION_PAYMENT_ENDDATE' },
    { label: 'MYPLANS_SUBSCRIPTION_PAYMENT_PRICE' },
    { label: 'MYPLANS_SUBSCRIPTION_PAYMENT_TOTAL', value: '$ --', strong: true },
  ];
  /**
   * Built in a computed so that `disabled` follows `saving.busy()`.
   */
  protected readonly buttons = computed(() => [
    { ...saveButton(() => this.onClick_Save()), disabled: this.saving.busy() },
  ]);

  constructor() {
    addIcons({ addOutline, removeOutline });
    // Nothing waits for this read: `place` holds the signal of the rows and not a copy, so the
    // countries appear there whenever they arrive.
    void this.countries.restart();
  }

  /**
   * Moves the quantity by one and never below 1 on the way down: 2 becomes 1, and 1 stays. An
   * empty quantity counts as 0, so up gives 1 and down leaves it alone. `Math.max` matters for
   * fractions: 1.5 goes down to 1, not to 0.5.
   */
  protected onClick_More(up: boolean): void {
    const qty = Number(this.qty()) || 0;
    if (up) this.qty.set(qty + 1);
    else if (qty > 1) this.qty.set(Math.max(1, qty - 1));
  }

  private async onClick_Save(): Promise<void> {
    const plan = this.plan()?.id;
    if (!plan) return;
    const name = this.entries.name();
    if (name.invalid()) {
      // Puts the field in the state it has after the user has left it, so that the error can show
      // there and not only in the message.
      name.markAsTouched();
      return this.loadings.showError(new MissingEntry('MYPLANS_SUBSCRIPTION_NAME_ERROR'));
    }
    await this.saving.run(() => this.start(plan), {
      text: null,
      done: async () => {
        // The page closes only after the promise of the alert has resolved. When `start` throws,
        // this part does not run and the page stays open with its entries.
        await this.loadings.alert('MYPLANS_SUBSCRIPTION_STARTED', 'MYPLANS_SUBSCRIPTION_TITLE');
        await this.page.close();
      },
    });
  }

  private async start(plan: number): Promise<void> {
    // A falsy reply means refusal. Throwing here keeps the second request from being sent for a
    // subscription that the first one did not accept.
    if (!(await this.account.setSubscriptionNext({ plan }))) throw new AppFailure('MYPLANS_SUBSCRIPTION_REFUSED');
    await this.account.setSubscriptionData({ plan });
  }
}
