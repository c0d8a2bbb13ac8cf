/*
 * Picks the next step by a chain of early returns, so the order of the checks decides: being
 * closed today outranks the rest, and a required time selection outranks the bag.
 */
import type { Basket } from '../../../core/models/basket/basket';
import { hoursToday } from '../../../core/models/restaurant/hours';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';
import type { Environment } from '../../../core/settings/environment';
import type { DateTime } from '../../../core/time/date-time';

/** Where a guest goes on with an order that has just begun, or what is still to be asked. */
export type NextStep = 'closed' | 'minimum' | 'handoff' | 'menu' | 'bag';

/** `now` is on the restaurant's clock. */
export function nextStep(basket: Basket, store: Restaurant, rules: Environment, now: DateTime): NextStep {
  if (!rules.timeSelectionAtCheckout && !hasHoursOn(now, basket, store)) return 'closed';
  if (!rules.alwaysRequireTimeSelection) return basket.isEmpty() ? 'menu' : 'bag';
  // A minimum of zero or null counts as none.
  const hasMinimum = basket.isInHouseDelivery() && store.minimumdeliveryorder;
  if (hasMinimum && rules.displayMinimumOrderConfirmation) return 'minimum';
  const isAskedAtCheckout = basket.isDelivery() || rules.bypassHandoffModeSelection;
  // The handoff step is skipped only if both the time and the mode can wait until checkout.
  return rules.timeSelectionAtCheckout && isAskedAtCheckout ? 'menu' : 'handoff';
}

function hasHoursOn(now: DateTime, basket: Basket, store: Restaurant): boolean {
  // The delivery calendar follows the restaurant's delivery mode, not the basket's.
  const calendar = store.getHours(basket.isPickup() ? 'business' : store.getDeliveryMode());
  return hoursToday(calendar?.ranges, now).hasHoursToday;
}
