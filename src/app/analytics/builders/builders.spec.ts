/*
 * Runs the three event builders on one shared set of sample data and compares the records they
 * return. The samples form a single purchase: a menu product, its basket line, the basket and the
 * resulting order. Where two sources could supply the same value, the samples mostly differ on
 * purpose-relevant fields such as store, id and tax, so an expected value also shows which source
 * was read. Some records pass through `outgoingRecord` before the comparison.
 */
import { Basket } from '../../core/models/basket/basket';
import {
  AddedToBasketEvent,
  CheckoutEvent,
  OrderCancelledEvent,
  ProductImpressionEvent,
} from '../../core/models/events/events';
import { Category } from '../../core/models/menu/category';
import { outgoingRecord } from '../outgoing-record';
import { GA3EventBuilder } from './ga3-event-builder';
import { GA4EventBuilder } from './ga4-event-builder';
import { GA4v2EventBuilder } from './ga4v2-event-builder';
import { describeDiscount, describeTip } from './ga4v2-values';

/**
 * The chain's id 7 differs from `productId` 70 of the basket line, and the cost 4 from the line's
 * 4.5 apiece, so a mix-up of menu and basket data shows in the results.
 */
const soup = { name: 'Soup', chainproductid: 7, cost: 4, category: new Category({ id: 3, name: 'Warm' }) };
const napkins = {
  name: 'Napkins',
  category: new Category({ metadata: [{ key: 'display', value: 'hidden' }] }),
};
/**
 * A total of 9 for a quantity of 2 gives the unit price 4.5 expected below. The choice is what
 * makes the item "Modified".
 */
const line = { productId: 70, name: 'Soup', quantity: 2, totalcost: 9, choices: [{ name: 'Large' }] };
const restaurant = { id: 21, name: 'Lakeview', extref: 'LV' };
const basket = new Basket({
  id: 'b1',
  vendorid: 21,
  restaurant,
  deliverymode: 'pickup',
  timemode: 'asap',
  subtotal: 9,
  tip: 1.35,
  totalfees: 0.5,
  discount: 1,
  coupon: { couponcode: 'TEN' },
  discounts: [{ amount: 1 }],
  products: [{ ...line, categoryProduct: soup }],
});
/**
 * Store 22 stands against the basket's 21, and the two taxes differ as well: the GA4v2 purchase
 * expects `salestax`, 0.75, while the GA3 one expects the first entry of `taxes`, 0.7.
 */
const order = {
  id: 'o1',
  oloid: '555',
  vendorid: 22,
  deliverymode: 'pickup',
  total: 10.6,
  salestax: 0.75,
  taxes: [{ tax: 0.7 }],
  products: [line],
};
const purchase = new CheckoutEvent({
  location: restaurant,
  lastSessionOrder: { basket, orderResponse: order },
  products: [{ categoryProduct: soup, basketProduct: line }],
  paymentType: 'Credit Card',
});
const impressions = ['Warm', 'Cold'].map(
  (list, position) => new ProductImpressionEvent({ categoryProduct: soup, list, position }),
);

describe('GA4v2EventBuilder', () => {
  const builderFor = (form: 'gtm' | 'firebase') =>
    new GA4v2EventBuilder({ value: { basket, href: '', url: '' } }, form);

  // The tip of 1.35 on a subtotal of 9 is exactly 15%, hence the `tip_option`. Both forms carry
  // the same values and differ only in nesting and in the key of the event's name.
  it('nests the money of a purchase for the data layer and flattens it for the plugin', () => {
    const params = {
      order_mode: 'pickup',
      order_time: 'asap',
      store_name: 'Lakeview',
      store_id: '21',
      basket_id: 'b1',
      tip: 1.35,
      tip_option: '15%',
      discount_amount: 1,
      fees: 0.5,
      discount_type: 'coupon',
      discount_id: 'TEN',
    };
    const item = {
      item_brand: 'Vellani',
      item_category: 'Warm',
      item_id: '7',
      item_name: 'Soup',
      price: 4.5,
      quantity: 2,
      affiliation: '21',
      item_variant: 'Modified',
    };
    const ecommerce = {
      payment_type: 'Credit Card',
      coupon: 'TEN',
      currency: 'USD',
      value: 9,
      tax: 0.75,
      transaction_id: 'T555',
      items: [item],
    };
    const build = (form: 'gtm' | 'firebase') => outgoingRecord(builderFor(form).checkoutConversion(purchase));
    expect(build('gtm')).toEqual({ event: 'purchase', ...params, ecommerce });
    expect(build('firebase')).toEqual({ name: 'purchase', params: { ...params, ...ecommerce } });
  });

  // Either no basket or the next one, of store 30, is open by now. Neither may leak into the
  // purchase.
  it.each([null, new Basket({ id: 'next', vendorid: 30, products: [] })])(
    'describes a purchase by the submitted basket after that has left the store',
    (held) => {
      // These lines lack their `categoryProduct`, so the category and the id 7 can only come from
      // the event's own `products`.
      const lastSessionOrder = { basket: { ...basket, products: [line] }, orderResponse: order };
      const recovered = new CheckoutEvent({ ...purchase, lastSessionOrder });
      const builder = new GA4v2EventBuilder({ value: { basket: held, href: '', url: '' } });
      expect(builder.checkoutConversion(recovered)).toEqual(builderFor('gtm').checkoutConversion(purchase));
    },
  );

  // The open basket is b1 of store 21, so "22" and "o1" prove that the order was read. Its line
  // has no menu product, which leaves `productId` 70 as the item's id.
  it('describes a refund by the cancelled order, not by the open basket', () => {
    expect(builderFor('gtm').orderCancelled(new OrderCancelledEvent({ orderResponse: order }))).toMatchObject(
      {
        store_id: '22',
        basket_id: 'o1',
        ecommerce: { value: 9, items: [{ item_id: '70', affiliation: '22' }] },
      },
    );
  });

  // Both events carry a line worth 9. With the napkins dropped the value is 9 and not 18, and with
  // nothing left there is no event name either.
  it('drops added lines of hidden categories, down to an empty record', () => {
    const added = (...products: object[]) =>
      builderFor('gtm').addedToBasket(
        products.map((categoryProduct) => new AddedToBasketEvent({ categoryProduct, basketProduct: line })),
      );
    expect(added(napkins, soup)).toMatchObject({ ecommerce: { value: 9, items: [{ item_name: 'Soup' }] } });
    expect(added(napkins)).toEqual({});
  });

  // 3.1 of 20 is 15.5% and counts as "Other", but 1.52 of 10.1, about 15.05%, is still "15%",
  // since 15% of 10.1 is 1.515 and tips are whole cents.
  it.each([
    [20, 3, '15%'],
    [20, 3.1, 'Other'],
    [20, 0, 'None'],
    [10.1, 1.52, '15%'],
  ])('calls the tip on %d of %d "%s"', (subtotal, tip, expected) => {
    expect(describeTip({ subtotal, tip })).toBe(expected);
  });

  // A coupon wins over a reward when both are present, and a `discount` of 0 gives way to
  // `coupondiscount`, here 3.
  it.each([
    [
      { coupon: { couponcode: 'TEN' }, appliedrewards: [{ rewardid: 5 }], discount: 2 },
      { id: 'TEN', type: 'coupon', amount: 2 },
    ],
    [
      { appliedrewards: [{ rewardid: 5 }], discount: 0, coupondiscount: 3 },
      { id: 5, type: 'rewards', amount: 3 },
    ],
    [{}, {}],
  ])('reads the discount of %j', (raw, expected) => {
    expect(describeDiscount(new Basket(raw))).toEqual(expected);
  });
});

describe('the older builders', () => {
  // The tip is 0 although the basket holds 1.35, because this builder reads it from the order,
  // which has none here.
  it('build the enhanced-ecommerce purchase and count impressions from 1', () => {
    const builder = new GA3EventBuilder('web app');
    const product = { name: 'Soup', id: 7, brand: 'Vellani', category: 'Warm', categoryid: 3 };
    expect(outgoingRecord(builder.checkoutConversion(purchase))).toEqual({
      event: 'purchase',
      platform: 'web app',
      handoffMode: 'pickup',
      ecommerce: {
        purchase: {
          actionField: { id: '555', affiliation: 'LV', revenue: 10.6, tax: 0.7, tip: 0, coupon: 'TEN' },
          products: [{ ...product, price: 4.5, quantity: 2 }],
        },
      },
    });
    expect(builder.productImpressions(impressions)).toMatchObject({
      ecommerce: { impressions: [{ position: 1 }, { position: 2 }] },
    });
  });

  it("name what a flat purchase lacks, and take the last impression's list", () => {
    const builder = new GA4EventBuilder();
    const bare = new CheckoutEvent({ lastSessionOrder: { orderResponse: { oloid: '555' } } });
    expect(builder.checkoutConversion(bare).params).toMatchObject({
      transaction_id: '555',
      tax: 0,
      discount_name: 'no discount',
      discount_amount: 'no discount',
      payment_type: 'Unspecified',
    });
    // The impressions are listed under "Warm" and then "Cold", and the flat event has room for one
    // list name.
    expect(builder.productImpressions(impressions).params.item_list_name).toBe('Cold');
  });
});
