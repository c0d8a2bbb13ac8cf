import { OpenRecord, RawRecord, withParts } from '../base-model';
import { LoyaltyReward, withLineBreaks } from './loyalty-reward';

/** What all rewards of the loyalty service answer alike. */
abstract class ServiceReward extends OpenRecord {
  /** ISO, or as "2024-03-01 02:00:00 UTC". */
  declare expiring_at?: string | null;

  getExpirationDate() {
    return this.expiring_at;
  }

  // The platform's interface: nothing in this app uses what follows.

  abstract getDescription(): string;

  getTerms() {
    return null;
  }

  isRedeemable() {
    return true;
  }

  isApplied() {
    return null;
  }

  getMemebershipId() {
    return null;
  }

  getDescriptionPretty() {
    return withLineBreaks(this.getDescription());
  }
}

/** A reward that was activated or bought; its code is shown in the restaurant. */
export class PunchhRedemption extends ServiceReward implements LoyaltyReward {
  declare redemption_image_url?: string | null;
  declare redeemable_name: string;
  declare redeemable_description: string;
  declare redemption_tracking_code: string;
  /** The purchasable reward that it was made from. */
  declare redeemable_id: number | string;
  declare redeemed_value?: number | string | null;
  declare redemption_id?: number | string;
  declare offer_details?: { title?: string };

  getImageUri() {
    return this.redemption_image_url;
  }

  getName() {
    return this.redeemable_name;
  }

  getDescription() {
    return this.redeemable_description;
  }

  getId() {
    return this.redemption_tracking_code;
  }

  getReference() {
    return this.redeemable_id == null ? null : String(this.redeemable_id);
  }

  getRedeemedValue() {
    return this.redeemed_value || null;
  }

  // The platform's interface: nothing in this app uses what follows.

  getBarcode() {
    return this.redemption_tracking_code;
  }
}

/** A reward in the guest's wallet, or an entry of the offers list. */
export class PunchhReward extends ServiceReward implements LoyaltyReward {
  declare reward_id: number | string;
  declare reward_image_url?: string | null;
  declare name: string;
  declare description: string;
  declare redemption_tracking_code?: string | null;
  declare redemption_details?: PunchhRedemption;
  /** Where it can be used, such as "offline_only" or "all". */
  declare discount_channel?: string;

  constructor(raw?: RawRecord | null) {
    super(withParts(raw, { redemption_details: PunchhRedemption }));
  }

  getImageUri() {
    return this.reward_image_url;
  }

  getName() {
    return this.name;
  }

  getDescription() {
    return this.description;
  }

  getId() {
    return this.reward_id;
  }

  getRedeemedValue() {
    return null;
  }

  // The platform's interface: nothing in this app uses what follows.

  getReference() {
    return null;
  }

  getBarcode() {
    return this.redemption_tracking_code || null;
  }
}
