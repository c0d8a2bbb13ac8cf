import { BaseModel, RawRecord } from './base-model';

/** What the loyalty service tells and nobody looks into: the records stay as they came. */
abstract class LoyaltyRecord extends BaseModel {
  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

/** A question that the programme adds to the guest's profile. */
export class ProfileFieldQuestion extends LoyaltyRecord {}

/** The points that lead to each tier. */
export class MembershipLevelPoints extends LoyaltyRecord {}

export class LoyaltyGiftCard extends LoyaltyRecord {}
