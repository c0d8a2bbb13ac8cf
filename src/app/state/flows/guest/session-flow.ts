/*
 * Reads the signed-in guest again from the sign-in provider and the backend and stores the result
 * with AUTHENTICATE. Both refreshes take a watch on the guest before their first request and use
 * it afterwards, so an answer that comes after a change of guest is not stored and ends nobody's
 * session. Failures are sorted by provesNothing: a doubtful one leaves the guest signed in, while
 * a refusal can end the session through SessionEnd. The token exchange instead reads the state
 * again once its reply is there.
 */
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { ApiHelper } from '../../../core/http/api-helper';
import { provesNothing } from '../../../core/http/failures';
import { OAuthToken, loadTokenCipher } from '../../../core/models/account/token';
import { AuthenticatedUser } from '../../../core/models/account/user';
import { ZenmurLoyaltyProvider } from '../../../core/providers/loyalty-provider';
import { ZenmurSSOProvider } from '../../../core/providers/sso-provider';
import { environment } from '../../../core/settings/environment';
import { OloIDPService } from '../../sso/olo-idp.service';
import { logFailure } from '../failure-details';
import { FlowState } from '../flow-state';
import { SessionEnd } from '../session-end';
import { AccountFlow } from './account-flow';
import { LoyaltyFlow } from './loyalty-flow';
import { SignInFlow } from './sign-in-flow';

/** Keeps the signed-in guest's session, record and tokens up to date. */
@Injectable({ providedIn: 'root' })
export class SessionFlow {
  private readonly state = inject(FlowState);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly sso = inject(ZenmurSSOProvider);
  private readonly oloIDP = inject(OloIDPService);
  private readonly loyaltyProvider = inject(ZenmurLoyaltyProvider);
  private readonly loyalty = inject(LoyaltyFlow);
  private readonly signIn = inject(SignInFlow);
  private readonly account = inject(AccountFlow);

  /** Resumes the session of the last run. Never fails: a session that the backend refuses ends. */
  async refreshAuthentication(): Promise<void> {
    const { authentication } = this.state.current;
    if (!authentication) return;
    const { loyaltyProvider, ssoProvider, supportsAPIv5 } = environment;
    const { idpProfile, loyaltyProfile } = authentication;
    // Must be taken before the first await; later it could already be watching the next guest.
    const isSameGuest = this.state.watchGuest();
    try {
      const refreshed = await this.sso.refreshAuthentication();
      if (!isSameGuest()) return;
      // The two profiles come after the spread so that those held from before win over whatever
      // the refreshed answer has in their place.
      const user = new AuthenticatedUser({ ...refreshed, idpProfile, loyaltyProfile });
      this.state.dispatch('AUTHENTICATE', user);
      if (loyaltyProvider === 'PUNCHH' && ssoProvider !== 'COGNITO' && !supportsAPIv5) {
        await this.loyalty.getPunchhUser();
      }
      // Also puts the session to the test: if the contact details are refused, the catch below
      // signs the guest out.
      await this.account.getContactDetails();
      if (ssoProvider === 'COGNITO') await this.signIn.authSuccess(user);
    } catch (failure) {
      logFailure('The session could not be taken up again: ', failure);
      // A lost connection, for instance, says nothing about the session, so the guest stays signed
      // in.
      if (isSameGuest() && !provesNothing(failure)) await this.sessionEnd.end();
    }
  }

  /** Reads the guest again, such as for the points that an order earned. */
  async refreshZenmurUser(): Promise<void> {
    const { authentication: held } = this.state.current;
    if (!held) return;
    const isSameGuest = this.state.watchGuest();
    const isVersion5 = !!environment.supportsAPIv5;
    try {
      const user: AuthenticatedUser = isVersion5
        ? ((await this.sso.getUser(held, true)) as AuthenticatedUser)
        : await this.oloIDP.getUser(held);
      if (environment.ssoProvider !== 'OLO') {
        // With version 5 the call above has passed true already, so this one passes false.
        // Otherwise this is the first call to the provider and passes true itself.
        user.idpProfile = await this.sso.getUser(held, !isVersion5);
        // A loyalty profile that can't be read doesn't spoil the refresh: the one held before
        // stays, or null if there was none.
        user.loyaltyProfile = await this.loyaltyProvider
          .getLoyaltyProfile(user.idpProfile)
          .catch(() => held.loyaltyProfile ?? null);
      }
      if (isSameGuest()) this.state.dispatch('AUTHENTICATE', user);
    } catch (failure) {
      // Runs in the background so that the caller gets the failure without waiting for the
      // sign-out. With version 5 a refusal is only passed on.
      if (!isVersion5 && isSameGuest() && !provesNothing(failure)) this.sessionEnd.endInBackground();
      throw failure;
    }
  }

  /** Does nothing: this provider's tokens are no longer refreshed. */
  async refreshSessionMAuthentication(): Promise<void> {}

  // The platform's interface: nothing in this app uses what follows.

  private readonly apiHelper = inject(ApiHelper);

  async getCognitoUser() {
    const user = await this.sso.getUser();
    // Stored before the loyalty profile is asked for, so the user is there whatever comes of that.
    this.state.dispatch('COGNITO_USER', user);
    const member = user?.loyalty?.user;
    // Nobody waits for the loyalty profile; the user is returned with or without it.
    if (member) this.loyaltyProvider.getLoyaltyProfile(member).catch(() => {});
    return user;
  }

  async refreshToken(): Promise<void> {
    if (environment.ssoProvider === 'SESSIONM') await this.refreshSessionMAuthentication();
  }

  /** Exchanges the tokens of several services for one. Never fails, but a refused exchange ends the sign-in. */
  async tokenSwap(tokens?: unknown[] | null): Promise<true> {
    // Null and an empty list both end here, without a request.
    if (!tokens?.length) return true;
    const url = environment.apiBaseUrl + '/profiles/token-exchange';
    const exchange = this.apiHelper.zenmurRequest<{ authToken?: object } | null>({
      method: 'post',
      url,
      body: { tokens },
    });
    // The cipher is loaded before the reply is awaited and before OAuthToken is built from it. A
    // failure becomes a value here: "unknown" when it proves nothing, undefined when it is a
    // refusal.
    const reply = await loadTokenCipher()
      .then(() => firstValueFrom(exchange))
      .catch((failure) => (provesNothing(failure) ? 'unknown' : undefined));
    // Read after the wait, so a guest who has signed out meanwhile is not signed in again by a
    // late reply.
    const { authentication } = this.state.current;
    if (!authentication || reply === 'unknown') return true;
    // The token may sit under authToken or be the reply itself.
    const authToken = new OAuthToken(reply?.authToken ?? reply);
    // The exchanged token replaces the old one and the rest of the guest stays. Without a reply,
    // null signs the guest out.
    this.state.dispatch(
      'AUTHENTICATE',
      reply ? new AuthenticatedUser({ ...authentication, authToken }) : null,
    );
    this.state.dispatch('AUTHENTICATE_OAUTH', authToken);
    return true;
  }
}
