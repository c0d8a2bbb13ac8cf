import { inject } from '@angular/core';
import { GenericTrackingEvent } from '../../core/models/events/events';
import { ZenmurSSOProvider } from '../../core/providers/sso-provider';
import { environment } from '../../core/settings/environment';
import type { AppAction } from '../app/app-state-reducer';
import { atMost } from '../../core/time/at-most';
import { OloIDPService } from '../sso/olo-idp.service';
import { CheckoutActions } from './checkout-actions';

/** The end of a session: this device forgets the guest and keeps the bag. */
export abstract class SignOutActions extends CheckoutActions {
  protected readonly zenmurSSOProvider = inject(ZenmurSSOProvider);
  protected readonly oloIDPService = inject(OloIDPService);
  private signingOut?: Promise<void>;

  /** The app's own sign-out. With `skipLogout` the backend isn't told. */
  clearAuthentication(skipLogout = false): Promise<void> {
    return this.signOut(skipLogout);
  }

  /** The sign-out that the guest asked for: it happens in any case, so it goes past `clearAuthentication`. */
  async userLoggedOut(): Promise<AppAction<'USER_LOGGED_OUT'>> {
    await this.signOut();
    return this.dispatch('USER_LOGGED_OUT');
  }

  /** Everything that was read for the guest. Pages that are still open take an empty list, but ignore a missing one. */
  protected forgetGuest(): void {
    this.dispatch('AUTHENTICATE', null);
    this.dispatch('AUTHENTICATE_OAUTH', null);
    this.dispatch('WALLET_REWARDS', null);
    this.dispatch('LOYALTY_POINTS', null);
    this.dispatch('LOYALTY_SCHEME', null);
    this.dispatch('PURCHASABLE_REWARDS', null);
    this.dispatch('AUTHENTICATE_OAUTH_LOYALTY', null);
    this.dispatch('SESSIONM_USER', null);
    this.dispatch('PUNCHH_USER', null);
    this.dispatch('COGNITO_USER', null);
    this.setPendingAccountConfirmation(null);
    this.dispatch('USER_CONTACT_DETAILS', null);
    this.dispatch('USER_CONTACT_OPTIONS', null);
    this.dispatch('USER_ADDRESSES', []);
    this.dispatch('USER_BILLING_ACCOUNTS', []);
    this.dispatch('USER_FAVORITE_LOCATIONS', []);
    this.dispatch('FAVORITE_ORDERS', []);
    this.dispatch('RECENT', []);
    this.dispatch('LIST_REWARDS', []);
    this.dispatch('SAVED_PRODUCTS', []);
    this.dispatch('SET_PUNCHH_CHALLENGES', []);
  }

  private signOut(skipLogout = false): Promise<void> {
    this.signingOut ??= this.leave(skipLogout).finally(() => (this.signingOut = undefined));
    return this.signingOut;
  }

  private async leave(skipLogout: boolean): Promise<void> {
    await this.tellBackend(skipLogout);
    this.forgetGuest();
    await this.initializeBasket();
    this.eventStateActions.genericEvent(
      new GenericTrackingEvent({ event: 'logout', params: { user_id: undefined } }),
    );
  }

  private async tellBackend(skipLogout: boolean): Promise<void> {
    const { authentication } = this.appState;
    if (!authentication || skipLogout) return;
    const provider = environment.supportsAPIv5 ? this.zenmurSSOProvider : this.oloIDPService;
    // This device forgets the guest whether the backend hears of it or not.
    await atMost(5000, provider.logout(authentication)).catch(() => {});
  }
}
