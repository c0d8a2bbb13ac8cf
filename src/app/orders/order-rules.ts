import type { BasketProduct } from '../core/models/basket/basket-product';
import { findProductByProperty } from '../core/models/menu/menu-search';
import type { Order } from '../core/models/order/order';
import type { Restaurant } from '../core/models/restaurant/restaurant';
import { environment } from '../core/settings/environment';
import { DateTime } from '../core/time/date-time';
import { atStore, readStoreTime } from '../core/time/store-time';

type Store = Restaurant | null | undefined;

const donationName = 'donation';

/** The ready time on the restaurant's clock. An order that came without its restaurant holds it as the backend's text. */
export function readyTimeOf({ readytime, restaurant }: Order, store: Store = restaurant): DateTime | null {
  return readytime instanceof DateTime ? readytime : readStoreTime(readytime, store?.utcoffset);
}

/** The translation key of "Today" or "Tomorrow", when `time` falls on one of them. `now` is on the restaurant's clock. */
export function nearDayKey(time: DateTime, now: DateTime): string | undefined {
  if (now.isSameDay(time)) return 'Common.Labels.Today';
  return now.plus({ days: 1 }).isSameDay(time) ? 'Common.Labels.Tomorrow' : undefined;
}

/** Whether the guest may say "I'm here": for a curbside order of today on a phone, for a held order anywhere. */
export function offersArrivalNotice(order: Order, store: Store, now: DateTime, isPhone: boolean): boolean {
  if (order.status === 'Canceled') return false;
  if (order.inManualFireMode()) return order.status !== 'Completed';
  const ready = readyTimeOf(order, store);
  if (!isPhone || !ready || !order.arrivalstatus || store?.utcoffset == null) return false;
  return atStore(now, store).isSameDay(ready) && order.arrivalstatus.toLowerCase() !== 'delivered';
}

/** What the restaurant tells its guests about this way of handing over; the brand's words when it has no labels. */
export function findHandoffInstructions(order: Order, store: Store = order.restaurant): string | undefined {
  const labels = store?.labels;
  if (!labels?.length) {
    if (order.isCurbside()) return environment.defaultCurbsideMessage;
    return order.isDelivery() ? environment.defaultDispatchMessage : environment.defaultPickupMessage;
  }
  // The key for curbside also says "pickup".
  const isForMode = (key: string) =>
    key.includes(String(order.deliverymode)) && (order.isCurbside() || !key.includes('curbside'));
  return labels.find(({ key }) => key.includes('instructions') && isForMode(key))?.value;
}

/** Whether a line is a donation, or belongs to a category that the menu hides. */
export function hiddenProduct({ productId, name }: BasketProduct, store: Store): boolean {
  const category = findProductByProperty('id', productId, store?.menu)?.category;
  return !!category?.hiddenCategory() || !!name?.toLowerCase().includes(donationName);
}

/** Whether nothing more will happen to an order. */
export const isOver = ({ status }: Order): boolean => status === 'Completed' || status === 'Canceled';

/** Whether the guest is offered to modify or cancel an order. */
export const canBeChanged = (order: Order): boolean =>
  !!order.iseditable && !isOver(order) && order.timemode !== 'asap';

// The platform's interface: nothing in this app uses what follows.

/** "12 - 17 minutes" until an order is ready; nothing from five minutes after its ready time. */
export function countdownText(ready: DateTime, now: DateTime): string | undefined {
  const left = ready.startOf('minute').diff(now.startOf('minute'), 'minute');
  const [lower, upper] = [Math.abs(left), left + 5];
  return upper < 1 ? undefined : `${lower < upper ? lower : 0} - ${upper} minutes`;
}
