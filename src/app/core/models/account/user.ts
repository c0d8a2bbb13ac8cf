import { environment } from '../../settings/environment';
import { BaseModel, RawRecord } from '../base-model';
import { LoyaltyProvider, SsoProvider } from '../enums';
import type { PunchhUser } from '../loyalty/loyalty';
import { ProfileForm } from './profile-form';
import type { LoyaltyAccount, SsoProfile } from './sso-profile';
import { AuthToken } from './token';

/** The device's push registration. */
export class PushTokens {
  gcmToken?: string;
  gcmTokenReadability?: boolean;
  apnToken?: string;
  fcmToken?: string;
  appIdentifier?: string;

  constructor(raw?: RawRecord | null) {
    if (!raw) {
      this.gcmTokenReadability = true;
      return;
    }
    this.gcmToken = raw.gcm_token || raw.gcmToken || raw.accountCode;
    this.gcmTokenReadability = raw.gcm_token_readability ?? raw.gcmTokenReadability;
    this.apnToken = raw.apn_token || raw.apnToken || raw.accountCode;
    this.fcmToken = raw.fcm_token || raw.fcmToken || raw.accountCode;
    this.appIdentifier = raw.appIdentifier;
  }
}

/** A profile as it is sent when the guest changes it. */
export class UserBase extends BaseModel {
  declare authToken?: AuthToken;
  declare pushTokens?: PushTokens;
  declare anniversary?: string | null;
  declare birthday?: string | null;
  declare firstName?: string | null;
  declare lastName?: string | null;
  declare pushOptIn?: boolean;
  declare emailOptIn?: boolean;
  declare smsOptin?: boolean;
  declare email?: string | null;
  declare termsAndConditions?: any;
  declare favouriteLocationIds?: any;
  declare favouriteLocationExtrefs?: any;
  declare phone?: string | null;
  declare zipCode?: string | null;

  constructor(raw?: RawRecord | null) {
    super();
    if (!raw) return;
    const own = raw instanceof ProfileForm ? fromForm(raw) : { ...raw };
    if (raw.authToken) own.authToken = new AuthToken(raw.authToken);
    if (environment.isMobileApp && pushKeys.some((key) => raw[key])) {
      own.pushTokens = new PushTokens(raw.pushTokens || raw.pushAccount || raw);
    }
    this.initialize(own);
  }
}

const pushKeys = ['pushAccount', 'pushTokens', 'gcm_token', 'gcmToken', 'apnToken', 'apn_token', 'fcmToken'];

function fromForm(form: RawRecord): RawRecord {
  return {
    anniversary: form.anniversary,
    birthday: form.birthday,
    firstName: form.firstname,
    lastName: form.lastname,
    pushOptIn: form.marketing_pn_subscription,
    emailOptIn: form.marketing_email_subscription,
    smsOptin: form.marketingsms,
    email: form.emailaddress,
    termsAndConditions: form.terms_accept_date,
    favouriteLocationIds: form.favourite_location_ids,
    favouriteLocationExtrefs:
      form.favouriteLocationExtrefs || form.favourite_location_ids || form.favouriteLocationIds,
    phone: form.contactnumber,
    zipCode: form.zip,
  };
}

/** The signed-in guest. */
export class AuthenticatedUser extends UserBase {
  /** The ordering backend's token for this guest, a part of many of its paths. */
  authtoken: string | null = null;
  contactdetails: string | null = null;
  deliveryaddresses: any = null;
  emailaddress: string | null = null;
  firstname: string | null = null;
  lastname: string | null = null;
  dashboardseen = false;
  access_token: string | null = null;
  refresh_token: string | null = null;
  created_at = 0;
  expires_in = 0;
  /** What the platform keeps about the guest beside the provider's profile. */
  zenmur: any = null;
  declare userguid?: string;
  declare loyaltyId?: number | string;
  declare loyaltyProfile?: PunchhUser | null;
  declare idpProfile?: SsoProfile;
  declare loyalty?: LoyaltyAccount;

  constructor(raw?: RawRecord | null) {
    super();
    if (!raw) return;
    const record = { ...raw };
    if (environment.ssoProvider === SsoProvider.COGNITO && raw.providertoken) {
      record.access_token = raw.providertoken;
    }
    this.initialize(environment.supportsAPIv5 ? fromVersion5(record) : record);
  }
}

/** The backend's version 5 keeps one profile per service; the loyalty service's is the best. */
function fromVersion5(record: RawRecord): RawRecord {
  if (record.authToken) record.authToken = new AuthToken(record.authToken);
  const profiles = record.profile || record.profiles;
  const loyalty = LoyaltyProvider[environment.loyaltyProvider ?? 'NONE'].toLowerCase();
  const chosen = profiles?.[loyalty] || profiles?.olo || profiles || record;
  return {
    userguid: record.profiles?.olo?.userId ?? record.profile?.commerceProviderId,
    authToken: record.authToken,
    firstname: chosen.firstName,
    lastname: chosen.lastName,
    emailaddress: chosen.email,
    loyaltyId: chosen.loyaltyId,
    ...chosen,
  };
}
