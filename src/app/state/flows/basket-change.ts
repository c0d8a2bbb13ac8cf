import type { Basket } from '../../core/models/basket/basket';

/** A change of the open basket, with the way to recognise a basket that has it. */
export interface Change {
  /** Returns the changed basket. */
  send: (basket: Basket) => Basket | Promise<Basket>;
  isDone: (basket: Basket) => boolean;
  /** Called when the change counts as failed although nobody has refused it. */
  onGivenUp?: () => void;
}

/** Nobody answered a change of the open basket, and a first look didn't show it. The backend may have done it all the same. */
export class UnconfirmedChange extends Error {
  constructor(
    override readonly cause: unknown,
    readonly basketId: Basket['id'],
    readonly change: Change,
  ) {
    super('The change could not be confirmed.');
  }
}
