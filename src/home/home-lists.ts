import { dayjs, SERVER_DATETIME } from '../dates';
import type { PageName } from '../navigation/page-names';
import { lawfirmListModel, lawyerListModel, servicesListModel } from '../records/providers/directory.fields';
import { GetDataLawfirms } from '../records/providers/get-data-lawfirms';
import { GetDataLawyers } from '../records/providers/get-data-lawyers';
import { GetDataServices } from '../records/providers/get-data-services';
import { eventListModel } from '../records/events/event.fields';
import { GetDataEvent } from '../records/events/get-data-event';
import type { FieldList, ListReply, ListRequest } from '../server/controller-form';
import type { OdooProvider } from '../server/odoo-provider';
import type { Answer, Domain, Many2one } from '../server/types';
import { LAWFIRM, LAWYER, type Provider, type ProviderKind, SERVICE } from '../records/providers/provider-kinds';

export interface HomeList<T> {
  readonly title: string;
  /** The page that shows them all. */
  readonly page: PageName;
  /** Stands on the card that leads there. */
  readonly icon: string;
  readonly read: (server: OdooProvider) => Promise<Answer<ListReply<T>>>;
}
export interface ProviderList extends HomeList<Provider> {
  readonly kind: ProviderKind<Provider>;
}

export interface EventRow {
  readonly id: number;
  readonly name: string;
  readonly state: string;
  readonly user_id: Many2one;
  readonly date_begin: string | false;
}

const mostViewed = (items: FieldList): ListRequest => ({
  fields: { items, pager: [] },
  sorting: 'views_desc',
  page: 1,
  step: 5,
});

// Every kind meets only the records of its own read.
export const firms = (business_type: string): Pick<ProviderList, 'icon' | 'kind' | 'read'> => ({
  icon: 'business-outline',
  kind: LAWFIRM as ProviderKind<Provider>,
  read: (server) => GetDataLawfirms.getListFavLawfirms(server, { ...mostViewed(lawfirmListModel), business_type }),
});
export const people = (professional_type: string): Pick<ProviderList, 'icon' | 'kind' | 'read'> => ({
  icon: 'briefcase-outline',
  kind: LAWYER as ProviderKind<Provider>,
  read: (server) => GetDataLawyers.getListFavLawyers(server, { ...mostViewed(lawyerListModel), professional_type }),
});

export const services: Pick<ProviderList, 'icon' | 'kind' | 'read'> = {
  icon: 'documents-outline',
  kind: SERVICE as ProviderKind<Provider>,
  read: (server) => GetDataServices.getListFavServices(server, mostViewed(servicesListModel)),
};

export const COMING_EVENTS: HomeList<EventRow> = {
  title: 'EVENTS_FAV_TITLE',
  page: 'MyEventsPage',
  icon: 'ticket-outline',
  read: (server) => {
    const now = dayjs.utc().format(SERVER_DATETIME);
    const search: Domain = ['&', ['state', '!=', 'cancel'], ['date_begin', '>=', now]];
    const request = { search, fields: { items: eventListModel, pager: [] }, sorting: 'date_begin', page: 1, step: 4 };
    return GetDataEvent.getListMyEvents(server, request, 'coming events');
  },
};
