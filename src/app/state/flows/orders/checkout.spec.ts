/*
 * Pays for a basket through a headless app and checks that it becomes one order at most, and that
 * the guest learns the truth about it. The set-up leaves a bag with two lines; a test then breaks,
 * holds or loses chosen backend calls, pays, and compares the answer with the state and the calls
 * sent. The second group covers submits without a clear answer, where the pending submit in the
 * state decides what is looked for later. The last one follows a signed-in guest who changes,
 * cancels or collects an order.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { HeadlessApp, allModes, holdsOrders } from '../../../../testing/headless-app';
import { paymentFor } from '../../../../testing/payment';
import { placeOrder } from '../../../../testing/place-order';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { DateTime } from '../../../core/time/date-time';
import { RootStore } from '../../root-state';

describe('Checkout', () => {
  let app: HeadlessApp;
  // Holds every submit that was sent, refused and unanswered ones included, so a length of 1
  // proves that nothing was paid twice.
  const submits = () => app.backend.sent.filter((call) => call.includes('submit'));
  // Builds the payment from the basket at the moment of the call, so it can be used again after
  // the bag has changed.
  const pay = () => app.actions.checkout(paymentFor(app.state.basket!));

  beforeEach(async () => {
    app = new HeadlessApp();
    await app.actions.getLocation(allModes);
    await app.actions.addToBasket([app.line('Apple Juice Box', 2), app.line('One Very Good Cookie')]);
  });

  afterEach(() => app.close());

  it('keeps what the confirmation shows, whatever happens to the basket and the payment', async () => {
    const payment = paymentFor(app.state.basket!);
    const { oloid } = await app.actions.checkout(payment);
    // Only a signed-in guest's token and the type 'user' are written into the payment; here it
    // stays a guest's.
    expect(payment).toMatchObject({ authtoken: null, usertype: 'guest' });
    // Emptying the very arrays that the checkout worked with shows that the kept order has its
    // own: still 1 account and 2 lines.
    payment.billingaccounts.length = 0;
    app.state.basket!.products!.length = 0;
    const { basket, paymentData, orderResponse } = app.state.lastSessionOrder!;
    expect(paymentData!.billingaccounts).toHaveLength(1);
    expect(basket!.restaurant).toMatchObject({ id: allModes });
    expect(basket!.products!.map((line) => line.categoryProduct)).toEqual([undefined, undefined]);
    expect(orderResponse).toMatchObject({ oloid });
    expect(app.state.confirmationPageViewed).toBe(false);
  });

  it('places one order, however often it is asked', async () => {
    // Both calls are made before an answer can come, so the second one joins the submission that
    // is under way.
    const [first, second] = await Promise.all([pay(), pay()]);
    expect(second).toBe(first);
    expect(submits()).toHaveLength(1);
  });

  it.each([
    { what: 'the account', call: /GET .users/ },
    { what: 'the profile', call: /punchhv2.user/ },
    { what: 'the points', call: /balance/ },
    { what: 'anything after the submit', call: /^(?!.*submit)/ },
  ])('stands by a paid order although the backend refuses $what', async ({ call }) => {
    await app.signIn();
    const { basket } = app.state;
    // Comes after the sign-in, because the last pattern, a negative lookahead, matches each call
    // without 'submit' in it and would refuse the sign-in as well.
    app.backend.refuse(call, 'Your session has ended.', 101, 401);
    const order = await pay();
    expect(order.oloid).toBeTruthy();
    expect(submits()).toHaveLength(1);
    // Checkout validates the basket only after a clear refusal, so such a call would mean that the
    // failed reads were taken for a failed payment.
    expect(app.backend.sent).not.toContainEqual(expect.stringContaining('validate'));
    // A sign-out that this may start leaves the submitted basket to the page.
    await new Promise((resolve) => setTimeout(resolve, 200));
    expect(app.state.basket!.id).toBe(basket!.id);
  });

  it('says why an order was refused, and leaves the bag to be ordered again', async () => {
    const { bag } = app;
    // A total of 1 doesn't match the two lines in the bag, which makes the backend itself refuse
    // the order.
    await expect(app.actions.checkout(paymentFor({ total: 1 }))).rejects.toMatchObject({
      error: { message: expect.stringContaining("don't add up") },
    });
    expect(app.state).toMatchObject({ errors: { error: expect.anything() }, basketWasValidated: true });
    // No order was ever kept, hence undefined. The pending submit was set before the request and
    // put back afterwards, to null as there was no earlier one.
    expect([app.state.lastSessionOrder, app.state.pendingSubmit]).toEqual([undefined, null]);
    expect(app.bag).toEqual(bag);
    expect((await pay()).oloid).toBeTruthy();
  });

  it('says why a card was declined, although the next look at the basket fails', async () => {
    app.backend.refuse(/submit/, 'Your card was declined.');
    app.backend.refuse(/^GET .baskets/, 'Bad gateway', 0, 502);
    const paying = pay();
    // Waits until the basket has been read once in vain. Recovering earlier would let the first
    // look succeed, and the repeated look would go untested.
    await vi.waitFor(() => expect(app.backend.sent.at(-1)).toMatch(/^GET .baskets/));
    app.backend.recover();
    await expect(paying).rejects.toMatchObject({ error: { message: 'Your card was declined.' } });
  });

  it('sends no payment that has waited for its turn while its session ended', async () => {
    await app.signIn();
    // The change of time holds the turn while it waits for its answer, so the payment queues
    // behind it and the sign-out gets in between.
    const release = app.backend.hold(/timewanted/);
    const change = app.actions.setTimeWanted(DateTime.now().plus({ days: 1 }).startOf('hour'));
    const paying = pay();
    const signedOut = app.actions.clearAuthentication(true);
    await vi.waitFor(() => expect(app.state.authentication).toBeNull());
    release();
    await expect(paying).rejects.toBeDefined();
    // Either of these may fail, which doesn't matter here; they only have to be over before the
    // submits are counted.
    await Promise.allSettled([change, signedOut]);
    expect(submits()).toEqual([]);
  });

  it('keeps the bag when the session ends at the till', async () => {
    await app.signIn();
    const { bag } = app;
    app.backend.refuse(/submit/, 'Your session has ended.', 101, 401);
    await expect(pay()).rejects.toMatchObject({ error: { num: 101 } });
    // Nobody signs out in this test: the refused submit alone has to end the session.
    await vi.waitFor(() => expect(app.state.authentication).toBeNull());
    await app.actions.initializeBasket();
    expect(app.bag).toEqual(bag);
  });

  it("keeps a member's order for them when the session ends while it is placed", async () => {
    await app.signIn();
    const release = app.backend.hold(/submit/);
    const order = pay();
    // The sign-out must fall between the request and its answer. Before the request, the payment
    // would be turned away without a submit.
    await vi.waitFor(() => expect(submits()).toHaveLength(1));
    const signedOut = app.actions.clearAuthentication(true);
    await vi.waitFor(() => expect(app.state.authentication).toBeNull());
    release();
    await Promise.all([order, signedOut]);
    expect(app.state.lastSessionOrder!.orderResponse).toMatchObject({ id: (await order).id });
    await app.signIn();
    // A new sign-in empties the reply, while the entry around it stays.
    expect(app.state.lastSessionOrder!.orderResponse).toBeNull();
  });

  describe('without a clear answer', () => {
    // Matches the read of a basket itself but nothing below it: 'GET /baskets/ab12' fits, 'GET
    // /baskets/ab12/more' doesn't.
    const basketRead = /^GET .baskets.[^/]+$/;
    // Turns a rejection into its outcome, so a test can also await a failing payment just to get
    // past it. A failure that carries no outcome, such as a plain refusal, gives undefined.
    const outcomeOf = (submit: Promise<unknown>) =>
      submit.then(
        () => 'placed',
        (failure) => failure.outcome,
      );

    it.each([
      { what: 'no answer', fault: () => app.backend.disconnect(/submit/) },
      { what: 'a server error', fault: () => app.backend.refuse(/submit/, 'Bad gateway', 0, 502) },
      { what: 'an answer without an order', fault: () => app.backend.refuse(/submit/, 'Not now', 0, 200) },
    ])('finds the basket still open after $what, and sends it again only when asked', async ({ fault }) => {
      fault();
      // Only submits are broken, so the basket can still be read and turns out to be open. That
      // doesn't settle the matter: the submit stays pending and the basket isn't validated.
      expect(await outcomeOf(pay())).toBe('open');
      expect(submits()).toHaveLength(1);
      expect(app.backend.sent).not.toContainEqual(expect.stringContaining('validate'));
      app.backend.recover();
      expect(await outcomeOf(pay())).toBe('placed');
    });

    it('leaves the first submit open when a second try is refused', async () => {
      app.backend.disconnect(/submit/);
      await outcomeOf(pay());
      const { pendingSubmit } = app.state;
      app.backend.recover();
      app.backend.refuse(/submit/, 'Your card was declined.');
      await expect(pay()).rejects.toMatchObject({ error: { message: 'Your card was declined.' } });
      // The refusal speaks for the second request only. The first may still arrive, so the very
      // same pending submit is put back instead of null.
      expect(app.state.pendingSubmit).toBe(pendingSubmit);
    });

    it("takes a member's matching order for the reply", async () => {
      await app.signIn();
      const { id, total } = app.state.basket!;
      // Unlike `disconnect`, this lets the request arrive: the order exists, and just the reply is
      // missing. It has to be found among the member's recent orders.
      app.backend.loseAnswers(/submit/);
      expect(await pay()).toMatchObject({ total, oloid: app.state.recent![0].oloid });
      expect(app.state.lastSessionOrder).toMatchObject({ basket: { id }, paymentData: { firstname: 'Gil' } });
    });

    it.each([
      { what: 'another total', change: { total: 1 }, minutesLater: 0 },
      { what: 'another restaurant', change: { vendorid: holdsOrders }, minutesLater: 0 },
      { what: 'another time', change: {}, minutesLater: 6 },
    ])('takes no order with $what for it', async ({ change, minutesLater }) => {
      await app.signIn();
      app.backend.loseAnswers(/submit/);
      // With the basket unreadable too, the outcome can't be settled at once, and the submit stays
      // pending for the test to alter.
      app.backend.disconnect(basketRead);
      await outcomeOf(pay());
      app.backend.recover();
      const { basket, sentAt, utcoffset } = app.state.pendingSubmit!;
      // Alters what is remembered instead of the order. In the last case `sentAt` moves by 6 ×
      // 60,000 = 360,000 ms, too far from the order's time to match. With the basket closed and no
      // order fitting, the outcome is 'gone'.
      TestBed.inject(RootStore).dispatch('SET_PENDING_SUBMIT', {
        basket: { ...basket, ...change },
        sentAt: sentAt + minutesLater * 60_000,
        utcoffset,
      });
      expect(await app.actions.findSubmitOutcome()).toBe('gone');
    });

    it("doesn't take the like order of a moment ago for it", async () => {
      await app.signIn();
      const order = async () => {
        app.actions.clearBasket();
        await app.actions.createBasket(allModes);
        await app.actions.addToBasket([app.line('Apple Juice Box', 2)]);
        return pay();
      };
      const first = await order();
      app.backend.loseAnswers(/submit/);
      // Both orders have the same restaurant, line and total, so a match on these alone could
      // return the first one.
      expect((await order()).oloid).not.toBe(first.oloid);

      // This submit never arrives, and its basket has expired.
      app.backend.recover();
      app.backend.disconnect(/submit/);
      await outcomeOf(order());
      app.backend.refuse(basketRead);
      // Two like orders exist by now, and neither may be taken for the third, which was never
      // placed.
      expect(await app.actions.findSubmitOutcome()).toBe('gone');
    });

    it.each([
      { wantedInDays: 0, outcome: undefined },
      { wantedInDays: 2, outcome: 'gone' },
    ])(
      'is $outcome a day later, when wanted in $wantedInDays days',
      async ({ wantedInDays: days, outcome }) => {
        if (days) await app.actions.setTimeWanted(DateTime.now().plus({ days }).startOf('hour'));
        app.backend.loseAnswers(/submit/);
        await outcomeOf(pay());
        const pending = app.state.pendingSubmit!;
        // 25 hours are 90,000,000 ms, just over a day. After the restart, a submit for an order
        // wanted at once is dropped, so there is nothing to look for and the outcome is undefined.
        // One wanted in 2 days is still pending, and its outcome is 'gone'.
        const sentAt = pending.sentAt - 25 * 3_600_000;
        TestBed.inject(RootStore).dispatch('SET_PENDING_SUBMIT', { ...pending, sentAt });
        app.restart();
        expect([await app.actions.findSubmitOutcome(), !!app.state.pendingSubmit]).toEqual([
          outcome,
          !!outcome,
        ]);
      },
    );

    it.each([408, 429, 503])(
      'knows nothing when the read fails with %i, and keeps the bag',
      async (status) => {
        const { bag } = app;
        app.backend.loseAnswers(/submit/);
        app.backend.refuse(basketRead, 'Try later', 0, status);
        // These statuses tell of a busy or slow backend, not of the basket. Taking them for 'gone'
        // would cost the guest a bag that may still be open.
        expect([await outcomeOf(pay()), app.bag]).toEqual(['unknown', bag]);
      },
    );

    // The backend refuses a closed basket with 209, and a declined card without a number.
    it.each([209, 0])('takes refusal %i for no failure when the earlier submit arrived late', async (num) => {
      await app.signIn();
      const basket = app.state.basket!;
      app.backend.disconnect(/submit/);
      expect(await outcomeOf(pay())).toBe('open');
      app.backend.recover();
      // Goes straight to the client, past the checkout, so the app's state learns nothing of this
      // order. It plays the first submit, arriving late.
      const { oloid } = await TestBed.inject(OloOrderingService).multiplePayments(basket, paymentFor(basket));
      app.backend.refuse(/submit/, 'Refused by the test', num);
      expect(await pay()).toMatchObject({ oloid });
    });

    it('finds the order that was placed in spite of a refusal', async () => {
      await app.signIn();
      const basket = app.state.basket!;
      const payment = paymentFor(basket);
      // Plays a payment with its own way of submitting that reports a refusal after the order was
      // placed. The checkout must look before it passes such a failure on.
      const submit = async () => {
        await TestBed.inject(OloOrderingService).multiplePayments(basket, payment);
        throw new HttpErrorResponse({ status: 400, error: { error: { message: 'Try again' } } });
      };
      expect(await app.actions.checkout(payment, submit)).toMatchObject({ total: basket.total });
    });

    it('finds the order of a basket that another tab has paid', async () => {
      await app.signIn();
      const basket = app.state.basket!;
      const { oloid } = await TestBed.inject(OloOrderingService).multiplePayments(basket, paymentFor(basket));
      expect(await pay()).toMatchObject({ oloid });
    });

    it('remembers the submit over a restart, without its payment', async () => {
      await app.signIn();
      const { bag } = app;
      app.backend.loseAnswers(/submit/);
      app.backend.disconnect(basketRead);
      await outcomeOf(pay());
      // Spreading the storage copies its entries into a plain object, so the search covers all
      // that was saved.
      expect(JSON.stringify({ ...localStorage })).not.toContain('4111111111111111');
      app.restart();
      expect(await app.actions.findSubmitOutcome()).toBe('placed');
      expect(app.state.lastSessionOrder!.basket!.products).toHaveLength(bag!.length);
    });
  });

  describe('of a guest who comes back to the order', () => {
    // Runs after the outer set-up, so the two lines were put in the bag before the sign-in.
    beforeEach(() => app.signIn());

    it('opens it again, or cancels it', async () => {
      // An order for tomorrow can still be changed and cancelled; one wanted at once is already
      // being prepared, as a later test shows.
      await app.actions.setTimeWanted(DateTime.now().plus({ days: 1 }).startOf('hour'));
      const { bag } = app;
      const points = () => app.state.punchhUser?.balance?.account_balance?.redeemable_points;
      const before = points();
      const order = await pay();
      // The points are read in the background once the order is placed, so they may change after
      // `pay` has returned.
      await vi.waitFor(() => expect(points()).toBeGreaterThan(before!));
      // With an empty bag, the lines compared below can only have come from the reopened order.
      app.actions.clearBasket();
      await app.actions.modifyRecentOrder(order);
      expect(app.bag).toEqual(bag);

      // The list can't be read, but the order is cancelled all the same.
      app.backend.refuse(/recentorders/);
      expect(await app.actions.cancelRecentOrder(order)).toMatchObject({ status: 'Canceled' });
      app.backend.recover();
      await vi.waitFor(() => expect(points()).toBe(before));
      await app.actions.getRecentOrders(true);
      expect(app.state.recent![0]).toMatchObject({ oloid: order.oloid, status: 'Canceled' });
    });

    it('loses the bag with a cancelled order only if it holds the changes to that order', async () => {
      await app.actions.setTimeWanted(DateTime.now().plus({ days: 1 }).startOf('hour'));
      const first = await pay();
      await app.actions.createBasketFromOrder(first);
      await app.actions.setTimeWanted(DateTime.now().plus({ days: 1 }).startOf('hour'));
      const second = await pay();
      await app.actions.modifyRecentOrder(second);
      // The tie between the bag and the second order has to outlast a restart, or cancelling that
      // order would leave its changes behind.
      app.restart();

      await app.actions.cancelRecentOrder(first);
      // The bag made from the first order is a new order of its own, and the present one belongs
      // to the second, so this cancellation doesn't touch it.
      expect(app.state.basket).toBeTruthy();
      await app.actions.cancelRecentOrder(second);
      expect(app.state.basket).toBeNull();
    });

    it('finds a change that was paid within the minute of the order, although the answer is lost', async () => {
      const order = await placeOrder(app);
      await app.actions.modifyRecentOrder(order);
      await app.actions.addToBasket([app.line('Apple Juice Box')]);
      app.backend.loseAnswers(/submit/);
      // A paid change keeps the id of the order it changes, so a new id can't be what tells that
      // it went through.
      expect(await pay()).toMatchObject({ id: order.id });
    });

    it('keeps the bag when the answer with the order is empty', async () => {
      await app.actions.setTimeWanted(DateTime.now().plus({ days: 1 }).startOf('hour'));
      const order = await pay();
      await app.actions.createBasket(allModes);
      await app.actions.addToBasket([app.line('Apple Juice Box')]);
      // Both requests succeed by status but bring nothing to open. The present bag may be replaced
      // only after the reply has proved usable.
      app.backend.refuse(/edit|createfromorder/, 'Not now', 0, 200);
      await expect(app.actions.modifyRecentOrder(order)).rejects.toBeDefined();
      await expect(app.actions.createBasketFromOrder(order)).rejects.toBeDefined();
      expect(app.bag).toEqual(['1 Apple Juice Box']);
    });

    it('hears that a cancellation worked, when only the second try is refused', async () => {
      await app.actions.setTimeWanted(DateTime.now().plus({ days: 1 }).startOf('hour'));
      const order = await pay();
      // Cancels past the app, which still takes the order for open. Its own try is then refused,
      // and the order's real status has to win over that refusal.
      await TestBed.inject(OloOrderingService).cancelOrder(order);
      expect(await app.actions.cancelRecentOrder(order)).toMatchObject({ status: 'Canceled' });
    });

    it('keeps a newer bag than the one with the changes to a cancelled order', async () => {
      const order = await placeOrder(app);
      await app.actions.modifyRecentOrder(order);
      app.actions.clearBasket();
      await app.actions.addToBasket([app.line('Apple Juice Box')]);
      await app.actions.cancelRecentOrder(order);
      expect(app.bag).toEqual(['1 Apple Juice Box']);
    });

    it('hears that an order can no longer be cancelled', async () => {
      const order = await pay();
      await expect(app.actions.cancelRecentOrder(order)).rejects.toMatchObject({
        error: { message: expect.stringContaining('already preparing') },
      });
      // The event is what tells the rest of the app of a cancellation, so a refused one must not
      // set it.
      expect(TestBed.inject(RootStore).getValue().eventState.orderCancelled).toBeUndefined();
    });

    it('says once that it can be brought out', async () => {
      await app.actions.makeCurbside();
      // The loop walks the fields as they were at the start, while the id is read anew each time,
      // since a change may put another basket in the state.
      for (const field of app.state.basket!.customfields!) {
        await app.actions.setCustomField(Object.assign(field, { value: 'Red' }), app.state.basket!.id);
      }
      const order = await pay();
      await app.actions.sendCurbsideArrivalEventToAPI(order);
      await app.actions.sendCurbsideArrivalEventToAPI(order);
      // The second call adds no second entry for the same order.
      expect(app.state.curbsideArrivalOrders).toEqual([expect.objectContaining({ oloid: order.oloid })]);
    });

    it('has it made when the time has come', async () => {
      await app.actions.getLocation(holdsOrders);
      await app.actions.setTimeWanted(null, true);
      const order = await pay();
      expect(order.status).toBe('Scheduled');
      expect(await app.actions.submitManualFire(order)).toMatchObject({ status: 'In Progress' });
      // The order is already in progress, so firing it again is refused. Catching the reason keeps
      // the object itself, to check that the state holds that very failure.
      const failure = await app.actions.submitManualFire(order).catch((reason) => reason);
      expect(failure).toMatchObject({ status: 400 });
      expect(app.state.errors).toBe(failure);
    });
  });
});
