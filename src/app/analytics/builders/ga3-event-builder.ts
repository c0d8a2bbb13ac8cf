/*
 * Shapes tracked events into records for the data layer. Most public methods choose an event name
 * and leave the common frame to one of three private wrappers, for shop, account and store finder
 * events; the others write out their own record or return undefined. Product data passes through
 * `toShortProduct`, to which the other helpers add price and quantity or the list. The
 * constructor's values are the only state and never change, so the methods can be called in any
 * order.
 */
import { environment } from '../../core/settings/environment';
import type { EventBuilder, EventRecord, TrackedEvents } from '../tracked-events';
import { type TrackedLine, firstTaxOf, rankOf } from './line-values';

/** The data layer's older set of events, in the enhanced-ecommerce shape. It reads the payloads alone. */
export class GA3EventBuilder implements EventBuilder {
  /**
   * `platform` marks nearly every record, whereas the two versions are read by
   * `genericTrackingEvent` alone and may be left out.
   */
  constructor(
    private readonly platform: string,
    private readonly osVersion?: string,
    private readonly appVersion?: string,
  ) {}

  addedToBasket(lines: TrackedEvents['addedToBasket']) {
    return this.buildShopEvent('addToCart', { add: { products: lines.map(toProduct) } });
  }

  removedFromBasket(lines: TrackedEvents['removedFromBasket']) {
    return this.buildShopEvent('removeFromCart', { remove: { products: lines.map(toProduct) } });
  }

  /**
   * A click, like a view, names the product and its list but no price or quantity, as nothing need
   * be in the basket yet.
   */
  productClicked(line: TrackedEvents['productClicked']) {
    return this.buildShopEvent('productClick', { click: toListedProduct(line) });
  }

  /**
   * Positions arrive counted from 0 and leave counted from 1: 0 and 1 become 1 and 2.
   */
  productImpressions(lines: TrackedEvents['productImpressions']) {
    const impressions = lines.map((line) => ({
      ...toShortProduct(line),
      list: line.list,
      position: rankOf(line.position),
    }));
    return this.buildShopEvent('productImpression', { impressions });
  }

  productViewed(line: TrackedEvents['productViewed']) {
    return this.buildShopEvent('productView', { detail: toListedProduct(line) });
  }

  /**
   * The default covers undefined `products` only, and then an event with an empty list results.
   */
  checkoutClicked({ products = [] }: TrackedEvents['checkoutClicked']) {
    return this.buildShopEvent('checkout', { checkout: { products: products.map(toProduct) } });
  }

  cartViewed({ products = [] }: TrackedEvents['cartViewed']) {
    return this.buildShopEvent('cartView', { cart: { products: products.map(toProduct) } });
  }

  checkoutConversion(payload: TrackedEvents['checkoutConversion']) {
    const order = payload.lastSessionOrder?.orderResponse;
    // A missing tip is reported as 0. `confirmation` passes no extra fields, so its record has no
    // `tip` key at all.
    const purchase = toPurchase(payload, { tip: order?.tip || 0 });
    return { ...this.buildShopEvent('purchase', { purchase }), handoffMode: order?.deliverymode };
  }

  confirmation(payload: TrackedEvents['confirmation']) {
    return this.buildShopEvent('confirmation', { purchase: toPurchase(payload) });
  }

  /**
   * The order's id is sent without product lines, which in enhanced ecommerce stands for a refund
   * of the whole order. Unlike the purchase, this needs `orderResponse` to be present.
   */
  orderCancelled({ orderResponse }: TrackedEvents['orderCancelled']) {
    return this.buildShopEvent('refund', { refund: { actionField: { id: orderResponse.oloid } } });
  }

  pageViewed({ title, url }: TrackedEvents['pageViewed']) {
    return { event: 'pageLoad', platform: this.platform, title, url };
  }

  accountCreated(payload: TrackedEvents['accountCreated']) {
    return this.buildAccountEvent('accountCreate', payload);
  }

  accountLogin(payload: TrackedEvents['accountLogin']) {
    return this.buildAccountEvent('accountLogin', payload);
  }

  accountUpdated(payload: TrackedEvents['accountUpdated']) {
    return this.buildAccountEvent('accountUpdate', payload);
  }

  locationSearched({ term }: TrackedEvents['locationSearched']) {
    return this.buildFinderEvent('search', term);
  }

  storeViewed({ location }: TrackedEvents['storeViewed']) {
    return this.buildFinderEvent('viewStoreDetail', location?.extref);
  }

  /** The one event whose `platform` is a record. */
  genericTrackingEvent({ event, category, action, label }: TrackedEvents['genericTrackingEvent']) {
    // In a browser both versions are null, even if the constructor was given some.
    const platform = {
      platform_name: this.platform,
      os_version: environment.isMobileApp ? this.osVersion : null,
      app_version: environment.isMobileApp ? this.appVersion : null,
    };
    return { event, platform, category, action, label };
  }

  /** An update of the data layer, not an event. */
  menuViewed({ locationName }: TrackedEvents['menuViewed']) {
    return { category: 'menu', value: locationName, action: 'view' };
  }

  /**
   * This set has no event for the start of an order, and undefined says so, as it does for
   * `discountAdded`.
   */
  startOrder() {
    return undefined;
  }

  discountAdded() {
    return undefined;
  }

  private buildShopEvent(event: string, ecommerce: EventRecord): EventRecord {
    return { event, platform: this.platform, ecommerce };
  }

  /**
   * The three account events share the payload fields `type` and `success`, so the type of one
   * serves them all.
   */
  private buildAccountEvent(event: string, { type, success }: TrackedEvents['accountLogin']): EventRecord {
    return {
      event,
      platform: this.platform,
      category: 'account',
      action: type,
      label: success ? 'success' : 'fail',
    };
  }

  /**
   * The event's name is "click" for searches and store views alike; `action` tells them apart.
   */
  private buildFinderEvent(action: string, label: unknown): EventRecord {
    return { event: 'click', platform: this.platform, category: 'storeSearch', action, label };
  }
}

/**
 * Serves confirmation and conversion. Order, basket and store may each be missing, which leaves
 * their fields undefined instead of failing. `more` is spread after the tax, so a key it shares
 * with an earlier field would replace that field.
 */
function toPurchase(
  { lastSessionOrder, location, products = [] }: TrackedEvents['confirmation'],
  more?: EventRecord,
) {
  const order = lastSessionOrder?.orderResponse;
  const actionField = {
    id: order?.oloid,
    affiliation: location?.extref,
    revenue: order?.total,
    tax: firstTaxOf(order),
    ...more,
    shipping: order?.customerhandoffcharge,
    coupon: lastSessionOrder?.basket?.discountlabel,
  };
  return { actionField, products: products.map(toProduct) };
}

function toListedProduct(line: TrackedLine): EventRecord {
  return { actionField: { list: line.list }, products: [toShortProduct(line)] };
}

/**
 * Price and quantity come from the basket line, everything else from the menu's product. Without a
 * basket line both are undefined.
 */
function toProduct(line: TrackedLine): EventRecord {
  return {
    ...toShortProduct(line),
    price: line.basketProduct?.costperproduct,
    quantity: line.basketProduct?.quantity,
  };
}

/**
 * Without a menu product the brand remains, as it comes from the settings.
 */
function toShortProduct({ categoryProduct }: TrackedLine): EventRecord {
  return {
    name: categoryProduct?.name,
    id: categoryProduct?.chainproductid,
    brand: environment.vendorName,
    category: categoryProduct?.category?.name,
    categoryid: categoryProduct?.category?.id,
  };
}
