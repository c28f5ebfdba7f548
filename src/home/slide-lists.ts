import { Component, Directive, type OnInit, inject, input } from '@angular/core';
import { OnClickEvents } from '../records/link-router';
import type { Provider } from '../records/providers/provider-kinds';
import { OdooProvider } from '../server/odoo-provider';
import { syncdateOf } from '../server/types';
import { PagedRows } from '../ui/list/paged-rows';
import { EventSlide } from './event-slide';
import { COMING_EVENTS, type EventRow, firms, type HomeList, people, type ProviderList, services } from './home-lists';
import { ProviderSlide } from './provider-slide';
import { SlideList } from './slide-list';

/** One of the home's lists with its rows. */
@Directive()
export abstract class HomeSlides<T> implements OnInit {
  protected abstract readonly list: HomeList<T>;
  private readonly odoo = inject(OdooProvider);

  readonly loaded = new PagedRows<T>(async () => {
    const reply = await this.list.read(this.odoo);
    if (!reply.pager) throw new Error('The list came without its total');
    return { rows: reply.items, total: reply.pager.total, last: true, syncdate: syncdateOf(reply) };
  });

  ngOnInit(): void {
    void this.loaded.restart();
  }
}

@Component({
  selector: 'app-provider-slides',
  imports: [ProviderSlide, SlideList],
  template: `
    <app-slide-list [list]="list()" [rows]="loaded()">
      @for (row of loaded().rows().slice(0, 5); track row.id) {
        <app-provider-slide [record]="row" [kind]="list().kind" (opened)="open(row)" />
      }
    </app-slide-list>
  `,
})
export class ProviderSlides {
  readonly list = input.required<ProviderList>();
  readonly loaded = input.required<PagedRows<Provider>>();
  private readonly links = inject(OnClickEvents);

  /** The record's page steps through the cards that stand beside it here. */
  protected open({ id }: Provider): void {
    void this.links.onClick_Component({ model: this.links[this.list().kind.action], id, datas: this.loaded().rows() });
  }
}

const SLIDES = '<app-provider-slides [list]="list" [loaded]="loaded" />';

@Component({ selector: 'lawfirm-slide-list', imports: [ProviderSlides], template: SLIDES })
export class LawfirmSlideListComponent extends HomeSlides<Provider> {
  protected readonly list: ProviderList = { ...firms('law_firm'), title: 'LAWFIRMS_FAV_TITLE', page: 'LawfirmsPage' };
}

@Component({ selector: 'notaryoffice-slide-list', imports: [ProviderSlides], template: SLIDES })
export class NotaryofficeSlideListComponent extends HomeSlides<Provider> {
  protected readonly list: ProviderList = {
    ...firms('notary_office'),
    title: 'LAWFIRMS_NOTARYS_FAV_TITLE',
    page: 'NotaryOfficePage',
  };
}

@Component({ selector: 'translationcompany-slide-list', imports: [ProviderSlides], template: SLIDES })
export class TranslationcompanySlideListComponent extends HomeSlides<Provider> {
  protected readonly list: ProviderList = {
    ...firms('translation_company'),
    title: 'LAWFIRMS_TRANSLATES_FAV_TITLE',
    page: 'TranslationCompanyPage',
  };
}

@Component({ selector: 'lawyer-slide-list', imports: [ProviderSlides], template: SLIDES })
export class LawyerSlideListComponent extends HomeSlides<Provider> {
  protected readonly list: ProviderList = { ...people('lawyer'), title: 'LAWYERS_FAV_TITLE', page: 'LawyersPage' };
}

@Component({ selector: 'notary-slide-list', imports: [ProviderSlides], template: SLIDES })
export class NotarySlideListComponent extends HomeSlides<Provider> {
  protected readonly list: ProviderList = {
    ...people('notary'),
    title: 'LAWYERS_NOTARY_FAV_TITLE',
    page: 'NotaryPage',
  };
}

@Component({ selector: 'translator-slide-list', imports: [ProviderSlides], template: SLIDES })
export class TranslatorSlideListComponent extends HomeSlides<Provider> {
  protected readonly list: ProviderList = {
    ...people('translator'),
    title: 'LAWYERS_TRANSLATE_FAV_TITLE',
    page: 'TranslatorPage',
  };
}

@Component({ selector: 'service-slide-list', imports: [ProviderSlides], template: SLIDES })
export class ServiceSlideListComponent extends HomeSlides<Provider> {
  protected readonly list: ProviderList = { ...services, title: 'SERVICES_FAV_TITLE', page: 'ServicesPage' };
}

@Component({
  selector: 'event-slide-list',
  imports: [EventSlide, SlideList],
  template: `
    <app-slide-list [list]="list" [rows]="loaded">
      @for (event of loaded.rows(); track event.id) {
        <app-event-slide [record]="event" (opened)="open(event)" />
      }
    </app-slide-list>
  `,
})
export class EventSlideListComponent extends HomeSlides<EventRow> {
  protected readonly list = COMING_EVENTS;
  private readonly links = inject(OnClickEvents);

  protected open({ id }: EventRow): void {
    void this.links.onClick_Component({ model: this.links.onClick_accionmyevents, id, datas: this.loaded.rows() });
  }
}
