import { inject } from '@angular/core';
import { OloOrderingService } from '../../core/clients/ordering-client';
import { ZenmurLocationService } from '../../core/clients/location-client';
import { extractErrorMessage, isUnanswered } from '../../core/http/failures';
import { HttpCache } from '../../core/http/cache/http-cache';
import { loggable } from '../../core/http/without-tokens';
import type { Basket } from '../../core/models/basket/basket';
import type { CustomField, DeliveryAddress } from '../../core/models/basket/basket-parts';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import type { SavedDeliveryAddress } from '../../core/models/account/saved-address';
import type { TimeWanted } from '../../core/models/basket/time-wanted';
import type { AuthenticatedUser } from '../../core/models/account/user';
import { environment } from '../../core/settings/environment';
import type { DateTime } from '../../core/time/date-time';
import type { AppState } from '../app/app-state';
import type { AppAction, AppActionType, PayloadOf } from '../app/app-state-reducer';
import { EventStateActions } from '../events/event-state-actions';
import { guestIdentity } from '../app/guest-identity';
import { RootStore } from '../root-state';
import { sameGuest } from '../app/same-guest';

/** A restaurant, or the id or slug to look it up by. */
export type Store = Restaurant | number | string;

export type Address = DeliveryAddress | SavedDeliveryAddress;

/** Wall-clock time at the restaurant; a plain date counts with the device's clock. */
export type WantedTime = TimeWanted | DateTime | Date;

/**
 * What the flows have in common. Each flow is a layer on top of the ones before it, and all of them together are
 * `AppStateActions`, the one service through which screens change the state.
 */
export abstract class ActionsFrame {
  protected readonly store = inject(RootStore);
  protected readonly eventStateActions = inject(EventStateActions);
  protected readonly oloOrderingService = inject(OloOrderingService);
  protected readonly zenmurLocationService = inject(ZenmurLocationService);
  private readonly httpCache = inject(HttpCache);
  private isEndingSession = false;

  // What a layer needs of those above it.

  /** Signs the guest out. Whoever asks while it runs gets the sign-out that is under way. */
  abstract clearAuthentication(skipLogout?: boolean): Promise<void>;
  abstract refreshZenmurUser(): Promise<void>;
  abstract getContactDetails(): Promise<AppAction | void>;
  abstract getSfProfile(profile?: unknown): Promise<never>;

  abstract createBasket(
    store: Store,
    time?: WantedTime | null,
    mode?: string | null,
    address?: Address | null,
  ): Promise<void>;
  abstract transferBasket(store: Store, mode?: string | null, address?: Address | null): Promise<AppAction>;

  abstract setDeliveryMode(mode: string): Promise<void>;
  abstract makePickup(): Promise<void>;
  abstract makeCurbside(): Promise<void>;
  abstract makeDelivery(address: Address): Promise<void>;
  abstract makeDispatch(address: Address): Promise<void>;
  abstract _setDeliveryMode(mode: string, basket?: Basket): Promise<Basket>;
  abstract _setDeliveryAddress(address: Address, basket?: Basket): Promise<Basket>;
  abstract _setDispatchAddress(address: Address, basket?: Basket): Promise<Basket>;
  abstract setTimeWanted(time?: WantedTime | null, manualFire?: boolean): Promise<void>;
  abstract setCustomField(field: CustomField, basketId: string): Promise<void>;
  abstract applyCoupon(code: string): Promise<void>;

  getStore() {
    return this.store.getStore();
  }

  /** Keeps a failure for `openModalWithErrors`. A session that the backend no longer accepts ends here. */
  errors(error: any): void {
    if (Number(error?.error?.num ?? error?.num) === 101) this.endSession();
    this.dispatch('SET_ERRORS', error);
  }

  /** The state as it is at this moment: ask anew after every step that waits. */
  protected get appState(): AppState {
    return this.store.getValue().appState;
  }

  protected dispatch<T extends AppActionType>(type: T, payload?: PayloadOf<T>): AppAction<T> {
    // Before anybody hears of the new guest and reads something that was kept for the last one.
    if (this.changesGuest(type, payload)) this.httpCache.forgetGuest();
    return this.store.dispatch(type, payload);
  }

  /** The signed-in guest, for calls that can't do without. */
  protected get guest(): AuthenticatedUser {
    const { authentication } = this.appState;
    if (!authentication) throw new Error('Please sign in first.');
    return authentication;
  }

  /** The guest's open order, for calls that can't do without. */
  protected get basket(): Basket {
    const { basket } = this.appState;
    if (!basket) throw new Error('Please choose a restaurant first.');
    return basket;
  }

  /** Runs a step of a flow. Its failure is kept and passed on as the backend's own words; `label` also logs it. */
  protected async recorded<T>(step: () => Promise<T>, label?: string): Promise<T> {
    try {
      return await step();
    } catch (failure) {
      throw this.record(failure, label);
    }
  }

  /** Stores what is read for the guest, unless that guest has gone by the time of the answer. */
  protected async storeForGuest<T extends AppActionType>(
    type: T,
    read: () => Promise<PayloadOf<T>>,
  ): Promise<AppAction<T>> {
    const isSameGuest = sameGuest(this.store);
    const payload = await read();
    return isSameGuest() ? this.dispatch(type, payload) : { type, payload };
  }

  /** As `storeForGuest`, with its failure recorded. */
  protected readForGuest<T extends AppActionType>(
    type: T,
    read: () => Promise<PayloadOf<T>>,
  ): Promise<AppAction<T>> {
    return this.recorded(() => this.storeForGuest(type, read));
  }

  /** Keeps a failure and gives what to throw. Lists name refused lines, which only the caller can explain. */
  protected record(failure: any, label?: string): unknown {
    if (Array.isArray(failure)) return failure;
    if (label) this.log(label, failure);
    const payload = failure?.error || failure;
    this.errors(payload);
    return payload;
  }

  /** The app's own sign-out, which nobody waits for. Failures that come in a bunch start one. */
  protected endSession(): void {
    if (this.isEndingSession || !this.appState.authentication) return;
    this.isEndingSession = true;
    this.clearAuthentication()
      .catch((failure) => this.log('The session could not be ended: ', failure))
      .finally(() => (this.isEndingSession = false));
  }

  /**
   * Whether the session is over when the guest's own account can't be read. Without an answer nobody knows, even where
   * the device believes to be connected.
   */
  protected isSessionOver(failure: unknown): boolean {
    return !environment.ignoreLogoutReqWhenNoInternet || !isUnanswered(failure);
  }

  /** For developers; guests' tokens are masked. */
  protected log(what: string, failure: unknown): void {
    console.error(what, extractErrorMessage(failure) ?? loggable(failure));
  }

  private changesGuest(type: AppActionType, payload: any): boolean {
    const { authentication, authenticationOauth } = this.appState;
    if (type === 'AUTHENTICATE') return guestIdentity(payload) !== guestIdentity(authentication);
    return type === 'AUTHENTICATE_OAUTH' && payload?.access_token !== authenticationOauth?.access_token;
  }
}
