/*
 * Turns analytics events into store actions. Each property is a function made by `createRaiser`
 * for one event type; calling it with a payload dispatches that type to `RootStore`, from where
 * the event streams pass it on. Nothing is sent to an analytics service here.
 */
import { Injectable, inject } from '@angular/core';
import { RootStore } from '../root-state';
import type { PayloadOf } from '../store-actions';
import type { EventPayloads } from './event-state';

/** The only way to raise an analytics event. */
@Injectable({ providedIn: 'root' })
export class EventStateActions {
  /**
   * Declared first for the order of reading only: the raisers look up `store` when they are
   * called, not when they are made.
   */
  private readonly store = inject(RootStore);

  readonly storeViewed = this.createRaiser('STORE_VIEWED');
  readonly locationSearched = this.createRaiser('LOCATION_SEARCHED');
  readonly accountUpdated = this.createRaiser('ACCOUNT_UPDATED');
  readonly accountLogin = this.createRaiser('ACCOUNT_LOGIN');
  readonly accountCreated = this.createRaiser('ACCOUNT_CREATED');
  readonly addedToBasket = this.createRaiser('ADD_TO_BASKET');
  readonly removedFromBasket = this.createRaiser('REMOVE_FROM_BASKET');
  readonly productClicked = this.createRaiser('PRODUCT_CLICKED');
  readonly productImpression = this.createRaiser('PRODUCT_IMPRESSION');
  readonly productViewed = this.createRaiser('PRODUCT_VIEWED');
  readonly checkoutClicked = this.createRaiser('CHECKOUT_CLICKED');
  readonly checkout = this.createRaiser('CHECKOUT');
  readonly cancel = this.createRaiser('CANCEL');
  /** The name of the product list in which the guest chose a product. */
  readonly context = this.createRaiser('CONTEXT');
  readonly pageViewed = this.createRaiser('PAGE_VIEWED');
  readonly genericEvent = this.createRaiser('GENERIC_TRACKING_EVENT');
  readonly cartViewed = this.createRaiser('CART_VIEWED');
  readonly menuViewed = this.createRaiser('MENU_VIEWED');
  readonly discountAdded = this.createRaiser('DISCOUNT_ADDED');
  readonly startOrder = this.createRaiser('START_ORDER');

  /**
   * Binds the event type now and takes the payload later. The type parameter ties the two, so a
   * payload of another event fails to compile, and null is refused as well. The arrow function
   * keeps `this`, so a raiser can be handed on as a plain callback.
   */
  private createRaiser<T extends keyof EventPayloads>(type: T) {
    return (payload: NonNullable<PayloadOf<T>>) => this.store.dispatch(type, payload);
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly confirmation = this.createRaiser('CONFIRMATION');
}
