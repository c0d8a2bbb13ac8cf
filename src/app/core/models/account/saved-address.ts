import { BaseModel, RawRecord } from '../base-model';
import { DeliveryAddress } from '../basket/basket-parts';
import type { GeocodeResult } from '../restaurant/places';

/** A delivery address that a signed-in guest keeps. */
export class SavedDeliveryAddress extends BaseModel {
  id: number | string = 0;
  building: string | null = null;
  streetaddress: string | null = null;
  city: string | null = null;
  state: string | null = null;
  zipcode: string | null = null;
  phonenumber: string | null = null;
  specialinstructions: string | null = null;
  declare latitude?: number;
  declare longitude?: number;
  declare distance?: number;
  /** The place that the guest searched for, when the address comes from there. */
  declare geocode?: GeocodeResult;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }

  /** Whether both lead to the same door. */
  equals(other: SavedDeliveryAddress | DeliveryAddress): boolean {
    return (
      this.building === other.building &&
      this.streetaddress === other.streetaddress &&
      this.city === other.city &&
      this.zipcode === other.zipcode
    );
  }

  toDeliveryAddress(): DeliveryAddress {
    const { id, building, streetaddress, city, zipcode } = this;
    const { phonenumber, specialinstructions, latitude, longitude } = this;
    return new DeliveryAddress({
      id,
      building,
      streetaddress,
      city,
      zipcode,
      phonenumber,
      specialinstructions,
      latitude,
      longitude,
    });
  }

  /** The text to search for when the guest picks this address. */
  toGeocodeQuery(): string {
    return [this.streetaddress, this.city, this.state, this.zipcode].filter(Boolean).join(', ');
  }

  // The platform's interface: nothing in this app uses what follows.

  setDistance(distance: number): void {
    this.distance = distance;
  }
}

/** Keeps the first address of each door. */
export function filterDuplicateAddresses(addresses?: SavedDeliveryAddress[] | null): SavedDeliveryAddress[] {
  const doors = new Map<string, SavedDeliveryAddress>();
  for (const address of addresses ?? []) {
    const door = JSON.stringify([address.streetaddress, address.building]);
    if (!doors.has(door)) doors.set(door, address);
  }
  return [...doors.values()];
}
