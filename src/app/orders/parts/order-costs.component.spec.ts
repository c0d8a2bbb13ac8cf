/*
 * Renders the component with real texts and compares its labels and amounts, joined in page order,
 * with one string per case. This checks the order of the rows as well as which are left out.
 */
import { TestBed } from '@angular/core/testing';
import { Order } from '../../core/models/order/order';
import { provideTexts } from '../../core/texts/provide-texts';
import { OrderCostsComponent } from './order-costs.component';

/**
 * Has a delivery charge but no delivery mode, so 3.99 must not appear.
 */
const plain = { subtotal: 20, salestax: 0, tip: 0, customerhandoffcharge: 3.99, total: 20 };
/**
 * The total stays 20 although the rows add up to 22.59: it is shown as given, never summed.
 */
const full = {
  ...plain,
  deliverymode: 'delivery',
  discounts: [{ description: 'FIVE', amount: 5 }],
  fees: [{ description: 'Bag', amount: 0.1 }],
  salestax: 1.5,
  tip: 2,
};

it.each([
  [plain, false, 'Subtotal $20.00 Tax $0.00 Order Total $20.00'],
  [plain, true, 'Subtotal $20.00 Order Total $20.00'],
  [
    full,
    false,
    'Subtotal $20.00 FIVE -$5.00 Tax $1.50 Bag $0.10 Delivery Fee $3.99 Tip $2.00 Order Total $20.00',
  ],
])('The costs of order %#, skipping zeros or not', async (order, skipZero, text) => {
  TestBed.configureTestingModule({ providers: [provideTexts()] });
  const fixture = TestBed.createComponent(OrderCostsComponent);
  fixture.componentRef.setInput('order', new Order(order));
  fixture.componentRef.setInput('skipZero', skipZero);
  await fixture.whenStable();
  const cells = [...(fixture.nativeElement as HTMLElement).querySelectorAll('dt, dd')];
  expect(cells.map((cell) => cell.textContent.trim()).join(' ')).toBe(text);
});
