import { environment } from '../../settings/environment';
import { BaseModel, OpenRecord, RawRecord, withParts } from '../base-model';
import { PunchhRedemption, PunchhReward } from './punchh-reward';

/** Points and banked money of a guest. */
export class LoyaltyAccountBalance extends OpenRecord {
  /** Points that the guest can spend now. */
  declare redeemable_points?: number;
  /** Points earned in all. */
  declare lifetime_points?: number;
  /** Points collected toward the next banked reward. */
  declare unbanked_points?: number;
  /** Dollars that the guest can redeem; the service writes them as text. */
  declare banked_currency?: number | string;
  declare banked_currency_expiring_on?: string | null;
  /** Name of the guest's tier. */
  declare current_membership_level_name?: string | null;
}

/** The guest's balance, codes in use and rewards. */
export class PunchhBalance extends OpenRecord {
  declare active_redemptions?: PunchhRedemption[];
  declare rewards?: PunchhReward[];
  declare account_balance?: LoyaltyAccountBalance;

  constructor(raw?: RawRecord | null) {
    super(
      withParts(raw, {
        active_redemptions: [PunchhRedemption],
        rewards: [PunchhReward],
        account_balance: LoyaltyAccountBalance,
      }),
    );
  }
}

export class UserRelation extends OpenRecord {}

/** The guest's profile at the loyalty service. */
export class PunchhUser extends OpenRecord {
  declare first_name?: string | null;
  declare last_name?: string | null;
  declare email?: string | null;
  declare communicable_email?: string | null;
  declare phone?: string | null;
  declare birthday?: string | null;
  declare anniversary?: string | null;
  declare zip_code?: string | null;
  declare marketing_email_subscription?: boolean;
  /** Push offers. */
  declare marketing_pn_subscription?: boolean;
  declare sms_subscription?: boolean;
  declare terms_and_conditions?: boolean;
  /** A guest without a verified address is signed out at the next start. */
  declare email_verified?: boolean;
  declare profile_field_answers?: any;
  declare user_relations?: UserRelation[];
  /** The guest's own code for scanning in the restaurant. */
  declare user_as_qrcode?: string | null;
  declare referral_code?: string | null;
  declare referral_path?: string | null;
  declare favourite_location_ids?: any;
  /** Store numbers separated by commas; the last one is the guest's favourite. */
  declare favourite_store_numbers?: string | null;
  declare apn_token?: string | null;
  declare gcm_token?: string | null;
  declare gcm_token_readability?: boolean;
  declare balance?: PunchhBalance;

  constructor(raw?: RawRecord | null) {
    super(raw?.firstName && environment.supportsAPIv5 ? fromVersion5(raw) : ownForm(raw));
  }
}

function ownForm(raw?: RawRecord | null) {
  const record = withParts(raw, { balance: PunchhBalance, user_relations: [UserRelation] });
  // Screens hold on to a balance that is a model already.
  if (record && raw?.balance instanceof PunchhBalance) record.balance = raw.balance;
  return record;
}

function fromVersion5(raw: RawRecord): RawRecord {
  const { favouriteLocationIds: stores, favouriteLocationExtrefs } = raw;
  return {
    first_name: raw.firstName,
    last_name: raw.lastName,
    marketing_email_subscription: raw.emailOptIn,
    marketing_pn_subscription: raw.pushOptIn,
    zip_code: raw.zipCode,
    email: raw.email,
    birthday: raw.birthday,
    phone: raw.phone,
    communicable_email: raw.email,
    profile_field_answers: raw.profileFieldAnswers,
    user_relations: raw.userRelations,
    terms_and_conditions: Boolean(raw.termsAndConditions),
    user_as_qrcode: raw.qrCode,
    anniversary: raw.anniversary,
    referral_code: raw.referralCode,
    referral_path: raw.referralPath,
    favourite_location_ids: stores?.length ? stores : favouriteLocationExtrefs,
    favourite_store_numbers: raw.favouriteStoreNumbers,
  };
}

/** The guest's points as the store keeps them. */
export class LoyaltyPointsSummary extends BaseModel {
  currentPoints: number | null = null;
  currentTierPoints: number | null = null;
  currentTierName: string | null = null;
  nextTierPoints: number | null = null;
  nextTierName: string | null = null;
  nextTierTotal: number | null = null;
  lifetimePoints: number | null = null;
  loyaltyId: number | string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

/** The guest's stored-value card; screens tell it from a saved card by its class. */
export class PunchhGiftCard extends OpenRecord {
  declare uuid: string;
  declare card_number: string;
  /** The card's PIN. */
  declare epin: string;
  /** The balance in dollars. */
  declare last_fetched_amount: number;
  declare preferred?: boolean;
  declare auto_reload_enabled?: boolean;
  /** The balance below which the card reloads. */
  declare gc_user_auto_reload_threshold_amount?: number;
  /** The amount it reloads. */
  declare gc_user_auto_reload_default_amount?: number;
  /** The `uuid` of the saved card that pays the reload. */
  declare gc_user_auto_reload_preferred_payment?: string | null;
}
