// Travel products, which the server can hold beside legal services. No screen shows them, and no start loads this.
import type { PageName } from '../../navigation/page-names';
import type { Pages } from '../../navigation/pages';
import { controllerForm, type ListRequest } from '../../server/controller-form';
import { imageAddress } from '../../server/image-address';
import type { OdooProvider } from '../../server/odoo-provider';
import type { Values } from '../../server/types';
import type { LocalConfigProvider } from '../../storage/local-config';
import type { RelatedReads } from '../../ui/record/record-opener';
import { AS_ADMIN, relatedBy } from '../reads';
import { excursionListModel, lodinggListModel, pakcageListModel } from './tourism.fields';

/** There are no pages for travel products, so nothing opens. */
export const show = (pages: Pages, page: string, data: object) => pages.push(page as PageName, { data });

export const post = <T = Values>(
  server: OdooProvider,
  route: string,
  request: ListRequest,
  timeout?: number,
): Promise<T> =>
  server.sendRequestNormal(route, controllerForm(['fields', 'search', 'step', 'sorting', 'page'], request), timeout);

/** Without a width, as large as it is. */
export const picture =
  (model: string, field = 'image') =>
  (config: LocalConfigProvider, id: number, width?: number | null, height?: number | null): string =>
    `${imageAddress(config, model, id, field)}/${typeof width === 'number' ? `${width}x${height ?? width}` : ''}`;

/** Some of the records with these ids. */
export const onDemand =
  (model: string, fields: readonly string[]) =>
  (server: OdooProvider, ids: readonly number[], offset: number, limit: number) =>
    server.searchRead4List(model, [['id', 'in', ids]], fields, {}, '', offset, limit);

/** What can be booked at a destination or a place. */
export const OFFERS: RelatedReads = {
  package_ids: relatedBy('package_ids', 'product.template', pakcageListModel, AS_ADMIN),
  lodging_ids: relatedBy('lodging_ids', 'product.template', lodinggListModel, AS_ADMIN),
  excursion_ids: relatedBy('excursion_ids', 'product.template', excursionListModel, AS_ADMIN),
};
