/*
 * Follows a submitted order whose answer got lost, from the failed checkout to either the
 * confirmation page or the notice that nothing was ordered. The setup leaves a pending submit in
 * the store, and each test then decides whether the order reaches the backend, how much time has
 * passed and whether the app was restarted. Time passes by moving the submit's timestamp back, not
 * by fake timers.
 */
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { openAlert } from '../../../testing/alerts';
import { provideDialogs } from '../../../testing/dialogs';
import { HeadlessApp, allModes, newRegular } from '../../../testing/headless-app';
import { paymentFor } from '../../../testing/payment';
import { OloOrderingService } from '../../core/clients/ordering-client';
import type { Basket } from '../../core/models/basket/basket';
import { provideTexts } from '../../core/texts/provide-texts';
import { watchPendingSubmit } from './pending-submit-watch';

describe('A submit that a gateway holds back', () => {
  let app: HeadlessApp;
  let basket: Basket;
  let member: ReturnType<typeof newRegular>;
  const url = () => TestBed.inject(Router).url;
  // Sends the order through the client alone, so the backend has it while the store still holds
  // the submit as pending.
  const arrive = () => TestBed.inject(OloOrderingService).multiplePayments(basket, paymentFor(basket));

  // The navigation has to come second: the watcher does nothing until it sees a first
  // NavigationEnd.
  async function watch() {
    TestBed.runInInjectionContext(watchPendingSubmit);
    await TestBed.inject(Router).navigateByUrl('/order');
  }

  /** Moves the submit into the past, so that its looks are due. */
  function pass(seconds: number) {
    // A changed sentAt makes the watcher set its timers anew. After pass(10) the looks at 3 and 10
    // seconds are due at once, and the one at 30 is still 20 seconds away.
    const pending = app.state.pendingSubmit!;
    app.actions.keepPendingSubmit({ ...pending, sentAt: pending.sentAt - seconds * 1000 });
  }

  beforeEach(async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    member = newRegular();
    app = new HeadlessApp([provideTexts(), provideDialogs(), provideRouter([{ path: '**', children: [] }])]);
    await app.signIn(member);
    await app.actions.getLocation(allModes);
    await app.actions.addToBasket([app.line('Apple Juice Box', 2)]);
    basket = app.state.basket!;
    app.backend.disconnect(/submit/);
    // The outcome "open" means that the app can't tell whether the order was placed, which is the
    // state that every test here starts from.
    await expect(app.actions.checkout(paymentFor(basket))).rejects.toMatchObject({ outcome: 'open' });
    app.backend.recover();
  });
  afterEach(() => {
    vi.restoreAllMocks();
    app.close();
  });

  it.each([false, true])(
    'is confirmed when it arrives after all (reloaded meanwhile: %s)',
    async (isReloaded) => {
      if (isReloaded) app.restart();
      await arrive();
      pass(10);
      await watch();
      await vi.waitFor(() => expect(url()).toBe('/order/confirmation'));
      await vi.waitFor(() => expect(app.state.pendingSubmit).toBeNull());
      expect(app.bag ?? []).toEqual([]);
    },
  );

  it('takes along the copy of its basket that a log-in has made, also after a reload', async () => {
    await app.actions.userLoggedOut();
    await app.signIn(member);
    // The log-in has given the bag a basket with another id than the submitted one, so comparing
    // ids alone would leave the copy in the bag.
    expect(app.state.basket!.id).not.toBe(basket.id);
    app.restart();
    await app.actions.refreshBasket();
    await arrive();
    pass(10);
    await watch();
    await vi.waitFor(() => expect(url()).toBe('/order/confirmation'));
    await vi.waitFor(() => expect(app.bag ?? []).toEqual([]));
  });

  it('is over after two minutes, and the guest hears that no order was placed', async () => {
    await watch();
    // Emptied so that the match below can only come from a look made after the time has moved.
    app.backend.sent.length = 0;
    pass(60);
    await vi.waitFor(() => expect(app.backend.sent.join()).toMatch(/GET .baskets/));
    // The look's work on the basket has to end first, or the check that nothing has changed would
    // pass too early.
    await app.actions.waitForBasketTurns();
    expect([!!app.state.pendingSubmit, app.state.openAlert]).toEqual([true, undefined]);

    // The second minute brings the submit to 60 + 60 = 120 seconds, when the last look is due.
    // Only then is the order given up, and the bag keeps its two juices.
    pass(60);
    expect((await openAlert()).description).toEqual(['We couldn’t place your order. Please try again.']);
    expect([app.state.pendingSubmit, app.bag]).toEqual([null, ['2 Apple Juice Box']]);
  });
});
