import { Component, type OnInit, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonList } from '@ionic/angular/ion-list';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { searchOutline, ticketOutline } from 'ionicons/icons';
import { OnClickEvents } from '../records/link-router';
import { OdooProvider } from '../server/odoo-provider';
import { User } from '../session/user';
import { LocalConfigProvider } from '../storage/local-config';
import type { Users } from '../storage/users';
import { Choices } from '../ui/form/choices';
import { ListState } from '../ui/list/list-state';
import { ListTools, filterTool } from '../ui/list/list-tools';
import { BackButton } from '../ui/page/back-button';
import { OfflineBar } from '../ui/page/offline-bar';
import { PagedRows } from '../ui/list/paged-rows';
import { Picture } from '../ui/page/picture';
import { ProblemBoxComponent } from '../ui/page/problem-box';
import { CATEGORIES, type Category, type Hit } from './search-categories';

interface Section extends Category {
  readonly hits: readonly Hit[];
}

/** Finds firms, professionals, services and events by their names. */
@Component({
  selector: 'app-search',
  imports: [
    BackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonList,
    IonTitle,
    IonToolbar,
    ListState,
    ListTools,
    OfflineBar,
    Picture,
    ProblemBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './search.page.html',
  styles: `
    .hit {
      display: flex;
      align-items: center;
      gap: 16px;
      padding: 8px 16px;
      border-bottom: 1px solid var(--line);
    }
    [role='listitem']:last-child .hit {
      border: 0;
    }
    .text {
      flex: 1;
      min-width: 0;
    }
    .pic ion-icon {
      font-size: 1.5rem;
    }
  `,
})
export class SearchPage implements OnInit {
  readonly search = input('');

  protected readonly searchText = linkedSignal(() => this.search());
  /** What the results on screen answer; empty before the first search. */
  protected readonly asked = signal('');
  private readonly user = signal<Users | null>(null);
  private readonly chosen = signal<readonly number[]>(CATEGORIES.map(({ value }) => value));
  protected readonly found = new PagedRows<Section>(() => this.find());
  protected readonly tools = computed(() => {
    const chosen = this.chosen().length;
    return [filterTool(chosen === CATEGORIES.length ? 0 : chosen, () => this.onClick_Filters())];
  });

  protected readonly config = inject(LocalConfigProvider);
  private readonly account = inject(User);
  private readonly choices = inject(Choices);
  private readonly links = inject(OnClickEvents);
  private readonly odoo = inject(OdooProvider);

  constructor() {
    addIcons({ searchOutline, ticketOutline });
  }

  ngOnInit(): void {
    this.account.loadLocalUserInfo().then(
      (user) => this.user.set(user),
      () => undefined, // a guest
    );
    this.doSearch();
  }

  protected doSearch(): void {
    const text = this.searchText().trim(); // as it came from the first page
    if (!text || !this.chosen().length) return;
    this.asked.set(text);
    void this.found.restart();
  }

  protected doClearSearch(): void {
    this.searchText.set('');
    this.asked.set('');
  }

  protected open({ action, staff }: Category, row: Hit): void {
    const belongs = staff?.groups.some((group) => this.account.belongsGroup(this.user(), group));
    const model = this.links[belongs ? staff!.action : action];
    void this.links.onClick_Component({ model, id: row.id, row });
  }

  private async onClick_Filters(): Promise<void> {
    const chosen = await this.choices.ask('COMUN_FILTERBY', CATEGORIES, this.chosen(), true);
    if (!chosen) return;
    this.chosen.set(chosen);
    this.doSearch();
  }

  private async find() {
    const categories = CATEGORIES.filter(({ value }) => this.chosen().includes(value));
    const answers = await Promise.all(
      categories.map(async (category) => ({ ...category, ...(await category.find(this.odoo, this.asked())) })),
    );
    const syncdate = answers.map((answer) => answer.syncdate).find(Boolean);
    return { rows: answers.filter(({ hits }) => hits.length), last: true, syncdate };
  }
}
