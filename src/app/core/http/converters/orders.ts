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

/** Leaves out the orders whose restaurant can't be had. When failures leave none, it fails: that is no empty history. */
export const recent: Converter = async ({ orders }, clients) => {
  const outcomes = await Promise.allSettled<Order | undefined>(
    orders.map((entry: any) => withRestaurant(entry, clients)),
  );
  const found = outcomes.flatMap((outcome) => (outcome.status === 'fulfilled' && outcome.value) || []);
  const failure = outcomes.find((outcome) => outcome.status === 'rejected');
  if (failure && !found.length) throw failure.reason;
  return found;
};

export const favorite: Converter = ({ faves }, clients) =>
  Promise.all(
    faves.map(async (entry: any) => {
      // A favourite whose restaurant can't be read is listed without it.
      const restaurant = await restaurantOf(entry, clients).catch(() => undefined);
      return new FavoriteOrder({ ...entry, restaurant });
    }),
  );
