import { Component, computed, input, linkedSignal, type OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonList } from '@ionic/angular/ion-list';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { checkmarkOutline, closeOutline, squareOutline, checkbox } from 'ionicons/icons';
import { SearchField } from '../list/search-field';
import { type FooterButton, FooterButtons } from '../page/footer-buttons';
import { ListState } from '../list/list-state';
import { MoreRows } from '../list/more-rows';
import { PagedRows } from '../list/paged-rows';

/** What can be chosen: an id and its text, as the server gives them. */
export type Option = readonly [id: number | string, text: string];
/** All there are, or a search on the server for what somebody typed. */
export type Options = readonly Option[] | ((text: string) => Promise<readonly Option[]>);

const PAGE = 50;

/** "lucia" finds "Lucía". */
export const plain = (text: string): string => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();
export const optionsLike = (options: readonly Option[], text: string): readonly Option[] =>
  options.filter(([, name]) => plain(name).includes(plain(text)));

/** The options of a choice field, with a search. */
@Component({
  selector: 'app-choice-window',
  imports: [
    FooterButtons,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonList,
    IonSearchbar,
    IonTitle,
    IonToolbar,
    ListState,
    MoreRows,
    SearchField,
    TranslatePipe,
  ],
  templateUrl: './choice-window.html',
  styleUrl: './choice-window.scss',
  host: { class: 'ion-page' },
})
export class ChoiceWindow implements OnInit {
  readonly label = input('');
  readonly options = input<Options>([]);
  readonly chosen = input<readonly Option[]>([]);
  readonly multiple = input(false);
  readonly clearable = input(true);
  readonly noMatch = input<string>();
  /** Closes the window, with what was chosen unless all stays as it was. */
  readonly done = input.required<(chosen?: readonly Option[]) => void>();

  protected readonly text = signal('');
  protected readonly selection = linkedSignal(() => this.chosen());
  protected readonly ids = computed(() => new Set(this.selection().map(([id]) => id)));
  protected readonly onServer = computed(() => typeof this.options() === 'function');
  protected readonly buttons = computed<FooterButton[]>(() => [
    ...(this.clearable() && (this.multiple() || this.chosen().length)
      ? [
          {
            text: 'COMUN_BTN_CLEAR',
            role: 'destructive' as const,
            disabled: !this.selection().length,
            handler: () => this.clear(),
          },
        ]
      : []),
    ...(this.multiple() ? [{ text: 'COMUN_BTN_OK', handler: () => this.done()(this.selection()) }] : []),
  ]);
  protected readonly list = new PagedRows<Option>(async ({ offset }) => {
    if (!offset) this.found = this.find(this.text());
    const found = await this.found;
    const end = offset + PAGE;
    return { rows: found.slice(offset, end), total: found.length, last: end >= found.length };
  });

  private found: Promise<readonly Option[]> = Promise.resolve([]);

  constructor() {
    addIcons({ checkbox, checkmarkOutline, closeOutline, squareOutline });
  }

  ngOnInit(): void {
    void this.list.restart();
  }

  protected search(text: string): void {
    this.text.set(text);
    void this.list.restart();
  }

  protected pick(option: Option): void {
    const [id] = option;
    if (!this.multiple()) this.done()([option]);
    else
      this.selection.update((all) => (this.ids().has(id) ? all.filter(([other]) => other !== id) : [...all, option]));
  }

  private clear(): void {
    if (this.multiple()) this.selection.set([]);
    else this.done()([]);
  }

  /** What was chosen when the window opened comes first, so that it need not be searched for. */
  private async find(text: string): Promise<readonly Option[]> {
    const options = this.options();
    const found = typeof options === 'function' ? await options(text) : optionsLike(options, text);
    if (text) return found;
    const chosen = this.chosen().filter(([, name]) => name);
    return [...chosen, ...found.filter(([id]) => !chosen.some(([other]) => other === id))];
  }
}
