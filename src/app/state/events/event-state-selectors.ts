// The platform's interface: nothing in this app uses what follows.

import { Injectable, inject } from '@angular/core';
import { NEVER, startWith } from 'rxjs';
import type { EventState } from './event-state';
import { RootStore } from '../root-state';

/** One value stream per analytics event, each replaying the last one. */
@Injectable({ providedIn: 'root' })
export class EventStateSelectors {
  /**
   * Must stay above the streams: field initializers run from top to bottom, and each call of
   * `event` below reads `this.store` at once.
   */
  private readonly store = inject(RootStore);

  /**
   * Selected once, when the service is constructed, so subscribers to a field share one observable
   * object instead of making a selection each time.
   */
  readonly addedToBasket = this.event('addedToBasket');
  readonly removedFromBasket = this.event('removedFromBasket');
  readonly productClicked = this.event('productClicked');
  readonly productViewed = this.event('productViewed');
  readonly productImpressions = this.event('productImpressions');
  readonly checkoutClicked = this.event('checkoutClicked');
  readonly checkout = this.event('checkout');
  readonly orderCancelled = this.event('orderCancelled');
  readonly context = this.event('context');
  readonly pageViewed = this.event('pageViewed');
  readonly accountCreated = this.event('accountCreated');
  readonly accountLogin = this.event('accountLogin');
  readonly accountUpdated = this.event('accountUpdated');
  readonly locationSearched = this.event('locationSearched');
  readonly storeViewed = this.event('storeViewed');
  /** Never reaches the analytics providers. */
  readonly confirmation = NEVER.pipe(startWith(null));
  readonly genericTrackingEvent = this.event('genericTrackingEvent');
  readonly cartViewed = this.event('cartViewed');
  readonly menuViewed = this.event('menuViewed');
  readonly discountAdded = this.event('discountAdded');
  readonly startOrder = this.event('startOrder');

  getStore() {
    return this.store.getStore();
  }

  /**
   * `E` ties the name to a field of `EventState`: a misspelt name doesn't compile, and each stream
   * takes the type of its own field.
   */
  private event<E extends keyof EventState>(name: E) {
    // The slice starts as an empty object, so the field is undefined until its event is first
    // recorded; subscribers have to allow for that.
    return this.store.select(({ eventState }) => eventState[name]);
  }
}
