/*
 * Holds the analytics slice of the state: an optional field for each kind of event, and a table
 * that says which action belongs to which field. The payload types and the reducer both come from
 * that one table, so they can't drift apart. A new event needs its field in `EventState` and its
 * entry in the table before a selector can read it by name.
 */
import type * as events from '../../core/models/events/events';
import { type FieldPayloads, fieldReducer } from '../slice';

/** The last payload of each analytics event. */
export interface EventState {
  addedToBasket?: events.AddedToBasketEvent[];
  removedFromBasket?: events.RemovedFromBasketEvent[];
  productClicked?: events.ProductClickedEvent;
  productViewed?: events.ProductViewedEvent;
  productImpressions?: events.ProductImpressionEvent[];
  checkoutClicked?: events.CheckoutClickedEvent;
  checkout?: events.CheckoutEvent;
  orderCancelled?: events.OrderCancelledEvent;
  /** The name of the product list in which the guest chose a product. */
  context?: string;
  pageViewed?: events.PageViewedEvent;
  accountCreated?: events.AccountCreatedEvent;
  accountLogin?: events.AccountLoginEvent;
  accountUpdated?: events.AccountUpdatedEvent;
  locationSearched?: events.LocationSearchedEvent;
  storeViewed?: events.StoreViewedEvent;
  /**
   * The selectors' `confirmation` stream doesn't read this field: it gives each subscriber null
   * and then stays silent.
   */
  confirmationPageViewed?: unknown;
  genericTrackingEvent?: events.GenericTrackingEvent;
  cartViewed?: events.CartViewedEvent;
  menuViewed?: events.MenuViewedEvent;
  discountAdded?: events.DiscountAddedEvent;
  startOrder?: events.StartOrderEvent;
}

/**
 * `as const` keeps the literal field names; widened to `string`, they could no longer lead from an
 * action to its own payload type.
 */
const eventStateFields = {
  ADD_TO_BASKET: 'addedToBasket',
  REMOVE_FROM_BASKET: 'removedFromBasket',
  PRODUCT_CLICKED: 'productClicked',
  PRODUCT_IMPRESSION: 'productImpressions',
  PRODUCT_VIEWED: 'productViewed',
  CHECKOUT_CLICKED: 'checkoutClicked',
  CHECKOUT: 'checkout',
  CANCEL: 'orderCancelled',
  CONTEXT: 'context',
  PAGE_VIEWED: 'pageViewed',
  ACCOUNT_CREATED: 'accountCreated',
  ACCOUNT_LOGIN: 'accountLogin',
  ACCOUNT_UPDATED: 'accountUpdated',
  LOCATION_SEARCHED: 'locationSearched',
  STORE_VIEWED: 'storeViewed',
  CONFIRMATION: 'confirmationPageViewed',
  GENERIC_TRACKING_EVENT: 'genericTrackingEvent',
  CART_VIEWED: 'cartViewed',
  MENU_VIEWED: 'menuViewed',
  DISCOUNT_ADDED: 'discountAdded',
  START_ORDER: 'startOrder',
} as const;

export type EventPayloads = FieldPayloads<EventState, typeof eventStateFields>;

/**
 * An empty object is a valid start because every field is optional.
 */
export const eventStateReducer = fieldReducer<EventState>({}, eventStateFields);
