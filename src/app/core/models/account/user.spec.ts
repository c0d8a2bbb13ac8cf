import { environment } from '../../settings/environment';
import { ProfileForm } from './profile-form';
import { PunchhUser } from '../loyalty/loyalty';
import { AuthToken, loadTokenCipher } from './token';
import { AuthenticatedUser, PushTokens, UserBase } from './user';

beforeAll(loadTokenCipher);

describe('guests', () => {
  const settings = { ...environment };
  afterEach(() => Object.assign(environment, { supportsAPIv5: undefined }, settings));

  it('fills every push token from a bare account code', () => {
    expect(new PushTokens({ accountCode: 'x' })).toMatchObject({
      gcmToken: 'x',
      apnToken: 'x',
      fcmToken: 'x',
    });
    expect(new PushTokens({ gcm_token: 'g', gcm_token_readability: false, other: 1 })).toEqual(
      expect.objectContaining({ gcmToken: 'g', gcmTokenReadability: false }),
    );
    expect(new PushTokens().gcmTokenReadability).toBe(true);
  });

  it.each([
    ['in the phone app', true, PushTokens],
    ['not on the web', false, undefined],
  ])('sends the push registration of a profile %s', (_case, isMobileApp, expected) => {
    environment.isMobileApp = isMobileApp;
    const form = new ProfileForm(new PunchhUser({ first_name: 'Ada', phone: '234', gcm_token: 'g' }));
    const update = new UserBase(form);
    expect(update).toMatchObject({ firstName: 'Ada', phone: '234' });
    expect(update.pushTokens?.constructor).toBe(expected);
    expect(JSON.parse(JSON.stringify(update))).not.toHaveProperty('email');
  });

  it('copies any other profile record as it is, with its token as a model', () => {
    const update = new UserBase({ phone: '234', smsOptin: false, authToken: { token: 'abc' } });
    expect(update).toMatchObject({ phone: '234', smsOptin: false });
    expect(update.authToken).toBeInstanceOf(AuthToken);
  });

  it('uses the token of the identity provider as access token', () => {
    const record = { access_token: 'a', providertoken: 'b' };
    expect(new AuthenticatedUser(record).access_token).toBe('a');
    environment.ssoProvider = 'COGNITO';
    expect(new AuthenticatedUser(record).access_token).toBe('b');
    expect(record.access_token).toBe('a');
  });

  it.each([
    ['the loyalty profile', { olo: { userId: 7, firstName: 'Olo' }, punchh: { firstName: 'Pun' } }, 'Pun'],
    ['the ordering profile without one', { olo: { userId: 7, firstName: 'Olo' } }, 'Olo'],
  ])('reads names in the newer form from %s, also when built again', (_case, profiles, firstname) => {
    environment.supportsAPIv5 = true;
    const user = new AuthenticatedUser({ profiles, authToken: { token: 'abc', refreshToken: 'r' } });
    for (const same of [
      user,
      new AuthenticatedUser(user),
      new AuthenticatedUser(JSON.parse(JSON.stringify(user))),
    ]) {
      expect(same).toMatchObject({ firstname, userguid: 7 });
      expect(same.authToken?.getRefreshToken()).toBe('r');
    }
  });
});
