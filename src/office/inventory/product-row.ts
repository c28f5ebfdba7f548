import type { BaseOnClickEvents } from '../../records/link-router';
import { type Many2one, idOf, nameOf } from '../../server/types';

/** The product of a quant, a move or an operation, which a tap opens. */
export const productRow = (links: BaseOnClickEvents, product: Many2one | undefined) => ({
  label: 'SALE_VIEW_LABEL_ORDENLINE_NAME',
  value: nameOf(product),
  show: !!product,
  tap: () => links.onClick_Component({ model: links.onClick_accionproduct, id: idOf(product) }),
});
