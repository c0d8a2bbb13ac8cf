import { OpenRecord, RawRecord, withParts } from '../base-model';
import { Basket } from '../basket/basket';
import type { BasketOrigin } from '../enums';
import { Order } from '../order/order';
import type { Restaurant } from '../restaurant/restaurant';

export * from './product-events';

// What the guest did, as screens and flows tell it to every tracking provider.

export class StartOrderEvent extends OpenRecord {
  declare order?: Basket;
  declare origin?: `${BasketOrigin}`;

  constructor(raw?: RawRecord | null) {
    super(withParts(raw, { order: Basket }));
  }
}

export class OrderCancelledEvent extends OpenRecord {
  declare orderResponse: Order;

  constructor(raw: RawRecord) {
    super({ ...raw, orderResponse: new Order(raw.orderResponse) });
  }
}

/** An event without a record of its own. */
export class GenericTrackingEvent extends OpenRecord {
  declare event?: string;
  declare event_name?: string;
  declare params?: RawRecord;
  declare category?: string;
  declare action?: string;
  /** A text, or a whole record such as a reward. */
  declare label?: string | object;
}

export class AccountCreatedEvent extends OpenRecord {
  declare type?: 'email' | 'from_order';
  declare success?: boolean;
  declare profile?: any;
  /** Where the guest gave the profile's consents. */
  declare origin?: string;
}

export class AccountLoginEvent extends OpenRecord {
  /** "email", "sso", "apple" or a social provider's name. */
  declare type?: string;
  declare success?: boolean;
}

export class AccountUpdatedEvent extends OpenRecord {
  declare type?: 'profile';
  declare success?: boolean;
  declare profile?: any;
  /** Where the guest gave the profile's consents. */
  declare origin?: string;
}

/** A restaurant was chosen in the finder. */
export class StoreViewedEvent extends OpenRecord {
  declare location?: Restaurant;
}

export class LocationSearchedEvent extends OpenRecord {
  /** The typed text, or "delivery". */
  declare term?: string;
  declare orderType?: 'delivery' | 'pickup';
}

export class PageViewedEvent extends OpenRecord {
  declare url?: string;
  declare title?: string;
}

/** A reward or a promo code was applied. */
export class DiscountAddedEvent extends OpenRecord {
  declare discount_event?: 'reward_applied' | 'promo_applied';
  declare discount_name?: string;
  declare discount_amount?: number;
  declare loyalty_value?: any;
}

export class MenuViewedEvent extends OpenRecord {
  declare handoffMode?: string | null;
  declare locationName?: string;
}
