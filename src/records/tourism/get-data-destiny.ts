// Travel products, which the server can hold beside legal services. No screen shows them, and no start loads this.
import type { ListRequest } from '../../server/controller-form';
import type { OdooProvider } from '../../server/odoo-provider';
import type { Opening } from '../../ui/record/record-opener';
import { relatedBy } from '../reads';
import { OFFERS, picture, post, show } from './tourism';
import { destinyModel, placeListModel } from './tourism.fields';

/** Destinations of travels. */
export const GetDataDestiny = {
  getImgDestiny: picture('travel.destiny'),
  getDestinyIds: { ...OFFERS, place_ids: relatedBy('place_ids', 'travel.place', placeListModel) },
  getListDestinys: (server: OdooProvider, params: ListRequest) => post(server, '/app/destinies', params),
  geListFavtDestinys: (server: OdooProvider, params: ListRequest) => post(server, '/app/fav/destinies', params),
  onDestinySelected: (params: ListRequest = { fields: { pager: [], item: destinyModel } }): Opening => ({
    viewed: 'travel.destiny',
    read: (server, id) => post(server, `/app/destiny/${id}`, params),
    open: (pages, data) => show(pages, 'DestinyViewPage', data),
  }),
};
