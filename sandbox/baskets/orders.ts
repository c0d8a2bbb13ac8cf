/** Placed orders, which get ready by themselves as time passes. */
import { randomUUID } from 'node:crypto';
import { checkComplete } from './basket-check.ts';
import { checkAvailable, lineRecord, wishFor } from './basket-lines.ts';
import { useUp } from './basket-rewards.ts';
import { totalsOf } from './basket-totals.ts';
import {
  type Basket,
  basketOf,
  basketRecord,
  closeBasket,
  openBasket,
  questionsOf,
  readyTime,
  reorder,
} from './baskets.ts';
import type { Call, Routes } from '../server/frame.ts';
import { earliestReady, isDelivery, minutesFor } from './handoff.ts';
import { takePayment } from './payments.ts';
import { type Guest, guestOrNobody, nextId } from '../guests/people.ts';
import { refusalOf, refuse } from '../server/refusals.ts';
import { nowAt } from '../catalogue/restaurants.ts';
import { earn } from '../loyalty/rewards.ts';
import { addMinutes } from '../server/times.ts';
import type { AddressRecord, ContactRecord } from '../server/records.ts';

export interface Order {
  id: string;
  /** The number that the guest is told. */
  oloid: string;
  /** What was ordered; nobody changes it any more. */
  basket: Basket;
  /**
   * Worked out once, when the order is placed; `orderRecord` shows these and doesn't compute them
   * again.
   */
  totals: ReturnType<typeof totalsOf>;
  contact: ContactRecord;
  /** "YYYYMMDD HH:mm" on the restaurant's clock, as is `ready`. */
  placed: string;
  /**
   * The status follows from this and the clock, so moving it moves the order's progress.
   */
  ready: string;
  canceled?: boolean;
  arrived?: boolean;
  /** Waits until the guest says that it shall be made. */
  held?: boolean;
  /** Each gives back something that the order took or gave: money, rewards, points. */
  undo: (() => void)[];
}

/**
 * Keyed by the order's id. A changed order takes the place of the old one under the same id.
 */
const orders = new Map<string, Order>();
/**
 * Raised before use, so the first order is 81204417 and its `orderref` is V4417.
 */
let lastNumber = 81_204_416;

export const orderOf = ({ params }: Call): Order =>
  orders.get(params['id']) ?? refuse('Order not found.', 0, 404);

/**
 * No status is stored; it is read from the flags and the clock. The order of the tests matters: a
 * canceled order stays so after its ready time, and a held one doesn't complete by itself.
 */
function statusOf({ basket: { restaurant, mode, timemode }, ready, canceled, held }: Order) {
  const now = nowAt(restaurant);
  if (canceled) return 'Canceled';
  if (held) return 'Scheduled';
  if (now >= ready) return 'Completed';
  // An 'advance' pickup order for 18:00 is 'Scheduled' until 17:45, 15 minutes ahead, and 'In
  // Progress' from then on. An 'asap' order is in progress at once, so it can't be edited or
  // canceled.
  return timemode !== 'advance' || now >= addMinutes(ready, -minutesFor(mode)) ? 'In Progress' : 'Scheduled';
}

function arrivalOf(order: Order) {
  if (order.basket.mode !== 'curbside') return null;
  // Once the ready time has passed this is 'Delivered', whether or not the guest reported an
  // arrival.
  if (statusOf(order) === 'Completed') return 'Delivered';
  return order.arrived ? 'Arrived' : 'Pending';
}

export function orderRecord(order: Order) {
  const { id, oloid, basket, totals, placed, ready } = order;
  const { restaurant, lines, mode, timemode, address } = basket;
  const status = statusOf(order);
  return {
    id,
    oloid,
    orderref: `V${oloid.slice(-4)}`,
    vendorid: restaurant.id,
    vendorname: restaurant.name,
    vendorextref: restaurant.extref,
    status,
    timeplaced: placed,
    readytime: ready,
    timemode,
    deliverymode: mode,
    deliveryaddress: address ?? null,
    iseditable: status === 'Scheduled',
    arrivalstatus: arrivalOf(order),
    customfields: questionsOf(basket),
    products: lines.map(lineRecord),
    unavailableproducts: lines
      .filter(({ product }) => refusalOf(() => checkAvailable(product, mode)))
      .map(lineRecord),
    ...totals,
  };
}

/** Makes an order of a basket; an order that the basket changes is replaced. */
export function place(basket: Basket, contact: ContactRecord = {}): Order {
  const { restaurant, guest, mode } = basket;
  // Undefined unless the basket came from `edit`. Otherwise the new order inherits the id and the
  // number, so what the guest was told stays valid.
  const replaced = orders.get(basket.changes ?? '');
  const order: Order = {
    id: replaced?.id ?? randomUUID(),
    oloid: replaced?.oloid ?? String(++lastNumber),
    basket,
    totals: totalsOf(basket),
    contact,
    placed: nowAt(restaurant),
    ready: readyTime(basket) ?? earliestReady(restaurant, mode),
    held: basket.timemode === 'manualfire',
    undo: [],
  };
  orders.set(order.id, order);
  // The filter drops the replaced order, which would otherwise be listed beside its successor. The
  // newest order comes first.
  if (guest) guest.orders = [order, ...guest.orders.filter((other) => other !== replaced)];
  // From here on `basketOf` no longer finds the basket, so it can't be submitted twice.
  closeBasket(basket);
  return order;
}

function saveAddress(guest: Guest, address: AddressRecord) {
  const known = guest.addresses.some(
    (saved) => saved.streetaddress === address.streetaddress && saved.building === address.building,
  );
  // The id comes after the spread so that the saved copy gets its own, even if the address already
  // had one.
  if (!known) guest.addresses.unshift({ ...address, id: nextId() });
}

function submit(call: Call) {
  const { body } = call;
  const basket = basketOf(call);
  // A guest who signed in after opening the basket is taken from the token; otherwise the basket's
  // guest stays. It is stored in the basket because `place` reads it there.
  basket.guest = guestOrNobody(body.authtoken) ?? basket.guest;
  const { guest, reward, address, restaurant } = basket;
  // This and the contact check come before the payment, so a refusal here costs the guest nothing.
  checkComplete(basket);
  if (!guest && !(body.firstname && body.lastname && body.emailaddress && body.contactnumber))
    refuse('Please tell us your name, e-mail address and phone number.');

  const payBack = takePayment(basket, body);
  // Runs after the payment, so that a refused one leaves the old order as it was, and before
  // `place`, which overwrites that order in the map and with it the way to its `undo`.
  for (const undo of orders.get(basket.changes ?? '')?.undo ?? []) undo();
  const order = place(basket, body);
  order.undo.push(payBack);
  if (guest) {
    const { subtotal, discount } = order.totals;
    // The discount matters only for banked dollars; a reward from the wallet is removed as a
    // whole.
    if (reward) order.undo.push(useUp(guest, reward, discount));
    // Points are earned on the food after the discount, without tax, fees or tip: $20 less $5
    // counts as $15.
    order.undo.push(earn(guest, subtotal - discount, restaurant.name));
    if (address) saveAddress(guest, address);
  }
  return orderRecord(order);
}

/**
 * Lets through held orders and 'advance' orders whose preparation hasn't begun, since `statusOf`
 * calls both 'Scheduled'.
 */
function checkEditable(order: Order) {
  if (statusOf(order) !== 'Scheduled')
    refuse('The restaurant is already preparing this order, so it can no longer be changed.');
}

/** Opens a placed order as a basket again; the order stands until that basket is submitted. */
function edit(call: Call) {
  const order = orderOf(call);
  checkEditable(order);
  // The reward is left out of the new basket and stays with the order, which gives it back through
  // `undo` when it is replaced.
  const { restaurant, guest, lines, reward: _, ...rest } = order.basket;
  const basket = openBasket(restaurant.id, guest);
  // `rest` carries the id of the order's closed basket, so the new id is set after it; otherwise
  // the basket wouldn't match its key in `baskets`. `lines` is copied so that adding or removing
  // one doesn't touch the order, and `changes` tells `place` what to replace.
  Object.assign(basket, { ...rest, id: basket.id, lines: [...lines], changes: order.id });
  return basketRecord(basket);
}

function deliveriesOf(order: Order) {
  const { restaurant, mode } = order.basket;
  if (!isDelivery(mode)) return [];
  const status = statusOf(order);
  // The last 20 minutes before the ready time: an order for 18:00 is on its way from 17:40, and
  // the driver is shown only then.
  const onTheWay = status === 'In Progress' && nowAt(restaurant) >= addMinutes(order.ready, -20);
  const driver = { drivername: 'Sam', driverphonenumber: '3125550199' };
  return [
    {
      id: Number(order.oloid),
      status: status === 'Completed' ? 'Delivered' : onTheWay ? 'On the way' : 'Pending',
      deliveryservice: mode === 'delivery' ? restaurant.name : 'Courier',
      ...(onTheWay && driver),
    },
  ];
}

export const orderRoutes: Routes = {
  'POST /api/baskets/:id/submit': submit,
  'POST /api/pci/submit/:id': submit,
  'POST /api/baskets/createfromorder': ({ body, query }) => {
    // The order's id is in the body here, not in the path, so `orderOf` can't be used.
    const { basket } = orders.get(body.id) ?? refuse('Order not found.', 0, 404);
    const guest = guestOrNobody(query.get('authtoken'));
    // `wishFor` asks by the ids that all restaurants share, and `reorder` checks each line against
    // today's menu. The earlier order isn't changed.
    return basketRecord(
      reorder(basket.restaurant.id, basket.lines.map(wishFor), guest, !!body.ignoreunavailableproducts),
    );
  },
  'GET /api/orders/:id': (call) => orderRecord(orderOf(call)),
  'GET /api/orders/:id/deliverystatus': (call) => ({ deliveries: deliveriesOf(orderOf(call)) }),
  'POST /api/orders/:id/edit': edit,
  'POST /api/orders/:id/cancel': (call) => {
    const order = orderOf(call);
    checkEditable(order);
    // Set before the answer is built, so that it says 'Canceled'. It also makes `checkEditable`
    // refuse a second cancel, which would give everything back twice.
    order.canceled = true;
    for (const undo of order.undo) undo();
    return orderRecord(order);
  },
  'POST /api/orders/:id/arrival': (call) => {
    const order = orderOf(call);
    if (order.basket.mode !== 'curbside') refuse('This is not a curbside order.');
    order.arrived = true;
    return orderRecord(order);
  },
  'POST /api/orders/byid/:id/manualfire': (call) => {
    const order = orderOf(call);
    // Works once per order, as `held` is cleared below; a repeated call can't push the ready time
    // back.
    if (!order.held) refuse('The restaurant is already preparing this order.');
    const { basket } = order;
    order.held = false;
    basket.mode = call.body.handoffmode ?? basket.mode;
    for (const { id, value } of call.body.customfieldvalues ?? []) basket.answers[id] = value;
    // Has to follow the change of mode, whose minutes it uses: released at 12:00, a curbside order
    // is ready at 12:15 and a drive-thru one at 12:10. As `timemode` remains 'manualfire', the
    // order is in progress at once.
    order.ready = addMinutes(nowAt(basket.restaurant), minutesFor(basket.mode));
    return { order: orderRecord(order) };
  },
};
