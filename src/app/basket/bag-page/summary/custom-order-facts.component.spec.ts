/*
 * Renders the component once for each of three handoff modes and compares the name and the address
 * that it shows. The basket and the store carry different addresses, so a mix-up of the two would
 * show.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Basket } from '../../../core/models/basket/basket';
import { Restaurant } from '../../../core/models/restaurant/restaurant';
import { provideTexts } from '../../../core/texts/provide-texts';
import { CustomOrderFactsComponent } from './custom-order-facts.component';

it.each([
  ['pickup', 'Pickup', '1 Store St, Chicago, IL 60614'],
  ['delivery', 'Delivery', '2 Home Ave, Chicago, 60622'],
  ['dispatch', 'Delivery', '2 Home Ave, Chicago, 60622'],
])('A %s order is called "%s", and its place is %s', async (deliverymode, name, address) => {
  TestBed.configureTestingModule({ providers: [provideTexts(), provideRouter([])] });
  const facts = TestBed.createComponent(CustomOrderFactsComponent);
  // Has no state, so the expected line runs from the city straight to the zip code.
  const deliveryaddress = { streetaddress: '2 Home Ave', city: 'Chicago', zipcode: '60622' };
  const store = { streetaddress: '1 Store St', city: 'Chicago', state: 'IL', zip: '60614' };
  facts.componentRef.setInput('basket', new Basket({ deliverymode, deliveryaddress }));
  facts.componentRef.setInput('location', new Restaurant(store));
  await facts.whenStable();
  // Takes the bold texts and the links in document order. The comparison is with exactly two
  // texts, so a further `b` or `a` in the template would fail each case.
  const shown = [...(facts.nativeElement as HTMLElement).querySelectorAll('b, a')];
  expect(shown.map(({ textContent }) => textContent)).toEqual([name, address]);
});
