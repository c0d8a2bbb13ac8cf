import type { Basket } from '../../core/models/basket/basket';
import type { Restaurant } from '../../core/models/restaurant/restaurant';

/** The labels are keys of screen texts. */
export interface HandoffDescription {
  modeLabel: string;
  prepositionLabel: string;
  address: string;
}

type Piece = [text: string | null | undefined, separator: string];

const joinPresent = (...pieces: Piece[]) =>
  pieces.map(([text, separator]) => (text ? text + separator : '')).join('');

/** "Pickup Order", "at" and the address; nothing for a mode that the app doesn't offer. */
export function describeHandoff(basket: Basket, store: Restaurant): HandoffDescription | undefined {
  if (basket.isDelivery()) {
    const to = basket.deliveryaddress;
    return {
      modeLabel: 'Common.Labels.delivery_order',
      prepositionLabel: 'Common.Labels.to',
      address: joinPresent([to?.streetaddress, ', '], [to?.city, ', '], [to?.zipcode, '']),
    };
  }
  const modeLabel = pickupLabel(basket);
  const address = joinPresent(
    [store.streetaddress, ', '],
    [store.city, ', '],
    [store.state, ' '],
    [store.zip, ''],
  );
  return modeLabel ? { modeLabel, prepositionLabel: 'Common.Labels.at', address } : undefined;
}

function pickupLabel(basket: Basket): string | undefined {
  if (basket.isInStorePickup()) return 'Common.Labels.pickup_order';
  if (basket.isCurbside()) return 'Common.Labels.curbside_order';
  return basket.isDriveThru() ? 'Common.Labels.drive_thru_order' : undefined;
}
