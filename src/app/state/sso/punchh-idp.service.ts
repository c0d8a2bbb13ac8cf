/*
 * Signs guests in at the loyalty service and passes the token received there to the ordering
 * backend. Password login, sign-up and Apple or Facebook sign-in meet in getOrderingAccount, and
 * the answers of both services are merged into one AuthenticatedUser for the caller. These flows
 * call watchAttempt before their first request and run the check it returns before they write to
 * the store, so that order has to stay. Profile and password changes are single requests that
 * leave the store alone.
 */
import { Injectable, inject } from '@angular/core';
import { backend } from '../../core/clients/backend';
import { get, post, put, remove } from '../../core/clients/calls';
import { ApiHelper } from '../../core/http/api-helper';
import { HttpCache } from '../../core/http/cache/http-cache';
import { requireRecord } from '../../core/http/failures';
import {
  AppleSignInRequest,
  type LoyaltySignUp,
  type PasswordChange,
  type PunchhCredentials,
  SocialAuthRequest,
} from '../../core/models/account/account';
import type { ProfileForm } from '../../core/models/account/profile-form';
import { SsoProvider } from '../../core/models/enums';
import { PunchhUser } from '../../core/models/loyalty/loyalty';
import { OAuthToken, SsoAuthResponse } from '../../core/models/account/token';
import { AuthenticatedUser } from '../../core/models/account/user';
import type { FacebookSignInRequest, ZenmurSSOProvider } from '../../core/providers/sso-provider';
import { environment } from '../../core/settings/environment';
import { watchAttempt } from '../app/sign-in-attempts';
import { RootStore } from '../root-state';
import { loyaltyProfileBody } from './loyalty-profile-body';

/**
 * Only the phone is typed because getOrderingAccount reads it by name; the rest of the user goes
 * unread into PunchhUser.
 */
interface ProfileReply {
  user?: Pick<PunchhUser, 'phone'>;
}

interface LoginReply extends ProfileReply {
  access_token: { token: string; refresh_token: string };
}

/** Signs guests in at the loyalty service, and with its token at the ordering backend. */
@Injectable({ providedIn: 'root' })
export class PunchhIDPService implements ZenmurSSOProvider {
  private readonly api = inject(ApiHelper);
  private readonly cache = inject(HttpCache);
  private readonly store = inject(RootStore);
  private readonly http = backend(() => environment.apiBaseUrl).http;

  constructor() {
    if (environment.supportsAPIv5 && !environment.production) {
      console.warn('PunchhIDPService endpoints are deprecated in api v5');
    }
  }

  getProvider() {
    return SsoProvider.PUNCHH;
  }

  async login({ code, email, password }: PunchhCredentials, challengeResponse?: string | null) {
    // Taken before the request, so that attempts are ordered by when they began and not by when
    // they were answered.
    const requireNewest = watchAttempt();
    // An empty code counts as absent and takes redirect_uri with it, since the two belong
    // together. The body carries email and password in either case.
    const reply = await this.http.body<LoginReply>(post`/punchhv2/login`, {
      query: {
        redirect_uri: code ? environment.punchhRedirectUri : undefined,
        code: code || undefined,
        challenge_response: challengeResponse || undefined,
      },
      body: { user: { email, password } },
    });
    // The result is ignored, so this can stop the login only by throwing. It stands before the
    // dispatch to keep an overtaken login out of the store.
    requireNewest();
    this.store.dispatch('PUNCHH_USER', new PunchhUser(reply.user));
    const { token, refresh_token } = reply.access_token;
    // The ordering account is spread first, so the loyalty tokens below replace any tokens it
    // brings along.
    return new AuthenticatedUser({
      ...(await this.getOrderingAccount(token, reply.user)),
      access_token: token,
      refresh_token,
      loyaltyProfile: new PunchhUser(reply.user),
      idpProfile: new PunchhUser(reply.user),
    });
  }

  /**
   * Registers the guest and does no more: the store and the ordering backend are left to
   * createUser.
   */
  async createUserAPI(signUp: LoyaltySignUp, challengeResponse?: string | null) {
    const query = { challenge_response: challengeResponse || undefined };
    return new SsoAuthResponse(await this.http.body(post`/punchhv2/create`, { query, body: signUp }));
  }

  /**
   * A literal true as third argument selects this signature and the bare reply; the other one
   * promises a signed-in guest.
   */
  createUser(
    signUp: LoyaltySignUp,
    challenge: string | null | undefined,
    skipSignIn: true,
  ): Promise<SsoAuthResponse>;
  createUser(
    signUp: LoyaltySignUp,
    challenge?: string | null,
    skipSignIn?: boolean,
  ): Promise<AuthenticatedUser>;
  async createUser(signUp: LoyaltySignUp, challengeResponse?: string | null, skipSignIn = false) {
    const requireNewest = watchAttempt();
    const reply = await this.createUserAPI(signUp, challengeResponse);
    // Returns before the check, the dispatch and the ordering sign-in, so an account made this way
    // leaves the current session as it was.
    if (skipSignIn) return reply;
    requireNewest();
    this.store.dispatch('PUNCHH_USER', new PunchhUser(reply.user));
    return new AuthenticatedUser(await this.signInToOrdering(reply));
  }

  async updateUser(profile: ProfileForm): Promise<PunchhUser> {
    const reply = await this.http.body<PunchhUser & ProfileReply>(put`/punchhv2/update`, {
      body: { user: loyaltyProfileBody(profile) },
    });
    // A profile wrapped in `user` is unpacked into a PunchhUser; anything else, an empty reply
    // included, is passed on as it came.
    return reply?.user ? new PunchhUser(reply.user) : reply;
  }

  /** The loyalty token is long-lived, so no request is needed. */
  async refreshAuthentication() {
    // Builds a new object from the authentication held in the store, so the tokens stay the same.
    return new AuthenticatedUser(this.store.getValue().appState.authentication);
  }

  async getUser() {
    const reply = await this.http.body<ProfileReply | null>(get`/punchhv2/user`);
    // Accepts the profile wrapped in `user` or bare. A null reply stays null up to requireRecord,
    // which is asked for a record with an email.
    return new PunchhUser(requireRecord<object>(reply?.user ?? reply, 'email'));
  }

  /**
   * Uses the same endpoint as updateUser, but sends password fields only. The new password also
   * serves as its own confirmation, so a typing mistake has to be caught before this call.
   */
  async updatePassword({ currentpassword, newpassword }: PasswordChange) {
    const user = {
      current_password: currentpassword,
      password: newpassword,
      password_confirmation: newpassword,
    };
    return new PunchhUser(await this.http.body(put`/punchhv2/update`, { body: { user } }));
  }

  forgotPassword(email: string) {
    return this.http.body(post`/punchhv2/password`, { body: { user: { email } } });
  }

  async getOrCreateFromSocial(request: SocialAuthRequest | AppleSignInRequest) {
    const requireNewest = watchAttempt();
    const reply = await this.connect(request);
    // Reached for providers other than Apple and Facebook, as those two give an object. The
    // ordering backend then gets the request directly, and the cache and the store are not touched
    // here.
    if (!reply) return this.api.authenticateWithSocial(request as SocialAuthRequest);

    const account = await this.signInToOrdering(reply);
    // Runs after both requests and before the cache is cleared; otherwise an overtaken attempt
    // could drop answers that belong to the newer guest.
    requireNewest();
    // The cache still holds the answers for the previous guest.
    this.cache.forgetGuest();
    this.store.dispatch('AUTHENTICATE_OAUTH', new OAuthToken(reply.oauth));
    return new AuthenticatedUser({
      ...account,
      loyalty: new PunchhUser(reply.user),
      idpProfile: new PunchhUser(reply.user),
    });
  }

  async connectWithFacebook(body: FacebookSignInRequest) {
    return new SsoAuthResponse(await this.http.body(post`/punchhv2/facebook`, { body }));
  }

  async connectWithApple(body: AppleSignInRequest) {
    return new SsoAuthResponse(await this.http.body(post`/apple/signin`, { body }));
  }

  checkProfileInstance(value: unknown) {
    return value instanceof PunchhUser;
  }

  logout(authentication: AuthenticatedUser) {
    return this.api.logout(authentication);
  }

  syncProfileToOlo(request: SocialAuthRequest) {
    return this.api.authenticateWithSocial(request);
  }

  /** Signs in at the loyalty service with an Apple or Facebook token. It accepts no other provider's. */
  private async connect(request: SocialAuthRequest | AppleSignInRequest) {
    // Has to come first: the test narrows the union, and only a SocialAuthRequest is read for its
    // provider and token below.
    if (request instanceof AppleSignInRequest) return this.connectWithApple(request);
    if (request.provider !== 'FACEBOOK') return undefined;
    return this.connectWithFacebook({ user: { facebook_access_token: request.providertoken } });
  }

  /**
   * Without `oauth` both tokens become null, and the ordering backend is still asked, with a null
   * token.
   */
  private async signInToOrdering({ oauth, user }: SsoAuthResponse) {
    const { access_token = null, refresh_token = null } = oauth ?? {};
    return { ...(await this.getOrderingAccount(access_token, user)), access_token, refresh_token };
  }

  /**
   * Presents the loyalty token as if it came from a social provider, under the name the
   * environment sets. A missing phone is sent as null, not left out.
   */
  private getOrderingAccount(token: string | null, user?: { phone?: string | null } | null) {
    return this.api.authenticateWithSocial(
      new SocialAuthRequest({
        provider: environment.oauthProvider,
        providertoken: token,
        contactnumber: user?.phone ?? null,
      }),
    );
  }

  // The platform's interface: nothing in this app uses what follows.

  connectWithGoogle(): Promise<never> {
    // Rejects with a plain object, not an Error, so a handler finds the text in `error` and there
    // is no `message`.
    return Promise.reject({ error: 'Google SSO Not Supported' });
  }

  authWithAccessCode(): Promise<never> {
    return Promise.reject({ error: 'Not Supported for punchh' });
  }

  deleteUser() {
    return this.http.body(remove`/user`);
  }
}
