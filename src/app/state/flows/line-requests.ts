import type { Basket } from '../../core/models/basket/basket';
import { BasketProduct } from '../../core/models/basket/basket-product';

/** Orders the same once more: in a new basket only the menu's ids count. */
export const lineAgain = (line: BasketProduct) =>
  new BasketProduct({ ...wishesOf(line), productid: line.productId });

/** A change of a line is sent with the line's own id in place of the product's. */
export const changedLine = (line: BasketProduct) =>
  new BasketProduct({
    ...wishesOf(line),
    productid: line.id,
    productId: line.productId ?? line.productid,
  });

const wishesOf = ({ quantity, specialinstructions, recipient, choices }: BasketProduct) => ({
  quantity: Number(quantity),
  specialinstructions,
  recipient,
  choices: choices.map((choice) => ({ choiceid: choice.choiceid, quantity: choice.quantity })),
});

/** Lets a changed basket pass. Lines that the backend refused come as a list in it, which is thrown. */
export function accepted(reply: Basket & { errors?: unknown[] }): Basket {
  if (reply?.errors?.length) throw reply.errors;
  return reply;
}
