/*
 * Creates accounts, changes them and keeps the sign-in state in step. Each flow asks the sign-in
 * provider or the ordering backend first, and reports its analytics event only after that call has
 * succeeded. Profile changes take one more step when the provider doesn't hold the ordering
 * account itself: the new profile is synced to the ordering backend, and the user read from there
 * becomes the signed-in guest.
 */
import {
  type LoyaltySignUp,
  type PasswordChange,
  type SignUp,
  SignUpPendingResult,
  SocialAuthRequest,
} from '../../core/models/account/account';
import type { ProfileForm } from '../../core/models/account/profile-form';
import type { RawRecord } from '../../core/models/base-model';
import { AccountCreatedEvent, AccountUpdatedEvent } from '../../core/models/events/events';
import type { Order } from '../../core/models/order/order';
import type { AuthenticatedUser, UserBase } from '../../core/models/account/user';
import { environment } from '../../core/settings/environment';
import type { AppAction } from '../app/app-state-reducer';
import { sameGuest } from '../app/same-guest';
import { ContactActions } from './contact-actions';

/** Creating an account and changing it. */
export abstract class AccountActions extends ContactActions {
  /** Signs the new guest in, unless the account has to be confirmed first: then the provider's answer says so. */
  async createUser(
    signUp: LoyaltySignUp | SignUp,
    challengeResponse?: string | null,
  ): Promise<AppAction<'AUTHENTICATE'> | SignUpPendingResult> {
    return this.wholly(async () => {
      const reply = await this.zenmurSSOProvider.createUser(signUp, challengeResponse);
      // Nobody is signed in yet, so this leaves before `authSuccess` and no account event is
      // reported.
      if (reply instanceof SignUpPendingResult) return reply;
      const action = await this.authSuccess(reply as AuthenticatedUser);
      const profile = environment.supportsAPIv5 ? reply : null;
      this.eventStateActions.accountCreated(
        new AccountCreatedEvent({ type: 'email', success: true, profile }),
      );
      return action;
    });
  }

  /** Makes an account of what a guest told with an order. */
  createUserFromOrder(order: Order, password: string, optin = false): Promise<AppAction<'AUTHENTICATE'>> {
    const create = async () => {
      const user = await this.oloOrderingService.createUserFromOrder(order, password, optin);
      const action = await this.enter(user);
      this.eventStateActions.accountCreated(new AccountCreatedEvent({ type: 'from_order', success: true }));
      return action;
    };
    // `recorded` is outermost, so a failure in any step, from creating the account to reporting
    // it, is kept for the alert and thrown on as its inner `error` where it has one.
    return this.recorded(() => this.wholly(create));
  }

  async updateUser(update: ProfileForm | UserBase): Promise<void> {
    // The getter throws when nobody is signed in; in an async method that becomes a rejected
    // promise, before anything is sent.
    const { guest } = this;
    // Taken before the first wait, since it has to compare with the guest who asked for the
    // change.
    const isSameGuest = sameGuest(this.store);
    const updated = await this.zenmurSSOProvider.updateUser(update as ProfileForm, guest);
    // Matches either word anywhere in the provider's name, in capitals only. Such a provider's
    // answer already is the ordering user; any other profile goes through `synced`.
    const isOrderingAccount = /OLO|ZENMUR/.test(this.zenmurSSOProvider.getProvider());
    const user = isOrderingAccount ? (updated as AuthenticatedUser) : await this.synced(updated);
    // Without this check, a guest who signed out during the calls would be signed in again by
    // `AUTHENTICATE` below.
    if (!isSameGuest()) return;
    const profile = environment.supportsAPIv5 ? changesIn(user, guest) : null;
    this.eventStateActions.accountUpdated(
      new AccountUpdatedEvent({ type: 'profile', success: true, profile }),
    );
    this.dispatch('AUTHENTICATE', user);
  }

  forgotPassword(email: string): Promise<any> {
    return this.recorded(() => this.zenmurSSOProvider.forgotPassword(email));
  }

  async updatePassword(change: PasswordChange): Promise<any> {
    return this.zenmurSSOProvider.updatePassword(change, this.guest);
  }

  async refreshToken(): Promise<void> {
    if (environment.ssoProvider === 'SESSIONM') await this.refreshSessionMAuthentication();
  }

  /** That service's tokens are no longer refreshed. */
  async refreshSessionMAuthentication(): Promise<void> {}

  /** Retired: accounts are moved by the sign-in page. */
  migrateUser(_email?: string): Promise<never> {
    // Rejects without a reason, so a handler receives undefined and can't read fields of it
    // unguarded.
    return Promise.reject();
  }

  getSfProfile(_profile?: unknown): Promise<never> {
    return Promise.reject({ error: 'getSFProfile is deprecated' });
  }

  /** Brings the ordering backend's account in line with a changed profile. */
  private async synced(profile: any): Promise<AuthenticatedUser> {
    try {
      const request = new SocialAuthRequest({
        provider: environment.oauthProvider,
        providertoken: this.appState.authenticationOauth?.access_token,
        contactnumber: profile.phone,
      });
      // The inner call has to finish first: its answer is what `getUser` looks the ordering user
      // up by.
      const user = await this.oloIDPService.getUser(await this.zenmurSSOProvider.syncProfileToOlo(request));
      const isProfile = this.zenmurLoyaltyProvider.checkProfileInstance(profile);
      // A profile that the loyalty provider recognises is the member itself; otherwise the member
      // is looked for inside it, and may be undefined.
      const member = isProfile ? profile : profile.loyalty?.user;
      user.loyaltyProfile = await this.zenmurLoyaltyProvider.getLoyaltyProfile(member);
      user.idpProfile = profile.idpProfile ?? profile;
      return user;
    } catch (failure) {
      // Recorded here because `updateUser` doesn't wrap its steps in `recorded`; thrown again so
      // that it stops before signing in with a half-synced user.
      this.errors(failure);
      throw failure;
    }
  }
}

/** What of the former record is different now. */
function changesIn(user: RawRecord, former: RawRecord): RawRecord {
  // Only names of the former record count, compared by identity. From `{ city: 'A', phone: '1' }`
  // to `{ city: 'A', phone: '2', zip: '3' }` the result is `{ phone: '2' }`: `zip` is new and left
  // out, while a nested object that was rebuilt counts as changed.
  const changed = Object.keys(former).filter((name) => user[name] !== former[name]);
  return Object.fromEntries(changed.map((name) => [name, user[name]]));
}
