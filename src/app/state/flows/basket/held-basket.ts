import { Injectable, inject } from '@angular/core';
import type { AuthenticatedUser } from '../../../core/models/account/user';
import type { Basket } from '../../../core/models/basket/basket';
import { hasGuestLeft } from '../../app/guest-identity';
import type { AppAction } from '../../store-actions';
import { FlowState } from '../flow-state';

/**
 * What is known about the basket in the store, and how the backend's replies get there. Clearing the basket and
 * signing out never wait for a turn, so either may have happened by the time a reply arrives.
 */
@Injectable({ providedIn: 'root' })
export class HeldBasket {
  private readonly state = inject(FlowState);

  isHeld(basket: Basket): boolean {
    return !!this.state.current.basket && this.state.current.basket.id === basket.id;
  }

  isPaid(basket = this.state.current.basket): boolean {
    return !!basket?.id && basket.id === this.state.current.lastSessionOrder?.basket?.id;
  }

  /** Whether the basket is the pending submit's, or the copy of it. */
  isSubmitted(basket = this.state.current.basket): boolean {
    const { pendingSubmit, submittedCopyId } = this.state.current;
    return !!pendingSubmit && !!basket?.id && [pendingSubmit.basket.id, submittedCopyId].includes(basket.id);
  }

  /** The backend would let anybody pay for such a basket with the saved cards of the guest who left. */
  belongsToFormerGuest(basket = this.state.current.basket): boolean {
    return !!basket?.id && basket.id === this.state.current.formerGuestBasketId;
  }

  /** Until it has been created again for the member, its orders earn no points and take no rewards. */
  isUnclaimed(basket = this.state.current.basket): boolean {
    return !!basket?.id && basket.id === this.state.current.unclaimedBasketId;
  }

  /** Publishes the reply to a request about `asked`, unless that basket is no longer held or the reply is empty. */
  publishReply(asked: Basket, reply: Basket, type: 'SET_BASKET' | 'BASKET_TRANSFER' = 'SET_BASKET'): void {
    if (!this.isHeld(asked) || !reply?.id) return;
    // A transfer may answer with a new id.
    if (this.belongsToFormerGuest(asked)) this.state.dispatch('MARK_FORMER_GUEST_BASKET', reply.id);
    if (this.isUnclaimed(asked)) this.state.dispatch('MARK_UNCLAIMED_BASKET', reply.id);
    this.state.dispatch(type, reply);
  }

  /** Publishes a basket that was created for `owner`, who may have signed in or out since. */
  publishNew(basket: Basket, owner: AuthenticatedUser | null | undefined): AppAction<'SET_BASKET'> {
    const { authentication } = this.state.current;
    if (hasGuestLeft(owner, authentication)) this.state.dispatch('MARK_FORMER_GUEST_BASKET', basket.id);
    if (!owner && authentication) this.state.dispatch('MARK_UNCLAIMED_BASKET', basket.id);
    return this.state.dispatch('SET_BASKET', basket);
  }

  /** The result of an operation that has nothing more to publish. */
  asAction(): AppAction<'SET_BASKET'> {
    return { type: 'SET_BASKET', payload: this.state.current.basket };
  }
}
