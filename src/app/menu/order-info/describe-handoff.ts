/*
 * Maps a basket's handoff mode to text keys and an address: the guest's own for a delivery, the
 * store's for the pickup modes.
 */
import type { Basket } from '../../core/models/basket/basket';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { addressLine } from '../../open-order/address-line';

/** The labels are keys of screen texts. */
export interface HandoffDescription {
  modeLabel: string;
  prepositionLabel: string;
  address: string;
}

/** "Pickup Order", "at" and the address; nothing for a mode that the app doesn't offer. */
export function describeHandoff(basket: Basket, store: Restaurant): HandoffDescription | undefined {
  if (basket.isDelivery()) {
    // A missing delivery address leaves three undefined parts instead of throwing. The state is
    // dropped: "9 Elm St, Evanston, 60201".
    const { streetaddress, city, zipcode } = basket.deliveryaddress ?? {};
    return {
      modeLabel: 'Common.Labels.delivery_order',
      prepositionLabel: 'Common.Labels.to',
      address: addressLine({ streetaddress, city, zipcode }),
    };
  }
  const modeLabel = pickupLabel(basket);
  return modeLabel
    ? { modeLabel, prepositionLabel: 'Common.Labels.at', address: addressLine(store) }
    : undefined;
}

/**
 * Undefined stands for a mode without a label, and makes describeHandoff return undefined as a
 * whole; a new pickup mode needs its line here.
 */
function pickupLabel(basket: Basket): string | undefined {
  if (basket.isInStorePickup()) return 'Common.Labels.pickup_order';
  if (basket.isCurbside()) return 'Common.Labels.curbside_order';
  return basket.isDriveThru() ? 'Common.Labels.drive_thru_order' : undefined;
}
