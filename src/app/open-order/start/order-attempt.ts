import type { Type } from '@angular/core';
import type { BasketProduct } from '../../core/models/basket/basket-product';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import type { SavedDeliveryAddress } from '../../core/models/account/saved-address';
import type { ModalOptions } from '../../core/models/screen';
import { environment } from '../../core/settings/environment';

/** What the guest asked for, and the dialogs that the start may open. */
export interface AttemptOptions {
  /** Where to deliver; without one the guest picks the order up. */
  address?: SavedDeliveryAddress | null;
  handoffMode?: string | null;
  /** The product to open once the order has begun. */
  productSlug?: string | null;
  /** The brand's own views of the dialogs. */
  modeDialog?: () => Promise<Type<unknown>>;
  confirmationDialog?: () => Promise<Type<unknown>>;
  dialogOptions?: ModalOptions;
}

/** The state of one order start while it tries the candidate restaurants in turn. */
export interface OrderAttempt extends AttemptOptions {
  /** Those still to try, the next one first. */
  candidates: Restaurant[];
  failures: number;
  /** The lines that the guest has agreed to leave out for the restaurant being tried. */
  agreedRemovals: BasketProduct[];
  /** True once the guest has navigated away; the start then opens no dialog and no page. */
  hasLeft: () => boolean;
  /** The slug of the restaurant whose menu the guest has opened meanwhile. A menu takes the order there by itself. */
  openedMenu: () => string | undefined;
  /** Why the last restaurant didn't take the order. */
  lastFailure?: unknown;
  /** The last restaurant that refused only the order's lines. */
  linesRefusedBy?: Restaurant;
}

/** Whether to go on after a failure. True also when the only candidate failed: the start then ends for lack of one. */
export const mayTryNext = (
  { failures, candidates }: OrderAttempt,
  limit: number | null | undefined,
): boolean => failures < (limit ?? 0) && failures <= candidates.length;

/** A kiosk takes orders also at a restaurant without online ordering. */
export const takesOrder = (store: Restaurant, { address }: OrderAttempt): boolean =>
  Boolean((store.supportsonlineordering || environment.isKiosk) && (!address || store.canDeliver()));
