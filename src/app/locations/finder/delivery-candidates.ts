import type { GeocodeResult } from '../../core/models/restaurant/places';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { SavedDeliveryAddress } from '../../core/models/account/saved-address';
import { distanceBetweenLocations } from '../distance';

/** The restaurants that can deliver now, the nearest first. */
export const deliveryCandidates = (stores: Restaurant[], limit: number | null | undefined): Restaurant[] =>
  stores
    .filter((store) => store.isavailable && store.canDeliver())
    .sort(distanceBetweenLocations)
    .slice(0, limit || undefined);

/** The address of a place that the guest searched for. */
export function addressOf(place: GeocodeResult): SavedDeliveryAddress {
  const { street, city, state, postal, subpremise } = place.parsedAddress ?? {};
  return new SavedDeliveryAddress({
    geocode: place,
    streetaddress: street,
    city,
    state,
    zipcode: postal,
    building: subpremise?.replace(/^\d+$/, '#$&'),
  });
}
