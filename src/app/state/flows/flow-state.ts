import { Injectable, inject } from '@angular/core';
import { HttpCache } from '../../core/http/cache/http-cache';
import type { AuthenticatedUser } from '../../core/models/account/user';
import type { Basket } from '../../core/models/basket/basket';
import type { AppState } from '../app/app-state';
import { guestIdentity } from '../app/guest-identity';
import { sameGuest } from '../app/same-guest';
import { RootStore } from '../root-state';
import type { ActionType, AppAction, BareActionType, PayloadOf } from '../store-actions';

/** How the flows read and write the store. */
@Injectable({ providedIn: 'root' })
export class FlowState {
  private readonly store = inject(RootStore);
  private readonly httpCache = inject(HttpCache);

  /** The state at this moment. Read it again after every `await`. */
  get current(): AppState {
    return this.store.getValue().appState;
  }

  /** The signed-in guest; throws when there is none. */
  requireGuest(): AuthenticatedUser {
    const { authentication } = this.current;
    if (!authentication) throw new Error('Please sign in first.');
    return authentication;
  }

  /** The open basket; throws when there is none. */
  requireBasket(): Basket {
    const { basket } = this.current;
    if (!basket) throw new Error('Please choose a restaurant first.');
    return basket;
  }

  dispatch<T extends BareActionType>(type: T): AppAction<T>;
  dispatch<T extends ActionType>(type: T, payload: PayloadOf<T>): AppAction<T>;
  dispatch(type: ActionType, payload?: PayloadOf<ActionType>): AppAction {
    // The cache is cleared first, or a subscriber could read the former guest's responses for the new one.
    if (this.changesGuest({ type, payload } as AnyAction)) this.httpCache.forgetGuest();
    return this.store.dispatch(type, payload);
  }

  /** Returns a check that holds until the present guest signs out or another one signs in. */
  watchGuest(): () => boolean {
    return sameGuest(this.store);
  }

  /** Stores what `read` returns, unless the guest has changed by then. */
  async storeForGuest<T extends ActionType>(
    type: T,
    read: () => Promise<PayloadOf<T>>,
  ): Promise<AppAction<T>> {
    const isSameGuest = this.watchGuest();
    const payload = await read();
    return isSameGuest() ? this.dispatch(type, payload) : { type, payload };
  }

  private changesGuest({ type, payload }: AnyAction): boolean {
    const { authentication, authenticationOauth } = this.current;
    // A failed sign-in, which has put nobody there, may have left answers behind.
    if (type === 'AUTHENTICATE') return !payload || guestIdentity(payload) !== guestIdentity(authentication);
    return type === 'AUTHENTICATE_OAUTH' && payload?.access_token !== authenticationOauth?.access_token;
  }
}

/** Every action as one union, so that checking `type` narrows `payload`. */
type AnyAction = { [T in ActionType]: AppAction<T> }[ActionType];
