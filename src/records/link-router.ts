import { Injectable, inject } from '@angular/core';
import { config_appname } from '../config';
import { Pages } from '../navigation/pages';
import { Stacks } from '../navigation/stacks';
import { TryAgain } from '../navigation/try-again';
import type { Many2one } from '../server/types';
import { type OpenedFrom, type Opening, RecordOpener } from '../ui/record/record-opener';
import * as base from './router-openings';
import { GetDataLawfirms } from './providers/get-data-lawfirms';
import { GetDataLawyers } from './providers/get-data-lawyers';
import { GetDataServices } from './providers/get-data-services';
import { GetDataNetworkOrder } from './requests/get-data-network-order';
import { GetDataEvent } from './events/get-data-event';
import { onClientSelected } from './partners/partners';
import { onProductSelected } from './products/products';
import { onOrderSelected, onQuoteSelected, onSaleSelected } from './sales/sales';

/** A link to a record, or the number of an action and a record's id. A link decides when there is one. */
export interface OnClickInterface extends OpenedFrom {
  readonly url?: string | null;
  readonly model?: number | null;
  readonly id?: number | string | null;
}

/** A kind of record to read and show, one whose code is loaded only then, or a page that reads for itself. */
type Action = Opening<object> | { load(): Promise<Opening> } | ((pages: Pages, id: number) => unknown);

const APP: string = config_appname;

const destiny: Action = {
  load: async () => (await import('./tourism/get-data-destiny')).GetDataDestiny.onDestinySelected(),
};
const place: Action = { load: async () => (await import('./tourism/get-data-place')).GetDataPlace.onPlaceSelected() };
const template: Action = {
  load: async () => (await import('./tourism/get-data-product')).GetDataProduct.onProductTemplateSelected(),
};
const member: Action = { load: async () => (await import('./members/member-list')).onMembersSelected };

const post = (id: number) => (id ? { specific: id } : {});
const wall: Action = (pages, id) => pages.push('Tab1Page', post(id));
const invoices: Action = (pages) => pages.push('MyInvoicesPage');
const project: Action = (pages, data) => pages.push('TaskPage', { data });

/**
 * Each router has further action numbers of its own, and the same number may mean another thing there: take it from the
 * router that gets it.
 */
abstract class LinkRouter {
  readonly onClick_accionLawfirms = 1;
  readonly onClick_accionlawyers = 2;
  readonly onClick_accionproduct = 3;
  readonly onClick_accionclient = 4;
  readonly onClick_accionwall = 5;
  readonly onClick_accionCrmQuotation = 6;
  readonly onClick_accionCrmNetworkOrder = 7;
  readonly onClick_accionquote = 8;
  readonly onClick_accionmyorder = 9;
  readonly onClick_accionmyinvoices = 10;
  readonly onClick_accionservices = 12;

  protected abstract readonly actions: Readonly<Record<number, Action | undefined>>;
  private readonly pages = inject(Pages);
  private readonly records = inject(RecordOpener);
  private readonly tryAgain = inject(TryAgain);

  /** Opens a record, or nothing when there is none that this router knows. */
  async onClick_Component({ url, model, id, ...from }: OnClickInterface): Promise<void> {
    const target = url ? this.resolve(url) : { model: model ?? 0, id: Number.parseInt(String(id), 10) };
    const action = this.actionOf(target);
    if (typeof action === 'function') return void (await action(this.pages, target.id));
    const opening = action && 'load' in action ? await this.tryAgain.open(() => action.load()) : action;
    if (opening) await this.records.open(opening, target.id, from);
  }

  /** The tap that opens the record of a relation; an empty relation has none. */
  tapOn(model: number, relation: Many2one | undefined, config?: string): (() => Promise<void>) | undefined {
    return relation ? () => this.onClick_Component({ model, id: relation[0], config }) : undefined;
  }

  /** Whether a tap on the link would open anything. */
  knows(url: string): boolean {
    return !!this.actionOf(this.resolve(url));
  }

  /** The link's path alone, with its id behind a "-". Only links of the back office name their record elsewhere. */
  repairExtraUrl(url: string): string {
    const id = /web#id=(\d+)/.exec(url)?.[1];
    const model = /[?#&]model=((?:sale|network)\.order)(?:$|[?#&])/.exec(url)?.[1];
    if (id && model) return `web#model=${model}-${id}`;
    return url.replace(/[?#].*/s, '').replace(/(\/quote\/|\/my\/orders\/)(\d*).*/s, '$1-$2');
  }

  /** The action of a repaired link; 0 for none. */
  resolveModel(url: string): number {
    return this.links()[this.patternOf(url)] ?? 0;
  }

  /** The id of a repaired link; empty for none. */
  resolveId(url: string): string {
    const [rest = ''] = url.slice(url.lastIndexOf(this.patternOf(url))).split('&');
    return [...rest.matchAll(/-(\d+)/g)].at(-1)?.[1] ?? '';
  }

  private actionOf({ model, id }: { model: number; id: number }): Action | undefined {
    const goesWithoutId = model === this.onClick_accionwall || model === this.onClick_accionmyinvoices;
    return id > 0 || goesWithoutId ? this.actions[model] : undefined;
  }

  /** What a path stands for; 0 for nothing. */
  protected links(): Record<string, number> {
    return {
      '/law_firms/': this.onClick_accionLawfirms,
      '/law_firm/': this.onClick_accionLawfirms,
      '/translation_company/': this.onClick_accionLawfirms,
      '/notary_office/': this.onClick_accionLawfirms,
      '/lawyers/': this.onClick_accionlawyers,
      '/lawyer/': this.onClick_accionlawyers,
      '/notary/': this.onClick_accionlawyers,
      '/translator/': this.onClick_accionlawyers,
      '/services/': this.onClick_accionservices,
      '/partners/': this.onClick_accionclient,
      '/product/': this.onClick_accionproduct,
      '/destiny/': 0,
      '/place/': 0,
      '/wall/news/': this.onClick_accionwall,
      'web#model=sale.order': this.onClick_accionCrmQuotation,
      'web#model=network.order': this.onClick_accionCrmNetworkOrder,
      '/quote/': this.onClick_accionquote,
      '/my/orders/': this.onClick_accionmyorder,
      '/my/invoices': this.onClick_accionmyinvoices,
    };
  }

  private resolve(link: string): { model: number; id: number } {
    const url = this.repairExtraUrl(link);
    return { model: this.resolveModel(url), id: Number(this.resolveId(url)) };
  }

  /** The address of a firm may go on to one of its services: the last pattern is the one that is meant. */
  private patternOf(url: string): string {
    const found = Object.keys(this.links()).filter((pattern) => url.includes(pattern));
    return found.sort((a, b) => url.lastIndexOf(b) - url.lastIndexOf(a))[0] ?? '';
  }
}

/** For links that come from outside and for the screens of the marketplace. */
@Injectable({ providedIn: 'root' })
export class OnClickEvents extends LinkRouter {
  readonly onClick_accionproject = 11;
  readonly onClick_accionevents = 13;
  readonly onClick_accionmyevents = 14;
  readonly onClick_accionmembers = 17;

  protected readonly actions = {
    [this.onClick_accionLawfirms]: GetDataLawfirms.onLawfirmsSelected,
    [this.onClick_accionlawyers]: GetDataLawyers.onLawyersSelected,
    [this.onClick_accionproduct]: onProductSelected,
    [this.onClick_accionclient]: APP === 'orvane' ? undefined : onClientSelected,
    [this.onClick_accionwall]: wall,
    [this.onClick_accionCrmQuotation]: onSaleSelected,
    [this.onClick_accionCrmNetworkOrder]: GetDataNetworkOrder.onNetworkOrderSelected,
    [this.onClick_accionquote]: onQuoteSelected,
    [this.onClick_accionmyorder]: onOrderSelected,
    [this.onClick_accionmyinvoices]: invoices,
    [this.onClick_accionproject]: project,
    [this.onClick_accionservices]: GetDataServices.onServicesSelected,
    [this.onClick_accionevents]: GetDataEvent.onEventSelected,
    [this.onClick_accionmyevents]: GetDataEvent.onMyEventSelected,
    [this.onClick_accionmembers]: member,
  };
}

/** For posts, notifications, and the documents of clients and of the back office. */
@Injectable({ providedIn: 'root' })
export class BaseOnClickEvents extends LinkRouter {
  readonly onClick_accionDestiny = 11;
  readonly onClick_accioncommunity = 13;
  readonly onClick_accionPlace = 14;
  readonly onClick_accionproject = 15;

  private readonly stacks = inject(Stacks);
  private readonly wallAsRoot: Action = (_, id) => this.stacks.front.setRoot('Tab1Page', post(id));

  protected readonly actions = {
    [this.onClick_accionLawfirms]: base.onLawfirmsSelected,
    [this.onClick_accionlawyers]: base.onLawyersSelected,
    [this.onClick_accionproduct]: APP === 'melvaro' ? template : base.onProductSelected,
    [this.onClick_accionclient]: APP === 'orvane' ? base.onCommunitySelected : base.onClientSelected,
    [this.onClick_accionwall]: APP === 'orvane' ? wall : this.wallAsRoot,
    [this.onClick_accionCrmQuotation]: base.onSaleSelected,
    [this.onClick_accionCrmNetworkOrder]: base.onNetworkOrderSelected,
    [this.onClick_accionquote]: base.onQuoteSelected,
    [this.onClick_accionmyorder]: base.onOrderSelected,
    [this.onClick_accionmyinvoices]: invoices,
    [this.onClick_accionDestiny]: destiny,
    [this.onClick_accionservices]: base.onServicesSelected,
    [this.onClick_accioncommunity]: base.onCommunitySelected,
    [this.onClick_accionPlace]: place,
    [this.onClick_accionproject]: project,
  };

  protected override links(): Record<string, number> {
    return { ...super.links(), '/destiny/': this.onClick_accionDestiny, '/place/': this.onClick_accionPlace };
  }
}
