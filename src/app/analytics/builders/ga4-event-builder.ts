/*
 * Shapes tracked events into a name with flat parameters, the form the analytics plugin takes.
 * Lines become items through `toShortItem`, to which `toItem` adds price and quantity;
 * `priceLines` combines the priced items with their sum and currency for the basket, cart and
 * checkout events. The class holds no state, so its methods depend on no order of calls. Events
 * this set doesn't have give undefined.
 */
import { environment } from '../../core/settings/environment';
import type { EventBuilder, EventRecord, PluginEvent, TrackedEvents } from '../tracked-events';
import { type TrackedLine, currency, firstTaxOf, linesOf, rankOf, sumOf, toPluginEvent } from './line-values';

/** The analytics plugin's first set of events: flat, and built from the payloads alone. */
export class GA4EventBuilder implements EventBuilder<PluginEvent> {
  /**
   * A completed order is reported by `checkoutConversion`, so the confirmation adds no event here.
   */
  confirmation() {
    return undefined;
  }

  pageViewed() {
    return undefined;
  }

  startOrder() {
    return undefined;
  }

  addedToBasket(lines: TrackedEvents['addedToBasket']) {
    return { name: 'add_to_cart', params: priceLines(lines) };
  }

  removedFromBasket(lines: TrackedEvents['removedFromBasket']) {
    return { name: 'remove_from_cart', params: priceLines(lines) };
  }

  productClicked(line: TrackedEvents['productClicked']) {
    return { name: 'select_item', params: { item_list_name: line.list, items: [toShortItem(line)] } };
  }

  /**
   * The list's name stands once for the whole event and is taken from the last line: impressions
   * from "Warm" and then "Cold" are reported under "Cold". Without lines the name is undefined.
   * The index counts from 1.
   */
  productImpressions(lines: TrackedEvents['productImpressions']) {
    const items = lines.map((line) => ({ index: rankOf(line.position), ...toShortItem(line) }));
    return { name: 'view_item_list', params: { item_list_name: lines.at(-1)?.list, items } };
  }

  /**
   * Nothing is in the basket yet, so the value is the menu's cost. This read requires a
   * `categoryProduct`, although `toShortItem` does without one.
   */
  productViewed(line: TrackedEvents['productViewed']) {
    return {
      name: 'view_item',
      params: { currency, items: [toShortItem(line)], value: line.categoryProduct.cost },
    };
  }

  checkoutClicked({ products = [] }: TrackedEvents['checkoutClicked']) {
    return { name: 'begin_checkout', params: priceLines(products) };
  }

  cartViewed({ products = [] }: TrackedEvents['cartViewed']) {
    return { name: 'view_cart', params: priceLines(products) };
  }

  checkoutConversion({
    lastSessionOrder,
    location,
    paymentType,
    products = [],
  }: TrackedEvents['checkoutConversion']) {
    const order = lastSessionOrder?.orderResponse;
    const discountLabel = lastSessionOrder?.basket?.discountlabel;
    // `value` sums the lines and isn't the order's `total`. Without a label the coupon stays empty
    // while `discount_name` says "no discount". A discount of 0 is also replaced by that text, so
    // `discount_amount` can be a number or a string.
    const params = {
      coupon: discountLabel,
      currency,
      items: products.map(toItem),
      handoff_mode: order?.deliverymode,
      shipping: order?.customerhandoffcharge,
      tax: firstTaxOf(order),
      transaction_id: order?.oloid,
      discount_name: discountLabel || 'no discount',
      discount_amount: order?.discount || 'no discount',
      location: location?.name,
      payment_type: paymentType || 'Unspecified',
      value: sumOf(products),
    };
    return { name: 'purchase', params };
  }

  /**
   * The sum is taken from the order's own lines, since the payload brings no separate `products`,
   * and the items themselves are not sent.
   */
  orderCancelled({ orderResponse: order }: TrackedEvents['orderCancelled']) {
    const params = {
      coupon: order.discount,
      currency,
      shipping: order.customerhandoffcharge,
      tax: firstTaxOf(order),
      transaction_id: order.oloid,
      value: sumOf(linesOf(order)),
    };
    return { name: 'refund', params };
  }

  accountCreated({ type }: TrackedEvents['accountCreated']) {
    return { name: 'sign_up', params: { method: type } };
  }

  accountLogin({ type }: TrackedEvents['accountLogin']) {
    return { name: 'login', params: { method: type } };
  }

  accountUpdated({ type }: TrackedEvents['accountUpdated']) {
    return { name: 'account_updated', params: { method: type } };
  }

  locationSearched({ term, orderType }: TrackedEvents['locationSearched']) {
    return { name: 'search', params: { search_term: term, order_type: orderType } };
  }

  storeViewed({ location }: TrackedEvents['storeViewed']) {
    return { name: 'location_view', params: { location_id: location?.extref } };
  }

  genericTrackingEvent(payload: TrackedEvents['genericTrackingEvent']) {
    return toPluginEvent(payload);
  }

  menuViewed({ handoffMode, locationName }: TrackedEvents['menuViewed']) {
    return { name: 'view_menu', params: { handoff_mode: handoffMode, location_name: locationName } };
  }

  /**
   * The payload itself names the event through `discount_event`, so one method can serve several
   * discount events.
   */
  discountAdded({
    discount_event,
    discount_name,
    discount_amount,
    loyalty_value,
  }: TrackedEvents['discountAdded']) {
    return { name: discount_event, params: { discount_name, discount_amount, loyalty_value } };
  }
}

/**
 * Items and value are built from the same lines, which keeps the two consistent within an event.
 */
function priceLines(lines: TrackedLine[]): EventRecord {
  return { currency, items: lines.map(toItem), value: sumOf(lines) };
}

/**
 * The unit price and the quantity are the basket's, so they can differ from the cost on the menu.
 */
function toItem(line: TrackedLine): EventRecord {
  return {
    ...toShortItem(line),
    price: line.basketProduct?.costperproduct,
    quantity: line.basketProduct?.quantity,
  };
}

/**
 * A missing product or category leaves its fields undefined, and the item still carries the brand.
 */
function toShortItem({ categoryProduct }: TrackedLine): EventRecord {
  return {
    item_brand: environment.vendorName,
    item_category: categoryProduct?.category?.name,
    item_id: categoryProduct?.chainproductid,
    item_name: categoryProduct?.name,
  };
}
