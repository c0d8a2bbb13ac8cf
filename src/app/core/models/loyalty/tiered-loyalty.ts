/*
 * Models a tiered loyalty guest: the account, the profile inside it, and the tiers and point
 * balances below. Each constructor hands its nested parts to withParts, so building a
 * TieredLoyaltyUser builds the whole tree. With supportsAPIv5 on, a raw record is first renamed
 * from camelCase to the snake_case keys used here, unless it already has this model's form.
 */
import { environment } from '../../settings/environment';
import { BaseModel, OpenRecord, RawRecord, withParts } from '../base-model';

/** The part of a tiered loyalty guest's profile that the guest fills in. */
export class LoyaltyProfile extends BaseModel {
  /**
   * The one field with a default; the declared ones below create no property, so they exist only
   * once a record brings them.
   */
  loyalty_opt_in = true;
  declare favorite_location_restaurant?: number | string | null;
  declare favorite_location_1?: number | string | null;
  declare birthday?: string | null;
  declare accepted_terms?: boolean;
  declare phone_number?: string | null;
  declare sms_opt_in?: boolean;
  declare email_opt_in?: boolean;

  constructor(raw?: RawRecord | null) {
    super();
    const store = raw?.favorite_location_restaurant;
    // The restaurant key wins over favorite_location_1: with 42 in the first and 7 in the second,
    // both end up as 42. Only null or undefined leaves the record as it came, so a store of 0
    // still counts. The spread makes a copy, which keeps the caller's record unchanged.
    this.initialize(store == null ? raw : { ...raw, favorite_location_1: store });
  }
}

export class TierOverview extends OpenRecord {}

export class TierLevel extends OpenRecord {
  declare tier_overview?: TierOverview;
  declare next_tier_overview?: TierOverview;

  constructor(raw?: RawRecord | null) {
    super(withParts(raw, { tier_overview: TierOverview, next_tier_overview: TierOverview }));
  }
}

export class PointBalanceDetail extends OpenRecord {}

export class PointBalanceSummary extends OpenRecord {}

export class PointAccountBalances extends OpenRecord {
  declare details?: PointBalanceDetail[];
  declare summary?: PointBalanceSummary;

  constructor(raw?: RawRecord | null) {
    // A class in square brackets stands for a list of such parts, a bare class for a single one.
    super(withParts(raw, { details: [PointBalanceDetail], summary: PointBalanceSummary }));
  }
}

/** Points and tiers of a tiered loyalty guest. */
export class LoyaltyAccount extends OpenRecord {
  declare point_account_balances?: PointAccountBalances;
  declare tier_levels?: TierLevel[];

  constructor(raw?: RawRecord | null) {
    super(withParts(raw, { point_account_balances: PointAccountBalances, tier_levels: [TierLevel] }));
  }
}

/** A guest of a loyalty programme with points, tiers and achievements. */
export class TieredLoyaltyUser extends BaseModel {
  account_status: string | null = null;
  activated = false;
  available_points = 0;
  created_at: string | null = null;
  email: string | null = null;
  first_name: string | null = null;
  id: number | string | null = null;
  last_name: string | null = null;
  opted_in = false;
  profile_photo_url: string | null = null;
  referrer_code: string | null = null;
  registered_at: string | null = null;
  suspended = false;
  test_account = false;
  test_points = 0;
  tier_ends_value: any = null;
  tier: any = null;
  next_tier_points: number | null = null;
  unclaimed_achievement_count = 0;
  updated_at: string | null = null;
  zip: string | null = null;
  /**
   * Gives every guest a profile from the start, so the key is present on each built model;
   * isOwnForm relies on that.
   */
  user_profile = new LoyaltyProfile();
  password: string | null = null;
  dob: string | null = null;
  phone_numbers: { phone_number?: string }[] | null = null;
  external_id: number | string | null = null;
  declare tier_levels?: TierLevel[];
  declare tier_details?: LoyaltyAccount;

  constructor(raw?: RawRecord | null) {
    super();
    // The check for null comes first because the `in` operator in isOwnForm throws on anything but
    // an object. The conversion has to precede withParts, which looks for the snake_case keys.
    const record = raw && environment.supportsAPIv5 && !isOwnForm(raw) ? fromVersion5(raw) : raw;
    this.initialize(
      withParts(record, {
        tier_levels: [TierLevel],
        tier_details: LoyaltyAccount,
        user_profile: LoyaltyProfile,
      }),
    );
  }
}

/** Tells a record that this model wrote from the backend's version 5, which has no such key. */
function isOwnForm(raw: RawRecord): boolean {
  // Looks for the key, not its value, so a null profile counts too. Without this test a rebuilt
  // guest would be read for firstName, which it doesn't have, and its first_name would be lost.
  return 'user_profile' in raw;
}

/**
 * Only the keys listed here get through; others, such as activated, are dropped and the class
 * defaults stand. The flat record is split in two: birthday and phone go both to the guest and to
 * the nested profile, and favoriteLocation1 fills both store keys, so that a value of 42 is found
 * under either name.
 */
function fromVersion5(raw: RawRecord): RawRecord {
  return {
    dob: raw.birthday,
    email: raw.email,
    first_name: raw.firstName,
    last_name: raw.lastName,
    phone_numbers: raw.phone,
    id: raw.loyaltyId,
    user_profile: {
      sms_opt_in: raw.smsOptin,
      birthday: raw.birthday,
      phone_number: raw.phone,
      favorite_location_1: raw.favoriteLocation1,
      favorite_location_restaurant: raw.favoriteLocation1,
      accepted_terms: raw.termsAndConditions,
      email_opt_in: raw.emailOptIn,
      loyalty_opt_in: true,
    },
  };
}
