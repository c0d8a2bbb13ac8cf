/*
 * Lets two kinds of reward record be read through the LoyaltyReward getters, so that a caller
 * needn't know which one it has. The getters read the record's own fields or return a fixed value,
 * such as null for the terms. A PunchhReward may carry a PunchhRedemption in redemption_details,
 * which its constructor has built from the raw record.
 */
import { BaseModel, RawRecord, withParts } from './base-model';
import { LoyaltyReward, withLineBreaks } from './loyalty-reward';

/** A reward that was activated or bought; its code is shown in the restaurant. */
export class PunchhRedemption extends BaseModel implements LoyaltyReward {
  declare redemption_image_url?: string | null;
  declare expiring_at?: string | null;
  declare redeemable_name: string;
  declare redeemable_description: string;
  declare redemption_tracking_code: string;
  /** The purchasable reward that it was made from. */
  declare redeemable_id: number | string;
  declare redeemed_value?: number | string | null;
  declare redemption_id?: number | string;
  declare offer_details?: { title?: string };

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }

  getImageUri() {
    return this.redemption_image_url;
  }

  getExpirationDate() {
    return this.expiring_at;
  }

  getName() {
    return this.redeemable_name;
  }

  getDescription() {
    return this.redeemable_description;
  }

  getTerms() {
    return null;
  }

  isRedeemable() {
    return true;
  }

  isApplied() {
    return null;
  }

  /**
   * The tracking code serves as id as well as barcode; the id of the reward behind it comes from
   * getReference.
   */
  getId() {
    return this.redemption_tracking_code;
  }

  getMemebershipId() {
    return null;
  }

  getReference() {
    // The loose comparison catches undefined as well as null, while an id of 0 still gives "0"; a
    // number such as 7 becomes "7".
    return this.redeemable_id == null ? null : String(this.redeemable_id);
  }

  getBarcode() {
    return this.redemption_tracking_code;
  }

  getDescriptionPretty() {
    return withLineBreaks(this.redeemable_description);
  }

  getRedeemedValue() {
    // Here 0 and an empty text count as no value and give null, but the text "0" is returned as it
    // is.
    return this.redeemed_value || null;
  }
}

/** A reward in the guest's wallet, or an entry of the offers list. */
export class PunchhReward extends BaseModel implements LoyaltyReward {
  declare reward_id: number | string;
  declare reward_image_url?: string | null;
  declare name: string;
  declare description: string;
  declare expiring_at?: string | null;
  declare redemption_tracking_code?: string | null;
  declare redemption_details?: PunchhRedemption;
  /** Where it can be used, such as "offline_only" or "all". */
  declare discount_channel?: string;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(withParts(raw, { redemption_details: PunchhRedemption }));
  }

  getImageUri() {
    return this.reward_image_url;
  }

  getExpirationDate() {
    return this.expiring_at;
  }

  getName() {
    return this.name;
  }

  getDescription() {
    return this.description;
  }

  getTerms() {
    return null;
  }

  isRedeemable() {
    return true;
  }

  isApplied() {
    return null;
  }

  getId() {
    return this.reward_id;
  }

  getMemebershipId() {
    return null;
  }

  getReference() {
    return null;
  }

  getBarcode() {
    // A reward without a code, or with an empty one, gives null, not undefined.
    return this.redemption_tracking_code || null;
  }

  getDescriptionPretty() {
    return withLineBreaks(this.description);
  }

  getRedeemedValue() {
    return null;
  }
}
