/*
 * Renews and rereads the session of a guest who is signed in, and signs guests in with a token
 * that another service issued. The renewing methods work on the `authentication` in the state and
 * do nothing without it. The token sign-ins run inside `wholly`, turn the token into a request
 * with `requestWith`, and hand the resulting user to `enter`, which makes that user the guest.
 * Because requests take time, `sameGuest` is called before them and its result is asked
 * afterwards, so that a late reply or failure isn't held against somebody else.
 */
import { inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { ApiHelper } from '../../core/http/api-helper';
import { SocialAuthRequest } from '../../core/models/account/account';
import type { RawRecord } from '../../core/models/base-model';
import { AccountLoginEvent } from '../../core/models/events/events';
import { OAuthToken, loadTokenCipher } from '../../core/models/account/token';
import { AuthenticatedUser } from '../../core/models/account/user';
import { environment } from '../../core/settings/environment';
import type { AppAction } from '../app/app-state-reducer';
import { sameGuest } from '../app/same-guest';
import { SignInActions } from './sign-in-actions';

/** The session between signing in and out, and sessions that begin with another service's token. */
export abstract class SessionActions extends SignInActions {
  private readonly apiHelper = inject(ApiHelper);

  /** Takes up the session of the last run. Never fails: a session that the backend refuses ends. */
  async refreshAuthentication(): Promise<void> {
    const { authentication } = this.appState;
    if (!authentication) return;
    const { loyaltyProvider, ssoProvider, supportsAPIv5 } = environment;
    const { idpProfile, loyaltyProfile } = authentication;
    // Has to be taken before the first request, while the state still holds the guest whose
    // session is being renewed.
    const isSameGuest = sameGuest(this.store);
    try {
      const refreshed = await this.zenmurSSOProvider.refreshAuthentication();
      // The held profiles come last in the literal and so win over profiles in the refreshed
      // reply.
      const user = new AuthenticatedUser({ ...refreshed, idpProfile, loyaltyProfile });
      this.dispatch('AUTHENTICATE', user);
      if (loyaltyProvider === 'PUNCHH' && ssoProvider !== 'COGNITO' && !supportsAPIv5) {
        await this.getPunchhUser();
      }
      await this.getContactDetails();
      // Runs the rest of a sign-in again. The guest is already in the state by now, so `enter`
      // doesn't initialize the basket a second time.
      if (ssoProvider === 'COGNITO') await this.authSuccess(user);
    } catch (failure) {
      this.log('The session could not be taken up again: ', failure);
      // Other failures, such as a lost connection that `isSessionOver` doesn't count, leave the
      // held session as it is.
      if (isSameGuest() && this.isSessionOver(failure)) await this.clearAuthentication();
    }
  }

  /** Reads the guest again, such as for the points that an order earned. */
  async refreshZenmurUser(): Promise<void> {
    const { authentication: held } = this.appState;
    if (!held) return;
    const isSameGuest = sameGuest(this.store);
    const isNewer = !!environment.supportsAPIv5;
    try {
      // The two settings read from different services. With `supportsAPIv5` the SSO provider is
      // asked with `true` here and with `false` for the profile below; without it the ordering
      // side's service is asked here and the SSO provider with `true` below.
      const user: AuthenticatedUser = isNewer
        ? ((await this.zenmurSSOProvider.getUser(held, true)) as AuthenticatedUser)
        : await this.oloIDPService.getUser(held);
      if (environment.ssoProvider !== 'OLO') {
        user.idpProfile = await this.zenmurSSOProvider.getUser(held, !isNewer);
        // A failed loyalty read doesn't spoil the refresh: the profile held so far is kept, or
        // null if there was none.
        user.loyaltyProfile = await this.zenmurLoyaltyProvider
          .getLoyaltyProfile(user.idpProfile)
          .catch(() => held.loyaltyProfile ?? null);
      }
      if (isSameGuest()) this.dispatch('AUTHENTICATE', user);
    } catch (failure) {
      // Only without `supportsAPIv5` can a failure here end the session. The caller gets the
      // failure in either case.
      if (!isNewer && isSameGuest() && this.isSessionOver(failure)) this.endSession();
      throw failure;
    }
  }

  async getCognitoUser(): Promise<any> {
    const user = await this.zenmurSSOProvider.getUser();
    this.dispatch('COGNITO_USER', user);
    const member = user?.loyalty?.user;
    // Nobody waits for this read, and its failure is swallowed, so neither can hold up or fail the
    // method.
    if (member) this.zenmurLoyaltyProvider.getLoyaltyProfile(member).catch(() => {});
    return user;
  }

  /** Signs in with the token of the loyalty service's own sign-in page. */
  async authenticateWithSocial(token: RawRecord): Promise<AppAction<'AUTHENTICATE'>> {
    return this.wholly(async () => {
      // Runs inside `wholly` because it may already put a token into the state, which has to go
      // again if a later step fails.
      const request = this.requestWith(token);
      // An empty string counts as missing: with `contactnumber` '' and `contactdetails` '555', the
      // number is '555'.
      request.contactnumber = token['contactnumber'] || token['contactdetails'] || token['phone'];
      return this.authenticateWithSocialSuccess(await this.zenmurSSOProvider.getOrCreateFromSocial(request));
    });
  }

  async authenticateWithSocialSuccess(user: AuthenticatedUser): Promise<AppAction<'AUTHENTICATE'>> {
    // The result isn't used, but a failure here stops the sign-in before `enter`. Cleaning up is
    // left to the caller, as `authenticateWithSocial` does through `wholly`.
    if (environment.ssoProvider) await this.zenmurSSOProvider.getUser(user);
    if (environment.salesForceProfile) await this.getSfProfile(user);
    const action = await this.enter(user);
    this.eventStateActions.accountLogin(new AccountLoginEvent({ type: 'sso', success: true }));
    return action;
  }

  /** Takes over the session of another of the brand's sites. */
  async siteTransferAuth(token: RawRecord): Promise<AppAction<'AUTHENTICATE'>> {
    return this.wholly(async () => {
      const request = this.requestWith(token);
      if (environment.sessionm) await this.getSessionMUser();
      const action = await this.enter(await this.oloIDPService.getOrCreateFromSocial(request));
      // Comes after `enter`, when the guest is in the state. `wholly` therefore keeps the guest
      // even if this step fails.
      await this.getRecentOrders();
      return action;
    });
  }

  /** Exchanges the tokens of several services for one. Never fails. */
  async tokenSwap(tokens?: unknown[] | null): Promise<true> {
    if (!tokens?.length) return true;
    const url = environment.apiBaseUrl + '/profiles/token-exchange';
    const exchange = this.apiHelper.zenmurRequest<{ authToken?: object } | null>({
      method: 'post',
      url,
      body: { tokens },
    });
    // The cipher is loaded before the exchange is subscribed to and before an `OAuthToken` is
    // built. A failure of either step becomes an undefined reply.
    const reply = await loadTokenCipher()
      .then(() => firstValueFrom(exchange))
      .catch(() => undefined);
    // Read only after the exchange, since the guest may have signed out in the meantime. Then the
    // new token is dropped.
    const { authentication } = this.appState;
    if (!authentication) return true;
    // The reply either wraps the token in `authToken` or is the token itself.
    const authToken = new OAuthToken(reply?.authToken ?? reply);
    // Without a reply, null takes the place of the guest in this action.
    this.dispatch('AUTHENTICATE', reply ? new AuthenticatedUser({ ...authentication, authToken }) : null);
    this.dispatch('AUTHENTICATE_OAUTH', authToken);
    return true;
  }

  /**
   * Splits off `access_token`: from { access_token: 'abc', phone: '555' } the request gets only
   * 'abc' and the configured provider, while the dispatched token keeps both fields. Without an
   * `access_token` nothing is dispatched.
   */
  private requestWith({ access_token: providertoken, ...token }: RawRecord): SocialAuthRequest {
    if (providertoken) {
      this.dispatch('AUTHENTICATE_OAUTH', new OAuthToken({ ...token, access_token: providertoken }));
    }
    return new SocialAuthRequest({ providertoken, provider: environment.oauthProvider });
  }
}
