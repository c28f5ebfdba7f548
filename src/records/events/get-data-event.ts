import {
  controllerForm,
  type FieldList,
  LIST_KEYS,
  type ListReply,
  type ListRequest,
} from '../../server/controller-form';
import { imageAddress } from '../../server/image-address';
import type { OdooProvider } from '../../server/odoo-provider';
import type { Answer, SearchResult, Values } from '../../server/types';
import type { LocalConfigProvider } from '../../storage/local-config';
import type { Opening } from '../../ui/record/record-opener';
import { byModel, firstOf } from '../reads';
import { repaired } from '../repaired';
import { eventERPViewModel, eventListModel, eventViewModel } from './event.fields';

/** A plain read knows no fields of relations. */
const plain = (fields: FieldList): string[] => [
  ...new Set(fields.flatMap((field) => (typeof field === 'string' ? field : Object.keys(field)))),
];

/** `storedAs` names the list on the phone when the request holds the present moment. */
function getListMyEvents<T = Values>(
  server: OdooProvider,
  request: ListRequest,
  storedAs?: string,
): Promise<Answer<ListReply<T>>> {
  return server.readForm('/app/events', controllerForm(LIST_KEYS, request), storedAs);
}

/** The events whose name holds the text; without one, the first five. */
function getListFavEvents<T = Values>(server: OdooProvider, text: string): Promise<Answer<SearchResult<T>>> {
  return server.searchRead4List(
    'event.event',
    text ? [['name', 'ilike', text]] : [],
    plain(eventListModel),
    {},
    '',
    0,
    text ? 0 : 5,
  );
}

function getAllEventsIds(server: OdooProvider): Promise<Answer<SearchResult<{ id: number }>>> {
  return server.searchRead4List('event.event', [], ['id'], {}, '', 0, 0);
}

/** Without a width, the smallest. */
function getEventImg(config: LocalConfigProvider, id: number, width = 0, height = 0): string {
  return imageAddress(config, 'event.event', id, 'image_banner', width, height);
}

const repairEventsToSave = (event: object): Values =>
  repaired(event, {
    times: ['date_begin', 'date_end'],
    relations: ['user_id', 'address_id', 'organizer_id', 'event_type_id'],
  });

/** An event as everybody sees it. */
const onMyEventSelected: Opening = {
  read: async (server, id) => {
    const answer = await getListMyEvents(server, {
      search: [['id', '=', id]],
      page: 1,
      fields: { items: eventViewModel },
    });
    return firstOf(answer, answer.items);
  },
  neighbours: async (server) =>
    (await getListMyEvents<{ id: number }>(server, { page: 1, step: 10000, fields: { items: ['id'] } })).items,
  open: (pages, data, itemsPages) => pages.push('MyEventsViewPage', { data, itemsPages }),
};

/** An event as the staff sees it. */
const onEventSelected: Opening = {
  read: byModel('event.event', eventERPViewModel),
  neighbours: async (server) => (await getAllEventsIds(server)).records,
  open: (pages, data, itemsPages) => pages.push('EventViewPage', { data, itemsPages }),
};

/** Events, for everybody and for the staff. Registering for one is in event-registration.ts. */
export const GetDataEvent = {
  getListMyEvents,
  getListFavEvents,
  getAllEventsIds,
  getEventImg,
  repairEventsToSave,
  onMyEventSelected,
  onEventSelected,
};
