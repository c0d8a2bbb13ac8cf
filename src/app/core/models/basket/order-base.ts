import { offsetPrefix } from '../../time/store-time';
import { BaseModel } from '../base-model';
import type { Fee } from './basket-parts';

/** What the open basket and a placed order answer alike. */
export abstract class OrderBase extends BaseModel {
  static readonly MODE_PICKUP = 'pickup';
  static readonly MODE_DISPATCH = 'dispatch';
  static readonly MODE_CURBSIDE = 'curbside';
  static readonly MODE_DELIVERY = 'delivery';
  static readonly MODE_DRIVE_THRU = 'drivethru';

  abstract deliverymode?: string | null;
  /** "asap", "advance", "later" or "manualfire" (held until the guest says so). */
  abstract timemode: string | null;
  abstract salestax: number | null;
  declare fees?: Fee[];

  getDeliveryMode() {
    return this.deliverymode;
  }

  isDelivery(): boolean {
    return this.isDispatch() || this.isInHouseDelivery();
  }

  isInHouseDelivery(): boolean {
    return this.deliverymode === OrderBase.MODE_DELIVERY;
  }

  isDispatch(): boolean {
    return this.deliverymode === OrderBase.MODE_DISPATCH;
  }

  isInStorePickup(): boolean {
    return this.deliverymode === OrderBase.MODE_PICKUP;
  }

  isCurbside(): boolean {
    return this.deliverymode === OrderBase.MODE_CURBSIDE;
  }

  isDriveThru(): boolean {
    return this.deliverymode === OrderBase.MODE_DRIVE_THRU;
  }

  inManualFireMode(): boolean {
    return this.timemode === 'manualfire';
  }

  // The platform's interface: nothing in this app uses what follows.

  getTaxesAndFeesTotal(): number {
    return (this.fees ?? []).reduce((sum, fee) => sum + fee.amount, this.salestax ?? 0);
  }

  generateOffsetPrefix(offset: number): string {
    return offsetPrefix(offset);
  }
}
