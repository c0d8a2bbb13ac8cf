/*
 * Checks that logging out clears the guest's data on this device at once and that answers arriving
 * later don't bring it back. Each test starts signed in with a bag of one item. Many of them hold
 * a backend call, start an action, log out and only then release the call, which fixes the order
 * in which the late answer and the log-out meet.
 */
import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { answerAlert } from '../../../testing/alerts';
import { HeadlessApp, allModes } from '../../../testing/headless-app';
import { paymentFor } from '../../../testing/payment';
import { placeOrder } from '../../../testing/place-order';
import { EventLog } from '../../analytics/event-log';
import { GenericTrackingEvent } from '../../core/models/events/events';
import { UserBase } from '../../core/models/account/user';
import { rememberRedirect } from '../../shell/start/redirect-memory';
import { LogOut } from './log-out';

describe('"Log Out"', () => {
  let app: HeadlessApp;
  const url = () => TestBed.inject(Router).url;
  const pay = () => app.actions.checkout(paymentFor(app.state.basket!));

  // Confirms the alert and returns once the device has forgotten the guest, possibly before the
  // backend has answered.
  async function logOut() {
    const done = TestBed.inject(LogOut).handleOnLogout();
    await answerAlert('primary');
    await vi.waitFor(() => expect(app.state.authentication).toBeNull());
    // Wrapped in an object because an async function would wait for a bare promise. With the
    // backend call held, awaiting logOut() would then hang before the test could release it.
    return { done };
  }

  const isLogout = (event: unknown) => event instanceof GenericTrackingEvent && event.event === 'logout';

  beforeEach(async () => {
    // The catch-all route accepts any address, so navigations succeed without loading real pages.
    app = new HeadlessApp([provideRouter([{ path: '**', children: [] }])]);
    await app.signIn();
    await app.actions.getLocation(allModes);
    await app.actions.addToBasket([app.line('Apple Juice Box')]);
  });

  afterEach(() => app.close());

  it('takes the bag along at once, and leaves the next order alone', async () => {
    const { entries } = TestBed.inject(EventLog);
    const release = app.backend.hold(/DELETE .users/);
    const { done } = await logOut();
    // The backend's answer is still held here, so the empty bag and the new page can't depend on
    // it.
    await vi.waitFor(() => expect([app.state.basket, url()]).toEqual([null, '/order']));

    // A second order begins before the first log-out has finished. Releasing the answer afterwards
    // must change neither its bag nor the page.
    await app.actions.addToBasket([app.line('One Very Good Cookie')]);
    await app.signIn();
    await TestBed.inject(Router).navigateByUrl('/order/my-bag');
    release();
    await done;
    expect([app.bag, url()]).toEqual([['1 One Very Good Cookie'], '/order/my-bag']);
    const report = entries.find(({ payload }) => isLogout(payload));
    expect([report?.moment.authentication, app.state.openAlert]).toEqual([null, false]);
  });

  it('leads nobody who signs in next to the page that it was pressed on', async () => {
    // Starts the memory of pages to return to; without it the redirect could be null for lack of
    // anything that sets it.
    TestBed.runInInjectionContext(rememberRedirect);
    await TestBed.inject(Router).navigateByUrl('/order/past-orders');
    const { done } = await logOut();
    await done;
    expect(app.state.redirect).toBeNull();
  });

  it.each([
    ['a profile save', () => app.actions.updateUser(new UserBase({ firstname: 'Anna' }))],
    ['the look at the points', () => app.actions.refreshZenmurUser()],
  ])('signs nobody in with a late answer to %s', async (_, ask) => {
    // Each ends with the balance.
    const release = app.backend.hold(/balance/);
    const answer = ask();
    // The request has to be under way before the log-out, otherwise there would be no late answer
    // to test.
    await vi.waitFor(() => expect(app.backend.sent.at(-1)).toMatch(/balance/));
    const { done } = await logOut();
    release();
    // The held action may fail once the guest is gone. Either outcome is accepted, as only the
    // state afterwards matters.
    await Promise.allSettled([answer, done]);
    expect([app.state.authentication, app.state.memberId]).toEqual([null, null]);
  });

  it('keeps a payment from going out that waited for a change of the bag', async () => {
    // The held tip keeps the bag's change open, so the payment started next is still waiting when
    // the guest logs out.
    const release = app.backend.hold(/tip/);
    const tip = app.actions.applyTip(1, 2);
    const payment = pay();
    const { done } = await logOut();
    release();
    await Promise.allSettled([tip, payment, done]);
    expect(app.backend.sent).not.toContainEqual(expect.stringContaining('submit'));
  });

  it('leaves nothing of the last order to the next person', async () => {
    // Read before paying, so the id can still be compared once the log-out has cleared the bag.
    const { id } = app.state.basket!;
    await pay();
    const { done } = await logOut();
    await done;
    expect(app.state.lastSessionOrder).toMatchObject({
      basket: { id },
      orderResponse: null,
      paymentData: null,
    });
    // Looks at the stored text as a whole, so the item's name would be noticed under any key.
    expect(localStorage.getItem('reduxStore')).not.toContain('Apple Juice Box');
  });

  it('puts its own page in the place of the one it was pressed on', async () => {
    // Two pages are visited so that the history has one below the page where "Log Out" is pressed.
    // Going back from "/order" then leads to "/home", not to the order's details.
    for (const page of ['/home', '/order/recent/order-details/7'])
      await TestBed.inject(Router).navigateByUrl(page);
    await (
      await logOut()
    ).done;
    const history = TestBed.inject(Location);
    expect(history.path()).toBe('/order');
    history.back();
    await vi.waitFor(() => expect(history.path()).toBe('/home'));
  });

  it.each([
    { answer: 'an order', call: /submit/, prepare: async () => {} },
    {
      answer: 'an order among the recent ones',
      call: /recentorders/,
      // The order is placed but its answer lost, so the app looks among the recent orders. That
      // lookup is the call held below.
      prepare: async () => app.backend.loseAnswers(/submit/),
    },
    {
      answer: 'a refusal after an earlier try',
      call: /submit/,
      // The first try is cut off and leaves its outcome open; the second is then refused.
      prepare: async () => {
        app.backend.disconnect(/submit/);
        await pay().catch(() => {});
        app.backend.recover();
        app.backend.refuse(/submit/);
      },
    },
  ])('drops $answer that comes only afterwards', async ({ call, prepare }) => {
    // The preparation runs before the hold, because its own payment could otherwise be held as
    // well.
    await prepare();
    const release = app.backend.hold(call);
    const payment = pay();
    await vi.waitFor(() => expect(app.backend.sent.at(-1)).toMatch(call));
    const { done } = await logOut();
    release();
    await Promise.allSettled([payment, done]);
    expect([app.state.lastSessionOrder, app.state.pendingSubmit]).toEqual([null, null]);
  });

  it.each([
    ['repeated', /createfromorder/, 'createBasketFromOrder'],
    ['opened for changes', /edit/, 'modifyRecentOrder'],
  ] as const)('brings no order back that was just being %s', async (_, call, open) => {
    // The order must be placed before the hold is set and the guest logs out, since both actions
    // start from it.
    const order = await placeOrder(app);
    const release = app.backend.hold(call);
    const opening = app.actions[open](order);
    await vi.waitFor(() => expect(app.backend.sent.at(-1)).toMatch(call));
    const { done } = await logOut();
    release();
    await Promise.allSettled([opening, done]);
    // Besides the bag, the marks of a reopened order and of a tip chosen by the guest must be
    // clear.
    expect(app.state).toMatchObject({ basket: null, reopenedOrder: null, userTip: false });
  });
});
