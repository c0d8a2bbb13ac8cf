import { OpenRecord } from '../base-model';
import { type LoyaltyReward, withLineBreaks } from './loyalty-reward';

/** A loyalty reward as the ordering backend reports it; screens read it like any other reward. */
export class OloReward extends OpenRecord implements LoyaltyReward {
  declare label: string;
  declare description: string;
  declare fineprint: string;
  declare applied: boolean;
  declare rewardid: number | string;
  declare membershipid: number | string;
  declare reference: string;
  declare externalreference?: string;
  declare quantityavailable?: number;
  declare meta_data: any;
  declare imageurl?: string;
  declare expirationdate?: string;

  getImageUri() {
    return this.imageurl;
  }

  getExpirationDate() {
    return this.expirationdate;
  }

  getName() {
    return this.label;
  }

  getDescription() {
    return this.description;
  }

  getId() {
    return this.rewardid;
  }

  getMemebershipId() {
    return this.membershipid;
  }

  getReference() {
    return this.reference;
  }

  getMetaData() {
    return this.meta_data;
  }

  // The platform's interface: nothing in this app uses what follows.

  /** The loyalty programme knows the picture and the expiry that the ordering backend leaves out. */
  setLoyaltyData(reward: LoyaltyReward): void {
    this.imageurl = reward.getImageUri() ?? undefined;
    this.expirationdate = reward.getExpirationDate() ?? undefined;
  }

  getTerms() {
    return this.fineprint;
  }

  isRedeemable() {
    return true;
  }

  isApplied() {
    return this.applied;
  }

  getBarcode() {
    return null;
  }

  getDescriptionPretty() {
    return withLineBreaks(this.description);
  }

  getRedeemedValue() {
    return null;
  }
}
