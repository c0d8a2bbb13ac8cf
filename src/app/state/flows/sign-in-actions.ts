/*
 * Signs a guest in, from credentials or an outside account to a user in the state. Both public
 * ways in go through `tried`, which calls the provider inside `wholly`, passes the reply to
 * `authSuccess` and reports the outcome as an event. `authSuccess` either takes the shorter v5
 * path or gathers the profiles in `completed` and then calls `enter`. Tokens reach the state
 * before the guest does, which is why `wholly` has to clear them when a step in between fails.
 */
import { AppleSignInRequest, LoyaltySignUp, SocialAuthRequest } from '../../core/models/account/account';
import type { RawRecord } from '../../core/models/base-model';
import { AccountLoginEvent } from '../../core/models/events/events';
import { OAuthToken, loadTokenCipher } from '../../core/models/account/token';
import { AuthenticatedUser } from '../../core/models/account/user';
import type { SsoCredentials } from '../../core/providers/sso-provider';
import { environment } from '../../core/settings/environment';
import type { AppAction } from '../app/app-state-reducer';
import { type Credentials, credentialsFor } from './credentials';
import { SignOutActions } from './sign-out-actions';

/** Signing in, and what has to be known about the guest before anybody hears of it. */
export abstract class SignInActions extends SignOutActions {
  /** With `isSocial`, the credentials hold the `authToken` of an outside provider. */
  async authenticate(
    given: Credentials | { authToken: string },
    challengeResponse?: string | null,
    provider?: string | null,
    isSocial = false,
  ): Promise<AppAction<'AUTHENTICATE'>> {
    const credentials: RawRecord = isSocial
      ? new SocialAuthRequest({
          provider: provider ?? SocialAuthRequest.PROVIDER_GOOGLE,
          providertoken: (given as RawRecord)['authToken'],
        })
      : credentialsFor(environment.ssoProvider, given as Credentials, challengeResponse);
    // Thrown outside the `try`, so it is neither logged nor recorded and sends no login event.
    // Callers can recognize it by its message.
    if (credentials instanceof LoyaltySignUp) throw new Error('punchh_signup');
    try {
      // `await` keeps a rejection inside this `try`. Without it the failure would not be recorded.
      return await this.tried(credentials['provider'] || 'email', () =>
        this.zenmurSSOProvider.login(credentials as SsoCredentials, challengeResponse),
      );
    } catch (failure) {
      this.log('***ERRROR***', failure);
      throw this.record(failure);
    }
  }

  /** Signs in with an account at an outside provider. Nothing of it is logged: the request holds one-time codes. */
  getOrCreateFromSocial(
    request: SocialAuthRequest | AppleSignInRequest,
    contactNumber?: string,
  ): Promise<AppAction<'AUTHENTICATE'>> {
    const { provider }: RawRecord = request;
    // A provider 'Google' gives 'google'. Without a provider, an Apple request gives 'apple' and
    // any other 'sso'.
    const type = provider?.toLowerCase() || (request instanceof AppleSignInRequest ? 'apple' : 'sso');
    return this.tried(type, () => this.zenmurSSOProvider.getOrCreateFromSocial(request, contactNumber));
  }

  /** Completes every sign-in. */
  async authSuccess(reply: AuthenticatedUser): Promise<AppAction<'AUTHENTICATE'>> {
    if (environment.supportsAPIv5) return this.authSuccessV5(reply);
    return this.enter(await this.completed(reply));
  }

  async authSuccessV5(reply: AuthenticatedUser): Promise<AppAction<'AUTHENTICATE'>> {
    this.dispatch('AUTHENTICATE_OAUTH', new OAuthToken(reply.authToken));
    if (environment.loyaltyProvider) {
      // Not caught here: if the profile can't be read, `AUTHENTICATE` is never dispatched and the
      // sign-in fails.
      reply.loyaltyProfile = await this.zenmurLoyaltyProvider.getLoyaltyProfile(reply);
    }
    const action = this.dispatch('AUTHENTICATE', reply);
    // The basket is fetched without holding up the sign-in, whereas `enter` waits for its basket.
    void this.getBasket(true);
    return action;
  }

  /** From here on this is the guest. Whoever wasn't signed in before takes the basket along. */
  protected async enter(user: AuthenticatedUser): Promise<AppAction<'AUTHENTICATE'>> {
    // Must be read before the dispatch, which sets `authentication`. For a guest who is already
    // signed in, the basket is left alone.
    const isFirst = !this.appState.authentication;
    const action = this.dispatch('AUTHENTICATE', user);
    if (isFirst) await this.initializeBasket();
    return action;
  }

  /** Signing in takes several steps. When one fails, the tokens of those before are nobody's. */
  protected async wholly<T>(signIn: () => Promise<T>): Promise<T> {
    try {
      await loadTokenCipher();
      return await signIn();
    } catch (failure) {
      const { authentication, authenticationOauth, punchhUser } = this.appState;
      // Clears only leftovers. If a guest is in the state, because of an earlier sign-in or
      // because the failure came after `enter` had dispatched, that guest stays.
      if (!authentication && (authenticationOauth || punchhUser)) this.forgetGuest();
      throw failure;
    }
  }

  private async tried(
    type: string,
    signIn: () => Promise<AuthenticatedUser>,
  ): Promise<AppAction<'AUTHENTICATE'>> {
    let success = false;
    try {
      const action = await this.wholly(async () => this.authSuccess(await signIn()));
      // Reached only when the whole sign-in is complete. A login that the provider accepts but
      // `authSuccess` can't finish is reported as unsuccessful.
      success = true;
      return action;
    } finally {
      this.eventStateActions.accountLogin(new AccountLoginEvent({ type, success }));
    }
  }

  /** The guest as the ordering backend knows it, with the profiles that the other services keep. */
  private async completed(reply: AuthenticatedUser & RawRecord): Promise<AuthenticatedUser> {
    // A reply that already has a loyalty profile is taken as it is, without asking the ordering
    // side.
    const user = reply.loyaltyProfile
      ? new AuthenticatedUser(reply)
      : await this.oloIDPService.getUser(reply);
    // The reply may keep the provider's tokens under the provider's name in lower case: for
    // 'COGNITO' that is `reply.cognito`. Otherwise the reply itself serves as the token.
    const own = reply[this.zenmurSSOProvider.getProvider().toLowerCase()];
    if (own || reply.access_token || reply.authtoken) {
      // `token` comes last, so the reply's `authtoken`, or null, replaces a `token` field from the
      // spread.
      const token = new OAuthToken({ ...(own ?? reply), token: reply.authtoken ?? null });
      this.dispatch('AUTHENTICATE_OAUTH', token);
    }
    if (environment.salesForceProfile) await this.getSfProfile(user);
    if (reply['idp_source'] !== 'OLO') await this.addProfiles(user, reply);
    return user;
  }

  private async addProfiles(user: AuthenticatedUser, reply: AuthenticatedUser): Promise<void> {
    // Asks the provider only if neither user nor reply has the profile. Unlike the loyalty read
    // below, a failure here fails the sign-in.
    user.idpProfile ??= reply.idpProfile ?? (await this.zenmurSSOProvider.getUser(reply, true));
    // The first source that exists wins, and the identity profile itself is the last resort.
    const loyalty = user.loyalty ?? reply.loyalty ?? user.idpProfile?.loyalty ?? user.idpProfile;
    if (loyalty?.access_token) this.dispatch('AUTHENTICATE_OAUTH_LOYALTY', new OAuthToken(loyalty));
    const isProfile = this.zenmurLoyaltyProvider.checkProfileInstance(loyalty);
    // The member is either nested under `user` or the loyalty object itself, if the provider
    // recognizes it as a profile. Otherwise it is null, no request is made, and the loyalty
    // profile becomes null.
    const member = loyalty?.user ?? (isProfile ? loyalty : null);
    try {
      user.loyaltyProfile = member && (await this.zenmurLoyaltyProvider.getLoyaltyProfile(member));
    } catch (failure) {
      // Signing in goes on without a fresh loyalty profile.
      this.log('failed to find associated profile for user: ', failure);
    }
    // Has to come last, since `loyalty` may have been read from here. When the profile came from
    // the reply, the reply's object loses the field as well.
    delete user.idpProfile?.loyalty;
  }
}
