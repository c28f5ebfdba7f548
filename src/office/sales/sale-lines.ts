/** How the lines of a sale name what every line editor asks for. */
export const SALE_LINES = { quantity: 'product_uom_qty', taxes: { name: 'tax_id', use: 'sale' } } as const;

/** The server takes no line without a product: one that was only described gets the first. */
export const NEW_SALE_LINE = {
  product_id: 1,
  product_uom_qty: 1,
  price_unit: 1,
  discount: 0,
  customer_lead: 0,
  tax_id: [],
  analytic_tag_ids: [],
  layout_category_id: false,
};
