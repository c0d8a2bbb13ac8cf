/*
 * Plays whole visits through the app's actions and checks what survives a sign-in, a restart, a
 * sign-out and a change of guest. Each test begins with a location and a bag of two lines, put
 * there while nobody is signed in. A return visit is `app.restart()` followed by `start()`, which
 * loads the stored state. The nested group shares a further set-up, in which a member orders,
 * fills a new bag and then loses the session.
 */
import { TestBed } from '@angular/core/testing';
import { stringify } from 'flatted';
import { HeadlessApp, allModes, newRegular } from '../../../testing/headless-app';
import { paymentFor } from '../../../testing/payment';
import { placeOrder } from '../../../testing/place-order';
import type { Order } from '../../core/models/order/order';
import { environment } from '../../core/settings/environment';
import { PunchhLoyaltyService } from '../loyalty/punchh-loyalty.service';
import { StoreConfigLoader } from '../persistence/store-config-loader';

describe('From the first product to the next visit', () => {
  let app: HeadlessApp;

  beforeEach(async () => {
    app = new HeadlessApp();
    await app.actions.getLocation(allModes);
    await app.actions.addToBasket([app.line('Apple Juice Box', 2)]);
    await app.actions.addToBasket([app.line('One Very Good Cookie')]);
  });

  afterEach(() => app.close());

  const start = () => TestBed.inject(StoreConfigLoader).load();

  it('a guest signs in on the way, pays, and finds the order again', async () => {
    // Signing in creates the basket again for the guest, so the id has to change while the lines
    // stay the same. The old id is kept here for that comparison.
    const { id } = app.state.basket!;
    const bag = ['2 Apple Juice Box', '1 One Very Good Cookie'];
    const guest = newRegular();
    await app.signIn(guest);
    expect(app.bag).toEqual(bag);
    expect(app.state.basket!.id).not.toBe(id);

    app.restart();
    await start();
    expect(app.bag).toEqual(bag);
    expect(app.state).toMatchObject({
      authentication: { emailaddress: guest.email },
      basket: { restaurant: { id: allModes } },
      selectedLocation: { id: allModes, menu: app.state.selectedMenu },
    });

    const { oloid } = await app.actions.checkout(paymentFor(app.state.basket!));
    // The bag is emptied before the restart, so what is found afterwards comes from the order and
    // not from a basket still open.
    app.actions.clearBasket();
    app.restart();
    await start();
    await app.actions.getRecentOrders();
    expect(app.state.recent![0]).toMatchObject({ oloid, status: 'In Progress' });
    expect(app.bag).toEqual([]);
    const { basket, orderResponse } = app.state.lastSessionOrder!;
    expect(orderResponse).toMatchObject({ oloid });
    // Lines are counted, not items: 2 juice boxes and 1 cookie make two products.
    expect(basket!.products).toHaveLength(2);
  });

  it('when a session ends, the bag and the order just placed stay, and nothing else', async () => {
    const { actions } = app;
    const ann = newRegular();
    await app.signIn(ann);
    // Checking out and then beginning another basket gives the sign-out both things it has to
    // keep: a placed order and an open bag.
    const { oloid } = await actions.checkout(paymentFor(app.state.basket!));
    await actions.createBasket(allModes);
    await actions.addToBasket([app.line('Apple Juice Box')]);

    // Every call starts all the reads at once and returns their promises. With `force`, the lists
    // are requested again although the first round has filled them.
    const readAll = (force = false) => [
      actions.getRecentOrders(force),
      actions.getFavoriteOrders(force),
      actions.getSavedProducts(force),
      actions.getUserAddresses(force),
      actions.getUserBillingAccounts(force),
      actions.getUserFavoriteLocations(force),
      actions.getContactDetails(),
      actions.getContactOptions(),
      actions.getRewards(),
      actions.getWalletRewards(),
      TestBed.inject(PunchhLoyaltyService).fetchPunchhChallenges(),
    ];
    await Promise.all(readAll());
    const known = ['recent', 'favoriteOrders', 'addresses', 'billingAccounts', 'favoriteLocations'] as const;
    // The lists must hold something now, or finding them empty after the sign-out would prove
    // nothing.
    for (const list of [...known, 'loyaltyChallenges', 'walletRewards'] as const) {
      expect(app.state[list], list).not.toHaveLength(0);
    }

    // What was asked for before the guest left may be answered after it.
    const release = app.backend.hold(/^GET/);
    // The array is evaluated in order, so the reads start before the sign-out does. `allSettled`
    // lets a read fail without ending the test.
    const late = Promise.allSettled([...readAll(true), actions.userLoggedOut()]);
    // The replies are released once the guest is gone from the state, so they arrive too late to
    // be allowed in.
    await vi.waitFor(() => expect(app.state.authentication).toBeNull());
    release();
    await late;

    // The bag and the last order may stay, so they are taken out before the rest is searched for
    // Ann's details.
    const { basket, lastSessionOrder, ...rest } = app.state;
    expect(basket!.products).toHaveLength(1);
    expect(lastSessionOrder!.orderResponse!.oloid).toBe(oloid);
    const seen = stringify(rest);
    // The card's four digits alone may turn up in a random id.
    const traces = [ann.email, 'Moreno', '7735550110', '"4417"', 'x-4417', 'Wellington'];
    expect(traces.filter((trace) => seen.includes(trace))).toEqual([]);
    for (const list of known) expect(app.state[list], list).toEqual([]);

    // A random address makes this a different member with no history. The lists must stay empty
    // when read again, and the bag left by Ann must go.
    await app.signIn({ email: `ben+${crypto.randomUUID()}@vellani.example`, password: ann.password });
    await Promise.all(readAll());
    for (const list of known) expect(app.state[list], list).toEqual([]);
    expect(app.bag).toBeUndefined();
  });

  describe("after a member's session has ended by itself", () => {
    const ann = newRegular();
    let order: Order;

    beforeEach(async () => {
      await app.signIn(ann);
      order = await placeOrder(app, 'delivery');
      await app.actions.addToBasket([app.line('Apple Juice Box')]);
      // The session is ended at the backend behind the app's back, so no sign-out flow runs. The
      // app finds out when it loads its stored state again.
      const { authtoken } = app.state.authentication!;
      await fetch(`${environment.apiBaseUrl}/users/${authtoken}`, { method: 'DELETE' });
      app.restart();
      await start();
      expect(app.state.authentication).toBeNull();
    });

    it('the same member finds bag and order again', async () => {
      await app.signIn(ann);
      expect(app.bag).toEqual(['1 Apple Juice Box']);
      expect(app.state.lastSessionOrder!.orderResponse).toMatchObject({ oloid: order.oloid });
    });

    // Looks in the stored copy as well as in memory, since a street address left in `localStorage`
    // would come back with the next restart.
    const expectNothingOfOrder = () => {
      expect(app.state.lastSessionOrder!.orderResponse).toBeNull();
      expect(localStorage.getItem('reduxStore')).not.toContain(order.deliveryaddress!.streetaddress);
    };

    it('another member finds neither, and is told of the bag', async () => {
      await app.signIn(newRegular('omar'));
      expect(app.bag).toBeUndefined();
      expectNothingOfOrder();
      const notice = expect.stringContaining('belonged to another account');
      // The notice is loaded on demand and not awaited by the sign-in, so it may appear a little
      // later.
      await vi.waitFor(() => expect(app.state.alertContent!.description).toContainEqual(notice));
    });

    it('another member finds no order that was paid for since, also after a restart', async () => {
      const { oloid } = await app.actions.checkout(paymentFor(app.state.basket!));
      app.actions.clearBasket();
      app.restart();
      await start();
      // The order must still be there before Omar signs in; otherwise the null below could have
      // come from the restart.
      expect(app.state.lastSessionOrder!.orderResponse).toMatchObject({ oloid });
      await app.signIn(newRegular('omar'));
      expect(app.state.lastSessionOrder!.orderResponse).toBeNull();
    });

    it('another member keeps a bag that was begun signed out, and finds nothing else', async () => {
      app.actions.clearBasket();
      await app.actions.addToBasket([app.line('One Very Good Cookie')]);
      // Nobody has signed in yet: beginning a new bag is enough to drop the former member's order.
      // The bag then belongs to no member, so Omar keeps it.
      expectNothingOfOrder();
      await app.signIn(newRegular('omar'));
      expect(app.bag).toEqual(['1 One Very Good Cookie']);
    });
  });
});
