import type { Basket } from '../models/basket/basket';
import type { BasketProduct } from '../models/basket/basket-product';
import type { CategoryProduct } from '../models/menu/category-product';
import { sameId } from '../models/ids';

/** What identifies a line, in a request or in a basket. */
export interface LineIdentity {
  productId?: number | string | null;
  productid?: number | string | null;
  quantity?: number | string | null;
  choices?: readonly object[] | null;
}

/** A line spells its product in either way, depending on which call it comes from or goes to. */
const productOf = (line: LineIdentity) => line?.productId ?? line?.productid;

/** The basket's lines of a product on the menu. */
export const findProductInstancesInBasket = (
  product: Pick<CategoryProduct, 'id'> | null | undefined,
  basket: Pick<Basket, 'products'> | null | undefined,
): BasketProduct[] => (basket?.products ?? []).filter((line) => sameId(productOf(line), product?.id));

/**
 * The line that an added one has become. The backend adds fields and choices of its own, so what was sent has to
 * be there, in order, and nothing more is asked. Of equal lines it is the last.
 */
export function findProduct(
  added: LineIdentity,
  lines: BasketProduct[] | null | undefined,
): BasketProduct | null {
  const isAdded = (line: LineIdentity) =>
    sameId(productOf(line), productOf(added)) &&
    sameId(line.quantity, added.quantity) &&
    (added.choices ?? []).every((choice, position) => covers(line.choices?.[position], choice));
  return lines?.findLast(isAdded) ?? null;
}

/** Whether two lines ask the kitchen for the same, and are for the same person. */
export const hasSameNotes = (line: BasketProduct, other: BasketProduct): boolean =>
  (line.specialinstructions || '') === (other.specialinstructions || '') &&
  (line.recipient || '') === (other.recipient || '');

/** Whether a line of the basket is in all that the guest decides what `asked` is. */
export const isAsAsked = (line: BasketProduct, asked: BasketProduct): boolean =>
  line.choices.length === asked.choices.length && hasSameNotes(line, asked) && !!findProduct(asked, [line]);

/** True when everything in `part` is in `whole` as well; lists count as sets. */
function covers(whole: unknown, part: unknown): boolean {
  if (Array.isArray(part)) {
    return Array.isArray(whole) && part.every((item) => whole.some((other) => covers(other, item)));
  }
  if (part && typeof part === 'object') {
    return (
      !!whole &&
      Object.entries(part).every(
        ([key, value]) => value === undefined || covers((whole as Record<string, unknown>)[key], value),
      )
    );
  }
  return whole === part || sameId(whole, part);
}
