import type { Basket } from '../../core/models/basket/basket';

/** Nobody answered a change of the open basket, and a first look didn't show it. The backend may have done it all the same. */
export class UnconfirmedChange extends Error {
  constructor(
    override readonly cause: unknown,
    readonly basketId: Basket['id'],
    /** Recognises a basket that has the change. */
    readonly isDone: (basket: Basket) => boolean,
  ) {
    super('The change could not be confirmed.');
  }
}
