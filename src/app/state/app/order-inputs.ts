import type { SavedDeliveryAddress } from '../../core/models/account/saved-address';
import type { Basket } from '../../core/models/basket/basket';
import type { DeliveryAddress } from '../../core/models/basket/basket-parts';
import type { TimeWanted } from '../../core/models/basket/time-wanted';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import type { DateTime } from '../../core/time/date-time';

/** A restaurant, or the id or slug to look it up by. */
export type Store = Restaurant | number | string;

export type Address = DeliveryAddress | SavedDeliveryAddress;

/** Wall-clock time at the restaurant; a plain date is read with the device's clock. */
export type WantedTime = TimeWanted | DateTime | Date;

/** A place to search for restaurants around. */
export interface Place {
  latitude?: number;
  longitude?: number;
}

/** What the guest had when an order start began. */
export interface OrderSnapshot {
  basket?: Basket | null;
  selectedLocation?: Restaurant | null;
}

/** Who an order is for, as typed at the checkout by a guest without an account. */
export interface TypedContact {
  basketId: Basket['id'];
  details: Record<'firstName' | 'lastName' | 'email' | 'phone', string | null> & { guestoptin: boolean };
}
