import type { Basket } from '../../core/models/basket/basket';
import { toUSD } from '../../core/models/numbers';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { environment } from '../../core/settings/environment';
import type { AppStateActions } from '../../state/app/app-state-actions';

/** The subtotal is too low for a delivery. */
export class BelowDeliveryMinimum extends Error {
  constructor(readonly minimum: number) {
    super(`Delivery needs a subtotal of ${minimum}`);
  }
}

export interface GateSurroundings {
  actions: Pick<AppStateActions, 'setBasketWasValidated' | 'validateBasket'>;
  /** The basket that the store holds now. */
  getBasket(): Basket | null | undefined;
  location: Restaurant | null | undefined;
  /** Resolves when the dialog has closed, with or without a choice; false when it can't be shown. */
  askForTime(): Promise<boolean>;
  hasLeft(): boolean;
}

export function totalMeetsRequirements(basket: Basket, location: Restaurant | null | undefined): boolean {
  if (!environment.validateMinimumDelivery || !basket.isDelivery()) return true;
  return toUSD(basket.subtotal) >= toUSD(Number(location?.minimumdeliveryorder ?? 0));
}

/** Where the restaurant's own drivers deliver only by appointment, ASAP is no valid time. */
export const checkDeliveryTimeValidity = (basket: Basket): boolean =>
  !(environment.deliveryMustBeAdvance && basket.isInHouseDelivery() && basket.inASAPMode());

const needsTime = (basket: Basket) =>
  (basket.inLaterMode() && !basket.timewanted) || !checkDeliveryTimeValidity(basket);

/**
 * What a basket must pass before the checkout: the delivery minimum, a wanted time, and the backend's validation.
 * True when it has passed, false when the guest has gone meanwhile. Fails with `BelowDeliveryMinimum` or with the
 * backend's reason.
 */
export async function passCheckoutGate(gate: GateSurroundings): Promise<boolean> {
  const { actions, location } = gate;
  const basket = gate.getBasket();
  if (!basket || gate.hasLeft()) return false;
  actions.setBasketWasValidated(false);
  if (!totalMeetsRequirements(basket, location))
    throw new BelowDeliveryMinimum(Number(location?.minimumdeliveryorder));
  if (needsTime(basket)) return (await gate.askForTime()) && passCheckoutGate(gate);
  await actions.validateBasket();
  return !gate.hasLeft();
}

/** The backend's error number for a restaurant that has too many orders for the wanted time. */
const orderVolumeError = 210;

export function isOrderVolumeError(failure: unknown): boolean {
  const { num, error } = (failure ?? {}) as { num?: number; error?: { num?: number } };
  return Number(num ?? error?.num) === orderVolumeError;
}
