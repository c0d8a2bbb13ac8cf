/*
 * Checks what the guest is told when a change of the bag gets no usable answer: done if the basket
 * shows it in time, failed otherwise. A table pairs guest actions with the request to disturb, the
 * value to read back and the result expected, and the same tests run on its rows. Separate tests
 * then cover a driver's wish, a discount that replaces another, and repeated adds. They drive a
 * headless app whose backend can be disturbed and recovered, on a sped-up clock that is set up
 * anew for each test.
 */
import { HeadlessApp, allModes } from '../../../../testing/headless-app';
import type { Basket } from '../../../core/models/basket/basket';
import { CustomField, DeliveryAddress } from '../../../core/models/basket/basket-parts';
import { BasketProduct } from '../../../core/models/basket/basket-product';
import type { OloReward } from '../../../core/models/loyalty/olo-reward';

const [juice, cookie] = ['Apple Juice Box', 'One Very Good Cookie'];

describe('A change of the bag that nobody answers', () => {
  let app: HeadlessApp;
  let clock: ReturnType<typeof setInterval>;

  /** Lets the app's timers run ten times as fast as the clock, but not while a request is under way. */
  function hurryTimers() {
    // The real function has to be kept before the fakes are installed: a pump made with the faked
    // one would wait for time that only the pump itself moves on.
    const everyFewMs = setInterval;
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] });
    // Every 5 ms of real time move the app on by 50, so the 4000 ms after which a change is given
    // up take about 400. Standing still during a request keeps that limit from running out before
    // the reply.
    clock = everyFewMs(() => app.backend.underWay || vi.advanceTimersByTime(50), 5);
  }

  beforeEach(async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    app = new HeadlessApp();
    await app.signIn();
    await app.actions.getLocation(allModes);
    await app.actions.addToBasket([app.line(juice)]);
    await app.actions.getRewards();
    hurryTimers();
  });

  afterEach(() => {
    vi.useRealTimers();
    // The pump came from the real setInterval, so the real timers have to be back before it can be
    // cleared.
    clearInterval(clock);
    vi.restoreAllMocks();
    app.close();
  });

  const basket = () => app.state.basket!;
  const line = () => basket().products![0];
  const home = new DeliveryAddress({
    streetaddress: '1755 N Clybourn Ave',
    building: '#4',
    zipcode: '60614',
  });
  const tomorrow = () => basket().getCurrentTime().plus({ days: 1 }).set({ hour: 12, minute: 0 });
  const answer = () => new CustomField({ ...basket().customfields![0], value: 'Red' });
  const reward = () => app.state.rewards![0] as OloReward;

  const changes: {
    what: string;
    call: RegExp;
    change: () => Promise<unknown>;
    read: (basket: Basket) => unknown;
    done: unknown;
  }[] = [
    {
      what: 'a dish',
      call: /POST .*products/,
      change: () => app.actions.addToBasket([app.line(cookie)]),
      read: () => app.bag,
      done: [`1 ${juice}`, `1 ${cookie}`],
    },
    {
      what: 'a quantity',
      call: /PUT .*products/,
      change: () => app.actions.updateInBasket([new BasketProduct({ ...line(), quantity: 2 })]),
      read: () => app.bag,
      done: [`2 ${juice}`],
    },
    {
      what: 'a wish for the kitchen',
      call: /PUT .*products/,
      change: () =>
        app.actions.updateInBasket([new BasketProduct({ ...line(), specialinstructions: 'No straw' })]),
      // A missing wish and an empty one both read as null, so they compare as equal before and
      // after a failed change.
      read: () => line().specialinstructions || null,
      done: 'No straw',
    },
    {
      what: 'a removal',
      call: /DELETE .*products/,
      change: () => (app.bag!.length ? app.actions.deleteFromBasket(line()) : Promise.resolve()),
      read: () => app.bag,
      done: [],
    },
    {
      what: 'a mode',
      call: /deliverymode/,
      change: () => app.actions.setDeliveryMode('curbside'),
      read: ({ deliverymode }) => deliverymode,
      done: 'curbside',
    },
    {
      what: 'an address',
      call: /deliveryaddress/,
      change: () => app.actions.makeDelivery(home),
      read: ({ deliveryaddress }) => deliveryaddress?.building,
      done: '#4',
    },
    {
      what: 'a time',
      call: /timewanted/,
      change: () => app.actions.setTimeWanted(tomorrow()),
      read: ({ timewanted }) => timewanted?.hour,
      done: 12,
    },
    {
      what: 'an answer',
      call: /customfields/,
      change: () => app.actions.setCustomField(answer(), basket().id),
      read: ({ customfields }) => customfields![0].value,
      done: 'Red',
    },
    {
      what: 'a tip',
      call: /tip/,
      change: () => app.actions.applyTip(0, 2),
      read: ({ tip }) => tip,
      done: 2,
    },
    {
      what: 'a promo code',
      call: /coupon/,
      // Typed in lower case but read back in upper case, so the change has to be recognised
      // whatever the case.
      change: () => app.actions.applyCoupon('welcome10'),
      read: ({ coupon }) => coupon?.couponcode,
      done: 'WELCOME10',
    },
    {
      what: 'a reward',
      call: /byref/,
      change: () => app.actions.applyReward(reward()),
      read: ({ appliedrewards }) => appliedrewards?.length,
      done: 1,
    },
  ];

  describe.each(changes)('$what', ({ call, change, read, done }) => {
    it.each(['lose', 'empty'] as const)(
      'is done when backends %s only its answer, and a second press changes nothing',
      async (fault) => {
        if (fault === 'lose') app.backend.loseAnswers(call);
        else app.backend.emptyAnswers(call);
        await change();
        expect(read(basket())).toEqual(done);
        expect(app.state.errors).toBeFalsy();
        app.backend.recover();
        await app.actions.getBasket(true);
        expect(read(basket())).toEqual(done);
      },
    );

    it('counts as done when that shows only after a while', async () => {
      // Clears out the requests of the setup, so that the wait below ends only on a read sent
      // after the change.
      app.backend.sent.length = 0;
      app.backend.loseAnswers(call);
      app.backend.disconnect(/GET .baskets/);
      // Not awaited yet, because the backend has to recover while the change is still pending. One
      // of the later looks, after 1000 or 3000 ms, can then find it done.
      const changed = change();
      await vi.waitFor(() => expect(app.backend.sent.join()).toMatch(/GET .baskets/));
      app.backend.recover();
      await changed;
      expect(read(basket())).toEqual(done);
      expect(app.state.errors).toBeFalsy();
    });

    it.each(['no', 'an empty'])(
      'has failed after %s answer when nothing shows it, and a second press does it once',
      async (fault) => {
        const before = read(basket());
        // Unlike a lost answer, neither fault lets the change through, so the basket must still
        // read as before.
        if (fault === 'no') app.backend.disconnect(call);
        else app.backend.refuse(call, 'Not now', 0, 200);
        await expect(change()).rejects.toBeDefined();
        expect(read(basket())).toEqual(before);
        expect(app.state.errors).toBeTruthy();
        app.backend.recover();
        await change();
        expect(read(basket())).toEqual(done);
      },
    );
  });

  // The door is already the right one, so only the instructions tell the two addresses apart: an
  // empty text against 'Ring twice'. If the door alone were compared, the lost wish would pass as
  // saved.
  it('is no saved wish for the driver when the address was known before', async () => {
    await app.actions.makeDelivery(home);
    app.backend.disconnect(/deliveryaddress/);
    const wish = new DeliveryAddress({ ...basket().deliveryaddress, specialinstructions: 'Ring twice' });
    await expect(app.actions.setDeliveryInstructions(wish)).rejects.toBeDefined();
  });

  it('has failed when only the discount before it was taken off', async () => {
    await app.actions.applyReward(reward());
    app.backend.sent.length = 0;
    app.backend.loseAnswers(/DELETE .*rewards/);
    app.backend.disconnect(/GET .baskets/);
    // Caught at once, since the promise may reject while nothing awaits it yet.
    const changed = app.actions.applyCoupon('WELCOME10').catch(() => 'failed');
    await vi.waitFor(() => expect(app.backend.sent.join()).toMatch(/GET .baskets/));
    app.backend.recover();
    expect(await changed).toBe('failed');
    expect(basket()).toMatchObject({ appliedrewards: [], coupon: null });
  });

  it('is a dish that the next add changes, in place of buying a second, until the guest has seen the bag', async () => {
    const add = (quantity: number) => app.actions.addToBasket([app.line(cookie, quantity)]);
    app.backend.loseAnswers(/POST .*products/);
    app.backend.disconnect(/GET .baskets/);
    await expect(add(1)).rejects.toBeDefined();
    await expect(add(1)).rejects.toBeDefined();
    app.backend.recover();
    // The first add did reach the bag, so this one sets that line to 2. Buying anew would leave
    // two cookie lines.
    await add(2);
    expect(app.bag).toEqual([`1 ${juice}`, `2 ${cookie}`]);
    // An add that was confirmed late is over.
    app.backend.loseAnswers(/POST .*products/);
    await add(1);
    app.backend.recover();
    await add(1);
    // Juice, the cookie line of 2, and one line for each of the two adds since.
    expect(app.bag).toHaveLength(4);
    app.backend.loseAnswers(/POST .*products/);
    app.backend.disconnect(/GET .baskets/);
    await expect(add(1)).rejects.toBeDefined();
    // A bag that can't be read doesn't show what has arrived.
    await app.actions.forgetFailedAdds();
    app.backend.recover();
    await add(2);
    // The failed add made the fifth line, and the add of 2 changed it, as it hadn't been
    // forgotten.
    expect(app.bag).toHaveLength(5);
    app.backend.loseAnswers(/POST .*products/);
    app.backend.disconnect(/GET .baskets/);
    await expect(add(1)).rejects.toBeDefined();
    app.backend.recover();
    await app.actions.forgetFailedAdds();
    await add(1);
    // This time the bag could be read, so the failed add stays as the sixth line and the next one
    // buys a seventh.
    expect(app.bag).toHaveLength(7);
  });
});
