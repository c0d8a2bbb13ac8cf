// The platform's interface: nothing in this app uses what follows.

import { OpenRecord } from '../base-model';

/** A question that the programme adds to the guest's profile. */
export class ProfileFieldQuestion extends OpenRecord {}

/** The points that lead to each tier. */
export class MembershipLevelPoints extends OpenRecord {}

export class LoyaltyGiftCard extends OpenRecord {}
