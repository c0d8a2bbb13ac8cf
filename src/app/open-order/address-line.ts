import type { Basket } from '../core/models/basket/basket';
import type { Restaurant } from '../core/models/restaurant/restaurant';

type AddressParts = Partial<Record<'streetaddress' | 'city' | 'state' | 'zip' | 'zipcode', string | null>>;

/** "12 Main St, Chicago, IL 60614", of a restaurant or a delivery address. Missing parts are left out. */
export function addressLine({ streetaddress, city, state, zip, zipcode }: AddressParts): string {
  const region = [state, zip ?? zipcode].filter(Boolean).join(' ');
  return [streetaddress, city, region].filter(Boolean).join(', ');
}

// The platform's interface: nothing in this app uses what follows.

/** Where the order is handed over, in one line; empty while that is unknown. */
export function getFullAddress(
  store: Restaurant | null | undefined,
  basket: Basket | null | undefined,
): string {
  if (basket?.isPickup()) {
    return store ? `${store.streetaddress} ${store.city}, ${store.state} ${store.zip}` : '';
  }
  const address = basket?.deliveryaddress;
  return address ? `${address.streetaddress} ${address.city}, ${address.zipcode}` : '';
}
