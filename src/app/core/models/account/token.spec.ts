import { environment } from '../../settings/environment';
import { PunchhUser } from '../loyalty/loyalty';
import { AuthToken, OAuthToken, SsoAuthResponse, loadTokenCipher } from './token';

it('keeps a refresh token that comes before the cipher, and never shows it in the clear', async () => {
  const token = new AuthToken({ token: 'early', refreshToken: 'refresh me' });
  const tokens = [token, new OAuthToken(token)];
  expect(tokens.map((each) => each.getRefreshToken())).toEqual(['refresh me', 'refresh me']);
  expect(JSON.stringify(tokens)).not.toContain('refresh me');

  await vi.waitFor(() => expect(tokens.map(({ ready }) => ready)).toEqual([true, true]));
  const restored: object[] = JSON.parse(JSON.stringify(tokens));
  expect(restored.map((raw) => new AuthToken(raw).getRefreshToken())).toEqual(['refresh me', 'refresh me']);
});

describe('tokens', () => {
  beforeAll(loadTokenCipher);

  const settings = { ...environment };
  afterEach(() => Object.assign(environment, { supportsAPIv5: undefined }, settings));

  const raw = { token: 'Ab1-cD2', refreshToken: 'refresh me' };

  it('enciphers a refresh token once, whatever it is built from', () => {
    const token = new AuthToken(raw);
    expect(token.refreshToken).not.toContain('refresh me');
    const copies = [token, new AuthToken(token), new AuthToken(JSON.parse(JSON.stringify(token)))];
    for (const copy of copies) {
      expect(copy.refreshToken).toBe(token.refreshToken);
      expect(copy.getRefreshToken()).toBe('refresh me');
    }
    expect(raw.refreshToken).toBe('refresh me');
  });

  it('reads the refresh token only with the letters of its own sign-in token', () => {
    const token = new AuthToken(raw);
    expect(new AuthToken({ ...token, token: '9Ab.cD' }).getRefreshToken()).toBe('refresh me');
    expect(new AuthToken({ ...token, token: 'other' }).getRefreshToken()).toBeNull();
  });

  it('keeps no refresh token in the clear when there is nothing to encipher it with', () => {
    const token = new AuthToken({ refreshToken: 'refresh me' });
    expect(JSON.stringify(token)).not.toContain('refresh me');
    expect(token.getRefreshToken()).toBeNull();
  });

  it('takes the other spelling of token and expiry', () => {
    expect(new AuthToken({ authToken: 'abc', authExpiresAt: 5 })).toMatchObject({
      token: 'abc',
      expiresAt: 5,
    });
  });

  it.each([
    ['creation and lifetime', { created_at: 1000, expires_in: 3600, expires_at: 1 }, 4600],
    ['a given expiry', { expires_in: 3600, expires_at: 77 }, 77],
    ['the lifetime alone', { expires_in: 3600 }, 1_700_000_000 + 3600],
    ['nothing', {}, 0],
  ])('knows its expiry from %s', (_case, record, expiry) => {
    vi.useFakeTimers({ now: 1_700_000_000_900 });
    expect(new OAuthToken(record).expires_at).toBe(expiry);
    vi.useRealTimers();
  });

  it('takes the plain token as access token and leaves profiles behind', () => {
    const token = new OAuthToken({ token: 'abc', loyaltyProfile: {}, idpProfile: {}, extra: 1 });
    expect(token).toMatchObject({ access_token: 'abc', extra: 1 });
    expect(Object.keys(token)).not.toContain('loyaltyProfile');
    expect(Object.keys(token)).not.toContain('idpProfile');
  });

  it('reads the newer form of the backend', () => {
    environment.supportsAPIv5 = true;
    const token = new OAuthToken({ ...raw, expiresAt: 99 });
    expect(token).toMatchObject({
      access_token: raw.token,
      refresh_token: token.refreshToken,
      expires_at: 99,
    });
    expect(token.getRefreshToken()).toBe('refresh me');
  });

  it('builds token and profile of a loyalty sign-in, and neither from an empty answer', () => {
    const answer = new SsoAuthResponse({ access_token: { token: 'abc' }, user: { first_name: 'Ada' } });
    expect(answer.oauth).toBeInstanceOf(OAuthToken);
    expect(answer.oauth?.access_token).toBe('abc');
    expect(answer.user).toBeInstanceOf(PunchhUser);
    expect(new SsoAuthResponse({})).toMatchObject({ oauth: null, user: null });
  });
});
