// Travel products, which the server can hold beside legal services. No screen shows them, and no start loads this.
import type { TranslateService } from '@ngx-translate/core';
import { ArrayTool } from '../../server/array-tool';
import type { ListRequest } from '../../server/controller-form';
import type { OdooProvider } from '../../server/odoo-provider';
import type { Values } from '../../server/types';
import type { Opening, RelatedReads } from '../../ui/record/record-opener';
import { withoutReason } from '../../ui/record/related-reads';
import { onProductSelected } from '../router-openings';
import { AS_ADMIN, byModel, relatedBy } from '../reads';
import { NAME, productTemplateControlerModel, productTemplateModel, tipModel } from './product-template.fields';
import { onDemand, picture, post, show } from './tourism';
import { lodinggVariantListModel, NAMES, pakacageStageListModel, pakcageListModel } from './tourism.fields';

type Template = Values & { service_type?: string };
/**
 * Partial makes a lookup possibly undefined, so the code has to cope with a service_type that has
 * no page.
 */
type PagesByType = Readonly<Partial<Record<string, string>>>;

const PAGES: PagesByType = {
  package: 'PackageViewPage',
  lodging: 'LodgingViewPage',
  tour: 'TourViewPage',
  activity: 'ActivityViewPage',
  assistance: 'AssistViewPage',
  transport: 'TransportViewPage',
};
/** Only the route brings the rooms of a house. */
const PAGES_OF_ROUTE: PagesByType = { ...PAGES, rent_house: 'RenthouseViewPage' };
/**
 * A missing record, a missing service_type and one without an entry all end at
 * 'ProductTemplateViewPage'. So 'rent_house' gives that page with PAGES, but 'RenthouseViewPage'
 * with PAGES_OF_ROUTE.
 */
const pageOf = (pages: PagesByType, template?: Template) =>
  pages[template?.service_type ?? ''] ?? 'ProductTemplateViewPage';

/**
 * Asked for when the caller of onProductTemplateSelected gives no params. Its read and open both
 * look for the product under item, so other params need that key as well.
 */
const WHOLE: ListRequest = {
  fields: {
    pricelist: NAME,
    attrib_values: NAME,
    infant_age: [],
    child_age: [],
    old_age: [],
    discount_old_age: [],
    categories: NAME,
    item: productTemplateControlerModel,
    rating_message_values: NAME,
    load_more: [],
    images: NAME,
  },
};

/**
 * The related records are read first and sorted afterwards, so the list of fields passed in has to
 * contain 'sequence'.
 */
const inSequence =
  (field: string, model: string, fields: readonly string[]) => async (server: OdooProvider, record: Values) =>
    ArrayTool.sortItemByObjectAndAtt(await relatedBy(field, model, fields)(server, record), 'sequence');

const getProductTemplateIds: RelatedReads = withoutReason({
  tag_ids: relatedBy('tag_ids', 'travel.tag', NAMES),
  tip_ids: inSequence('tip_ids', 'travel.tip', tipModel),
  tour_excluded: relatedBy('tour_excluded', 'product.inclusion', NAMES),
  tour_included: relatedBy('tour_included', 'product.inclusion', NAMES),
  stage_ids: inSequence('stage_ids', 'travel.stage', pakacageStageListModel),
  product_variant_ids: inSequence('product_variant_ids', 'product.product', lodinggVariantListModel),
});

/**
 * Here data is the product itself, and its related records are read one field at a time through
 * related. The opening by route below gets them nested in a single reply.
 */
const onProductTemplateSelectedOLD: Opening<Template> = {
  viewed: 'product.template',
  read: byModel<Template>('product.template', productTemplateModel, AS_ADMIN),
  related: getProductTemplateIds,
  open: (pages, data) => show(pages, pageOf(PAGES, data), data),
};

const onProductTemplateSelected = (params = WHOLE): Opening<Values & { item?: Template[] }> => ({
  viewed: 'product.template',
  read: async (server, id) => {
    const reply = await post<{ item?: Template[] }>(server, `/app/product/${id}`, params, 90_000);
    // A reply whose item is absent or an empty list counts as no record, so open can rely on a
    // first item.
    return reply.item?.length ? reply : undefined;
  },
  // The first item decides the page, but the page is given the whole reply, with the lists that
  // stand beside item.
  open: (pages, data) => show(pages, pageOf(PAGES_OF_ROUTE, data.item?.[0]), data),
});

/** The texts of those flags of a group that are set; null when none is. */
function getListOfTXN(translate: TranslateService, record: Values, group: readonly string[]): string[] | null {
  // Truthiness decides, so false, 0 and an absent field all drop out, and the texts keep the order
  // of group.
  const set = group.filter((field) => record[field]);
  // The whole field name ends the key: 'txn_style_family' is looked up as
  // 'MELVARO_PRODUCT_TXN_txn_style_family'.
  return set.length ? set.map((field) => translate.instant(`MELVARO_PRODUCT_TXN_${field}`) as string) : null;
}

/** Packages, lodgings, tours and the like. */
export const GetDataProduct = {
  getProductImg: picture('product.product'),
  getImgProductTemplate: picture('product.template'),
  getImgQR: picture('product.template', 'qr_code'),
  getProductTemplateIds,
  getListOfTXN,
  getProductTamplateOnDemand: onDemand('product.template', pakcageListModel),
  getProductProductOnDemand: onDemand('product.product', pakcageListModel),
  // The params go out as they are, without the controllerForm step that post puts before a
  // request.
  getProductTabs: (server: OdooProvider, params: object) => server.sendRequest('/tabs/products', params),
  onProductSelected,
  onProductTemplateSelected,
  onProductTemplateSelectedOLD,
};
