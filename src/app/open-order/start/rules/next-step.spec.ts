/*
 * Runs `nextStep` at noon on a Friday for a restaurant that delivers that day but has no business
 * hours until the next Friday. Rows change only the settings they name, so the others rest on the
 * defaults in `environment`.
 */
import { Basket } from '../../../core/models/basket/basket';
import { Restaurant } from '../../../core/models/restaurant/restaurant';
import { environment } from '../../../core/settings/environment';
import { readStoreTime } from '../../../core/time/store-time';
import { nextStep } from './next-step';

const friday = readStoreTime('20260102 12:00', -6)!;
/**
 * Both dates carry the same weekday, so a check by weekday alone would wrongly find business hours
 * today.
 */
const onThe = (day: string) => [{ start: `${day} 11:00`, end: `${day} 20:00`, weekday: 'Fri' }];
const store = new Restaurant({
  utcoffset: -6,
  candeliver: true,
  minimumdeliveryorder: 15,
  calendars: {
    calendar: [
      // Closed today, but not next Friday.
      { type: 'business', ranges: onThe('20260109') },
      { type: 'delivery', ranges: onThe('20260102') },
    ],
  },
});
const asksFirst = { alwaysRequireTimeSelection: true };

// "delivery" and "dispatch" differ only in the minimum, which is asked for in-house delivery
// alone. The fifth row goes to the menu despite its line, since the bag is a result only when no
// time selection is required.
it.each([
  ['menu', 'pickup', {}, []],
  ['bag', 'pickup', {}, [{}]],
  ['closed', 'pickup', { timeSelectionAtCheckout: false }, [{}]],
  ['menu', 'delivery', { timeSelectionAtCheckout: false }, []],
  ['menu', 'pickup', asksFirst, [{}]],
  ['handoff', 'pickup', { ...asksFirst, bypassHandoffModeSelection: false }, []],
  ['menu', 'dispatch', { ...asksFirst, bypassHandoffModeSelection: false }, []],
  ['minimum', 'delivery', { ...asksFirst, displayMinimumOrderConfirmation: true }, []],
  ['menu', 'dispatch', { ...asksFirst, displayMinimumOrderConfirmation: true }, []],
])('is "%s" for a %s order with %o and the lines %o', (step, deliverymode, rules, products) => {
  const basket = new Basket({ deliverymode, products });
  expect(nextStep(basket, store, { ...environment, ...rules }, friday)).toBe(step);
});
