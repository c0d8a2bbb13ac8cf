/*
 * Describes what guests do as small records that tracking code can pass on. Each class takes a raw
 * object and copies it onto itself through `initialize`; most have no logic beyond that. The order
 * events differ, as they first build a model of the order they carry. The `declare` fields give
 * types and create no members, so an event holds what its caller passed in.
 */
import { BaseModel, RawRecord, withParts } from './base-model';
import { Basket } from './basket';
import type { BasketOrigin } from './enums';
import { Order } from './order';
import type { Restaurant } from './restaurant';

export { cleanAnalyticsPayload } from './clean-analytics-payload';
export * from './product-events';

// What the guest did, as screens and flows tell it to every tracking provider.

export class StartOrderEvent extends BaseModel {
  declare order?: Basket;
  /**
   * The template type accepts the plain text, such as 'new', as well as the enum member.
   */
  declare origin?: `${BasketOrigin}`;

  constructor(raw?: RawRecord | null) {
    super();
    // The order becomes a new `Basket` even when it already is one, so the event doesn't share the
    // live basket object itself.
    this.initialize(withParts(raw, { order: Basket }));
  }
}

export class OrderCancelledEvent extends BaseModel {
  declare orderResponse: Order;

  constructor(raw: RawRecord) {
    super();
    // Placed after the spread so that the model replaces the raw response. Unlike the other events
    // this one needs a record: reading from null would throw.
    this.initialize({ ...raw, orderResponse: new Order(raw['orderResponse']) });
  }
}

/** An event without a record of its own. */
export class GenericTrackingEvent extends BaseModel {
  declare event?: string;
  declare event_name?: string;
  declare params?: RawRecord;
  declare category?: string;
  declare action?: string;
  declare label?: string;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

export class AccountCreatedEvent extends BaseModel {
  declare type?: 'email' | 'from_order';
  declare success?: boolean;
  declare profile?: any;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

export class AccountLoginEvent extends BaseModel {
  /** "email", "sso", "apple" or a social provider's name. */
  declare type?: string;
  declare success?: boolean;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

export class AccountUpdatedEvent extends BaseModel {
  declare type?: 'profile';
  declare success?: boolean;
  declare profile?: any;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

/** A restaurant was chosen in the finder. */
export class StoreViewedEvent extends BaseModel {
  /**
   * Kept as passed in: no model is built here, so the caller has to supply a real `Restaurant`.
   */
  declare location?: Restaurant;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

export class LocationSearchedEvent extends BaseModel {
  /** The typed text, or "delivery". */
  declare term?: string;
  declare orderType?: 'delivery' | 'pickup';

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

export class PageViewedEvent extends BaseModel {
  declare url?: string;
  declare title?: string;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

/** A reward or a promo code was applied. */
export class DiscountAddedEvent extends BaseModel {
  declare discount_event?: 'reward_applied' | 'promo_applied';
  declare discount_name?: string;
  declare discount_amount?: number;
  declare loyalty_value?: any;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

export class MenuViewedEvent extends BaseModel {
  declare handoffMode?: string | null;
  declare locationName?: string;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}
