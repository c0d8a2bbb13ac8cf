/*
 * Drives the confirmation page through its Ionic view hooks, without a template, against a
 * simulated backend. Each test places an order first and then enters the page, which picks up the
 * last order from the app's state. The tests check what the page shows before and after the
 * backend answers, what it drops on leaving, and how it copes with refused changes, lost answers
 * and alerts that replace each other.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { answerAlert, openAlert } from '../../../testing/alerts';
import { provideDialogs } from '../../../testing/dialogs';
import { HeadlessApp, allModes } from '../../../testing/headless-app';
import { placeOrder } from '../../../testing/place-order';
import { Order } from '../../core/models/order/order';
import { OloOrderingService } from '../../core/clients/ordering-client';
import { provideTexts } from '../../core/texts/provide-texts';
import { CustomConfirmationPageComponent } from './custom-confirmation.component';

describe('The confirmation page', () => {
  let app: HeadlessApp;
  let page: CustomConfirmationPageComponent;
  let order: Order;
  // Entering starts the reads but returns nothing to wait for, so the helper polls until the menu
  // and the bag are there.
  const enter = async () => {
    page.ionViewWillEnter();
    await vi.waitFor(() => expect(page.menu() && app.state.basket).toBeTruthy());
  };

  beforeEach(async () => {
    app = new HeadlessApp([provideTexts(), provideDialogs(), provideRouter([{ path: '**', children: [] }])]);
    // Has to come before the component is created. With an empty template the tests reach the
    // class alone and render no child components.
    TestBed.overrideTemplate(CustomConfirmationPageComponent, '');
    await app.signIn();
    order = await placeOrder(app);
    page = TestBed.createComponent(CustomConfirmationPageComponent).componentInstance;
  });

  // Leaving ends the visit, so the page no longer follows the state when the app is closed.
  afterEach(() => {
    page.ionViewDidLeave();
    app.close();
  });

  it('leaves the next order alone while it is hidden, and shows it when it comes back', async () => {
    await enter();
    expect([app.state.confirmationPageViewed, app.state.basket?.vendorid]).toEqual([true, allModes]);
    page.ionViewDidLeave();

    const next = await placeOrder(app);
    // The page was left before this order was placed, so it must not have asked the backend for
    // it.
    expect(app.backend.sent.filter((call) => call.includes(`/orders/${next.id}`))).toEqual([]);
    expect([page.orderResponse(), app.state.confirmationPageViewed]).toEqual([undefined, false]);
    await enter();
    expect(page.orderResponse()?.id).toBe(next.id);
  });

  it('outlasts a session that ends, and shows nothing more once the guest has logged out', async () => {
    await enter();
    // The end of a session leaves the last order in place; forgetOrders then removes it, and the
    // page empties with it.
    await app.actions.clearAuthentication();
    expect(page.orderResponse()?.id).toBe(order.id);
    app.actions.forgetOrders();
    expect([page.orderResponse(), page.location(), page.basket()?.products]).toEqual([
      undefined,
      undefined,
      undefined,
    ]);
  });

  it("shows the checkout's reply, restaurant and menu at once, and asks side by side for what is new", async () => {
    app.backend.sent.length = 0;
    // With no pattern each call is held, so whatever the page shows next was known without an
    // answer.
    app.backend.hold();
    page.ionViewWillEnter();
    expect([page.orderResponse()?.oloid, page.location()?.name]).toEqual([order.oloid, 'Vellani Clybourn']);
    expect(page.menu()).toBe(app.state.selectedMenu);
    // Both calls turn up although neither has been answered, which proves that the restaurant
    // doesn't wait for the order.
    await vi.waitFor(() =>
      expect(app.backend.sent).toEqual([
        expect.stringContaining(`/orders/${order.id}`),
        expect.stringContaining(`/restaurants/${allModes}`),
      ]),
    );
  });

  it.each(['cancelOrder', 'modifyOrder'] as const)(
    'offers no more changes once the kitchen has refused %s',
    async (change) => {
      await enter();
      app.backend.refuse(/cancel|edit/, 'The kitchen has begun.');
      // The spy is set after entering, so the order 'In Progress' can reach the page just through
      // a new read that follows the refusal.
      const read = vi.spyOn(TestBed.inject(OloOrderingService), 'order');
      read.mockResolvedValue(new Order({ ...order, status: 'In Progress', iseditable: false }));
      const changed = page[change](order);
      // The alert for cancelling goes ahead on its secondary button, the one for modifying on its
      // primary.
      await answerAlert(change === 'cancelOrder' ? 'secondary' : 'primary');
      await changed;
      await vi.waitFor(() => expect(page.orderResponse()?.iseditable).toBe(false));
    },
  );

  // In the first case the cancellation is answered but the read after it fails; in the second the
  // answer to the cancellation itself goes missing.
  it.each([
    ['the order cannot be read again', () => app.backend.disconnect(/GET \/orders/)],
    ['its answer is lost', () => app.backend.loseAnswers(/cancel/)],
  ])('shows a cancellation although %s', async (_, fail) => {
    await enter();
    fail();
    // Awaiting this here would block the test, since the call waits for the answer given on the
    // next line.
    const cancelled = page.cancelOrder(page.orderResponse()!);
    await answerAlert('secondary');
    await cancelled;
    await vi.waitFor(() =>
      expect(page.orderResponse()).toMatchObject({ status: 'Canceled', iseditable: false }),
    );
    expect(app.state.errors).toBeFalsy();
  });

  it('shows an order that was cancelled elsewhere as cancelled while the backend is out of reach', async () => {
    // Cancelled through the actions before the page opens, so the page has to take the status from
    // the app's state.
    await app.actions.cancelRecentOrder(order);
    app.backend.disconnect(/GET \/orders/);
    await enter();
    expect(page.orderResponse()).toMatchObject({ status: 'Canceled', iseditable: false });
  });

  it('asks before the same order again takes the place of a bag filled since', async () => {
    await enter();
    await app.actions.addToBasket([app.line('Apple Juice Box')]);
    const again = page.createBasketFromOrder(order);
    // Closing the question counts as a no, and the bag keeps what was added since.
    await answerAlert('closed');
    await again;
    expect(app.bag).toEqual(['1 Apple Juice Box']);
  });

  it('saves a favourite only on the answer to its own question, and forgets that on leaving', async () => {
    await enter();
    const replaced = page.handleFavorite(order);
    await openAlert();
    // This alert takes the place of the favourite's question, so the 'primary' that follows
    // answers the wrong one and nothing may be saved.
    app.actions.openAlertModalWith('Something else');
    await answerAlert('primary', 'Snack');
    await replaced;
    expect(app.backend.sent.filter((call) => /POST .*faves/.test(call))).toEqual([]);

    const saving = page.handleFavorite(order);
    await answerAlert('primary', 'Snack');
    await saving;
    expect(page.saved()).toBe(true);
    page.ionViewDidLeave();
    await enter();
    // The favourite still exists, but the page remembers a saved order for one visit and doesn't
    // search earlier ones.
    expect(page.saved()).toBe(false);
  });
});
