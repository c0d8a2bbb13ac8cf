/*
 * Builds one analytics record per tracked event. A public method takes its values from the payload
 * and, where needed, from the basket or address in the shared `moment`, then hands a name and
 * parameters to `format`, directly or through `formatWithBasket`, which adds the basket's basic
 * fields. The methods nest priced data under `ecommerce`; only `format` decides whether it stays
 * nested or is flattened. The moment is read during the call, so it must already belong to the
 * event being built.
 */
import { environment } from '../../core/settings/environment';
import type { Moment } from '../event-log';
import type { EventBuilder, EventRecord, PluginEvent, TrackedEvents } from '../tracked-events';
import { buildBasicBasketEvent, buildItemsArray, describeDiscount, describeTip } from './ga4v2-values';
import { type TrackedLine, currency, linesOf, sumOf, toPluginEvent } from './line-values';

/**
 * A line counts as shown unless its category says it is hidden. Without a menu product or a
 * category the chain gives undefined, so the line stays in the event.
 */
const isShown = ({ categoryProduct }: TrackedLine) => !categoryProduct?.category?.hiddenCategory();

/** The current set of events, in the form of the data layer ("gtm") or of the analytics plugin ("firebase"). */
export class GA4v2EventBuilder implements EventBuilder {
  /**
   * Keeps the holder and not its value, so that one builder can serve many events: each call reads
   * the moment that is current by then.
   */
  constructor(
    private readonly moment: { readonly value: Moment },
    private readonly eventStruct: 'gtm' | 'firebase' = 'gtm',
  ) {}

  confirmation() {
    return undefined;
  }

  pageViewed({ title }: TrackedEvents['pageViewed']) {
    // The app reports a screen without an address and sends null for an empty title, while the web
    // falls back to a default title.
    if (environment.isMobileApp) return this.format('screen_view', { screen_name: title || null });
    return this.format('page_view', {
      page_title: title || `Online Ordering | ${environment.vendorName}`,
      page_location: this.moment.value.href,
    });
  }

  addedToBasket(entries: TrackedEvents['addedToBasket']) {
    const lines = entries.filter(isShown);
    // Without this check an empty list, or one with hidden lines only, would fail below where
    // `lines[0]` is read.
    if (!lines.length) return {};
    // The first shown line's `addMethod` speaks for all lines of the call, so a caller should not
    // mix methods in one list.
    return this.formatWithBasket('add_to_cart', {
      add_method: lines[0].addMethod,
      ecommerce: this.priceLines(lines),
    });
  }

  removedFromBasket(entries: TrackedEvents['removedFromBasket']) {
    const lines = entries.filter(isShown);
    if (!lines.length) return {};
    return this.formatWithBasket('remove_from_cart', { ecommerce: this.priceLines(lines) });
  }

  productClicked({ categoryProduct, list, position }: TrackedEvents['productClicked']) {
    // There is no basket line here, so the item takes its price from the menu product and has no
    // quantity. A click at position 0 is reported with index 1.
    const items = this.itemsOf([{ categoryProduct, list, position }]);
    return this.formatWithBasket('select_item', {
      item_list_name: list,
      ecommerce: { value: categoryProduct.cost, currency, items },
    });
  }

  productImpressions(entries: TrackedEvents['productImpressions']) {
    const lines = entries.map(({ categoryProduct, position, list, item_list_name }) => ({
      categoryProduct,
      position,
      list: list || item_list_name,
    }));
    // The first entry's list names the whole event, although each item also carries its own. An
    // empty list gives no name and no items.
    return this.formatWithBasket('view_item_list', {
      item_list_name: lines[0]?.list,
      ecommerce: { currency, items: this.itemsOf(lines) },
    });
  }

  productViewed({ categoryProduct }: TrackedEvents['productViewed']) {
    return this.formatWithBasket('view_item', {
      ecommerce: { value: categoryProduct.cost, currency, items: this.itemsOf([{ categoryProduct }]) },
    });
  }

  checkoutClicked({ products = [] }: TrackedEvents['checkoutClicked']) {
    // Passes a reward's id when the basket has no coupon, whereas `cartViewed` passes a coupon
    // code only.
    return this.formatBag('begin_checkout', products, describeDiscount(this.basket).id);
  }

  cartViewed({ products = [] }: TrackedEvents['cartViewed']) {
    return this.formatBag('view_cart', products, this.basket?.coupon?.couponcode);
  }

  checkoutConversion({ lastSessionOrder, paymentType, products }: TrackedEvents['checkoutConversion']) {
    // An order that is only found after a reload has left the store, which may hold the next basket by then.
    const submitted = lastSessionOrder?.basket;
    // The submitted basket wins only if its id differs from the current one. With submitted A and
    // current B the event describes A; with A in both places it uses the current record of A, and
    // with no current basket it uses A as submitted.
    const basket = submitted && submitted.id !== this.basket?.id ? submitted : this.basket;
    const order = lastSessionOrder?.orderResponse;
    const discount = describeDiscount(basket);
    // Lines come from the chosen basket. One that lacks its menu product borrows it from the
    // payload entry with the same `productId`; if there is none, the item is built from the basket
    // line alone.
    const lines = basket?.products?.map((line) => ({
      basketProduct: line,
      categoryProduct:
        line.categoryProduct ??
        products?.find(({ basketProduct }) => basketProduct.productId === line.productId)?.categoryProduct,
    }));
    // Calls `format` and not `formatWithBasket`, which would take the basic fields from the
    // current basket even when the submitted one was chosen. The value is summed from the order's
    // lines, the items from the basket's.
    return this.format('purchase', {
      ...buildBasicBasketEvent(basket),
      tip: basket?.tip,
      tip_option: describeTip(basket),
      discount_amount: discount.amount || null,
      fees: basket?.totalfees,
      donation: basket?.donations?.[0]?.amount,
      discount_type: discount.type,
      discount_id: discount.id,
      ecommerce: {
        payment_type: paymentType,
        coupon: discount.id,
        currency,
        value: sumOf(linesOf(order)),
        tax: order?.salestax,
        shipping: order?.customerhandoffcharge,
        transaction_id: `T${order?.oloid}`,
        items: buildItemsArray(lines ?? [], basket),
      },
    });
  }

  orderCancelled({ orderResponse: order }: TrackedEvents['orderCancelled']) {
    const lines = linesOf(order);
    // The basic fields describe the cancelled order, not the basket of the moment.
    // `transaction_id` is formed as in `checkoutConversion`, since analytics matches a refund to
    // its purchase by that id.
    return this.format('refund', {
      ...buildBasicBasketEvent(order),
      refund_type: 'cancel',
      ecommerce: {
        transaction_id: `T${order.oloid}`,
        value: sumOf(lines),
        currency,
        items: buildItemsArray(lines, order),
      },
    });
  }

  accountCreated({ success, type }: TrackedEvents['accountCreated']) {
    return success ? this.format('sign_up', { method: type }) : undefined;
  }

  accountLogin({ success, type }: TrackedEvents['accountLogin']) {
    return success ? this.format('login', { method: type }) : undefined;
  }

  accountUpdated({ type }: TrackedEvents['accountUpdated']) {
    return this.format('account_updated', { method: type });
  }

  locationSearched({ orderType }: TrackedEvents['locationSearched']) {
    return this.format('location_search', { order_mode: orderType });
  }

  storeViewed({ location }: TrackedEvents['storeViewed']) {
    return this.format('location_view', { store_name: location?.name, store_id: location?.id });
  }

  genericTrackingEvent(payload: TrackedEvents['genericTrackingEvent']) {
    const { name, params = {} } = toPluginEvent(payload);
    return this.format(name, params);
  }

  menuViewed() {
    return this.formatWithBasket('view_menu', {});
  }

  discountAdded({ discount_event, discount_amount }: TrackedEvents['discountAdded']) {
    // A missing `discount_event` counts as a coupon. The type comes from the payload but the id
    // from the basket, so the id is filled only if the moment's basket already holds the discount.
    const isReward = discount_event?.includes('reward');
    return this.format('discount_add', {
      discount_type: isReward ? 'rewards' : 'coupon',
      discount_amount,
      discount_id: isReward ? this.basket?.appliedrewards?.[0]?.getId() : this.basket?.coupon?.couponcode,
    });
  }

  startOrder({ order, origin }: TrackedEvents['startOrder']) {
    const fields = buildBasicBasketEvent(order ?? this.basket);
    // A transfer is told by the event's name alone and carries no `basket_origin`; any other
    // origin, even a missing one, is an `order_start`.
    if (origin?.includes('transfer')) return this.format('order_transfer', fields);
    return this.format('order_start', { ...fields, basket_origin: origin });
  }

  private get basket() {
    return this.moment.value.basket;
  }

  private itemsOf(lines: TrackedLine[]): EventRecord[] {
    return buildItemsArray(lines, this.basket);
  }

  private priceLines(lines: TrackedLine[]): EventRecord {
    // Two units at 4.50 and one at 3 give a value of 12. Lines without a basket product add 0 but
    // still appear among the items.
    return { currency, value: sumOf(lines), items: this.itemsOf(lines) };
  }

  private formatBag(name: string, lines: TrackedLine[], coupon: unknown) {
    const { amount, type } = describeDiscount(this.basket);
    // Hidden lines are not filtered out here, unlike in `addedToBasket` and `removedFromBasket`,
    // so they count in both value and items.
    return this.formatWithBasket(name, {
      discount_amount: amount,
      discount_type: type,
      ecommerce: { coupon, ...this.priceLines(lines) },
    });
  }

  private formatWithBasket(name: string, params: EventRecord) {
    // `params` is spread last, so an event's own field replaces a basket field of the same name.
    return this.format(name, { ...buildBasicBasketEvent(this.basket), ...params });
  }

  private format(name: string | undefined, params: EventRecord): EventRecord {
    return this.eventStruct === 'firebase' ? formatAsFirebase(name, params) : formatAsGTM(name, params);
  }
}

/** The plugin's parameters are flat: the members of `ecommerce` move up. */
function formatAsFirebase(name: string | undefined, { ecommerce, ...params }: EventRecord): PluginEvent {
  // `{ tip: 1, ecommerce: { value: 5 } }` becomes `{ tip: 1, value: 5 }`. On equal names the
  // member of `ecommerce` wins, and a missing `ecommerce` adds nothing.
  return { name, params: { ...params, ...(ecommerce as EventRecord | undefined) } };
}

function formatAsGTM(name: string | undefined, params: EventRecord): EventRecord {
  return { event: name, ...params };
}
