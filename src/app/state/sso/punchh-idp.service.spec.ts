/*
 * These tests drive the loyalty provider against a HeadlessApp's backend and look at both the
 * returned user and the store. The store matters because `getUser` takes no argument: it is
 * refused until the guest's OAuth token has been stored. A Facebook or Apple sign-in stores that
 * token itself, while after `createUser` the caller has to. Accounts that a test changes or
 * deletes have an address of their own, so no test relies on what another left behind.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { HeadlessApp } from '../../../testing/headless-app';
import { signInAs } from '../../../testing/sign-in';
import {
  AppleSignInRequest,
  LoyaltySignUp,
  PasswordChange,
  PunchhCredentials,
  SocialAuthRequest,
} from '../../core/models/account/account';
import { ProfileForm } from '../../core/models/account/profile-form';
import { PunchhUser } from '../../core/models/loyalty/loyalty';
import { OAuthToken } from '../../core/models/account/token';
import { environment } from '../../core/settings/environment';
import { RootStore } from '../root-state';
import { LocalApiHelperService } from '../wallet/local-api-helper.service';
import { PunchhIDPService } from './punchh-idp.service';

/**
 * The password that the accounts used here start with, so it also serves as the current one when a
 * test changes it.
 */
const password = 'Welcome1!';

describe('PunchhIDPService', () => {
  let sso: PunchhIDPService;
  let store: RootStore;
  let app: HeadlessApp;

  beforeEach(() => {
    // The app comes before the first `inject`, since TestBed can't be configured once something
    // has been injected.
    app = new HeadlessApp();
    sso = TestBed.inject(PunchhIDPService);
    store = TestBed.inject(RootStore);
  });

  afterEach(() => app.close());

  const login = (email: string) => sso.login(new PunchhCredentials({ email, password }));

  it('signs in at the loyalty service and the ordering backend', async () => {
    const user = await login('ann+login@vellani.example');
    expect(user).toMatchObject({
      authtoken: expect.any(String),
      access_token: expect.any(String),
      refresh_token: expect.any(String),
      firstname: 'Ann',
      emailaddress: 'ann+login@vellani.example',
    });
    // The user carries two tokens, `authtoken` for the ordering backend and `access_token` for the
    // loyalty service. Mixing them up would get calls refused.
    expect(user.access_token).not.toBe(user.authtoken);
    expect(user.loyaltyProfile).toBeInstanceOf(PunchhUser);
    // Models change in place in this app, so a shared object would let a change to one profile
    // show up in the other.
    expect(user.idpProfile).not.toBe(user.loyaltyProfile);
    // The test dispatches nothing: `login` itself has put the profile into the store.
    expect(store.getValue().appState.punchhUser).toMatchObject({ first_name: 'Ann' });
  });

  it('hands on why a guest was refused', async () => {
    const refused = sso.login(new PunchhCredentials({ email: 'ann@vellani.example', password: 'wrong' }));
    await expect(refused).rejects.toMatchObject({ error: { error: expect.stringContaining('incorrect') } });
    // A refused sign-in must leave no profile behind, or the app would show a guest who isn't
    // signed in.
    expect(store.getValue().appState.punchhUser).toBeUndefined();
  });

  it('lets in a guest of the former app once the account was moved', async () => {
    const email = 'cleo+moves@vellani.example';
    const wallet = TestBed.inject(LocalApiHelperService);
    const tried = firstValueFrom(wallet.loginUser({ email, password }));
    // The old password is right but not enough: the flag tells the caller to have the account
    // moved instead of reporting a wrong password.
    await expect(tried).rejects.toMatchObject({ error: { awaitingMigration: true } });

    const moved = {
      email,
      password: 'Another2!',
      terms_and_conditions: true,
      marketing_email_subscription: false,
      marketing_pn_subscription: false,
    };
    // Moving the account sets a new password and gives a token, which the request for the
    // verification e-mail needs. The sign-in below therefore uses the new password.
    const { access_token } = await firstValueFrom(wallet.migrateUser(moved));
    await firstValueFrom(wallet.sendVerificationEmail(access_token.token));
    const user = await sso.login(new PunchhCredentials({ email, password: 'Another2!' }));
    expect(user.firstname).toBe('Cleo');
  });

  it('uses the token of a new account at once', async () => {
    const names = { first_name: 'Dana', last_name: 'Reyes', phone: '3125550134' };
    const form = { email: 'dana.reyes@vellani.example', password, password_confirmation: password, ...names };
    const user = await sso.createUser(new LoyaltySignUp({ user: form }));
    // The phone number of the sign-up form comes back under the ordering backend's name,
    // `contactdetails`.
    expect(user).toMatchObject({ firstname: 'Dana', contactdetails: names.phone });
    // Creating the account doesn't store its token, so the loyalty service still answers 401. The
    // dispatch below is what lets the same call through.
    await expect(sso.getUser()).rejects.toMatchObject({ status: 401 });

    store.dispatch('AUTHENTICATE_OAUTH', new OAuthToken(user));
    expect(await sso.getUser()).toMatchObject(names);

    // The address is taken by now. The refusal lists its messages by form field, so that a screen
    // can show them beside the right input.
    const again = sso.createUser(new LoyaltySignUp({ user: form }));
    await expect(again).rejects.toMatchObject({ error: { errors: { email: [expect.any(String)] } } });
  });

  it('changes what a profile form holds and nothing else', async () => {
    await signInAs('ann+form');
    // The form lacks the last name and the phone number, and its birthday is empty. None of the
    // three may overwrite the account: only the first name changes, from Ann to Anna.
    const form = new ProfileForm(new PunchhUser({ first_name: 'Anna', birthday: '' }));
    const updated = await sso.updateUser(form);
    expect(updated).toBeInstanceOf(PunchhUser);
    expect(updated).toMatchObject({ first_name: 'Anna', last_name: 'Moreno', phone: '7735550110' });
    expect(updated.birthday).toBe('1991-05-14');
  });

  it('changes the password', async () => {
    await signInAs('ann+password');
    const email = 'ann+password@vellani.example';
    const change = { currentpassword: password, newpassword: 'Another2!' };
    await sso.updatePassword(new PasswordChange(change));
    // Checking both passwords shows that the change took effect at the service: the old one is
    // refused, and the new one is accepted below.
    await expect(login(email)).rejects.toBeTruthy();
    expect(await sso.login(new PunchhCredentials({ email, password: 'Another2!' }))).toBeTruthy();
  });

  it('deletes the account that is signed in', async () => {
    const user = await signInAs('ben+leaves');
    await sso.deleteUser();
    await expect(sso.getUser()).rejects.toMatchObject({ status: 401 });
    // `user` was read before the deletion and still holds its `authtoken`. That the ordering
    // backend refuses it shows that the account has ended there too, not just at the loyalty
    // service.
    await expect(sso.logout(user)).rejects.toMatchObject({ error: { error: { num: 101 } } });
  });

  // Apple has a request class of its own, with the guest's data under `user`, but both kinds must
  // end in the same state.
  it.each([
    ['Facebook', new SocialAuthRequest({ provider: 'FACEBOOK', providertoken: 'fb-1' })],
    [
      'Apple',
      new AppleSignInRequest({
        user: { first_name: 'Eli', external_source_id: 'apple-1', authorization_code: 'once' },
      }),
    ],
  ])('signs in with %s, and the loyalty service knows the guest', async (_, request) => {
    const user = await sso.getOrCreateFromSocial(request);
    // The token must already be in the store when the promise settles, as the `getUser` call below
    // depends on it.
    expect(store.getValue().appState.authenticationOauth?.access_token).toBe(user.access_token);
    expect((await sso.getUser()).email).toBe(user.emailaddress);
    expect(user.loyalty).toBeInstanceOf(PunchhUser);
  });

  it('leaves other social accounts to the ordering backend', async () => {
    const user = await sso.getOrCreateFromSocial(
      new SocialAuthRequest({ provider: 'google', providertoken: 'g-1' }),
    );
    expect(user.authtoken).toBeTruthy();
    // With Google there is only the ordering backend's token. Without an `access_token` nothing is
    // stored for the loyalty service either.
    expect(user.access_token).toBeNull();
    expect(store.getValue().appState.authenticationOauth).toBeUndefined();
  });

  it('names the page that a sign-in code was made for', async () => {
    // Must be set before the sign-in, which puts it into the request as `redirect_uri`.
    environment.punchhRedirectUri = 'https://order.example.com/';
    await sso.login(
      new PunchhCredentials({ code: 'c1', email: 'ann+code@vellani.example', password }),
      'human',
    );
    // Compares the whole text, so the order of the parameters counts too. The code and the
    // challenge answer travel in the query; the e-mail address and the password must not appear
    // there.
    expect(app.backend.sent[0]).toBe(
      'POST /punchhv2/login?redirect_uri=https://order.example.com/&code=c1&challenge_response=human',
    );
  });
});
