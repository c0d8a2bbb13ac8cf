import type * as events from '../core/models/events/events';

/** The payload of each event, by the name of the operation that handles it. */
export interface TrackedEvents {
  addedToBasket: events.AddedToBasketEvent[];
  removedFromBasket: events.RemovedFromBasketEvent[];
  productClicked: events.ProductClickedEvent;
  productImpressions: events.ProductImpressionEvent[];
  productViewed: events.ProductViewedEvent;
  checkoutClicked: events.CheckoutClickedEvent;
  checkoutConversion: events.CheckoutEvent;
  confirmation: events.CheckoutEvent;
  orderCancelled: events.OrderCancelledEvent;
  pageViewed: events.PageViewedEvent;
  accountCreated: events.AccountCreatedEvent;
  accountLogin: events.AccountLoginEvent;
  accountUpdated: events.AccountUpdatedEvent;
  locationSearched: events.LocationSearchedEvent;
  storeViewed: events.StoreViewedEvent;
  genericTrackingEvent: events.GenericTrackingEvent;
  cartViewed: events.CartViewedEvent;
  menuViewed: events.MenuViewedEvent;
  discountAdded: events.DiscountAddedEvent;
  startOrder: events.StartOrderEvent;
}

/** A record of the data layer, or the parameters of a plugin's event. */
export type EventRecord = Record<string, unknown>;

/** An event as the analytics plugin takes it. */
export type PluginEvent = { name?: string; params?: EventRecord };

/** Turns each payload into one back end's record; into nothing where that back end has no such event. */
export type EventBuilder<Built = EventRecord> = {
  [Name in keyof TrackedEvents]: (payload: TrackedEvents[Name]) => Built | undefined;
};

/** The operations of a provider: the events of the store, and two that screens report directly. */
export type EventHandlers = { [Name in keyof TrackedEvents]: (payload: TrackedEvents[Name]) => void } & {
  navigationTabClick(label: string): void;
  share(method: string): void;
};

/** Delivers events to one back end. It leaves out the operations that it has no use for. */
export interface TrackingProvider extends Partial<EventHandlers> {
  /** Resolves with whether the provider is active. */
  initProvider(): Promise<boolean>;
  hasInitialized(): boolean;
}
