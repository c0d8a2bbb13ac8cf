import type { BasketProduct } from '../../core/models/basket/basket-product';
import type { Order } from '../../core/models/order/order';

const linesWhenFolded = 3;

/** An order of which nothing can be had any more comes with its unavailable lines only. */
export const linesOfOrder = ({ products, unavailableproducts }: Order): BasketProduct[] =>
  products?.length ? products : (unavailableproducts ?? []);

/** What a card lists of its lines, and how many it holds back. */
export function foldLines(
  lines: BasketProduct[],
  isUnfolded: boolean,
): { listed: BasketProduct[]; heldBack: number } {
  const listed = isUnfolded ? lines : lines.slice(0, linesWhenFolded);
  return { listed, heldBack: lines.length - listed.length };
}
