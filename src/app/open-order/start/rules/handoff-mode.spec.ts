/*
 * Compares two ways to choose a pickup mode for the same order and restaurant: starting again
 * where it is, and moving there from elsewhere. The first prefers the counter, the second stays
 * close to the order's own mode.
 */
import { Basket } from '../../../core/models/basket/basket';
import { Restaurant } from '../../../core/models/restaurant/restaurant';
import { closestPickupMode } from '../../../core/ordering/order-contents';
import { pickupModeHere } from './handoff-mode';

const counter = { canpickup: true, supportscurbside: true, supportsdrivethru: true };
const noCounter = { ...counter, canpickup: false };
const onlyDriveThru = { supportsdrivethru: true };

// A curbside order shows the difference: with a counter it becomes "pickup" here but stays
// "curbside" when moved. Asking for curbside where only drive-thru is offered fails the exact
// match, so the order's own mode decides, giving "drivethru".
it.each([
  // The open order, the restaurant, the way asked for → how it is picked up at the same and at another restaurant.
  ['pickup', counter, undefined, 'pickup', 'pickup'],
  ['curbside', counter, undefined, 'pickup', 'curbside'],
  ['drivethru', counter, undefined, 'pickup', 'drivethru'],
  ['pickup', counter, 'curbside', 'curbside', 'pickup'],
  ['pickup', counter, 'drivethru', 'drivethru', 'pickup'],
  ['pickup', noCounter, undefined, 'curbside', 'curbside'],
  ['drivethru', noCounter, undefined, 'drivethru', 'drivethru'],
  ['curbside', onlyDriveThru, undefined, 'pickup', 'pickup'],
  ['pickup', onlyDriveThru, 'curbside', 'drivethru', 'drivethru'],
  ['pickup', {}, undefined, 'pickup', 'pickup'],
  ['dispatch', noCounter, undefined, 'pickup', 'pickup'],
])(
  'takes a %s order at %o, asked for %s, by %s, moved there by %s',
  (deliverymode, offers, asked, here, there) => {
    const [store, basket] = [new Restaurant(offers), new Basket({ deliverymode })];
    expect(pickupModeHere(store, basket, asked)).toBe(here);
    // The mode asked for plays no part in this column.
    expect(closestPickupMode(store, deliverymode)).toBe(there);
  },
);
