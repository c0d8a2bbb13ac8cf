/*
 * Checks what a basket derives from a raw record: ready and lead times, time labels, the discount,
 * totals, cross-sells, and the lines a menu hides or marks as donations. Models are built from
 * plain objects, and the tests read what comes out. Two things are shared between tests, the
 * `environment` object, which some of them change, and the system clock, which some of them fake.
 * A single `afterEach` puts both back, so the tests don't depend on their order.
 */
import { environment } from '../../settings/environment';
import { Basket } from './basket';
import { BasketProduct } from './basket-product';
import { OloReward } from '../loyalty/olo-reward';
import { startupUtcOffset } from '../base-model';
import { CategoryProduct } from '../menu/category-product';
import { FavoriteOrder } from '../order/favorite-order';
import { Restaurant } from '../restaurant/restaurant';
import { TimeWanted } from './time-wanted';

/**
 * The fixed offset of -5 makes the expected times end in "-05:00" whatever zone the tests run in.
 */
const restaurant = new Restaurant({ id: 12, extref: 'R12', utcoffset: -5 });
const line = { productId: 1, quantity: 1 };
/**
 * A shallow copy: a test may replace a member of `environment`, but a change inside a nested
 * object would outlive it.
 */
const settings = { ...environment };

afterEach(() => {
  Object.assign(environment, settings);
  vi.useRealTimers();
});
/**
 * Give the time with a "Z", or its meaning depends on the zone of the machine.
 */
const setNow = (time: string) => vi.useFakeTimers({ now: new Date(time) });

describe('earliest ready time', () => {
  // With this rule a pickup lead of 10 minutes becomes 15, and the ready time moves by the same 5
  // minutes, from 10:30 to 10:35.
  const raised = { offsetOrderTime: true, orderTimeOffsetMinutes: 15 };

  // Columns: name, settings, record members, expected time, expected lead. Without lines, a lead
  // of 14 moves 10:30 by 16 minutes, while a lead of 15, or none, moves it by 1; the lead itself
  // stays as it was.
  it.each([
    ['empty, short lead time', {}, { leadtimeestimateminutes: 14 }, '10:46', 14],
    ['empty, longer lead time', {}, { leadtimeestimateminutes: 15 }, '10:31', 15],
    ['empty, no lead time', {}, {}, '10:31', undefined],
    ['with a line', {}, { products: [line], leadtimeestimateminutes: 10 }, '10:30', 10],
    [
      'an order for now starts at its ready time',
      {},
      { products: [line], timemode: 'asap', readytime: '20240105 10:20' },
      '10:20',
      undefined,
    ],
    [
      'short pickup, raised',
      raised,
      { products: [line], deliverymode: 'pickup', leadtimeestimateminutes: 10 },
      '10:35',
      15,
    ],
    [
      'short drive-thru, not raised',
      raised,
      { products: [line], deliverymode: 'drivethru', leadtimeestimateminutes: 10 },
      '10:30',
      10,
    ],
  ])('%s', (_, rules, raw, time, lead) => {
    // Has to come before the basket is built, because the constructor is what reads these
    // settings.
    Object.assign(environment, rules);
    const record = { restaurant, earliestreadytime: '20240105 10:30', ...raw };
    const basket = new Basket(record);
    expect(basket.earliestreadytime?.toISO()).toBe(`2024-01-05T${time}:00.000-05:00`);
    expect(basket.leadtimeestimateminutes).toBe(lead);
    // The constructor must leave its input alone: the caller's record still holds the text, not a
    // parsed time.
    expect(record.earliestreadytime).toBe('20240105 10:30');
  });

  // Baskets are built from other baskets, so the adjustment must not be added a second time. This
  // one has no lines and a short pickup lead, which meets the conditions of both the empty and the
  // raised cases above.
  it('stays the same when the basket is built again, live or from storage', () => {
    Object.assign(environment, raised);
    const raw = { earliestreadytime: '20240105 10:30', leadtimeestimateminutes: 5, deliverymode: 'pickup' };
    const basket = new Basket({ ...raw, restaurant });
    const time = basket.earliestreadytime?.toISO();
    // The round trip through JSON leaves plain objects and text, as a basket read from storage
    // would have.
    const stored = JSON.parse(JSON.stringify(basket));
    expect(new Basket(basket).earliestreadytime?.toISO()).toBe(time);
    expect(new Basket(stored).earliestreadytime?.toISO()).toBe(time);
    // Without a restaurant to give the offset, the stored time itself has to carry it.
    expect(new Basket({ ...stored, restaurant: undefined }).earliestreadytime?.toISO()).toBe(time);
  });
});

describe('times of a basket', () => {
  it('are on the clock of the restaurant, else on that of the device', () => {
    // The text names no offset, so the basket has to take one from elsewhere.
    const raw = { timewanted: '20240105 10:30' };
    expect(new Basket({ ...raw, restaurant }).timewanted?.toISO()).toBe('2024-01-05T10:30:00.000-05:00');
    const { hour, offset } = new Basket(raw).timewanted!;
    expect([hour, offset]).toEqual([10, startupUtcOffset]);
  });

  it('keep their wall clock when the basket moves', () => {
    const basket = new Basket({ timewanted: '20240105 10:30', restaurant });
    // The spread hands over a time already parsed at -5. Keeping 10:30 while the offset becomes -8
    // makes it an instant three hours later.
    const moved = new Basket({ ...basket, restaurant: new Restaurant({ utcoffset: -8 }) });
    expect(moved.timewanted?.toISO()).toBe('2024-01-05T10:30:00.000-08:00');
  });

  it('tell what time it is at the restaurant', () => {
    setNow('2024-06-01T14:15:42.500Z');
    // 14:15 UTC less five hours is 09:15; the half second is dropped.
    expect(new Basket({ restaurant }).getCurrentTime().toISO()).toBe('2024-06-01T09:15:42.000-05:00');
  });

  // 5 January 2024 is a Friday. Weekday names reach six days either way: 30 December is "Last
  // Saturday" and the 29th a date, 11 January is "Thursday" and the 12th a date. Whole calendar
  // days count, not hours, so 23:59 and 00:00 fall on different sides.
  it.each([
    ['20231229 10:30', '12/29/2023 at 10:30 AM'],
    ['20231230 10:30', 'Last Saturday at 10:30 AM'],
    ['20240103 22:30', 'Last Wednesday at 10:30 PM'],
    ['20240104 10:30', 'Yesterday at 10:30 AM'],
    ['20240105 00:00', 'Today at 12:00 AM'],
    ['20240106 10:30', 'Tomorrow at 10:30 AM'],
    ['20240111 23:59', 'Thursday at 11:59 PM'],
    ['20240112 00:00', '1/12/2024 at 12:00 AM'],
  ])('%s reads "%s" on 5 January there', (timewanted, text) => {
    // Already the 6th in UTC.
    setNow('2024-01-06T04:30:00Z');
    // 04:30 UTC is 23:30 on the 5th at -5. Comparing days in UTC would turn "Today" into
    // "Yesterday".
    expect(new Basket({ timewanted, restaurant }).getTimeWantedLabel()).toBe(text);
  });

  it('read as a range of minutes when the settings ask for it', () => {
    setNow('2024-01-05T15:00:00Z');
    const raw = {
      restaurant,
      earliestreadytime: '20240220 10:30',
      leadtimeestimateminutes: 10,
      products: [line],
    };
    // More than six days ahead and with no format given, the label is a bare date, unlike the one
    // for a wanted time.
    expect(new Basket(raw).getTimeWantedLabel()).toBe('02/20/2024');
    environment.showTimeReadyRange = true;
    // The window is added to the lead of 10: 0 to 5 minutes with a line, 10 to 15 for an empty
    // basket.
    expect(new Basket(raw).getTimeWantedLabel()).toBe('10 - 15 minutes');
    expect(new Basket({ ...raw, products: [] }).getTimeWantedLabel()).toBe('20 - 25 minutes');
  });
});

describe('Basket', () => {
  // An order held by the guest counts as ASAP until it has a wanted time; with one it is in
  // neither mode.
  it.each([
    ['asap', undefined, true, false],
    ['manualfire', undefined, true, false],
    ['manualfire', '20240105 10:30', false, false],
    ['advance', '20240105 10:30', false, true],
  ])('in time mode %s, wanted at %s', (timemode, timewanted, isAsap, isLater) => {
    const basket = new Basket({ timemode, timewanted });
    expect([basket.inASAPMode(), basket.inLaterMode()]).toEqual([isAsap, isLater]);
  });

  it('counts drive-thru as pickup, but not among the pickup modes', () => {
    expect(new Basket({ deliverymode: 'drivethru' }).isPickup()).toBe(true);
    expect(Basket.isPickupMode('drivethru')).toBe(false);
  });

  it('names its discount after the reward, or after the coupon that gave one', () => {
    const appliedrewards = [{ label: 'Free tea' }];
    const coupon = { couponcode: 'TEA' };
    const discounts = [{ amount: 2.5 }];
    // A coupon without a discount doesn't take over the label.
    expect(new Basket({ appliedrewards, coupon }).discountlabel).toBe('Free tea');
    const basket = new Basket({ appliedrewards, coupon, discounts });
    expect([basket.discountlabel, basket.coupondiscount]).toEqual(['TEA', 2.5]);
    expect(basket.appliedrewards?.[0]).toBeInstanceOf(OloReward);
  });

  it('adds up taxes and fees, and rounds a tip that comes as text', () => {
    const basket = new Basket({ fees: [{ amount: 1.5 }, { amount: 2 }], salestax: 0.75, tip: '2.675' });
    // 1.5 + 2 + 0.75 = 4.25. As a binary number 2.675 lies slightly below its decimal value, so a
    // plain `toFixed(2)` would give 2.67.
    expect([basket.getTaxesAndFeesTotal(), basket.tip]).toEqual([4.25, 2.68]);
    expect(new Basket({}).getTaxesAndFeesTotal()).toBe(0);
  });

  it('offers each cross-sell once', () => {
    // The ids 1 and '1' count as the same, and the first entry wins, so "Tea" stays and "Green
    // tea" goes.
    const cross_sell = [{ id: 1, name: 'Tea' }, { id: 2 }, { id: '1', name: 'Green tea' }];
    const { crosssell } = new Basket({ zenmur: { cross_sell } });
    expect(crosssell.map(({ id }) => id)).toEqual([1, 2]);
    expect(crosssell[0]).toBeInstanceOf(CategoryProduct);
    expect(crosssell[0].name).toBe('Tea');
  });

  describe('with the menu of its restaurant', () => {
    const menu = {
      categories: [
        { name: 'Bowls', products: [{ id: 1 }] },
        { name: 'Cutlery', metadata: [{ key: 'display', value: 'hidden' }], products: [{ id: 2 }] },
        { name: 'Giving', metadata: [{ key: 'type', value: 'donations' }], products: [{ id: 3 }, { id: 4 }] },
      ],
    };
    // In turn: a shown product, one in a hidden category, a donation, and one the menu doesn't
    // have. Three of these count; the quantity of 3 plays no part, as lines are counted, not
    // pieces.
    const products = [{ productId: '1', quantity: 3 }, { productId: 2 }, { productId: 4 }, { productId: 99 }];
    const basket = new Basket({ restaurant: new Restaurant({ menu }), products });

    it('counts the lines that the menu doesn’t hide', () => {
      expect(basket.getTotalProducts()).toBe(3);
      expect(basket.getTotalProducts(true)).toBe(4);
      // Without a menu the count is unknown, which must not be mistaken for 0.
      expect(new Basket({ products }).getTotalProducts()).toBeUndefined();
    });

    it('finds the donation', () => {
      // One entry for each donation on the menu, in menu order: nothing was given for product 3,
      // while product 4 has a line.
      expect(basket.getDonationProducts().map((pair) => pair.basketProduct?.productId)).toEqual([
        undefined,
        4,
      ]);
      expect(basket.hasDonation()?.productId).toBe(4);
      expect(new Basket({}).hasDonation()).toBeNull();
    });
  });

  it('looks for exclusives only where the platform lists products', () => {
    const exclusive = new CategoryProduct({ metadata: [{ key: 'product-type', value: 'exclusive' }] });
    const products = [line, { ...line, categoryProduct: exclusive }];
    expect(new Basket({ products }).hasExclusives()).toBe(false);
    // The platform's list has an entry, but not an exclusive one, so the line's product is found.
    // `toBe` also shows that the line keeps the very same object.
    expect(new Basket({ products, zenmur: { products: [{}] } }).exclusiveProduct()).toBe(exclusive);
    const listed = { isExclusive: true };
    // An exclusive entry in the platform's list goes before the one on a line.
    expect(new Basket({ products, zenmur: { products: [{}, listed] } }).exclusiveProduct()).toBe(listed);
  });
});

describe('BasketProduct', () => {
  // 10 / 3 is rounded to 3.33, a single piece keeps its total unrounded, and a given cost wins
  // over the quotient. Quantity 0 or a missing total gives null instead of NaN.
  it.each([
    [{ quantity: 3, totalcost: 10 }, 3.33],
    [{ quantity: 1, totalcost: 10.005 }, 10.005],
    [{ quantity: 3, totalcost: 10, costperproduct: 4 }, 4],
    [{ quantity: 0, totalcost: 0 }, null],
    [{ quantity: 3 }, null],
  ])('%o costs %s each', (raw, cost) => expect(new BasketProduct(raw).costperproduct).toBe(cost));

  it('equals a line of the same product, however the id is spelled', () => {
    const product = new BasketProduct({ productid: 7 });
    expect(product.equals(new BasketProduct({ productId: '7' }))).toBe(true);
    expect(product.equals(new BasketProduct({ productId: 8 }))).toBe(false);
    // Two lines without an id are not equal, though both ids are undefined.
    expect(new BasketProduct({}).equals(new BasketProduct({}))).toBe(false);
  });

  // The first and last Banana differ in quantity alone and merge into 1 + 2 = 3, a missing
  // quantity counting as one. The Banana with a price stays apart.
  it('shows equal choices once', () => {
    const choices = [
      { name: 'Banana' },
      { name: 'Banana', price: 1 },
      { name: 'Kiwi' },
      { name: 'Banana', quantity: 2 },
    ];
    const product = new BasketProduct({ choices });
    const shown = [
      ['Banana', 3],
      ['Banana', 1],
      ['Kiwi', 1],
    ];
    const read = ({ displayChoices }: BasketProduct) =>
      displayChoices.map(({ name, quantity }) => [name, quantity]);
    expect(read(product)).toEqual(shown);
    // Building from a finished product must not add the quantities up again.
    expect(read(new BasketProduct(product))).toEqual(shown);
    expect(product.choices).toHaveLength(4);
  });
});

// The order of products doesn't matter, but their number and ids do.
it('a favourite equals a basket with the same products', () => {
  const favorite = new FavoriteOrder({ products: [{ productid: 1 }, { productid: 2 }] });
  const basketOf = (...ids: number[]) => new Basket({ products: ids.map((productId) => ({ productId })) });
  expect(favorite.equals(basketOf(2, 1))).toBe(true);
  expect(favorite.equals(basketOf(1))).toBe(false);
  expect(favorite.equals(basketOf(1, 3))).toBe(false);
});

it('a wanted time is an instant once its offset is known', () => {
  const wanted = new TimeWanted({ year: 2024, month: 1, day: 5, hour: 10, minute: 30 });
  // Clocks at -5 show 10:30 when it is 15:30 UTC; the offset is subtracted and may have a
  // fraction, as in 5.5.
  expect(wanted.getDateObject(-5).toISOString()).toBe('2024-01-05T15:30:00.000Z');
  expect(wanted.getDateObject(5.5).toISOString()).toBe('2024-01-05T05:00:00.000Z');
});
