/*
 * Sends the guest's account requests to the ordering backend and wraps most answers in models.
 * Most methods take the `authtoken` from the guest passed in, while `refreshAuthentication`,
 * `syncProfileToOlo` and `deleteUser` use the one in the store and so depend on an earlier sign-in
 * having been stored. No method here dispatches anything itself: a caller has to store the user
 * that `login` returns.
 */
import { Injectable, inject } from '@angular/core';
import { backend } from '../../core/clients/backend';
import { get, post, put, remove } from '../../core/clients/calls';
import { ApiHelper } from '../../core/http/api-helper';
import { requireRecord } from '../../core/http/failures';
import {
  Login,
  type PasswordChange,
  SignUp,
  type SocialAuthRequest,
} from '../../core/models/account/account';
import { ContactDetails, ContactOptions, type ContactOptionsUpdate } from '../../core/models/account/contact';
import type { ProfileForm } from '../../core/models/account/profile-form';
import { SsoProvider } from '../../core/models/enums';
import { AuthenticatedUser } from '../../core/models/account/user';
import type { ZenmurSSOProvider } from '../../core/providers/sso-provider';
import { environment } from '../../core/settings/environment';
import { RootStore } from '../root-state';

/** The guest's account at the ordering backend. It can also sign guests in, where no other service does. */
@Injectable({ providedIn: 'root' })
export class OloIDPService implements ZenmurSSOProvider {
  private readonly api = inject(ApiHelper);
  private readonly store = inject(RootStore);
  private readonly http = backend(() => environment.apiBaseUrl).http;

  getProvider() {
    return SsoProvider.OLO;
  }

  async login(credentials: Login, challengeResponse?: string | null) {
    // Types are gone at run time, so the class is tested: a literal with the same fields is
    // refused too, before any request is made.
    if (!(credentials instanceof Login)) return Promise.reject({ error: 'login must be instanceof Login' });
    // With `||`, an empty string becomes undefined just as null does.
    const query = { challenge_response: challengeResponse || undefined };
    const { user } = await this.http.body<{ user: object }>(post`/users/authenticate`, {
      query,
      body: credentials,
    });
    return new AuthenticatedUser(user);
  }

  async createUser(signUp: SignUp) {
    if (!(signUp instanceof SignUp)) return Promise.reject({ error: 'create must be instanceof SignUp' });
    // Here the answer is the user itself, whereas `/users/authenticate` wraps it in a `user`
    // member.
    return new AuthenticatedUser(await this.http.body(post`/users/create`, { body: signUp }));
  }

  /**
   * Sends just four fields of the form; whatever else it holds doesn't reach this backend. The
   * guest must carry an `authtoken`, since the `!` below checks nothing at run time.
   */
  async updateUser(profile: ProfileForm, { authtoken }: AuthenticatedUser) {
    const { firstname, lastname, emailaddress, contactnumber } = profile;
    // An empty number becomes undefined, which JSON leaves out, so the backend keeps the number it
    // has.
    const body = { firstname, lastname, emailaddress, contactnumber: contactnumber || undefined };
    return new AuthenticatedUser(await this.http.body(put`/users/${authtoken!}`, { body }));
  }

  /**
   * Makes no request: the result is a new model built from the stored guest, so it is as old as
   * the store's copy. Use `getUser` to ask the backend.
   */
  async refreshAuthentication() {
    return new AuthenticatedUser(this.authentication);
  }

  async getUser({ authtoken }: AuthenticatedUser) {
    return new AuthenticatedUser(
      requireRecord<object>(await this.http.body(get`/users/${authtoken!}`), 'authtoken'),
    );
  }

  updatePassword(change: PasswordChange, { authtoken }: AuthenticatedUser) {
    return this.http.body(post`/users/${authtoken!}/password`, { body: change });
  }

  forgotPassword(emailaddress: string) {
    return this.http.body(post`/users/forgotpassword`, { body: { emailaddress } });
  }

  getOrCreateFromSocial(request: SocialAuthRequest) {
    return this.api.authenticateWithSocial(request);
  }

  /**
   * Tests the class, not the fields. A guest read back from storage passes as well, because
   * `restore` builds the models again.
   */
  checkProfileInstance(value: unknown) {
    return value instanceof AuthenticatedUser;
  }

  logout(authentication: AuthenticatedUser) {
    return this.api.logout(authentication);
  }

  async contactOptions({ authtoken }: AuthenticatedUser) {
    return new ContactOptions(await this.http.body(get`/users/${authtoken!}/contactoptions`));
  }

  /**
   * Resolves with the answer as it came, not as `ContactOptions`; call `contactOptions` afterwards
   * for the model.
   */
  updateContactOptions({ authtoken }: AuthenticatedUser, options: ContactOptionsUpdate) {
    return this.http.body(put`/users/${authtoken!}/contactoptions`, { body: options });
  }

  /** Nothing needs syncing: with this provider, the ordering account is the profile. */
  async syncProfileToOlo() {
    // When nobody is signed in, this resolves with the store's empty value and doesn't fail.
    return this.authentication!;
  }

  async updateContactDetails({ authtoken }: AuthenticatedUser, details: ContactDetails) {
    return new ContactDetails(
      await this.http.body(put`/users/${authtoken!}/contactdetails`, { body: details }),
    );
  }

  async contactDetails({ authtoken }: AuthenticatedUser) {
    return new ContactDetails(await this.http.body(get`/users/${authtoken!}/contactdetails`));
  }

  /**
   * Read from the store on each use and not held in a field, so a sign-in or sign-out in between
   * is noticed.
   */
  private get authentication() {
    return this.store.getValue().appState.authentication;
  }

  // The platform's interface: nothing in this app uses what follows.

  connectWithFacebook(request: SocialAuthRequest) {
    return this.api.authenticateWithSocial(request);
  }

  /**
   * Rejects and doesn't throw, so callers get it the way they get a failed request, with the same
   * `error` member that `login` uses for wrong credentials.
   */
  connectWithApple(): Promise<never> {
    return Promise.reject({ error: 'connectWithApple Not Supported for OLO IDP' });
  }

  connectWithGoogle(request: SocialAuthRequest) {
    return this.api.authenticateWithSocial(request);
  }

  authWithAccessCode(): Promise<never> {
    return Promise.reject({ error: 'authWithAccessCode Not Supported for OLO IDP' });
  }

  /**
   * Ends the account of the guest in the store. Without a token it rejects with a bare string, not
   * an object with `error`. The store is left as it is: the deleted guest stays in it until a
   * caller clears it.
   */
  deleteUser(): Promise<unknown> {
    const authtoken = this.authentication?.authtoken;
    if (!authtoken) return Promise.reject('No auth token found!');
    return this.http.body(remove`/users/${authtoken}/account`);
  }
}
