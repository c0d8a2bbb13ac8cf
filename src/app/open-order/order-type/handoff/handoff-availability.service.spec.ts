/*
 * Checks the skip rule for a pickup basket: only an excluded pickup mode other than the basket's
 * own counts, and a line without a list excludes nothing.
 */
import { Basket } from '../../../core/models/basket/basket';
import { HandoffAvailabilityService } from './handoff-availability.service';

it.each([
  [['drivethru'], true],
  [['pickup'], false],
  [['dinein', 'delivery'], false],
  [undefined, false],
])('a pickup line that excludes %j skips the choice of a mode: %s', (unavailablehandoffmodes, skips) => {
  const basket = new Basket({ deliverymode: 'pickup', zenmur: { products: [{ unavailablehandoffmodes }] } });
  expect(new HandoffAvailabilityService().hasUnavailableHandoffMode(basket)).toBe(skips);
});
