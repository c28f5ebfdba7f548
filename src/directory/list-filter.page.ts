import {
  Component,
  Injector,
  type OnInit,
  computed,
  inject,
  input,
  runInInjectionContext,
  signal,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { ThisPage } from '../navigation/this-page';
import { ChoiceField } from '../ui/form/choice-field';
import { type FooterButton, FooterButtons } from '../ui/page/footer-buttons';
import { FilterChoice } from './filter-choice';
import {
  CONDITION_ORDER,
  type Condition,
  FILTERS,
  type FilterConfig,
  type FilterKey,
  type FilterKind,
  type FilterResult,
} from './filter-kinds';

/** Narrows a list of the directory. Closes with conditions and choices, or with false when nothing is to change. */
@Component({
  selector: 'app-list-filter',
  imports: [
    ChoiceField,
    FooterButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonSpinner,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
  templateUrl: './list-filter.page.html',
  styleUrl: './list-filter.page.scss',
})
export class ListFilterPage implements OnInit {
  readonly listFilters = input<readonly FilterKind[]>([]);
  readonly currentConfig = input<FilterConfig | null>(null);

  protected readonly choices = signal<readonly FilterChoice[]>([]);
  /** Until its choices are known, a place may belong to one that no longer is, and a service stands for itself alone. */
  private readonly unsure = computed(() => this.choices().some(({ loading, chosen }) => loading() && chosen().length));
  protected readonly buttons = computed<FooterButton[]>(() => [
    { text: 'COMUN_BTN_CANCEL', handler: () => this.close(false) },
    { text: 'COMUN_CLEAN', handler: () => this.close({ current: null, currentConfig: null }) },
    {
      text: 'COMUN_FILTER',
      disabled: this.unsure(),
      handler: () => this.close({ current: this.createDomain(), currentConfig: this.createConfig() }),
    },
  ]);

  private readonly injector = inject(Injector);
  private readonly page = inject(ThisPage);

  ngOnInit(): void {
    const choices = new Map<FilterKey, FilterChoice>();
    const asked = new Set<FilterKey>(this.listFilters());
    for (const filter of FILTERS) {
      const around = filter.within && choices.get(filter.within);
      if (!around && !asked.has(filter.key)) continue;
      const restored = this.currentConfig()?.[filter.key] ?? [];
      choices.set(
        filter.key,
        runInInjectionContext(this.injector, () => new FilterChoice(filter, restored, around)),
      );
    }
    this.choices.set([...choices.values()]);
    if (!choices.size) this.close(false);
  }

  private close(result: FilterResult | false): void {
    void this.page.close(result);
  }

  private createDomain(): Condition[] {
    const order = ({ filter }: FilterChoice) => CONDITION_ORDER.indexOf(filter.key);
    return this.inForce()
      .sort((a, b) => order(a) - order(b))
      .map(({ filter, meant }) => [filter.field, 'in', meant()]);
  }

  private createConfig(): FilterConfig {
    return Object.fromEntries(this.inForce().map(({ filter, chosen }) => [filter.key, chosen()]));
  }

  private inForce(): FilterChoice[] {
    return this.choices().filter(({ chosen }) => chosen().length);
  }
}
