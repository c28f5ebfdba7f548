import { Component, computed, inject, signal } from '@angular/core';
import { FormField, form, required } from '@angular/forms/signals';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { checkmarkCircle, createOutline, documentTextOutline, flashOutline, gridOutline } from 'ionicons/icons';
import { dayjs } from '../dates';
import { Pages } from '../navigation/pages';
import { GetDataMyAccount } from '../records/requests/get-data-my-account';
import { MissingEntry } from '../server/failures';
import { imageAddress } from '../server/image-address';
import { OdooProvider } from '../server/odoo-provider';
import { LocalConfigProvider } from '../storage/local-config';
import { ChoiceField } from '../ui/form/choice-field';
import { DateField } from '../ui/form/date-field';
import { type FooterButton, FooterButtons } from '../ui/page/footer-buttons';
import { type InfoRow, InfoRows } from '../ui/record/info-rows';
import { ListState } from '../ui/list/list-state';
import { Loadings } from '../navigation/loadings';
import { OneAtATime } from '../navigation/one-at-a-time';
import { Settling } from '../navigation/settling';
import { PageBar } from '../ui/page/page-bar';
import { StepBar } from '../ui/page/step-bar';
import { PagedRows } from '../ui/list/paged-rows';
import { dateYear } from '../ui/pipes/date-pipes';
import { AllNames } from '../ui/form/all-names';
import { PictureSource } from '../ui/page/picture-source';

interface Category {
  readonly id: number;
  readonly display_name: string;
}

interface Request {
  readonly specialization_value: readonly number[];
  readonly country_value: number | false;
  /** A calendar day. */
  readonly conclusion_date: string | false;
  readonly description: string;
}

const EMPTY: Request = { specialization_value: [], country_value: false, conclusion_date: false, description: '' };
// prettier-ignore
const PLAN_FIELDS = [
  'display_name', 'activation_price', 'website_description', 'footer_description', 'website_revenue_percent',
  'type_day', 'image', 'list_price',
];
const STEPS = [
  { label: 'REQUEST_BTN_CATEGORY', icon: 'grid-outline', percent: '20%' },
  { label: 'REQUEST_BTN_REQUEST', icon: 'create-outline', percent: '50%' },
  { label: 'REQUEST_BTN_PREVIEW', icon: 'document-text-outline', percent: '80%' },
];

/** Without a day of its own, a request is published with that of today. */
const deadline = (chosen: string | false): string => chosen || dayjs().format('YYYY-MM-DD');

/** Publishes a request for a legal service in three steps: its category, what is needed, and a last look. */
@Component({
  selector: 'app-my-network-orders-add',
  imports: [
    ChoiceField,
    DateField,
    FooterButtons,
    FormField,
    InfoRows,
    IonCheckbox,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonTextarea,
    ListState,
    PageBar,
    PictureSource,
    StepBar,
    TranslatePipe,
  ],
  templateUrl: './my-network-orders-add.page.html',
  styleUrl: './my-network-orders-add.page.scss',
})
export class MyNetworkOrdersAddPage {
  protected readonly steps = STEPS;
  protected readonly step = signal(1);
  protected readonly sent = signal(false);
  protected readonly urgent_request = signal(false);
  protected readonly specialization_category = signal<Category | null>(null);
  protected readonly request = signal(EMPTY);
  protected readonly requestForm = form(this.request, (path) => required(path.description));

  protected readonly categories_ids = new PagedRows<Category>(async () => ({
    rows: await this.readCategories(),
    last: true,
  }));
  protected readonly specialization_ids = new AllNames('kexa.specialization');
  protected readonly country_ids = new AllNames('res.country');

  protected readonly preview = computed<InfoRow[]>(() => {
    const { specialization_value, country_value, conclusion_date, description } = this.request();
    const text = (key: string) => this.translate.instant(key) as string;
    return [
      {
        label: 'PRODUCT_VIEW_LABEL_CATEGORY',
        value: this.urgent_request() ? text('REQUEST_MSG_URGENCY') : this.specialization_category()?.display_name,
      },
      {
        label: 'PROFILE_VIEW_LABEL_ADDRESS_PH5',
        value: this.country_ids.of(country_value) ?? text('REQUEST_NO_COUNTRY'),
      },
      { label: 'REQUEST_DATE_CONCLUSION', value: dateYear(this.translate, deadline(conclusion_date)) },
      {
        label: 'LAWFIRMS_VIEW_SPECIALIZATIONS',
        tags: specialization_value.map((id) => this.specialization_ids.of(id) ?? ''),
        value: text('REQUEST_NO_SPECIALIZATION'),
      },
      { label: 'WALL_WHATDOYOUWANT_LABEL4_PH', value: description },
    ];
  });
  protected readonly buttons = computed<FooterButton[]>(() => [
    {
      text: 'MYPLANS_SUBSCRIPTION_BTN_BACK',
      disabled: this.step() === 1 || this.sending.busy(),
      handler: () => this.onClick_Back(),
    },
    {
      text: this.step() === STEPS.length ? 'REQUEST_BTN_PUBLISH' : 'MYPLANS_SUBSCRIPTION_BTN_NEXT',
      disabled: this.sending.busy(),
      handler: () => this.onClick_Next(),
    },
  ]);

  private readonly account = inject(GetDataMyAccount);
  private readonly config = inject(LocalConfigProvider);
  private readonly loadings = inject(Loadings);
  private readonly odoo = inject(OdooProvider);
  private readonly pages = inject(Pages);
  private readonly translate = inject(TranslateService);
  private readonly sending = new OneAtATime();
  private readonly settling = inject(Settling);

  constructor() {
    addIcons({ checkmarkCircle, createOutline, documentTextOutline, flashOutline, gridOutline });
    void this.categories_ids.restart();
    this.readPlans();
  }

  /** An urgent request has no category. */
  protected onChangeUrgent(urgent: boolean): void {
    this.urgent_request.set(urgent);
    this.specialization_category.set(null);
  }

  protected onClickSlide(category: Category): void {
    this.urgent_request.set(false);
    this.specialization_category.update((chosen) => (chosen?.id === category.id ? null : category));
  }

  protected getCategoryImg(id: number, chosen: boolean): string {
    return imageAddress(this.config, 'kexa.specialization', id, chosen ? 'hover_icon' : 'icon');
  }

  private onClick_Next(): void {
    const missing =
      this.step() === 1
        ? !this.hasCategory() && 'REQUEST_ERROR1'
        : (this.requestForm.conclusion_date().invalid() && 'COMUN_NOT_A_DATE') ||
          (!this.request().description && 'REQUEST_DESCRIPTION');
    if (missing) {
      if (this.step() > 1) this.requestForm.description().markAsTouched();
      void this.loadings.showError(new MissingEntry(missing));
    } else if (this.step() === STEPS.length) void this.send_request();
    else {
      this.step.update((step) => step + 1);
      this.settling.begin(); // "publish" comes to stand where "next" was
    }
  }

  private onClick_Back(): void {
    this.sent.set(false);
    this.step.update((step) => Math.max(1, step - 1));
  }

  private hasCategory(): boolean {
    return this.urgent_request() || !!this.specialization_category();
  }

  private async send_request(): Promise<void> {
    const { specialization_value, country_value, conclusion_date, description } = this.request();
    const params = {
      category_id: this.specialization_category()?.id ?? 0,
      conclusion_date: dayjs(deadline(conclusion_date)).format('MM/DD/YYYY'),
      description,
      ...(country_value && { country_id: country_value }),
      specialization_ids: specialization_value,
    };
    this.sent.set(true);
    await this.sending.run(() => this.odoo.sendRequest('/network/request', params), {
      next: async () => {
        await this.pages.push('MyNetworkOrdersPage');
        this.startAnew();
      },
    });
  }

  /** Whoever comes back finds room for another request: the same one must not be published twice. */
  private startAnew(): void {
    this.onChangeUrgent(false);
    this.requestForm().reset(EMPTY);
    this.sent.set(false);
    this.step.set(1);
  }

  /** Nothing shows the plans yet, so nobody waits for them. */
  private readPlans(): void {
    this.account
      .getListPlans({ subscription_type: 'law_firm', fields: { plans: PLAN_FIELDS } })
      .catch((error: unknown) => console.warn('MyNetworkOrdersAddPage:', error));
  }

  private readCategories(): Promise<Category[]> {
    const context = { ...this.odoo.getContext() };
    return this.odoo.call('kexa.specialization', 'search_read', [], {
      fields: ['id', 'display_name'],
      domain: [['child_id', '!=', false]],
      context,
      limit: 0,
    });
  }
}
