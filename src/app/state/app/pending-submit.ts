import type { Basket } from '../../core/models/basket/basket';
import type { UtcOffset } from '../../core/time/store-time';

/** A submit that may have become an order which the guest hasn't been told of. It is kept between runs. */
export interface PendingSubmit {
  /** As it was submitted, without its restaurant and menu. */
  basket: Partial<Basket> & Pick<Basket, 'id'>;
  /** Milliseconds since the epoch. */
  sentAt: number;
  utcoffset: UtcOffset;
  /** The orders that were known before it was sent. None of them is its result, however alike. */
  earlierOrders?: string[];
  paymentType?: string;
  /** The purchase has been told to analytics. A reload must not tell it again. */
  isReported?: boolean;
}

/** A proxy or a queue may hold a submit back for so long. */
const arrivesWithinMs = 2 * 60_000;

/** Whether the submit can still become an order, although its basket is open. */
export const mayStillArrive = ({ sentAt }: PendingSubmit): boolean => Date.now() < sentAt + arrivesWithinMs;

/**
 * What the backend knows of a pending submit. "placed": its order is the `lastSessionOrder`. "open": the basket can
 * still be ordered. "gone": the basket is closed, but no order was found. "unknown": the backend could not be asked.
 */
export type SubmitOutcome = 'placed' | 'open' | 'gone' | 'unknown';

/** A submit got no clear answer, and no order was found for it afterwards. */
export class UnconfirmedOrder extends Error {
  constructor(readonly outcome: Exclude<SubmitOutcome, 'placed'>) {
    super('The order could not be confirmed.');
  }
}
