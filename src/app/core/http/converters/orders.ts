import { FavoriteOrder } from '../../models/order/favorite-order';
import { Order } from '../../models/order/order';
import type { Clients, Converter } from './converter';
import { restaurantOf } from './restaurant-of';

/** Where an order's deliveries are. The order shows without them if nobody can tell. */
async function deliveriesOf(order: any, { ordering }: Clients) {
  const isUnderway = order.deliveryaddress && !/complete/i.test(order.status ?? '');
  return isUnderway ? ordering.deliveryStatus(order.id).catch(() => undefined) : undefined;
}

async function withRestaurant(order: any, clients: Clients): Promise<Order | undefined> {
  const restaurant = await restaurantOf(order, clients);
  if (!restaurant) return undefined;
  const deliveries = await deliveriesOf(order, clients);
  return new Order({ ...order, restaurant, ...(deliveries && { deliveries }) });
}

export const order: Converter = async (body, clients) =>
  (await withRestaurant(body, clients).catch(() => undefined)) ?? new Order(body);

/** Leaves out the orders whose restaurant can't be had; fails when that was a failure for every one of them. */
export const recent: Converter = async ({ orders }, clients) => {
  const found: Order[] = [];
  const failures: unknown[] = [];
  for (const entry of orders) {
    try {
      const complete = await withRestaurant(entry, clients);
      if (complete) found.push(complete);
    } catch (failure) {
      failures.push(failure);
    }
  }
  if (failures.length && failures.length === orders.length) throw failures[0];
  return found;
};

export const favorite: Converter = async ({ faves }, clients) => {
  const found: FavoriteOrder[] = [];
  for (const entry of faves) {
    const restaurant = await restaurantOf(entry, clients).catch(() => undefined);
    found.push(new FavoriteOrder({ ...entry, restaurant }));
  }
  return found;
};
