import { loadPart } from '../../load-part';
import { environment } from '../../settings/environment';
import { BaseModel, OpenRecord, RawRecord } from '../base-model';
import { PunchhUser } from '../loyalty/loyalty';

let cipher: typeof import('../../security/pass-phrase-cipher') | undefined;

/**
 * What enciphers refresh tokens is large, and few visits sign in: whoever reads a fresh token loads it first. Never
 * fails: a session does without a refresh token, and offline the sign-in itself says what is wrong.
 */
export async function loadTokenCipher(): Promise<void> {
  cipher ??= await loadPart(() => import('../../security/pass-phrase-cipher')).catch(() => undefined);
}

/** A sign-in token. Its refresh token is never held in the clear. */
export class AuthToken extends OpenRecord {
  declare token?: string | null;
  declare expiresAt?: number | string;
  /** Enciphered: read it with `getRefreshToken`. */
  declare refreshToken?: string;
  /** Marks a refresh token that is enciphered already. */
  declare ready?: boolean;

  constructor(raw?: RawRecord | null) {
    super(raw && withSealedToken(raw));
  }

  /** The refresh token in the clear. Call `loadTokenCipher` first: without the cipher there is none. */
  getRefreshToken(): string | null {
    if (!cipher || !this.refreshToken || !this.token) return null;
    return cipher.decipher(this.refreshToken, passPhrase(this.token));
  }
}

/** A token in the OAuth form, for requests that need a bearer token. Times are seconds since 1970. */
export class OAuthToken extends AuthToken {
  access_token: string | null = null;
  refresh_token: string | null = null;
  created_at = 0;
  expires_in = 0;
  expires_at = 0;
  scope: string | null = null;
  token_type: string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw && inOAuthForm(withSealedToken(raw)));
  }
}

/** The loyalty service's answer to a sign-up or a social sign-in. */
export class SsoAuthResponse extends BaseModel {
  oauth: OAuthToken | null = null;
  user: PunchhUser | null = null;

  constructor(raw: RawRecord) {
    super();
    const record = { ...raw };
    if (raw.access_token) record.oauth = new OAuthToken(raw.access_token);
    if (raw.user) record.user = new PunchhUser(raw.user);
    this.initialize(record);
  }
}

/** A copy of the record in one spelling, its refresh token enciphered with the letters of the sign-in token. */
function withSealedToken(raw: RawRecord): RawRecord {
  const record = { ...raw };
  if (!record.token && record.authToken) record.token = record.authToken;
  if (!record.expiresAt && record.authExpiresAt) record.expiresAt = record.authExpiresAt;
  if (!record.refreshToken || record.ready) return record;
  if (record.token && cipher) {
    record.refreshToken = cipher.encipher(record.refreshToken, passPhrase(record.token));
    record.ready = true;
  } else {
    // Nothing to encipher it with, and it must not be kept in the clear.
    delete record.refreshToken;
  }
  return record;
}

const passPhrase = (token: string) => token.replace(/[^A-Za-z]/g, '');

/** Changes the given copy. */
function inOAuthForm(record: RawRecord): RawRecord {
  delete record.loyaltyProfile;
  delete record.idpProfile;
  if (record.token && !record.access_token) record.access_token = record.token;
  const lifetime = record.expires_in;
  if (record.created_at && lifetime) {
    record.expires_at = record.created_at + lifetime;
  } else if (lifetime && !record.expires_at) {
    record.expires_at = Math.floor(Date.now() / 1000) + lifetime;
  }
  if (environment.supportsAPIv5) {
    record.access_token = record.token;
    record.refresh_token = record.refreshToken;
    record.expires_at = record.expiresAt;
  }
  return record;
}
