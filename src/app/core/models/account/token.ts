import { loadPart } from '../../load-part';
import { environment } from '../../settings/environment';
import { BaseModel, OpenRecord, RawRecord } from '../base-model';
import { PunchhUser } from '../loyalty/loyalty';

let cipher: typeof import('../../security/pass-phrase-cipher') | undefined;

/** Refresh tokens that wait for the cipher, by their sign-in token. Kept apart from the records, which get stored. */
const awaitingCipher = new Map<string, string>();

/**
 * Loads what enciphers refresh tokens, which is large and which few visits need. A token that needs it calls this
 * itself; a sign-in awaits it beforehand, so that the token is complete when it is first stored. Never fails.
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
    super();
    if (raw) fillToken(this, raw);
  }

  /** The refresh token in the clear. */
  getRefreshToken(): string | null {
    if (!this.token) return null;
    if (!cipher || !this.refreshToken) return awaitingCipher.get(this.token) ?? null;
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
    if (raw) fillToken(this, raw, inOAuthForm);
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

/** Fills the token from the record, and adds the enciphered refresh token later if the cipher is not there yet. */
function fillToken(token: AuthToken, raw: RawRecord, inForm = (record: RawRecord) => record): void {
  token.initialize(inForm(withSealedToken(raw)));
  const refreshToken = token.refreshToken ?? token.getRefreshToken();
  if (cipher || !refreshToken) return;
  void loadTokenCipher().then(() => {
    if (cipher) token.initialize(inForm(withSealedToken({ ...token, refreshToken })));
  });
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
    awaitingCipher.delete(record.token);
  } else {
    // The record must never hold it in the clear.
    if (record.token) awaitingCipher.set(record.token, record.refreshToken);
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
