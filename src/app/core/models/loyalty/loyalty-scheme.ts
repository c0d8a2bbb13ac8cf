/*
 * Builds a basket's loyalty programme as nested models: the scheme turns its membership into a
 * LoyaltyMembership, which in turn makes an OloReward of each reward.
 */
import { BaseModel, OpenRecord, RawRecord, withParts } from '../base-model';
import { OloReward } from './olo-reward';

export class LoyaltyMembership extends OpenRecord {
  declare rewards?: OloReward[];

  constructor(raw?: RawRecord | null) {
    super(withParts(raw, { rewards: [OloReward] }));
  }
}

/** The loyalty programme that a basket may use. */
export class LoyaltyScheme extends BaseModel {
  membership: LoyaltyMembership | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(withParts(raw, { membership: LoyaltyMembership }));
  }
}
