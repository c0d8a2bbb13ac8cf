import { HeadlessApp, allModes, holdsOrders, pickupOnly } from '../../../../testing/headless-app';
import { DeliveryAddress } from '../../../core/models/basket/basket-parts';
import type { OloReward } from '../../../core/models/loyalty/olo-reward';
import { TimeWanted } from '../../../core/models/basket/time-wanted';
import { DateTime } from '../../../core/time/date-time';
import { atStore } from '../../../core/time/store-time';

const home = new DeliveryAddress({
  id: 12,
  streetaddress: '1755 N Clybourn Ave',
  city: 'Chicago',
  zipcode: '60614',
});

describe('The options of an order', () => {
  let app: HeadlessApp;

  beforeEach(async () => {
    app = new HeadlessApp();
    await app.actions.getLocation(allModes);
    await app.actions.addToBasket([app.line('Apple Juice Box', 8)]);
    // Drops the calls made by the setup, so that the counts below cover only what the test itself
    // sends.
    app.backend.sent.length = 0;
  });

  afterEach(() => app.close());

  it('hand the order over in one way', async () => {
    await app.actions.makeCurbside();
    expect(app.state.basket).toMatchObject({ deliverymode: 'curbside' });
    // The basket is curbside already, so the second call sends nothing and the log stays at one
    // entry.
    await app.actions.makeCurbside();
    expect(app.backend.sent).toHaveLength(1);

    await app.actions.makeDelivery(home);
    expect(app.state.basket!.isInHouseDelivery()).toBe(true);
    // The basket's address carries id 0 while `home` keeps 12, so the caller's object must not be
    // written to on the way.
    expect(app.state.basket!.deliveryaddress).toMatchObject({ id: 0, streetaddress: home.streetaddress });
    expect(home.id).toBe(12);
    await app.actions.setDeliveryInstructions(
      new DeliveryAddress({ ...home, specialinstructions: 'Ring twice' }),
    );
    expect(app.state.basket!.deliveryaddress).toMatchObject({ specialinstructions: 'Ring twice' });
  });

  it('stay as they were when the restaurant refuses', async () => {
    await app.actions.getLocation(pickupOnly);
    // Taken after the move to the other restaurant, because the check below compares object
    // identity: a refused mode must not even republish the basket.
    const { basket } = app.state;
    await expect(app.actions.makeCurbside()).rejects.toMatchObject({
      message: expect.stringContaining('offer'),
    });
    expect(app.state.basket).toBe(basket);
    expect(app.state.errors).toMatchObject({ message: expect.stringContaining('offer') });
  });

  it("take a time on the restaurant's clock", async () => {
    const now = atStore(DateTime.now(), app.state.basket!.restaurant);
    // Tomorrow is in the future at whatever hour the test runs, and cutting to the minute keeps
    // stray seconds out of the comparison.
    const time = now.plus({ days: 1 }).set({ hour: 12, minute: 30 }).startOf('minute');
    await app.actions.setTimeWanted(time);
    expect(app.state.basket!.timewanted!.valueOf()).toBe(time.valueOf());

    const { year, month, day, hour, minute } = time;
    // The same wall-clock time in the other accepted form counts as the same choice, hence still
    // one request.
    await app.actions.setTimeWanted(new TimeWanted({ year, month, day, hour, minute }));
    expect(app.backend.sent).toHaveLength(1);

    await app.actions.setAsap();
    expect(app.state.basket!.inASAPMode()).toBe(true);

    // Tomorrow less three days is two days ago, which is refused and leaves the order on ASAP.
    await expect(app.actions.setTimeWanted(time.minus({ days: 3 }))).rejects.toBeDefined();
    expect(app.state.basket!.inASAPMode()).toBe(true);
  });

  it('hold the order until the guest says so', async () => {
    await app.actions.getLocation(holdsOrders);
    await app.actions.setTimeWanted(null, true);
    expect(app.state.basket!.inManualFireMode()).toBe(true);
  });

  // `choice` holds index, amount and default flag. 1.016 is rounded to 1.02; an index alone marks
  // the choice but leaves the earlier tip of 2; null for both means a tip of 0.
  it.each([
    { choice: [2, 3, true], tip: 3, state: { tipIndex: 2, defaultTip: true, userTip: false } },
    { choice: [null, 1.016, false], tip: 1.02, state: { tipIndex: null, defaultTip: false, userTip: true } },
    { choice: [1], tip: 2, state: { tipIndex: 1 } },
    { choice: [null, null, false], tip: 0, state: { tipIndex: null } },
  ] as const)('give a tip of $tip', async ({ choice, tip, state }) => {
    // A tip of 2 comes first, since otherwise the rows that keep or clear it would prove nothing.
    await app.actions.applyTip(0, 2);
    await app.actions.applyTip(...(choice as unknown as [number]));
    expect(app.state).toMatchObject({ ...state, basket: { tip } });
  });

  it('take a promo code, and say when it is none', async () => {
    await app.actions.applyCoupon('WELCOME10');
    const { subtotal, discount } = app.state.basket!;
    expect(discount).toBeCloseTo(subtotal / 10);
    await expect(app.actions.applyCoupon('NOPE')).rejects.toMatchObject({
      error: { message: expect.any(String) },
    });
    // No reward had to make way for the wrong code, so the coupon in place survives its refusal.
    expect(app.state.basket!.coupon).toMatchObject({ couponcode: 'WELCOME10' });
    await app.actions.removeCoupon();
    expect(app.state.basket!.coupon).toBeNull();
  });

  describe('of a member', () => {
    beforeEach(async () => {
      await app.signIn();
      await app.actions.getRewards();
    });

    it('have a promo code or a reward, never both', async () => {
      const { rewards, loyaltyScheme } = app.state;
      expect(loyaltyScheme!.membership!.rewards!.length).toBeGreaterThan(0);
      const banked = rewards![0] as OloReward;
      await app.actions.applyCoupon('WELCOME10');
      await app.actions.applyReward(banked);
      expect(app.state.basket).toMatchObject({
        coupon: null,
        appliedrewards: [{ rewardid: banked.rewardid }],
      });
      await app.actions.applyCoupon('WELCOME10');
      expect(app.state.basket).toMatchObject({ coupon: { couponcode: 'WELCOME10' }, appliedrewards: [] });
      // The reward pushes the coupon out again, and taking the reward off doesn't bring the coupon
      // back: the discount ends at 0.
      await app.actions.applyReward(banked);
      await app.actions.removeReward(banked);
      expect(app.state.basket).toMatchObject({ coupon: null, appliedrewards: [], discount: 0 });
    });

    it('show what the bag costs when a reward was given up for a wrong code', async () => {
      await app.actions.applyReward(app.state.rewards![0] as OloReward);
      const { total } = app.state.basket!;
      // The reward is taken off before the code is tried, so the refusal leaves the basket with
      // neither and the total rises.
      await expect(app.actions.applyCoupon('NOPE')).rejects.toBeDefined();
      expect(app.state.basket!.appliedrewards).toEqual([]);
      expect(app.state.basket!.total).toBeGreaterThan(total);
    });
  });
});
