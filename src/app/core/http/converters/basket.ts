import { Basket } from '../../models/basket/basket';
import { findProductByProperty } from '../../models/menu/menu-search';
import type { Converter } from './converter';
import { restaurantOf } from './restaurant-of';

/** A basket that knows its restaurant, and the menu's product of every line and recommendation. */
export const basket: Converter = async (body, clients) => {
  const restaurant = (await restaurantOf(body, clients)) ?? (await restaurantOf(body, clients, true));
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
