import { BaseModel, OpenRecord, RawRecord } from '../base-model';

// The sign-in providers tell these requests apart by their class.

/** Sign-in with e-mail address and password. */
export class Login extends BaseModel {
  login: string | null = null;
  password: string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

/** An account to create at the ordering backend. */
export class SignUp extends BaseModel {
  contactnumber: string | null = null;
  emailaddress: string | null = null;
  firstname: string | null = null;
  lastname: string | null = null;
  marketing_email_subscription = false;
  terms_and_conditions = false;
  password: string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

/** Gets or creates an account from a social or OAuth sign-in; the answer is read into the same record. */
export class SocialAuthRequest extends BaseModel {
  static readonly PROVIDER_GOOGLE = 'google';

  provider: string | null = null;
  providertoken: string | null = null;
  provideruserid: string | null = null;
  contactnumber: string | null = null;
  basketid: string | null = null;
  authtoken: string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

/** Sign in with Apple, in the loyalty service's form. */
export class AppleSignInRequest extends OpenRecord {
  declare user: {
    first_name?: string | null;
    last_name?: string | null;
    external_source_id: string;
    authorization_code: string;
  };
  declare state?: string;
}

/** An account to create at the loyalty service. */
export class LoyaltySignUp extends OpenRecord {
  declare user: {
    email: string;
    first_name: string;
    last_name: string;
    password: string;
    password_confirmation: string;
    /** Digits only. */
    phone: string | null;
    terms_and_conditions: boolean;
    favourite_location_ids?: string | null;
    marketing_email_subscription?: boolean;
    marketing_pn_subscription?: boolean;
    /** "YYYY-MM-DD", like the birthday. */
    anniversary?: string | null;
    birthday?: string | null;
    send_compliance_sms?: boolean;
  };
}

/** E-mail address and password, or a code, for an identity provider. */
abstract class ProviderCredentials extends BaseModel {
  code: string | null = null;
  email: string | null = null;
  password: string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

export class PunchhCredentials extends ProviderCredentials {}

export class SessionmCredentials extends ProviderCredentials {}

export class CognitoCredentials extends ProviderCredentials {
  /** Answer of the captcha. */
  response: string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

/** An account was created, but the guest has to confirm it before signing in. */
export class SignUpPendingResult extends OpenRecord {}

export class PasswordChange extends BaseModel {
  newpassword: string | null = null;
  currentpassword: string | null = null;
  declare newpasswordconfirm?: string;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

/** What the brand keeps about a guest beside the provider's profile. */
export class SalesforceProfileExtras extends OpenRecord {
  declare emailOptIn?: boolean;
  declare smsOptIn?: boolean;
  /** "YYYY-MM-DD". */
  declare dob?: string | null;
  declare zipcode?: string | null;
}

// The platform's interface: nothing in this app uses what follows.

/** A question of the loyalty service's profile form. */
export class SurveyQuestion extends BaseModel {
  declare answer_options: string[];

  constructor(raw: RawRecord) {
    super();
    const answers = raw.answer_options;
    this.initialize({ ...raw, answer_options: typeof answers === 'string' ? answers.split('|') : answers });
  }
}
