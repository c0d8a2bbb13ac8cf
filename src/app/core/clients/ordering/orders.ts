/*
 * Builds the calls that read a guest's orders and change an order already placed. The reads are
 * cached under `recent`, `order-<id>` and `<id>-deliverystatus`. Arrival and manual fire name
 * those same keys through `clearOrder`, so a key renamed in a read must be renamed there too, or
 * the old status would still be served after a change.
 */
import type { Basket } from '../../models/basket/basket';
import { DeliveryStatus } from '../../models/basket/basket-parts';
import { requireRecord } from '../../http/failures';
import { Order } from '../../models/order/order';
import { AuthenticatedUser } from '../../models/account/user';
import { type Backend, type ListReply, modelsOf } from '../backend';
import { get, post, type Ref, safe } from '../calls';
import { type Guest, queryToken, tokenOf } from './guest';

/** The cached answers that a change to an order makes stale. */
const clearOrder = (order: Ref) => ({ clear: safe`order-${order},recent,${order}-deliverystatus` });

export const orderCalls = ({ sender, http }: Backend) => ({
  // Without a guest there is nothing to ask for, so the list is empty and no request goes out.
  // `force` asks for a fresh answer instead of the cached one.
  recent: async (user: Guest | null | undefined, force = false) =>
    user
      ? sender.model<Order[]>(get`/users/${tokenOf(user)}/recentorders`, {
          query: { authToken: queryToken(user) },
          cache: { ttl: 300, converter: 'recent', key: 'recent', refresh: force },
        })
      : [],

  order: (order: Ref, user?: Guest | null) =>
    http.model<Order>(get`/orders/${order}`, {
      query: { authToken: queryToken(user) },
      cache: { ttl: 300, converter: 'order', key: safe`order-${order}` },
    }),

  async deliveryStatus(order: Ref) {
    // Kept for 60, against 300 for the order itself, so a moving delivery is asked about more
    // often.
    const reply = await sender.body<ListReply<'deliveries'>>(get`/orders/${order}/deliverystatus`, {
      cache: { ttl: 60, key: safe`${order}-deliverystatus` },
    });
    return modelsOf(DeliveryStatus, reply?.deliveries);
  },

  /** Opens the order again, as the basket. */
  modifyOrder: (order: Ref) =>
    http.model<Basket>(post`/orders/${order}/edit`, {
      cache: { ttl: 600, converter: 'basket', key: 'basket', clear: '1' },
    }),

  cancelOrder: async (order: Ref) =>
    new Order(
      requireRecord<object>(
        // The order's points and rewards go back to its guest.
        await http.body(post`/orders/${order}/cancel`, { body: {}, cache: { clear: '1' } }),
      ),
    ),

  submitUserArrived: async (order: Ref) =>
    new Order(
      requireRecord<object>(
        await http.body(post`/orders/${order}/arrival`, {
          body: { arrival: 'arrived' },
          cache: clearOrder(order),
        }),
      ),
    ),

  /** Tells the kitchen to start. Some restaurants let the guest choose the handoff only now. */
  async submitManulFire(order: Order | string, handoffMode?: string, customFieldValues?: object[]) {
    // The choice is sent only with a full `Order` whose restaurant allows it, or when custom
    // fields are given, even an empty list. With fields but no `handoffMode`, the order's own
    // delivery mode is sent. An order passed as a string sends an empty body.
    const chosen =
      typeof order === 'object' && (order.restaurant?.allowhandoffchoiceatmanualfire || customFieldValues)
        ? { handoffmode: handoffMode ?? order.getDeliveryMode(), customfieldvalues: customFieldValues ?? [] }
        : {};
    const reply = await http.body<{ order?: object } | null>(post`/orders/byid/${order}/manualfire`, {
      body: chosen,
      cache: clearOrder(order),
    });
    // This reply wraps the order in an `order` field, unlike those for cancelling and arrival,
    // which are the order itself.
    return new Order(requireRecord(reply?.order));
  },

  createUserFromOrder: async (order: Ref, password: string, optin = false) =>
    new AuthenticatedUser(await http.body(post`/orders/${order}/createuser`, { body: { password, optin } })),
});
