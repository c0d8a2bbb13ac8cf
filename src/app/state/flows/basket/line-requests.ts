import type { Basket } from '../../../core/models/basket/basket';
import { BasketProduct } from '../../../core/models/basket/basket-product';

/** The request that adds the same line to another basket, which knows only the menu's ids. */
export const copyLine = (line: BasketProduct) =>
  new BasketProduct({ ...pickGuestChoices(line), productid: line.productId });

/** A change of a line is sent with the line's own id in place of the product's. */
export const toLineUpdate = (line: BasketProduct) =>
  new BasketProduct({
    ...pickGuestChoices(line),
    productid: line.id,
    productId: line.productId ?? line.productid,
  });

const pickGuestChoices = ({ quantity, specialinstructions, recipient, choices }: BasketProduct) => ({
  quantity: Number(quantity),
  specialinstructions,
  recipient,
  choices: choices.map((choice) => ({ choiceid: choice.choiceid, quantity: choice.quantity })),
});

/** Returns the changed basket, or throws the backend's reasons for the lines that it refused. */
export function requireAccepted(reply: Basket & { errors?: unknown[] }): Basket {
  if (reply.errors?.length) throw reply.errors;
  return reply;
}
