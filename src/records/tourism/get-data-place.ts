// Travel products, which the server can hold beside legal services. No screen shows them, and no start loads this.
import type { ListRequest } from '../../server/controller-form';
import type { OdooProvider } from '../../server/odoo-provider';
import type { Opening } from '../../ui/record/record-opener';
import { AS_ADMIN, byModel } from '../reads';
import { OFFERS, onDemand, picture, post, show } from './tourism';
import { placeListModel, placeModel } from './tourism.fields';

const onPlaceSelectedold: Opening = {
  viewed: 'travel.place',
  read: byModel('travel.place', placeModel, AS_ADMIN),
  open: (pages, data) => show(pages, 'PlaceViewPage', data),
};

/** Places within a destination. */
export const GetDataPlace = {
  getImgPlace: picture('travel.place'),
  getPlaceIds: OFFERS,
  getListPlaces: (server: OdooProvider, params: ListRequest) => post(server, '/app/place', params),
  getPlaceOnDemand: onDemand('travel.place', placeListModel),
  onPlaceSelectedold,
  onPlaceSelected: (
    params: ListRequest = { fields: { pager: [], items: ['display_name'], item: placeModel } },
  ): Opening => ({
    ...onPlaceSelectedold,
    read: (server, id) => post(server, `/app/place/${id}`, params),
  }),
};
