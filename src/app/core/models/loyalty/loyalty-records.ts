import { OpenRecord } from '../base-model';

// What the loyalty service tells and nobody looks into.

/** A question that the programme adds to the guest's profile. */
export class ProfileFieldQuestion extends OpenRecord {}

/** The points that lead to each tier. */
export class MembershipLevelPoints extends OpenRecord {}

export class LoyaltyGiftCard extends OpenRecord {}
