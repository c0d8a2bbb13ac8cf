/*
 * Runs the app's actions against a simulated backend that can refuse calls, cut them off, hold
 * back answers or lose them, and checks what is left of the bag, the session and the order. Each
 * test starts from a fresh app with two juices in a basket at one restaurant. `stall` is the main
 * tool: it stops an operation between the backend's work and the app's knowledge of it, so that a
 * second operation can be started in the gap. The tests then compare the state, the bag as text
 * and the list of requests that were sent.
 */
import { TestBed } from '@angular/core/testing';
import { openAlert } from '../../../../testing/alerts';
import { HeadlessApp, allModes, pickupOnly } from '../../../../testing/headless-app';
import { paymentFor } from '../../../../testing/payment';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { isUnanswered } from '../../../core/http/failures';
import { CustomField } from '../../../core/models/basket/basket-parts';
import { BasketProduct } from '../../../core/models/basket/basket-product';
import type { Order } from '../../../core/models/order/order';
import { DateTime } from '../../../core/time/date-time';
import { AppStateSelectors } from '../../app/app-state-selectors';
import { StoreConfigLoader } from '../../persistence/store-config-loader';
import { UnconfirmedOrder } from '../../app/pending-submit';

const sellsNoJuice = 2203;
/**
 * `app.bag` gives each line in this form, the quantity before the name, so that a changed quantity
 * and an extra line look different.
 */
const juice = '2 Apple Juice Box';
const cookie = '1 One Very Good Cookie';

describe('On a bad connection', () => {
  let app: HeadlessApp;

  const sent = (call: RegExp) => app.backend.sent.filter((line) => call.test(line));
  const addCookie = () => app.actions.addToBasket([app.line('One Very Good Cookie')]);
  // The payment is made for the basket that is open at the moment of the call, even if the
  // checkout then has to wait and finds another one.
  const pay = (submit?: () => Promise<Order>) => app.actions.checkout(paymentFor(app.state.basket!), submit);
  const start = () => TestBed.inject(StoreConfigLoader).load();

  /** Starts `operation`, and returns once the backend has done its part; the answer is kept back until `finish`. */
  async function stall<T>(call: RegExp, operation: () => Promise<T>) {
    // Earlier calls may match the same pattern, so that only a count above this one shows that the
    // operation has sent its own.
    const before = sent(call).length;
    const release = app.backend.hold(call);
    const result = operation();
    await vi.waitFor(() => {
      expect(sent(call).length).toBeGreaterThan(before);
      expect(app.backend.underWay).toBe(0);
    });
    // The promise is wrapped in an object on purpose: an async function that returned it bare
    // would wait for it, and so for an answer that is still held back.
    return { result, release, finish: () => (release(), result) };
  }

  beforeEach(async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    app = new HeadlessApp();
    await app.actions.getLocation(allModes);
    await app.actions.addToBasket([app.line('Apple Juice Box', 2)]);
  });

  afterEach(() => {
    // A test that fails between switching to fake timers and switching back would otherwise leave
    // them to the tests after it.
    vi.useRealTimers();
    vi.restoreAllMocks();
    app.close();
  });

  describe('a failed read', () => {
    // None of these statuses says that the basket is gone, in contrast to the 404 further down.
    // The add itself is accepted, and only the reading of the basket is refused.
    it.each([0, 408, 429, 500, 503])(
      'with status %i keeps the bag, and the line just added',
      async (status) => {
        app.backend.refuse(/GET .baskets/, 'Not now', 0, status);
        expect(await addCookie()).toEqual({ type: 'SET_BASKET', payload: app.state.basket });
        expect(await app.actions.getBasket(true)).toBeUndefined();
        expect(app.bag).toEqual([juice, cookie]);
      },
    );

    it('that hangs keeps an accepted add waiting for a few seconds only', async () => {
      // The hold is not released in this test. The add can therefore finish only if the app stops
      // waiting for the read by itself, and the cookie must show although no read has confirmed
      // it.
      app.backend.hold(/GET .baskets/);
      await addCookie();
      expect(app.bag).toEqual([juice, cookie]);
    });

    it('that is a refusal for good ends the bag, and fails the add before it', async () => {
      // The POST of the cookie still goes through. It is the read after it that gets the 404, and
      // the add has to fail with the message of that read.
      app.backend.refuse(/GET .baskets/, 'No such basket', 0, 404);
      await expect(addCookie()).rejects.toMatchObject({ error: { message: 'No such basket' } });
      expect(app.state.basket).toBeNull();
    });

    it("of the basket's restaurant is no refusal of the basket", async () => {
      app.restart();
      app.backend.refuse(/GET .restaurants/, 'Forbidden', 0, 403);
      await app.actions.getBasket(true);
      expect(app.state.basket).toBeTruthy();
    });

    it('at the start is repeated when the connection returns', async () => {
      app.restart();
      app.backend.disconnect(/GET .baskets/);
      await start();
      await TestBed.inject(StoreConfigLoader).refreshed;
      app.backend.recover();
      await vi.waitFor(() => {
        // Sent again on each round of `waitFor`, so that the test doesn't depend on a single event
        // reaching the app at the right moment.
        window.dispatchEvent(new Event('online'));
        expect(app.bag).toEqual([juice]);
      });
    });
  });

  describe('a move', () => {
    it.each([0, 500])('that ends with status %i fails, and leaves the order where it is', async (status) => {
      app.backend.refuse(/transfer/, 'Not now', 0, status);
      await expect(app.actions.getLocation(pickupOnly)).rejects.toBeDefined();
      expect(app.bag).toEqual([juice]);
      // Basket and selected location have to agree: a failed move that left the new restaurant
      // selected would show a menu that doesn't belong to the order.
      expect(app.state).toMatchObject({ basket: { vendorid: allModes }, selectedLocation: { id: allModes } });
    });

    it('whose answer is lost shows where the order is, and names what it lost', async () => {
      await addCookie();
      // The backend does move the order, and only its reply is lost. The operation therefore fails
      // as unanswered, while the state must show the new restaurant, the remaining cookie and the
      // name of the juice, which can't come from that reply.
      app.backend.loseAnswers(/transfer/);
      await expect(app.actions.getLocation(sellsNoJuice)).rejects.toSatisfy(isUnanswered);
      expect(app.bag).toEqual([cookie]);
      expect(app.state).toMatchObject({
        selectedLocation: { id: sellsNoJuice },
        itemsnottransferred: ['Apple Juice Box'],
      });
    });

    it('that is refused gives up the lines only for a new basket, and names them', async () => {
      // With the creation refused as well there is no new basket to change to, so the juice has to
      // stay where it is.
      app.backend.refuse(/transfer|create/);
      await expect(app.actions.getLocation(pickupOnly)).rejects.toBeDefined();
      expect(app.bag).toEqual([juice]);

      app.backend.recover();
      // Now only the transfer is refused. A new, empty basket can take the place of the old one,
      // and the juice is named as not transferred.
      app.backend.refuse(/transfer/);
      await app.actions.getLocation(pickupOnly);
      expect(app.state).toMatchObject({ basket: { products: [] }, itemsnottransferred: ['Apple Juice Box'] });
    });
  });

  // The ways to leave are functions because `app` is set in `beforeEach`, long after this table
  // has been built.
  describe.each([
    { what: 'new start at the same restaurant', leave: () => app.actions.transferBasket(allModes) },
    { what: 'sign-in', leave: () => app.signIn() },
  ])('after a $what, the repeated add of a dish', ({ leave }) => {
    it("doesn't change the one that was there before", async () => {
      // With the reads cut off too, the app can't find out whether the juice has arrived, and the
      // add stays open. After leaving, the same dish must come as a line of its own: the two
      // juices from the start stay two, and one more stands beside them.
      app.backend.disconnect(/POST .*products|GET .baskets/);
      await expect(app.actions.addToBasket([app.line('Apple Juice Box')])).rejects.toBeDefined();
      app.backend.recover();
      await leave();
      await app.actions.addToBasket([app.line('Apple Juice Box')]);
      expect(app.bag).toEqual([juice, '1 Apple Juice Box']);
    });

    it('buys none that has arrived a second time', async () => {
      // Tells the app that the line with two juices may be the result of an add that the guest
      // will repeat. Adding two juices after leaving must then give one line of two, neither a
      // second line nor a line of four.
      app.actions.expectRepeatedAdds([app.state.basket!.products![0]]);
      await leave();
      await app.actions.addToBasket([app.line('Apple Juice Box', 2)]);
      expect(app.bag).toEqual([juice]);
    });
  });

  it("the repeated add of a dish doesn't change one that another add brought meanwhile", async () => {
    const add = (specialinstructions: string) =>
      app.actions.addToBasket([new BasketProduct({ ...app.line('Apple Juice Box'), specialinstructions })]);
    app.backend.disconnect(/POST .*products/);
    const failed = add('No ice').catch(() => 'failed');
    // The juice from `beforeEach` was the first POST, so the second one shows that the add with
    // 'No ice' is on its way.
    await vi.waitFor(() => expect(sent(/POST .*products/)).toHaveLength(2));
    app.backend.recover();
    await add('No straw');
    expect(await failed).toBe('failed');
    // The failed add could be taken for repeated here, and 'No straw' for the line it left behind.
    // 'Extra ice' must become a third line instead of overwriting that one.
    await add('Extra ice');
    expect(app.state.basket!.products!.map((line) => line.specialinstructions)).toEqual([
      '',
      'No straw',
      'Extra ice',
    ]);
  });

  describe('operations take turns:', () => {
    it('a line added during a sign-out stays', async () => {
      await app.signIn();
      const add = await stall(/POST .*products/, addCookie);
      // Begins while the answer to the add is still held back, so that the basket for the next
      // guest has to be made from lines that include the cookie.
      const signOut = app.actions.userLoggedOut();
      await Promise.all([add.finish(), signOut]);
      await vi.waitFor(() => expect(app.state.basket!.id).not.toBe(app.state.formerGuestBasketId));
      expect(app.bag).toEqual([juice, cookie]);
    });

    it.each([
      { what: 'a sign-in', call: /baskets.create/, operation: (): Promise<unknown> => app.signIn() },
      { what: 'a move', call: /transfer/, operation: () => app.actions.getLocation(pickupOnly) },
    ])('changes that wait through $what reach the matching lines', async ({ call, operation }) => {
      await addCookie();
      await app.actions.addToBasket([app.line('Apple Juice Box')]);
      // The bag now has two juices, one cookie and one juice. Deleting the last line while the
      // basket is being replaced shows whether the right one of two lines with the same product is
      // found.
      const [, cookieLine, singleJuice] = app.state.basket!.products!;
      const { finish } = await stall(call, operation);
      // Both changes are called before `finish`, with lines of the old basket. By the time they
      // are sent the lines have new ids, and the changes must still reach the single juice and the
      // cookie.
      await Promise.all([
        app.actions.deleteFromBasket(singleJuice),
        app.actions.updateInBasket([new BasketProduct({ ...cookieLine, quantity: 3 })]),
        finish(),
      ]);
      expect(app.bag).toEqual([juice, '3 One Very Good Cookie']);
      expect(app.state.basket!.products![1].id).not.toBe(cookieLine.id);
    });

    it('an answer that waits through a sign-in reaches the matching field', async () => {
      const { id, customfields } = app.state.basket!;
      const { finish } = await stall(/baskets.create/, () => app.signIn());
      const answer = new CustomField({ ...customfields![0], value: 'Red' });
      // The answer carries the old basket's field and the old basket's id, and has to be put to
      // the matching field of the basket that the sign-in created.
      await Promise.all([app.actions.setCustomField(answer, id), finish()]);
      expect(app.state.basket!.id).not.toBe(id);
      expect(app.state.basket!.customfields![0].value).toBe('Red');
    });

    it.each([
      { what: 'a tip', call: /tip/, operation: (): Promise<unknown> => app.actions.applyTip(0, 2) },
      { what: 'a move', call: /transfer/, operation: () => app.actions.transferBasket(pickupOnly) },
      { what: 'a re-creation', call: /baskets.create/, operation: () => app.actions.initializeBasket() },
    ])("the late answer to $what doesn't bring a cleared basket back", async ({ call, operation }) => {
      const { finish } = await stall(call, operation);
      app.actions.clearBasket();
      await finish();
      expect(app.state.basket).toBeNull();
    });

    it('a reload between the new basket and its lines finds the old bag', async () => {
      const { id } = app.state.basket!;
      // Stays unfinished: the backend has the new basket and its lines, but the app hasn't heard
      // of the lines. Until it has, a restart must come back to the old basket, or the juice would
      // be missing.
      await stall(/POST .*products/, () => app.actions.initializeBasket());
      app.restart();
      await app.actions.getBasket();
      expect([app.state.basket!.id, app.bag]).toEqual([id, [juice]]);
    });

    it('a tip whose answer is lost can be taken back', async () => {
      app.backend.loseAnswers(/tip/);
      // Resolves despite the lost answer, because the backend has taken the tip of 3 and the app
      // can find that out.
      await app.actions.applyTip(0, 3);
      expect(app.state.basket!.tip).toBe(3);
      app.backend.recover();
      await app.actions.applyTip();
      // Reads from the backend, so that the 0 below isn't just what the app assumed after its own
      // call.
      await app.actions.getBasket(true);
      expect(app.state.basket!.tip).toBe(0);
    });

    it('what is read during a change that is then refused stays', async () => {
      app.backend.refuse(/tip/);
      const tip = await stall(/tip/, () => app.actions.applyTip(0, 2));
      // As from another tab.
      await TestBed.inject(OloOrderingService).addToBasket(app.state.basket!, [
        app.line('One Very Good Cookie'),
      ]);
      // The cookie went in past the actions, so this read is what brings it into the state. When
      // the refusal of the tip arrives afterwards, going back to the basket from before the tip
      // would lose the cookie.
      await app.actions.getBasket(true);
      await expect(tip.finish()).rejects.toBeDefined();
      expect(app.bag).toEqual([juice, cookie]);
    });

    it("a slow read holds no write back, and doesn't undo it", async () => {
      const read = await stall(/GET .baskets/, () => app.actions.getBasket(true));
      const add = addCookie();
      await app.actions.applyTip(0, 2);
      const { basket } = app.state;
      expect([app.bag, basket!.tip]).toEqual([[juice, cookie], 2]);
      // The held answer is older than the cookie and the tip. The read has to give the very basket
      // object that is in the state, not an equal one and not its own outdated result.
      expect((await read.finish())!.payload).toBe(basket);
      await add;
      expect(app.state.basket).toBe(basket);
    });
  });

  describe('a checkout', () => {
    it('waits for the tip before it', async () => {
      const tip = await stall(/tip/, () => app.actions.applyTip(0, 2));
      // Puts the tip of the moment into the order, so that the 2 at the end proves that the submit
      // ran after the tip was known.
      const submit = vi.fn(async () => ({ id: 'new', tip: app.state.basket!.tip }) as Order);
      const order = pay(submit);
      // Lets the promises that are ready run first. A submit that didn't wait would have been
      // called by then.
      await new Promise((resolve) => setTimeout(resolve));
      expect(submit).not.toHaveBeenCalled();
      await tip.finish();
      expect(await order).toMatchObject({ tip: 2 });
    });

    it('of a paid basket gives its order, also after a sign-out and a restart', async () => {
      await app.signIn();
      const { oloid } = await pay();
      // The second payment must find the order of the first one, and the single submit below shows
      // that nothing was paid twice.
      expect(await pay()).toMatchObject({ oloid });
      expect(sent(/submit/)).toHaveLength(1);
      await app.actions.userLoggedOut();
      app.restart();
      expect(await pay()).toMatchObject({ oloid });
      // Even after the restart the order comes from what the device has kept, without a request.
      expect(app.backend.sent).toEqual([]);
    });

    it("leaves a former guest's paid basket to be dropped, also by a store subscriber's operation", async () => {
      await app.signIn();
      await pay();
      let add: Promise<unknown> | undefined;
      TestBed.inject(AppStateSelectors).authentication.subscribe((guest) => {
        // Runs in the middle of the sign-out, as soon as the guest is gone from the state. The
        // paid basket with the juice must not take the cookie, which has to begin a basket of its
        // own.
        if (!guest) add = addCookie();
      });
      await app.actions.userLoggedOut();
      await add;
      expect(app.bag).toEqual([cookie]);
    });

    it('is not sent for a basket that was replaced while it waited', async () => {
      const renewal = await stall(/baskets.create/, () => app.actions.initializeBasket());
      const submit = vi.fn();
      // Called while the new basket is still held back, so the payment belongs to the old basket
      // and has to fail once the renewal has replaced it.
      const order = pay(submit);
      renewal.release();
      await expect(order).rejects.toThrow('Your bag has changed');
      expect(submit).not.toHaveBeenCalled();
    });

    it('gives its submit 90 s, and knows an order that is reported even later', async () => {
      let report!: (order: Order) => void;
      app.backend.disconnect();
      vi.useFakeTimers();
      const failed = vi.fn();
      pay(() => new Promise((resolve) => (report = resolve))).catch(failed);
      // One second short of the limit nothing may have failed. The 10 s that follow bring the
      // total to 99 s, past the 90 s.
      await vi.advanceTimersByTimeAsync(89_000);
      expect(failed).not.toHaveBeenCalled();
      await vi.advanceTimersByTimeAsync(10_000);
      vi.useRealTimers();
      await vi.waitFor(() => expect(failed.mock.calls[0][0]).toBeInstanceOf(UnconfirmedOrder));

      // The submit's own promise resolves long after the checkout gave up. The backend is still
      // cut off, so the payment below can find this order only in what the app has kept.
      report({ id: 'late' } as Order);
      await vi.waitFor(() => expect(app.state.lastSessionOrder).toBeTruthy());
      expect(await pay()).toMatchObject({ id: 'late' });
    });
  });

  describe("a former guest's basket that could not be re-created", () => {
    let formerId: string;

    beforeEach(async () => {
      await addCookie();
      await app.signIn();
      formerId = app.state.basket!.id;
      // Cuts off the creation that follows the sign-out, so that the basket of the former guest
      // stays, with both lines, as the one to be re-created later.
      app.backend.disconnect(/baskets.create/);
      await app.actions.userLoggedOut();
      app.restart();
      await start();
      await TestBed.inject(StoreConfigLoader).refreshed;
      // Forgets the requests of the preparation, so that the tests can check that nothing reaches
      // the old basket from here on.
      app.backend.sent.length = 0;
    });

    it('keeps its lines, but takes neither a change nor a payment', async () => {
      await expect(pay()).rejects.toThrow('Your bag has changed');
      expect(app.backend.sent).toEqual([]);
      // The next test shows that a basket can be re-created again after the restart. Here it has
      // to be cut off once more, so that the tip finds no basket to go to.
      app.backend.disconnect(/baskets.create/);
      await expect(app.actions.applyTip(0, 2)).rejects.toSatisfy(isUnanswered);
      expect(sent(new RegExp(formerId))).toEqual([]);
      expect(app.bag).toEqual([juice, cookie]);
    });

    it('is re-created on the way to the checkout', async () => {
      await app.actions.validateBasket(false);
      expect(app.state.basket!.id).not.toBe(formerId);
      expect((await pay()).products).toHaveLength(2);
    });

    it.each(['getLocation', 'transferBasket'] as const)(
      'gives way to a new one in %s when its own restaurant takes no more orders, but not in an outage',
      async (move) => {
        const createBasket = vi.spyOn(TestBed.inject(OloOrderingService), 'createBasket');
        // The first creation meets an outage and the second a refusal; later ones reach the real
        // method. So the first move fails and keeps both lines, while the second gives up the old
        // restaurant and gets an empty basket at the new one.
        createBasket.mockRejectedValueOnce({ status: 503 }).mockRejectedValueOnce({ status: 400 });
        await expect(app.actions[move](pickupOnly)).rejects.toMatchObject({ status: 503 });
        expect(app.bag).toEqual([juice, cookie]);

        await app.actions[move](pickupOnly);
        expect(app.state).toMatchObject({
          basket: { vendorid: pickupOnly, products: [] },
          itemsnottransferred: ['Apple Juice Box', 'One Very Good Cookie'],
        });
        expect(sent(new RegExp(formerId))).toEqual([]);
      },
    );

    it('leaves out a line that the backend refuses, and names it', async () => {
      // Set directly in the state, as a quantity that the backend will refuse when the lines are
      // put into the new basket.
      app.state.basket!.products![0].quantity = 1000;
      await app.actions.validateBasket(false);
      expect(app.bag).toEqual([cookie]);
      expect((await openAlert()).description).toEqual([expect.stringMatching(/: Apple Juice Box$/)]);
    });
  });

  describe('a sign-out', () => {
    beforeEach(() => app.signIn());

    it('clears the device at once, and marks a basket that is still being created', async () => {
      app.backend.disconnect(/DELETE .users/);
      const creation = await stall(/baskets.create/, () => app.actions.createBasket(pickupOnly));
      void app.actions.userLoggedOut();
      // Checked without waiting for anything: the sign-out's request is cut off and the creation
      // is held, so the state must be cleared by the call itself.
      expect(app.state).toMatchObject({ authentication: null, authenticationOauth: null });

      // With further creations cut off, the basket that arrives now can't be replaced by one
      // without a guest. It stays, and has to be marked as the former guest's.
      app.backend.disconnect(/baskets.create/);
      await creation.finish();
      expect(app.state.basket).toMatchObject({ vendorid: pickupOnly, id: app.state.formerGuestBasketId });
    });

    const placeOrderForTomorrow = async () => {
      await app.actions.setTimeWanted(DateTime.now().plus({ days: 1 }).startOf('hour'));
      return pay();
    };

    it('leaves an order closed that was waiting to be opened again', async () => {
      const order = await placeOrderForTomorrow();
      const creation = await stall(/baskets.create/, () => app.actions.createBasket(allModes));
      // The expectation is attached before the sign-out, so that the rejection is handled whenever
      // it comes.
      const refusal = expect(app.actions.modifyRecentOrder(order)).rejects.toThrow('Your bag has changed');
      void app.actions.userLoggedOut();
      await creation.finish();
      await refusal;
      expect(sent(/edit/)).toEqual([]);
    });

    it('gives up the changes to a placed order, which would become a second one, and says so', async () => {
      await app.actions.modifyRecentOrder(await placeOrderForTomorrow());
      expect(app.bag).toEqual([juice]);
      await app.actions.clearAuthentication();
      // The basket may be cleared only after `clearAuthentication` has returned, hence the
      // waiting.
      await vi.waitFor(() => expect(app.state.basket).toBeNull());
      // Beside the notice that the session has ended.
      const notice = expect.arrayContaining([expect.stringContaining('stands as it was')]);
      await vi.waitFor(async () => expect((await openAlert()).description).toEqual(notice));
    });

    it.each([
      { call: /recentorders/, read: (): Promise<unknown> => app.actions.getRecentOrders(true) },
      { call: /contactdetails/, read: () => app.actions.getContactDetails() },
    ])('is not repeated for the next guest by the late failure of $call', async ({ call, read }) => {
      app.backend.refuse(call, 'Your session has ended.', 101, 401);
      const { finish } = await stall(call, read);
      await app.actions.userLoggedOut();
      await app.signIn();
      // Watched from here on, so that only a sign-out of the second guest counts. The late 401
      // belongs to the first session: its caller still gets the failure, but the new session has
      // to stay.
      const signOut = vi.spyOn(app.actions, 'clearAuthentication');
      await expect(finish()).rejects.toMatchObject({ error: { num: 101 } });
      expect(signOut).not.toHaveBeenCalled();
    });
  });
});
