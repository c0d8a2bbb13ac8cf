import { Injectable, inject } from '@angular/core';
import { AppleSignInRequest, LoyaltySignUp, SocialAuthRequest } from '../../../core/models/account/account';
import type { LoyaltyAccount } from '../../../core/models/account/sso-profile';
import { OAuthToken, loadTokenCipher } from '../../../core/models/account/token';
import type { PunchhUser } from '../../../core/models/loyalty/loyalty';
import { AuthenticatedUser } from '../../../core/models/account/user';
import type { RawRecord } from '../../../core/models/base-model';
import { AccountLoginEvent } from '../../../core/models/events/events';
import { ZenmurLoyaltyProvider } from '../../../core/providers/loyalty-provider';
import { ZenmurSSOProvider } from '../../../core/providers/sso-provider';
import { environment } from '../../../core/settings/environment';
import { atMost } from '../../../core/time/at-most';
import { type RequireNewest, beginAttempt, watchAttempt } from '../../app/sign-in-attempts';
import { EventStateActions } from '../../events/event-state-actions';
import { OloIDPService } from '../../sso/olo-idp.service';
import type { AppAction } from '../../store-actions';
import { BasketReads } from '../basket/basket-reads';
import { BasketRenewal } from '../basket/basket-renewal';
import { BasketTurns } from '../basket/basket-turns';
import { logFailure } from '../failure-details';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
import { PlacedOrderFlow } from '../orders/placed-order-flow';
import { type Credentials, credentialsFor } from './credentials';
import { LoyaltyFlow } from './loyalty-flow';
import { SignOutFlow } from './sign-out-flow';

/** How long a sign-in waits for the basket. Until it is created for the guest, no change is made to the old one. */
const basketWaitMs = 2000;

interface SocialToken {
  authToken: string;
}

/** Every way of signing in. The guest is published only once the profiles have been read. */
@Injectable({ providedIn: 'root' })
export class SignInFlow {
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);
  private readonly events = inject(EventStateActions);
  private readonly sso = inject(ZenmurSSOProvider);
  private readonly oloIDP = inject(OloIDPService);
  private readonly loyaltyProvider = inject(ZenmurLoyaltyProvider);
  private readonly turns = inject(BasketTurns);
  private readonly reads = inject(BasketReads);
  private readonly renewal = inject(BasketRenewal);
  private readonly signOut = inject(SignOutFlow);

  /** With `isSocial`, the credentials hold the `authToken` of an outside provider. */
  async authenticate(
    given: Credentials | SocialToken,
    challengeResponse?: string | null,
    provider?: string | null,
    isSocial = false,
  ): Promise<AppAction<'AUTHENTICATE'>> {
    const credentials = isSocial
      ? new SocialAuthRequest({
          provider: provider ?? SocialAuthRequest.PROVIDER_GOOGLE,
          providertoken: (given as SocialToken).authToken,
        })
      : credentialsFor(environment.ssoProvider, given as Credentials, challengeResponse);
    if (credentials instanceof LoyaltySignUp) throw new Error('punchh_signup');
    const type = ('provider' in credentials && credentials.provider) || 'email';
    const login = () => this.sso.login(credentials, challengeResponse);
    return this.failures.recordOnFailure(() => this.signInAndTrack(type, login), '***ERRROR***');
  }

  /** Signs in with an account at an outside provider. Nothing of it is logged: the request holds one-time codes. */
  getOrCreateFromSocial(
    request: SocialAuthRequest | AppleSignInRequest,
    contactNumber?: string | null,
  ): Promise<AppAction<'AUTHENTICATE'>> {
    const provider = 'provider' in request ? request.provider : undefined;
    const type = provider?.toLowerCase() || (request instanceof AppleSignInRequest ? 'apple' : 'sso');
    return this.signInAndTrack(type, () => this.sso.getOrCreateFromSocial(request, contactNumber));
  }

  /** Completes every sign-in. */
  async authSuccess(reply: AuthenticatedUser): Promise<AppAction<'AUTHENTICATE'>> {
    if (environment.supportsAPIv5) return this.authSuccessV5(reply);
    return this.publishGuest(await this.completeUser(reply));
  }

  async authSuccessV5(reply: AuthenticatedUser): Promise<AppAction<'AUTHENTICATE'>> {
    const requireNewest = watchAttempt();
    this.state.dispatch('AUTHENTICATE_OAUTH', new OAuthToken(reply.authToken));
    if (environment.loyaltyProvider) {
      reply.loyaltyProfile = await this.loyaltyProvider.getLoyaltyProfile(reply);
    }
    requireNewest();
    const action = this.state.dispatch('AUTHENTICATE', reply);
    void this.reads.getBasket(true);
    return action;
  }

  getSfProfile(_profile?: unknown): Promise<never> {
    return Promise.reject({ error: 'getSFProfile is deprecated' });
  }

  /** Makes `user` the signed-in guest. If nobody was signed in, the basket is created again for this guest. */
  async publishGuest(user: AuthenticatedUser): Promise<AppAction<'AUTHENTICATE'>> {
    this.signOut.makeRoomFor(user);
    const action = this.state.dispatch('AUTHENTICATE', user);
    // The guest has signed in, and the basket follows.
    await atMost(
      basketWaitMs,
      this.turns.take(() => this.renewal.claimBasket()),
    );
    return action;
  }

  /** Overtakes the attempts under way. Call it as soon as the guest asks to sign in, also for a look-up beforehand. */
  beginSignIn(): RequireNewest {
    const requireNewest = beginAttempt();
    this.clearTokens();
    return requireNewest;
  }

  /** Runs a sign-in of several steps. When one fails, the tokens that the earlier steps stored are cleared. */
  async withRollback<T>(signIn: (requireNewest: RequireNewest) => Promise<T>): Promise<T> {
    const requireNewest = this.beginSignIn();
    try {
      await loadTokenCipher();
      requireNewest();
      return await signIn(requireNewest);
    } catch (failure) {
      // By now the tokens may be a newer attempt's, and its guest must not hear of this failure.
      requireNewest();
      this.clearTokens();
      throw failure;
    }
  }

  private async signInAndTrack(
    type: string,
    signIn: () => Promise<AuthenticatedUser>,
  ): Promise<AppAction<'AUTHENTICATE'>> {
    let success = false;
    try {
      const action = await this.withRollback(async (requireNewest) => {
        const reply = await signIn();
        requireNewest();
        return this.authSuccess(reply);
      });
      success = true;
      return action;
    } finally {
      this.events.accountLogin(new AccountLoginEvent({ type, success }));
    }
  }

  /** The guest as the ordering backend knows it, with the profiles that the other services keep. */
  private async completeUser(reply: AuthenticatedUser & RawRecord): Promise<AuthenticatedUser> {
    const requireNewest = watchAttempt();
    const user = reply.loyaltyProfile ? new AuthenticatedUser(reply) : await this.oloIDP.getUser(reply);
    requireNewest();
    const own = reply[this.sso.getProvider().toLowerCase()];
    if (own || reply.access_token || reply.authtoken) {
      const token = new OAuthToken({ ...(own ?? reply), token: reply.authtoken ?? null });
      this.state.dispatch('AUTHENTICATE_OAUTH', token);
    }
    if (environment.salesForceProfile) await this.getSfProfile(user);
    if (reply['idp_source'] !== 'OLO') await this.addProfiles(user, reply);
    requireNewest();
    return user;
  }

  private async addProfiles(user: AuthenticatedUser, reply: AuthenticatedUser): Promise<void> {
    const requireNewest = watchAttempt();
    user.idpProfile ??= reply.idpProfile ?? (await this.sso.getUser(reply, true));
    requireNewest();
    const loyalty: LoyaltyAccount | undefined =
      user.loyalty ?? reply.loyalty ?? user.idpProfile?.loyalty ?? user.idpProfile;
    if (loyalty?.access_token) this.state.dispatch('AUTHENTICATE_OAUTH_LOYALTY', new OAuthToken(loyalty));
    const isProfile = this.loyaltyProvider.checkProfileInstance(loyalty);
    const member = loyalty?.user ?? (isProfile ? (loyalty as PunchhUser) : null);
    try {
      user.loyaltyProfile = member && (await this.loyaltyProvider.getLoyaltyProfile(member));
    } catch (failure) {
      logFailure('failed to find associated profile for user: ', failure);
    }
    delete user.idpProfile?.loyalty;
  }

  /** The tokens of an attempt that has signed nobody in. */
  private clearTokens(): void {
    const { authentication, authenticationOauth, punchhUser } = this.state.current;
    if (!authentication && (authenticationOauth || punchhUser)) this.state.dispatch('AUTHENTICATE', null);
  }

  // The platform's interface: nothing in this app uses what follows.

  private readonly loyalty = inject(LoyaltyFlow);
  private readonly placedOrders = inject(PlacedOrderFlow);

  /** Signs in with the token of the loyalty service's own sign-in page. */
  async authenticateWithSocial(token: RawRecord): Promise<AppAction<'AUTHENTICATE'>> {
    return this.withRollback(async (requireNewest) => {
      const request = this.startSocialRequest(token);
      request.contactnumber = token['contactnumber'] || token['contactdetails'] || token['phone'];
      const user = await this.sso.getOrCreateFromSocial(request);
      requireNewest();
      return this.authenticateWithSocialSuccess(user);
    });
  }

  async authenticateWithSocialSuccess(user: AuthenticatedUser): Promise<AppAction<'AUTHENTICATE'>> {
    const requireNewest = watchAttempt();
    if (environment.ssoProvider) await this.sso.getUser(user);
    if (environment.salesForceProfile) await this.getSfProfile(user);
    requireNewest();
    const action = await this.publishGuest(user);
    this.events.accountLogin(new AccountLoginEvent({ type: 'sso', success: true }));
    return action;
  }

  /** Takes over the session of another of the brand's sites. */
  async siteTransferAuth(token: RawRecord): Promise<AppAction<'AUTHENTICATE'>> {
    return this.withRollback(async (requireNewest) => {
      const request = this.startSocialRequest(token);
      if (environment.sessionm) await this.loyalty.getSessionMUser();
      const user = await this.oloIDP.getOrCreateFromSocial(request);
      requireNewest();
      const action = await this.publishGuest(user);
      await this.placedOrders.getRecentOrders();
      return action;
    });
  }

  /** Stores the outside token and builds the request that signs in with it. */
  private startSocialRequest({ access_token: providertoken, ...token }: RawRecord): SocialAuthRequest {
    if (providertoken) {
      this.state.dispatch('AUTHENTICATE_OAUTH', new OAuthToken({ ...token, access_token: providertoken }));
    }
    return new SocialAuthRequest({ providertoken, provider: environment.oauthProvider });
  }
}
