import { type Signal, computed, inject, linkedSignal, signal } from '@angular/core';
import { ArrayTool } from '../../server/array-tool';
import { OdooTool } from '../../server/odoo-tool';
import { type Many2one, type Values, idOf } from '../../server/types';
import { type EditorField, type Offered, forControl, withIds } from './editor-field';
import { EditorForm } from './editor-form';
import { optionOf } from './field-options';
import { OfficeUser } from './office-user';

/** A line that is not on the server yet has a negative id. */
export type Line = Values & { readonly id: number };

/** A product as a line needs it: whatever offers it must read its unit. */
export interface LineProduct extends Offered {
  readonly uom_id?: Many2one;
}

/** All that makes the lines of one kind of order different from the others. See docs/office.md. */
export interface LineOptions<P extends LineProduct> {
  readonly title: string;
  /** The field under which the commands are sent. */
  readonly name: string;
  /** The order as it was read; none for a new one. */
  readonly order: Signal<
    | {
        readonly state?: string;
        readonly company_id?: Many2one | number;
        readonly order_line?: readonly number[];
        readonly ids?: { readonly orderLines?: readonly { readonly id: number }[] };
      }
    | undefined
  >;
  /**
   * "changes" names what was deleted, and sends nothing when nothing has changed. "whole" always begins with the list of
   * the stored lines that stay, as a wizard needs it.
   */
  readonly commands?: 'changes' | 'whole';
  /** What a new line begins with. Its `product_id` is not shown, and only sent when none was chosen. */
  readonly start: () => Values;
  /** Added to each new line when the order is saved, from the values of the order's form. */
  readonly extra?: (order: Values) => Values;
  /** Where products are chosen, and what one puts into the line besides itself and its unit. */
  readonly product: Pick<EditorField, 'options' | 'picker'> & { readonly fill: (product: P, line: Values) => Values };
  /** The field of the quantity. */
  readonly quantity: string;
  /** Each line's form has it; else only that of a line with a discount. */
  readonly discount?: boolean;
  /** The least that may be typed as quantity, price or discount. */
  readonly min?: number;
  /** Their field, and which are offered: those of the order's company, else of the user's. */
  readonly taxes: { readonly name: string; readonly use: 'sale' | 'purchase' };
  /** A line needs a product and a description. */
  readonly strict?: boolean;
  /** What "+" does while the form is open. */
  readonly plus?: 'closes' | 'replaces';
}

const FIRST_TEMPORARY_ID = -15;

/** In these states there may be deliveries and invoices, which keep the customer and the products of that time. */
export const isConfirmed = (order?: { readonly state?: string }): boolean =>
  ['sale', 'purchase', 'done'].includes(order?.state ?? '');

/**
 * The lines of an order that is being edited. Make one as a field of the page, give it to the editor as `lines`, and show
 * it inside the editor with `<app-line-editor [lines]="lines" />`.
 */
export class LineEditor<P extends LineProduct = LineProduct> {
  /** When the order is read again meanwhile, what was done to its lines here stays. */
  readonly rows = linkedSignal<readonly Line[], readonly Line[]>({
    source: () => this.options.order()?.ids?.orderLines ?? [],
    computation: (stored, before) => [
      ...stored.filter(({ id }) => !this.edited.has(id) && !this.deleted.includes(id)),
      ...(before?.value ?? []).filter(
        ({ id }) => this.edited.has(id) && (id < 0 || stored.some((line) => line.id === id)),
      ),
    ],
  });
  /** The line in the form, as it was when that opened. */
  readonly open = signal<Line | undefined>(undefined);
  /** From the first line that was kept or removed on, the order's stored totals no longer hold. */
  readonly changed = signal(false);
  readonly form: EditorForm;

  private readonly user = inject(OfficeUser);
  private readonly edited = new Set<number>();
  private readonly deleted: number[] = [];
  /** A picked product's taxes, until they are settled. */
  private settled: Promise<unknown> = Promise.resolve();
  private idTempo = FIRST_TEMPORARY_ID;

  constructor(readonly options: LineOptions<P>) {
    this.form = new EditorForm({ fields: this.fields(), record: computed(() => this.open() ?? {}) });
  }

  /** An open line is kept first, as the save does; one with a fault stays open. */
  add(): void {
    const closes = this.open() && this.options.plus !== 'replaces';
    if (!this.finish()) return;
    const { product_id: _, ...start } = this.options.start();
    const line = { ...start, id: this.idTempo-- };
    this.edit(closes ? undefined : line);
  }

  /** Without a line it closes the form, and drops what was typed. */
  edit(line?: Line): void {
    this.open.set(line && { ...line });
    this.form.reset();
  }

  /** Puts the form's line at the end of the list; false when something in it is missing or wrong. */
  keep(): boolean {
    const open = this.open();
    if (!open) return true;
    if (!this.form.check()) return false;
    const product = this.form.chosen('product_id');
    const line = { ...open, ...this.form.changes(), ...(product && { product_id: optionOf(product) }) };
    this.rows.update((rows) => [...ArrayTool.removeItem(rows, line.id, 'id'), line]);
    this.edited.add(line.id);
    this.changed.set(true);
    this.edit();
    return true;
  }

  /** Before the order is saved: keeps the open line, unless it is a new one into which nothing was typed. */
  finish(): boolean {
    const listed = this.rows().some(({ id }) => id === this.open()?.id);
    if (!listed && !Object.keys(this.form.changes()).length) this.edit();
    return this.keep();
  }

  /** Whether the line may still be deleted, or get another product: deliveries and invoices follow a stored one. */
  removable({ id }: Line): boolean {
    return id < 0 || !isConfirmed(this.options.order());
  }

  remove({ id }: Line): void {
    this.rows.update((rows) => ArrayTool.removeItem(rows, id, 'id'));
    if (id > 0) this.deleted.push(id);
    this.changed.set(true);
  }

  /** To the cent, as the server rounds: what a binary fraction falls short of half a cent is made up for. */
  subtotal(line: Line): number {
    const number = (name: string) => Number(line[name] ?? 0);
    const exact = number(this.options.quantity) * number('price_unit') * (1 - number('discount') / 100);
    return Number((exact * (1 + 1e-14)).toFixed(2));
  }

  /** What the order's save carries of its lines. It is built from copies: after a failure the same goes out again. */
  async values(order: Values = {}): Promise<Values> {
    await this.settled;
    const { name, commands, start, extra } = this.options;
    const whole = commands === 'whole';
    const kept = this.rows().filter(({ id }) => this.edited.has(id));
    const stay = (this.options.order()?.order_line ?? []).filter((id) => !this.deleted.includes(id));
    const all = [
      ...(whole ? ArrayTool.prepareArrayIds4Remplace(stay) : this.deleted.map((id) => [2, id, false])),
      ...kept
        .filter(({ id }) => id < 0)
        .map(({ id: _, ...line }) => [0, false, this.written({ ...start(), ...line, ...extra?.(order) })]),
      ...kept
        .filter(({ id }) => id > 0)
        .map((line) => [1, line.id, whole ? this.written(line) : this.changes(line)] as const)
        .filter(([, , values]) => Object.keys(values).length),
    ];
    return all.length ? { [name]: all } : {};
  }

  private written(line: Values): Values {
    const { name } = this.options.taxes;
    return { ...withIds(line), [name]: ArrayTool.prepareArrayIds4Remplace(forControl('choices', line[name])) };
  }

  /**
   * Of a stored line only what differs from the line as it was read. The server stores what it is sent, also a quantity
   * that was invoiced or a price that a colleague has changed since.
   */
  private changes(line: Line): Values {
    const stored = this.options.order()?.ids?.orderLines?.find(({ id }) => id === line.id) ?? {};
    const { id: _, ...values } = OdooTool.updatePreparateData(stored, line);
    // the server keeps the former product's unit unless it is told
    return 'product_id' in values && line.product_uom
      ? { ...withIds({ product_uom: line.product_uom }), ...values }
      : values;
  }

  /** Another product, or a product's price, is counted in the product's unit; else the line keeps its own. */
  private fill(product: P, values: Values): Values {
    const line = this.open();
    const given = this.options.product.fill(product, values);
    const same = product.id === forControl('choice', line?.product_id) && !('price_unit' in given);
    const product_uom = (same ? line?.product_uom : idOf(product.uom_id)) || undefined;
    const filled: Values = { product_uom, ...given };
    const { name } = this.options.taxes;
    const taxes = filled[name] as readonly number[] | undefined;
    if (!taxes) return filled;
    this.settled = Promise.all([this.settled, this.narrow(line?.id, taxes)]);
    return { ...filled, [name]: this.own(taxes) };
  }

  /** A product has the taxes of every company: those of the order's, or all while nobody can tell. */
  private own(taxes: readonly number[]): readonly number[] {
    const offered = this.form.optionsOf(this.options.taxes.name)?.records();
    return offered ? taxes.filter((tax) => offered.some(({ id }) => id === tax)) : taxes;
  }

  /** The same for a line that was filled before the company's taxes had come. */
  private async narrow(id: number | undefined, taxes: readonly number[]): Promise<void> {
    const { name } = this.options.taxes;
    await this.form.optionsOf(name)?.known();
    const narrowed = <L extends Values>(line: L) =>
      `${line[name] as string}` === taxes.join() ? { ...line, [name]: this.own(taxes) } : line;
    if (this.open()?.id === id) this.form.values.update(narrowed);
    this.rows.update((rows) => rows.map((row) => (row.id === id ? narrowed(row) : row))); // it may have been kept before
  }

  private fields(): EditorField[] {
    const { product, quantity, discount = false, min, taxes, strict, order } = this.options;
    const number = { control: 'number', min } as const;
    const company = async () => {
      const known = forControl('choice', order()?.company_id) || (await this.user.company());
      if (!known) throw new Error('The company of the order is not known');
      return known;
    };
    return [
      {
        name: 'product_id',
        label: 'SALE_VIEW_LABEL_ORDENLINE_NAME',
        control: product.picker ? 'picker' : 'choice',
        options: product.options,
        picker: product.picker,
        required: strict,
        readonly: () => !!this.open() && !this.removable(this.open()!),
        clearable: false,
        early: true,
        onChoice: (chosen, values) => chosen && this.fill(chosen as P, values),
      },
      {
        name: 'name',
        label: 'PURCHASE_QUOTATIONS_VIEW_LABEL_ORDENLINE_DESCRIPTION',
        placeholder: 'PURCHASE_QUOTATIONS_VIEW_LABEL_ORDENLINE_DESCRIPTION_PH',
        control: 'notes',
        rows: 2,
        required: strict,
      },
      { ...number, name: quantity, label: 'SALE_VIEW_LABEL_ORDENLINE_QTY', required: true },
      { ...number, name: 'price_unit', label: 'SALE_VIEW_LABEL_ORDENLINE_PRICEUNIT', required: true },
      {
        ...number,
        name: 'discount',
        label: 'SALE_VIEW_LABEL_ORDENLINE_DIS',
        show: () => discount || !!this.open()?.discount, // what lowers a price is never hidden
      },
      {
        name: taxes.name,
        label: 'SALE_VIEW_LABEL_TAXED',
        control: 'choices',
        early: true,
        options: {
          model: 'account.tax',
          args: async () => [
            ['type_tax_use', '=', taxes.use],
            ['company_id', '=', await company()],
          ],
          limit: 0,
        },
      },
    ];
  }
}
