import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Pages } from '../navigation/pages';
import { provideIonic } from '../navigation/provide-ionic';
import { ThisPage } from '../navigation/this-page';
import { MyOrdersViewPage } from './my-orders-view.page';

const line = { id: 1, name: 'Poder', product_uom_qty: 2, price_unit: 5, price_subtotal: 10, product_uom: false };

it.each<[string, object, string]>([
  ['without lines', {}, 'COMUN_LABEL_NODATASHOW'],
  [
    'with a line without taxes and unit',
    { order_line: [line] },
    'Poder QTY: 2 INVOICED: -- PRICEUNIT: $5.00 TAX: -- DIS: -- SUBTOTAL: $10.00',
  ],
  [
    'with a line that has both',
    { order_line: [{ ...line, product_uom: [1, 'Horas'], tax_id: [[6, 'IVA'], 7] }] },
    'Poder QTY: 2 INVOICED: -- UNIT: Horas PRICEUNIT: $5.00 TAX: - IVA - -- DIS: -- SUBTOTAL: $10.00',
  ],
])('shows the products of an order %s', async (_, order, shown) => {
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: Pages, useValue: {} },
      { provide: ThisPage, useValue: {} },
    ],
  });
  const page = TestBed.createComponent(MyOrdersViewPage);
  const element = page.nativeElement as HTMLElement;
  page.componentRef.setInput('sale', { id: 5, state: 'sale', ...order });
  await page.whenStable();
  element
    .querySelector('ion-segment')!
    .dispatchEvent(new CustomEvent('ionChange', { detail: { value: 'PRODUCT_TITLE' } }));
  await page.whenStable();
  const texts = [...element.querySelectorAll('app-list-row h2, app-list-row p, app-list-state p')].map((part) =>
    part.textContent.replace('SALE_VIEW_LABEL_ORDENLINE_', '').replace(/\s+/g, ' ').trim(),
  );
  expect(texts.join(' ')).toBe(shown);
});
