import { BaseModel, RawRecord } from '../base-model';
import { PunchhUser } from '../loyalty/loyalty';
import { TieredLoyaltyUser } from '../loyalty/tiered-loyalty';

/** A guest's profile as an identity provider returns it. */
export class IdpProfile extends BaseModel {
  zipcode: string | null = null;
  declare phone_number?: string;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw && withoutPrefixes(raw));
  }
}

/** Own attributes arrive as "custom:…" with flags as text, phone numbers with the country code. */
function withoutPrefixes(raw: RawRecord): RawRecord {
  const record = { ...raw };
  for (const [key, value] of Object.entries(raw)) {
    if (!key.includes('custom:')) continue;
    delete record[key];
    record[key.replace('custom:', '')] = value === 'true' ? true : value === 'false' ? false : value;
  }
  if (typeof record.phone_number === 'string') {
    record.phone_number = record.phone_number.replace('+1', '');
  }
  return record;
}

/**
 * Profile data in the form of the account screens.
 *
 * What a loyalty profile lacks stays undefined, so that an update leaves it alone; null would wipe it.
 */
export class ProfileForm extends BaseModel {
  contactnumber: string | null | undefined = null;
  emailaddress: string | null | undefined = null;
  firstname: string | null | undefined = null;
  lastname: string | null | undefined = null;
  zip: string | null | undefined = null;
  birthday: string | null | undefined = null;
  favorite_location_1: number | string | null | undefined = null;
  accepted_terms: boolean | null | undefined = null;
  declare opted_in?: boolean;
  declare marketing_email_subscription?: boolean;
  declare marketing_pn_subscription?: boolean;
  declare marketingsms?: boolean;
  declare terms_accept_date?: any;
  declare favourite_location_ids?: any;
  declare anniversary?: string | null;
  declare sms_subscription?: boolean;
  declare profile_field_answers?: unknown;
  declare apn_token?: string | null;
  declare gcm_token?: string | null;
  declare gcm_token_readability?: boolean;
  declare zenmur?: any;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw && formOf(raw));
  }
}

function formOf(raw: RawRecord): RawRecord {
  if (raw instanceof TieredLoyaltyUser) return formOfTieredUser(raw);
  if (raw instanceof PunchhUser) return formOfPunchhUser(raw);
  const record = { ...raw };
  if (record.contactdetails) record.contactnumber = record.contactdetails;
  if (raw instanceof IdpProfile) record.zip = raw.zipcode;
  return record;
}

function formOfTieredUser(user: TieredLoyaltyUser): RawRecord {
  return {
    firstname: user.first_name,
    lastname: user.last_name,
    emailaddress: user.email,
    zip: user.zip,
    birthday: user.user_profile?.birthday,
    opted_in: user.opted_in,
    favorite_location_1: user.user_profile?.favorite_location_1,
    accepted_terms: user.user_profile?.accepted_terms,
    contactnumber: user.phone_numbers?.[0]?.phone_number ?? null,
  };
}

function formOfPunchhUser(user: PunchhUser): RawRecord {
  return {
    firstname: user.first_name,
    lastname: user.last_name,
    emailaddress: user.email,
    zip: user.zip_code,
    birthday: user.birthday,
    contactnumber: user.phone,
    marketing_email_subscription: user.marketing_email_subscription,
    marketing_pn_subscription: user.marketing_pn_subscription,
    accepted_terms: user.terms_and_conditions,
    favourite_location_ids: user.favourite_location_ids,
    apn_token: user.apn_token,
    gcm_token: user.gcm_token,
    gcm_token_readability: user.gcm_token_readability,
    anniversary: user.anniversary,
    profile_field_answers: user.profile_field_answers,
  };
}
