import { Basket } from '../../models/basket/basket';
import { findProductByProperty } from '../../models/menu/menu-search';
import { extractErrorMessage, isRefusedForGood, requireRecord } from '../failures';
import type { Clients, Converter } from './converter';
import { restaurantOf } from './restaurant-of';

/** A basket that knows its restaurant, and the menu's product of every line and recommendation. */
export const basket: Converter = async (reply, clients) => {
  // The reasons for refused lines are the backend's own word, also without the basket.
  const body = reply?.errors?.length ? reply : requireRecord<any>(reply);
  const restaurant = await lookUpRestaurant(body, clients);
  const product = (field: string, value: unknown) => findProductByProperty(field, value, restaurant?.menu);

  const record = { ...body, restaurant };
  if (Array.isArray(body.zenmur?.cross_sell)) {
    const recommended = body.zenmur.cross_sell.map((entry: any) =>
      product('chainproductid', entry.chainproductid),
    );
    record.zenmur = { ...body.zenmur, cross_sell: recommended.filter((found: any) => found?.category) };
  }
  record.products = body.products?.map((line: any) => ({
    ...line,
    categoryProduct: product('id', line.productId),
  }));
  return new Basket(record);
};

async function lookUpRestaurant(body: { vendorid?: string | number }, clients: Clients) {
  try {
    return (await restaurantOf(body, clients)) ?? (await restaurantOf(body, clients, true));
  } catch (failure) {
    if (!isRefusedForGood(failure)) throw failure;
    // With its status, the failure would pass for a refusal of the basket, which the backend has just sent.
    throw new Error(extractErrorMessage(failure) ?? 'Unknown error occurred', { cause: failure });
  }
}
