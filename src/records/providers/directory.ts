// What the data tools of firms, professionals and services have in common.
import { controllerForm, type FieldList, type ListRequest } from '../../server/controller-form';
import { imageAddress } from '../../server/image-address';
import type { OdooProvider } from '../../server/odoo-provider';
import type { Answer, Values } from '../../server/types';
import type { LocalConfigProvider } from '../../storage/local-config';
import { firstOf } from '../reads';

/** The address of a record's picture. */
export type PictureOf = (config: LocalConfigProvider, id: number) => string;

/** Without a width, the smallest. */
export const thumbnail =
  (model: string, size = 0) =>
  (config: LocalConfigProvider, id: number, width = size, height = width): string =>
    imageAddress(config, model, id, 'image_small', width, height);

export const wholePicture =
  (model: string): PictureOf =>
  (config, id) =>
    imageAddress(config, model, id, 'image');

/** A firm of any kind, or a professional. */
export function getPartner(
  server: OdooProvider,
  request: { business_id: number; fields: { item: FieldList } },
): Promise<Answer<{ item: Values[] }>> {
  return server.readForm('/app/partner/view', controllerForm(['business_id', 'fields'], request));
}

export async function readPartner(server: OdooProvider, id: number, item: FieldList): Promise<Values | undefined> {
  const answer = await getPartner(server, { business_id: id, fields: { item } });
  return firstOf(answer, answer.item);
}

export const byId = (id: number, items: FieldList): ListRequest => ({ search: [['id', '=', id]], fields: { items } });

export const ALL_IDS = { page: 1, step: 10000, fields: { items: ['id'] } };
