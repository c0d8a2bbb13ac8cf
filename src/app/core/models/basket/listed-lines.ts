import type { Menu } from '../menu/menu';
import { findProductByProperty } from '../menu/menu-search';
import type { BasketProduct } from './basket-product';

/**
 * The lines that lists show and that count as items: all but cutlery and the like. Where the menu lacks a line's product,
 * the one that came with the line tells whether its category is hidden.
 */
export const listedLines = (lines: BasketProduct[] | null | undefined, menu?: Menu | null): BasketProduct[] =>
  (lines ?? []).filter((line) => {
    const product =
      findProductByProperty('id', line.productId ?? line.productid, menu) ?? line.categoryProduct;
    return !product?.category?.hiddenCategory() && !/utensils|cutlery/i.test(line.name ?? '');
  });
