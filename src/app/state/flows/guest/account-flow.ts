/*
 * Creates accounts and saves changes to profile, password and contact preferences. New accounts go
 * through `SignInFlow`, which publishes the guest; changes go to the sign-on provider or the
 * ordering backend and reach the state by a dispatch. Since the guest can change during any
 * request, results are checked against the guest who asked before they are stored. `FlowFailures`
 * records what goes wrong in most of these calls, and a refused read of contact data also ends the
 * session.
 */
import { Injectable, inject } from '@angular/core';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { provesNothing } from '../../../core/http/failures';
import {
  type LoyaltySignUp,
  type PasswordChange,
  type SignUp,
  SignUpPendingResult,
  SocialAuthRequest,
} from '../../../core/models/account/account';
import {
  ContactDetails,
  ContactOptions,
  type ContactOptionsUpdate,
} from '../../../core/models/account/contact';
import type { ProfileForm } from '../../../core/models/account/profile-form';
import { type AuthenticatedUser, UserBase } from '../../../core/models/account/user';
import type { RawRecord } from '../../../core/models/base-model';
import { AccountCreatedEvent, AccountUpdatedEvent } from '../../../core/models/events/events';
import type { Order } from '../../../core/models/order/order';
import { ZenmurLoyaltyProvider } from '../../../core/providers/loyalty-provider';
import type { SsoProfile } from '../../../core/models/account/sso-profile';
import { ZenmurSSOProvider } from '../../../core/providers/sso-provider';
import { environment } from '../../../core/settings/environment';
import type { RequireNewest } from '../../app/sign-in-attempts';
import { EventStateActions } from '../../events/event-state-actions';
import { OloIDPService } from '../../sso/olo-idp.service';
import type { AppAction } from '../../store-actions';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
import { SessionEnd } from '../session-end';
import { SignInFlow } from './sign-in-flow';

/** Creates and changes the account. Version 5 of the backend keeps contact details and options in the profile. */
@Injectable({ providedIn: 'root' })
export class AccountFlow {
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly events = inject(EventStateActions);
  private readonly sso = inject(ZenmurSSOProvider);
  private readonly oloIDP = inject(OloIDPService);
  private readonly loyaltyProvider = inject(ZenmurLoyaltyProvider);
  private readonly signIn = inject(SignInFlow);

  /** Signs the new guest in, unless the account has to be confirmed first: then the provider's answer says so. */
  async createUser(
    signUp: LoyaltySignUp | SignUp,
    challengeResponse?: string | null,
  ): Promise<AppAction<'AUTHENTICATE'> | SignUpPendingResult> {
    return this.signIn.withRollback(async (requireNewest) => {
      const reply = await this.sso.createUser(signUp, challengeResponse);
      // Stops here if another sign-in has begun meanwhile. It has to come before `authSuccess`, or
      // a slow reply could replace the guest who signed in later.
      requireNewest();
      // A pending account leaves before `authSuccess`, so nobody is signed in and no
      // `accountCreated` event goes out.
      if (reply instanceof SignUpPendingResult) return reply;
      const action = await this.signIn.authSuccess(reply);
      const profile = environment.supportsAPIv5 ? reply : null;
      this.events.accountCreated(new AccountCreatedEvent({ type: 'email', success: true, profile }));
      return action;
    });
  }

  /**
   * Saves the profile with the sign-on provider, then publishes the resulting user. Failures of
   * the provider's own call are not recorded here, so callers that want them recorded wrap this
   * method, as the contact methods do.
   */
  async updateUser(update: ProfileForm | UserBase): Promise<void> {
    const guest = this.state.requireGuest();
    const isSameGuest = this.state.watchGuest();
    const updated = await this.sso.updateUser(update as ProfileForm, guest);
    // A provider whose name contains OLO or ZENMUR answers with the ordering user itself. The
    // answer of any other is a foreign profile, from which the ordering user has yet to be
    // fetched.
    const isOrderingAccount = /OLO|ZENMUR/.test(this.sso.getProvider());
    const user = isOrderingAccount ? (updated as AuthenticatedUser) : await this.syncOrderingAccount(updated);
    // The save itself stands, but its result belongs to a guest who has left: neither the event
    // nor the dispatch may follow.
    if (!isSameGuest()) return;
    // Compared with the guest read before the request, so the event carries just what this update
    // has changed.
    const profile = environment.supportsAPIv5 ? pickChangedFields(user, guest) : null;
    this.events.accountUpdated(new AccountUpdatedEvent({ type: 'profile', success: true, profile }));
    this.state.dispatch('AUTHENTICATE', user);
  }

  forgotPassword(email: string): Promise<unknown> {
    return this.failures.recordOnFailure(() => this.sso.forgotPassword(email));
  }

  /**
   * Being `async`, this turns the throw of `requireGuest` into a rejection. Failures go to the
   * caller unrecorded.
   */
  async updatePassword(change: PasswordChange): Promise<unknown> {
    return this.sso.updatePassword(change, this.state.requireGuest());
  }

  /**
   * The order of the wrappers matters: `loadForGuest` records the failure first, and
   * `endSessionOnFailure` then judges what `record` has thrown. That is often the bare response
   * body, to which `record` adds the status of an outage.
   */
  getContactDetails(): Promise<AppAction<'USER_CONTACT_DETAILS'>> {
    return this.endSessionOnFailure(() =>
      this.failures.loadForGuest('USER_CONTACT_DETAILS', async () =>
        environment.supportsAPIv5
          ? new ContactDetails({ contactdetails: this.state.requireGuest().phone })
          : this.oloIDP.contactDetails(this.state.requireGuest()),
      ),
    );
  }

  async getContactOptions(): Promise<void> {
    await this.endSessionOnFailure(() =>
      this.failures.loadForGuest('USER_CONTACT_OPTIONS', async () => {
        const guest = this.state.requireGuest();
        return environment.supportsAPIv5
          ? new ContactOptions({ emailreceipts: guest.emailOptIn, sms_opt_in: guest.smsOptin })
          : this.oloIDP.contactOptions(guest);
      }),
    );
  }

  async updateContactDetails(details: ContactDetails): Promise<void> {
    // The payload is stored only if the same guest is still there once the save is done. In
    // version 5 the save goes through `updateUser`, whose failures are thereby recorded as well.
    await this.failures.loadForGuest('USER_CONTACT_DETAILS', async () => {
      const { contactdetails } = details;
      const guest = this.state.requireGuest();
      if (!environment.supportsAPIv5) return this.oloIDP.updateContactDetails(guest, details);
      await this.updateUser(new UserBase({ phone: contactdetails }));
      return new ContactDetails({ contactdetails });
    });
  }

  /** Saves the preferences. The state keeps the old ones until `getContactOptions` is called. */
  async updateContactOptions(options: ContactOptionsUpdate): Promise<void> {
    let success = false;
    try {
      await this.failures.recordOnFailure(async () => {
        const guest = this.state.requireGuest();
        if (environment.supportsAPIv5) await this.updateUser(buildProfileUpdate(options, guest));
        else await this.oloIDP.updateContactOptions(guest, options);
      });
      success = true;
    } finally {
      // Goes out on success and failure alike, and the failure still reaches the caller. In
      // version 5 a successful `updateUser` has sent its own event before, with the changed
      // fields.
      this.events.accountUpdated(new AccountUpdatedEvent({ type: 'profile', success }));
    }
  }

  /** Brings the ordering backend's account in line with a changed profile. */
  private syncOrderingAccount(profile: SsoProfile): Promise<AuthenticatedUser> {
    // The failure is thrown as it came, not reduced to its response body, so callers can still
    // read its status.
    return this.failures.recordUnchangedOnFailure(async () => {
      const request = new SocialAuthRequest({
        provider: environment.oauthProvider,
        providertoken: this.state.current.authenticationOauth?.access_token,
        contactnumber: profile.phone,
      });
      // Two requests in a row: the first passes the profile on to the ordering backend, and its
      // answer is what the second needs to get the user.
      const user = await this.oloIDP.getUser(await this.sso.syncProfileToOlo(request));
      const isProfile = this.loyaltyProvider.checkProfileInstance(profile);
      // The profile may itself be the loyalty member or carry one in `loyalty.user`. With neither,
      // `member` is undefined.
      const member = isProfile ? profile : profile.loyalty?.user;
      user.loyaltyProfile = await this.loyaltyProvider.getLoyaltyProfile(member);
      user.idpProfile = profile.idpProfile ?? profile;
      return user;
    });
  }

  /** A session that is refused its own contact data is over. */
  private async endSessionOnFailure<T>(read: () => Promise<T>): Promise<T> {
    const isSameGuest = this.state.watchGuest();
    try {
      return await read();
    } catch (failure) {
      // An outage says nothing about the session, so only a failure that proves something ends it.
      // The sign-out runs in the background, and the caller gets the failure without waiting for
      // it.
      if (isSameGuest() && !provesNothing(failure)) this.sessionEnd.endInBackground();
      throw failure;
    }
  }

  // The platform's interface: nothing in this app uses what follows.

  private readonly ordering = inject(OloOrderingService);

  /** Retired: accounts are moved by the sign-in page. */
  migrateUser(_email?: string): Promise<never> {
    // Rejects without a reason, so a handler must not read fields of the caught value.
    return Promise.reject();
  }

  /** Creates an account from the contact details of an order. */
  createUserFromOrder(order: Order, password: string, optin = false): Promise<AppAction<'AUTHENTICATE'>> {
    // Follows the order of `createUser`: the check for a newer sign-in comes right after the
    // request and before the guest is published.
    const create = async (requireNewest: RequireNewest) => {
      const user = await this.ordering.createUserFromOrder(order, password, optin);
      requireNewest();
      const action = await this.signIn.publishGuest(user);
      this.events.accountCreated(new AccountCreatedEvent({ type: 'from_order', success: true }));
      return action;
    };
    // Recording is the outer step, so it sees what `withRollback` throws. An overtaken sign-in
    // passes through it unrecorded.
    return this.failures.recordOnFailure(() => this.signIn.withRollback(create));
  }
}

/** The fields of `former` that have another value in `user`, with their new values. */
function pickChangedFields(user: RawRecord, former: RawRecord): RawRecord {
  // Only the fields of `former` are looked at, and by identity. From `{ phone: '1', email: 'a' }`
  // to `{ phone: '2', email: 'a', city: 'x' }` the result is `{ phone: '2' }`: the new `city` is
  // left out. A nested object counts as changed when it is another instance, even with equal
  // content.
  const changed = Object.keys(former).filter((name) => user[name] !== former[name]);
  return Object.fromEntries(changed.map((name) => [name, user[name]]));
}

/**
 * Options that are not given are passed as undefined, while email and phone are repeated from the
 * guest.
 */
const buildProfileUpdate = (options: RawRecord, { email, phone }: UserBase) =>
  new UserBase({
    smsOptin: options['sms_opt_in'],
    emailOptIn: options['marketing_email_subscription'],
    pushOptIn: options['marketing_pn_subscription'],
    email,
    phone,
  });
