import { Injectable, inject } from '@angular/core';
import type * as events from '../../core/models/events/events';
import { RootStore } from '../root-state';

/** The only way to raise an analytics event. */
@Injectable({ providedIn: 'root' })
export class EventStateActions {
  private readonly store = inject(RootStore);

  readonly storeViewed = this.raises<events.StoreViewedEvent>('STORE_VIEWED');
  readonly locationSearched = this.raises<events.LocationSearchedEvent>('LOCATION_SEARCHED');
  readonly accountUpdated = this.raises<events.AccountUpdatedEvent>('ACCOUNT_UPDATED');
  readonly accountLogin = this.raises<events.AccountLoginEvent>('ACCOUNT_LOGIN');
  readonly accountCreated = this.raises<events.AccountCreatedEvent>('ACCOUNT_CREATED');
  readonly addedToBasket = this.raises<events.AddedToBasketEvent[]>('ADD_TO_BASKET');
  readonly removedFromBasket = this.raises<events.RemovedFromBasketEvent[]>('REMOVE_FROM_BASKET');
  readonly productClicked = this.raises<events.ProductClickedEvent>('PRODUCT_CLICKED');
  readonly productImpression = this.raises<events.ProductImpressionEvent[]>('PRODUCT_IMPRESSION');
  readonly productViewed = this.raises<events.ProductViewedEvent>('PRODUCT_VIEWED');
  readonly checkoutClicked = this.raises<events.CheckoutClickedEvent>('CHECKOUT_CLICKED');
  readonly checkout = this.raises<events.CheckoutEvent>('CHECKOUT');
  readonly confirmation = this.raises<unknown>('CONFIRMATION');
  readonly cancel = this.raises<events.OrderCancelledEvent>('CANCEL');
  /** The name of the product list in which the guest chose a product. */
  readonly context = this.raises<string>('CONTEXT');
  readonly pageViewed = this.raises<events.PageViewedEvent>('PAGE_VIEWED');
  readonly genericEvent = this.raises<events.GenericTrackingEvent>('GENERIC_TRACKING_EVENT');
  readonly cartViewed = this.raises<events.CartViewedEvent>('CART_VIEWED');
  readonly menuViewed = this.raises<events.MenuViewedEvent>('MENU_VIEWED');
  readonly discountAdded = this.raises<events.DiscountAddedEvent>('DISCOUNT_ADDED');
  readonly startOrder = this.raises<events.StartOrderEvent>('START_ORDER');

  private raises<T>(type: string) {
    return (payload: T) => this.store.dispatch(type, payload);
  }
}
