import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { injectPart } from '../../../core/load-part';
import { GenericTrackingEvent } from '../../../core/models/events/events';
import type { AuthenticatedUser } from '../../../core/models/account/user';
import { ZenmurSSOProvider } from '../../../core/providers/sso-provider';
import { environment } from '../../../core/settings/environment';
import { atMost } from '../../../core/time/at-most';
import { guestIdentity } from '../../app/guest-identity';
import { EventStateActions } from '../../events/event-state-actions';
import { OloIDPService } from '../../sso/olo-idp.service';
import type { AppAction } from '../../store-actions';
import { BasketRenewal } from '../basket/basket-renewal';
import { BasketTurns } from '../basket/basket-turns';
import { HeldBasket } from '../basket/held-basket';
import { FlowState } from '../flow-state';
import { SubmitTracking } from '../orders/submit-tracking';

/** How long a sign-out waits for the backend. */
const patienceMs = 5000;

/** The end of a session: this device forgets the guest and keeps the bag. */
@Injectable({ providedIn: 'root' })
export class SignOutFlow {
  private readonly state = inject(FlowState);
  private readonly events = inject(EventStateActions);
  private readonly sso = inject(ZenmurSSOProvider);
  private readonly oloIDP = inject(OloIDPService);
  private readonly turns = inject(BasketTurns);
  private readonly held = inject(HeldBasket);
  private readonly renewal = inject(BasketRenewal);
  private readonly tracking = inject(SubmitTracking);
  private readonly translate = inject(TranslateService);
  private readonly loadHeadsUp = injectPart(
    () => import('../../notices/heads-up'),
    (part) => part.HeadsUp,
  );

  private lastSignOut?: Promise<void>;

  /** Ends a session without being asked to, and asks the guest to sign in again. */
  async signOut(skipLogout = false): Promise<void> {
    if (this.state.current.authentication) this.tell('Account.session_ended');
    await this.signOutOnce(skipLogout);
  }

  /**
   * Forgets the guest at once, and completes when the backend has been told and the bag re-created, or after a few
   * seconds. With `skipLogout` the backend isn't told. A call during a sign-out joins it, unless somebody signed in.
   */
  private signOutOnce(skipLogout = false): Promise<void> {
    if (this.lastSignOut && !this.state.current.authentication) return this.lastSignOut;
    const signOut = this.endGuestSession(skipLogout).finally(() => {
      if (this.lastSignOut === signOut) this.lastSignOut = undefined;
    });
    return (this.lastSignOut = signOut);
  }

  /** For the end of a visit: the next person at this device must find nothing of what was ordered and typed. */
  forgetOrders(): void {
    this.tracking.forgetPayments();
    this.state.dispatch('FORGET_VISITOR', {});
    // An order that is just being started arrives in the bag before this turn.
    void this.turns.take(async () => {
      const { memberId } = this.state.current;
      if (this.held.belongsToFormerGuest()) this.state.dispatch('FORGET_VISITOR', { memberId });
    });
  }

  /** Signing in again brings everything back to the member whose session has ended, and nothing to anybody else. */
  makeRoomFor(user: AuthenticatedUser): void {
    const { memberId, basket } = this.state.current;
    if (!memberId || memberId === guestIdentity(user)) return;
    if (basket?.hasLines()) this.tell('Account.other_bag_emptied');
    this.forgetOrders();
  }

  /** The sign-out that the guest asked for. It bypasses `clearAuthentication`, which the brand may skip. */
  async userLoggedOut(): Promise<AppAction<'USER_LOGGED_OUT'>> {
    await this.signOutOnce();
    return this.state.dispatch('USER_LOGGED_OUT');
  }

  private async endGuestSession(skipLogout: boolean): Promise<void> {
    // The backend may or may not hear of it; this device forgets the guest either way.
    const logout = atMost(patienceMs, this.tellBackend(skipLogout)).catch(() => {});
    this.state.dispatch('AUTHENTICATE', null);
    const renewal = this.turns.take(async () => {
      // An operation that waited ahead of this one may have re-created it already.
      if (this.held.belongsToFormerGuest()) await this.renewal.initializeBasket();
    });
    await atMost(patienceMs, renewal);
    // By the time the backend answers, somebody else may be signed in, and tracking would take the event for theirs.
    this.events.genericEvent(new GenericTrackingEvent({ event: 'logout', params: { user_id: undefined } }));
    await logout;
  }

  private tell(text: string): void {
    this.loadHeadsUp().then(
      (headsUp) => headsUp.tell([this.translate.instant(text)]),
      // Without a connection the notice can't be loaded; the header and the bag show what has changed.
      () => {},
    );
  }

  private async tellBackend(skipLogout: boolean): Promise<void> {
    const { authentication } = this.state.current;
    if (!authentication || skipLogout) return;
    const provider = environment.supportsAPIv5 ? this.sso : this.oloIDP;
    await provider.logout(authentication);
  }
}
