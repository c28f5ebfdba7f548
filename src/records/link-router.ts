import { Injectable, inject } from '@angular/core';
import { config_appname } from '../config';
import { Pages } from '../navigation/pages';
import { type OpenedFrom, type Opening, RecordOpener } from '../ui/record/record-opener';
import * as base from './base';
import { onLawfirmsSelected, onLawyersSelected, onServicesSelected } from './providers/directory';
import { onEventSelected, onMyEventSelected } from './events/events';
import { onNetworkOrderSelected } from './requests/network-orders';
import { onClientSelected } from './partners/partners';
import { onProductSelected } from './products/products';
import { onOrderSelected, onQuoteSelected, onSaleSelected } from './sales/sales';
import { onDestinySelected, onPlaceSelected } from './tourism/tourism';

/** A link to a record, or the number of an action and a record's id. A link decides when there is one. */
export interface OnClickInterface extends OpenedFrom {
  readonly url?: string | null;
  readonly model?: number | null;
  readonly id?: number | string | null;
}

/** A kind of record to read and show, or a page that reads for itself. */
type Action = Opening<object> | ((pages: Pages, id: number) => unknown);

const wall: Action = (pages, id) => pages.push('Tab1Page', id ? { specific: id } : {});
const invoices: Action = (pages) => pages.push('MyInvoicesPage');
const project: Action = (pages, data) => pages.push('TaskPage', { data });

/** Each router has numbers of its own beside these: take them from the one that you hand them to. */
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
  private readonly officeModels: Readonly<Record<string, number>> = {
    'sale.order': this.onClick_accionCrmQuotation,
    'network.order': this.onClick_accionCrmNetworkOrder,
  };
  private readonly pages = inject(Pages);
  private readonly records = inject(RecordOpener);

  /** Opens a record, or nothing when there is none that this router knows. */
  async onClick_Component({ url, model, id, ...from }: OnClickInterface): Promise<void> {
    const target = url ? this.resolve(url) : { model: model ?? 0, id: Number.parseInt(String(id), 10) };
    const action = this.actionOf(target);
    if (action)
      await (typeof action === 'function' ? action(this.pages, target.id) : this.records.open(action, target.id, from));
  }

  /** Whether a tap on the link would open anything. */
  knows(url: string): boolean {
    return !!this.actionOf(this.resolve(url));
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
      '/quote/': this.onClick_accionquote,
      '/my/orders/': this.onClick_accionmyorder,
      '/my/invoices': this.onClick_accionmyinvoices,
    };
  }

  private resolve(url: string): { model: number; id: number } {
    const office = /web#id=(\d+)/.exec(url);
    const officeModel = this.officeModels[/[?#&]model=([^?#&]*)/.exec(url)?.[1] ?? ''];
    if (office && officeModel) return { model: officeModel, id: Number(office[1]) };

    // the address of a firm may go on to one of its services: the last path is the one that is meant
    const links = this.links();
    const path = Object.keys(links).reduce((last, other) =>
      url.lastIndexOf(other) > url.lastIndexOf(last) ? other : last,
    );
    const at = url.lastIndexOf(path);
    const [rest = ''] = url.slice(at + path.length).split(/[?#&]/);
    const id =
      path === '/quote/' || path === '/my/orders/' ? /^\d+/.exec(rest)?.[0] : [...rest.matchAll(/-(\d+)/g)].at(-1)?.[1];
    return { model: (at >= 0 && links[path]) || 0, id: Number(id) };
  }
}

/** For links that come from outside and for the screens of the marketplace. */
@Injectable({ providedIn: 'root' })
export class OnClickEvents extends LinkRouter {
  readonly onClick_accionproject = 11;
  readonly onClick_accionevents = 13;
  readonly onClick_accionmyevents = 14;

  protected readonly actions = {
    [this.onClick_accionLawfirms]: onLawfirmsSelected,
    [this.onClick_accionlawyers]: onLawyersSelected,
    [this.onClick_accionproduct]: onProductSelected,
    [this.onClick_accionclient]: config_appname === 'orvane' ? undefined : onClientSelected,
    [this.onClick_accionwall]: wall,
    [this.onClick_accionCrmQuotation]: onSaleSelected,
    [this.onClick_accionCrmNetworkOrder]: onNetworkOrderSelected,
    [this.onClick_accionquote]: onQuoteSelected,
    [this.onClick_accionmyorder]: onOrderSelected,
    [this.onClick_accionmyinvoices]: invoices,
    [this.onClick_accionproject]: project,
    [this.onClick_accionservices]: onServicesSelected,
    [this.onClick_accionevents]: onEventSelected,
    [this.onClick_accionmyevents]: onMyEventSelected,
  };
}

/** For posts, notifications, and the documents of clients and of the back office. */
@Injectable({ providedIn: 'root' })
export class BaseOnClickEvents extends LinkRouter {
  readonly onClick_accionDestiny = 11;
  readonly onClick_accioncommunity = 13;
  readonly onClick_accionPlace = 14;
  readonly onClick_accionproject = 15;

  protected readonly actions = {
    [this.onClick_accionLawfirms]: base.onLawfirmsSelected,
    [this.onClick_accionlawyers]: base.onLawyersSelected,
    [this.onClick_accionproduct]: base.onProductSelected,
    [this.onClick_accionclient]: config_appname === 'orvane' ? base.onCommunitySelected : base.onClientSelected,
    [this.onClick_accionwall]: wall,
    [this.onClick_accionCrmQuotation]: base.onSaleSelected,
    [this.onClick_accionCrmNetworkOrder]: base.onNetworkOrderSelected,
    [this.onClick_accionquote]: base.onQuoteSelected,
    [this.onClick_accionmyorder]: base.onOrderSelected,
    [this.onClick_accionmyinvoices]: invoices,
    [this.onClick_accionDestiny]: onDestinySelected,
    [this.onClick_accionservices]: base.onServicesSelected,
    [this.onClick_accioncommunity]: base.onCommunitySelected,
    [this.onClick_accionPlace]: onPlaceSelected,
    [this.onClick_accionproject]: project,
  };

  protected override links(): Record<string, number> {
    return { ...super.links(), '/destiny/': this.onClick_accionDestiny, '/place/': this.onClick_accionPlace };
  }
}
