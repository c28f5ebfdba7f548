import { user_group_event_manager, user_group_event_user } from '../config';
import type { PictureOf } from '../records/providers/directory';
import { GetDataLawfirms } from '../records/providers/get-data-lawfirms';
import { GetDataLawyers } from '../records/providers/get-data-lawyers';
import { GetDataServices } from '../records/providers/get-data-services';
import { GetDataEvent } from '../records/events/get-data-event';
import type { ListRequest } from '../server/controller-form';
import type { OdooProvider } from '../server/odoo-provider';
import { type Answer, syncdateOf } from '../server/types';

export interface Hit {
  readonly id: number;
  readonly name: string;
}
interface Found {
  readonly hits: readonly Hit[];
  readonly syncdate?: string;
}

type Action =
  | 'onClick_accionLawfirms'
  | 'onClick_accionlawyers'
  | 'onClick_accionservices'
  | 'onClick_accionevents'
  | 'onClick_accionmyevents';

/** What can be searched for, in the order on screen. */
export interface Category {
  readonly value: number;
  readonly name: string;
  readonly action: Action;
  /** How whoever belongs to one of the groups opens it. */
  readonly staff?: { readonly groups: readonly string[]; readonly action: Action };
  /** Events have none. */
  readonly picture?: PictureOf;
  readonly person?: boolean;
  readonly find: (server: OdooProvider, text: string) => Promise<Found>;
}

const named = (text: string): ListRequest => ({
  search: [['name', 'ilike', text]],
  fields: { items: ['name'] },
  page: 1,
});
const items = (reply: Answer<{ items: Hit[] }>): Found => ({ hits: reply.items, syncdate: syncdateOf(reply) });

export const CATEGORIES: readonly Category[] = [
  {
    value: 1,
    name: 'LAWFIRMS_TITLE',
    action: 'onClick_accionLawfirms',
    picture: GetDataLawfirms.getLawfirmsImg,
    find: async (server, text) => items(await GetDataLawfirms.getListFavLawfirms(server, named(text))),
  },
  {
    value: 2,
    name: 'LAWYERS_TITLE',
    action: 'onClick_accionlawyers',
    picture: GetDataLawyers.getLawyersImg,
    person: true,
    find: async (server, text) => items(await GetDataLawyers.getListFavLawyers(server, named(text))),
  },
  {
    value: 3,
    name: 'SERVICES_TITLE',
    action: 'onClick_accionservices',
    picture: GetDataServices.getServicesImg,
    find: async (server, text) => items(await GetDataServices.getListFavServices(server, named(text))),
  },
  {
    value: 4,
    name: 'EVENTS_TITLE',
    action: 'onClick_accionmyevents',
    staff: { groups: [user_group_event_user, user_group_event_manager], action: 'onClick_accionevents' },
    find: async (server, text) => {
      const reply = await GetDataEvent.getListFavEvents<Hit>(server, text);
      return { hits: reply.records, syncdate: syncdateOf(reply) };
    },
  },
];
