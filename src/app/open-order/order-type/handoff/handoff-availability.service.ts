import { Injectable } from '@angular/core';
import { Basket } from '../../../core/models/basket/basket';
import { environment } from '../../../core/settings/environment';

const pickupModes = [Basket.MODE_PICKUP, Basket.MODE_CURBSIDE, Basket.MODE_DRIVE_THRU];

/** Tells the bag and the order-type dialog when the choice of a handoff mode is skipped. */
@Injectable({ providedIn: 'root' })
export class HandoffAvailabilityService {
  /** Whether a line can't be handed over in one of the pickup modes that the basket could change to. */
  hasUnavailableHandoffMode(basket: Basket | null | undefined): boolean {
    if (!environment.hideHandoffWhenItemNotSupported || !basket) return false;
    const excluded = basket.zenmur?.products?.flatMap((line) => line.unavailablehandoffmodes ?? []) ?? [];
    return pickupModes.some((mode) => mode !== basket.deliverymode && excluded.includes(mode));
  }
}
