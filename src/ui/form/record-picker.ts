import { Component, type OnInit, computed, inject, input, signal } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { ThisPage } from '../../navigation/this-page';
import { ArrayTool } from '../../server/array-tool';
import { OdooProvider } from '../../server/odoo-provider';
import { type Domain, type Many2one, type SearchResult, nameOf } from '../../server/types';
import { LocalConfigProvider } from '../../storage/local-config';
import { BackButton } from '../page/back-button';
import { type Choice, Choices } from './choices';
import { ListState } from '../list/list-state';
import { ListTools, orderTool } from '../list/list-tools';
import { MoreRows } from '../list/more-rows';
import { OfflineBar, SEARCHED_ON_PHONE } from '../page/offline-bar';
import { PagedRows, type RowsPage, type RowsPlace, steady } from '../list/paged-rows';

export interface PickerRow {
  readonly id: number;
  readonly name: string;
}

interface Order extends Choice {
  readonly sort: string;
}

/** What a picker offers. */
export interface PickerSource<T extends PickerRow> {
  readonly model: string;
  readonly fields: readonly string[];
  /** The records offered for a search, which is empty when nothing is searched for. */
  readonly condition: (search: string) => Domain;
  readonly orders?: readonly Order[];
  readonly severalOrders?: boolean;
  readonly searchOn?: 'input' | 'submit';
  /** Stands in front of the name. */
  readonly code?: (record: T) => string;
  /** The relation whose name stands behind that of the record, and tells apart what bears the same. Some servers have none. */
  readonly owner?: keyof T & string;
  /** Without the server, a search goes through all that the phone has stored of the model: whether a record belongs here. */
  readonly offline?: (record: T) => boolean;
}

const PAGE = 50;

export const NAME_ORDERS: readonly Order[] = [
  { value: 1, name: 'CRM_ORDERBY_LABEL_NAMEAZ', sort: 'name ASC' },
  { value: 2, name: 'CRM_ORDERBY_LABEL_NAMEZA', sort: 'name DESC' },
];

/** Whether each of the words stands in the code, the name or the barcode. */
function holdsAll(record: object, words: readonly string[]): boolean {
  const { default_code, name, barcode } = record as Partial<Record<string, unknown>>;
  const texts = [default_code, name, barcode].flatMap((text) => (typeof text === 'string' ? text.toLowerCase() : []));
  return words.every((word) => texts.some((text) => text.includes(word.toLowerCase())));
}

/** The page on which somebody picks one record for the page beneath. `PickedRecord` is that page's side. */
@Component({
  selector: 'app-record-picker',
  imports: [
    BackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonItem,
    IonList,
    IonTitle,
    IonToolbar,
    ListState,
    ListTools,
    MoreRows,
    OfflineBar,
    TranslatePipe,
  ],
  templateUrl: './record-picker.html',
  // Ionic shows the arrow in the header of the page itself only
  styles: `
    :host {
      display: contents;
    }
    :host-context(.can-go-back) ion-back-button {
      display: block;
    }
    ion-item span {
      padding-block: 8px; /* a long name has three lines */
    }
  `,
})
export class RecordPicker<T extends PickerRow> implements OnInit {
  readonly source = input.required<PickerSource<T>>();
  /** Where in the local settings the record is left. */
  readonly res = input('');
  readonly multiselect = input(false);

  protected readonly searchText = signal('');
  /** The search in force. */
  protected readonly search = signal('');
  protected readonly list = new PagedRows<T>((place) => this.read(place));
  private readonly orderbyValue = signal<readonly number[]>([]);
  protected readonly tools = computed(() => [orderTool(this.orderbyValue().length, () => this.onChangeListOrder())]);

  private readonly choices = inject(Choices);
  private readonly config = inject(LocalConfigProvider);
  private readonly odoo = inject(OdooProvider);
  private readonly page = inject(ThisPage);
  private readonly orders = computed(() => this.source().orders ?? NAME_ORDERS);
  private left = false;

  ngOnInit(): void {
    if (this.source().model && this.res()) void this.list.restart();
    else void this.page.close();
  }

  /** One letter counts as none. */
  protected doSearch(): void {
    const text = this.searchText();
    this.search.set(text.length > 1 ? text : '');
    void this.list.restart();
  }

  protected itemSelected(record: T): void {
    if (this.multiselect() || this.left) return;
    this.left = true; // a second tap would close the page beneath
    this.config.setObject(this.res(), record);
    void this.page.close();
  }

  protected ownerOf(record: T): string {
    const { owner } = this.source();
    return owner ? nameOf(record[owner] as Many2one | undefined) : '';
  }

  private async onChangeListOrder(): Promise<void> {
    const chosen = await this.choices.ask(
      'COMUN_ORDER',
      this.orders(),
      this.orderbyValue(),
      !!this.source().severalOrders,
    );
    if (!chosen) return;
    this.orderbyValue.set(chosen);
    void this.list.restart();
  }

  private async read({ offset }: RowsPlace): Promise<RowsPage<T>> {
    const { model, fields, owner, condition, offline } = this.source();
    const search = this.search();
    const context = search ? { show_sale: true, bin_size: true } : {};
    const sort = this.orders()
      .filter(({ value }) => this.orderbyValue().includes(value))
      .map((order) => order.sort)
      .join(',');
    const words = !!offline && !!search && search.split(' ');
    const answer = await this.odoo.searchRead4List<T>(
      model,
      condition(search),
      owner ? [...fields, owner] : fields,
      context,
      steady(sort),
      offset,
      PAGE,
      words,
    );
    if (Array.isArray(answer)) return this.fromPhone(answer, words || []);
    const { records, length, syncdate } = answer;
    return { rows: records, total: length, last: !records.length || offset + records.length >= length, syncdate };
  }

  /** Other screens have stored these lists: a record may lack fields, or stand in several. */
  private fromPhone(answers: readonly SearchResult<T>[], words: readonly string[]): RowsPage<T> {
    const { fields, offline } = this.source();
    const fits = (record: T) =>
      fields.every((field) => field in record) && offline?.(record) && holdsAll(record, words);
    const found = answers.flatMap(({ records }) => records).filter(fits);
    const rows = ArrayTool.removeDuplicates(found, 'id');
    return { rows, total: rows.length, last: true, syncdate: SEARCHED_ON_PHONE };
  }
}
