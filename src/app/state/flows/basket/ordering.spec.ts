import { TestBed } from '@angular/core/testing';
import { HeadlessApp, allModes, holdsOrders, pickupOnly } from '../../../../testing/headless-app';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { Basket } from '../../../core/models/basket/basket';
import { CustomField, DeliveryAddress } from '../../../core/models/basket/basket-parts';
import { Restaurant } from '../../../core/models/restaurant/restaurant';
import { RootStore } from '../../root-state';

/**
 * The tests rely on this restaurant leaving the juice box behind, taking the cookie and hiding the
 * cutlery set.
 */
const sellsDrinksOnly = 2203;
const takesNoTips = 2312;
const home = new DeliveryAddress({
  id: 12,
  streetaddress: '1755 N Clybourn Ave',
  city: 'Chicago',
  zipcode: '60614',
});

describe('An order', () => {
  let app: HeadlessApp;

  beforeEach(async () => {
    app = new HeadlessApp();
    await app.actions.getLocation(allModes);
  });

  afterEach(() => app.close());

  // A function rather than a value, so that each check reads the event that was stored last.
  const startOrder = () => TestBed.inject(RootStore).getValue().eventState.startOrder;

  it('begins with the choice of a restaurant', () => {
    const { selectedLocation, selectedMenu, basket } = app.state;
    expect(selectedLocation).toBeInstanceOf(Restaurant);
    expect(selectedLocation!.menu).toBe(selectedMenu);
    // With no basket open, choosing a restaurant creates one there at once, before any product is
    // added.
    expect(basket).toMatchObject({ vendorid: allModes, restaurant: { id: allModes }, products: [] });
  });

  it('takes products in, changes and loses them', async () => {
    const { actions } = app;
    await actions.addToBasket([app.line('Apple Juice Box', 2), app.line('One Very Good Cookie')]);
    expect(app.bag).toEqual(['2 Apple Juice Box', '1 One Very Good Cookie']);

    const [juice] = app.state.basket!.products!;
    // `Object.assign` changes the line itself and returns it, so `juice` can be used again for the
    // removal below.
    await actions.updateInBasket([Object.assign(juice, { quantity: 3 })]);
    expect(app.bag).toEqual(['3 Apple Juice Box', '1 One Very Good Cookie']);

    // The second argument asks for a validation after the removal, which `basketWasValidated` then
    // shows.
    await actions.deleteFromBasket(juice, true);
    expect(app.bag).toEqual(['1 One Very Good Cookie']);
    expect(app.state.basketWasValidated).toBe(true);
  });

  it('shows both of two changes that were made at once, whichever is answered first', async () => {
    await app.actions.addToBasket([app.line('Apple Juice Box')]);
    const [juice] = app.state.basket!.products!;
    // `hold` is called right away and returns the function that lets go, which the timer runs
    // after 100 ms. The tip's answer is thus kept back while the change of quantity can be
    // answered.
    setTimeout(app.backend.hold(/tip/), 100);
    await Promise.all([
      app.actions.applyTip(0, 2),
      app.actions.updateInBasket([Object.assign(juice, { quantity: 3 })]),
    ]);
    // Whichever answer comes last must not undo what the other one brought.
    expect(app.bag).toEqual(['3 Apple Juice Box']);
    expect(app.state.basket!.tip).toBe(2);
  });

  it('names the lines that the backend refuses, and keeps the others', async () => {
    const tooMany = app.line('Apple Juice Box', 1000);
    const added = app.actions.addToBasket([tooMany, app.line('One Very Good Cookie')]);
    // The rejection is a list with a message for the refused line. The cookie still goes in, and
    // nothing is recorded in `errors`, so the caller has to show the messages.
    await expect(added).rejects.toEqual([{ message: expect.stringContaining('Apple Juice Box') }]);
    expect(app.bag).toEqual(['1 One Very Good Cookie']);
    expect(app.state.errors).toBeUndefined();
  });

  it('holds both products that are added at once to no basket yet', async () => {
    // The setup has opened a basket, which must go first so that both additions find none.
    app.actions.clearBasket();
    app.backend.sent.length = 0;
    await Promise.all(
      ['Apple Juice Box', 'One Very Good Cookie'].map((name) => app.actions.addToBasket([app.line(name)])),
    );
    expect(app.bag).toHaveLength(2);
    // Both additions start without a basket, yet they must share one creation. With two, the
    // second basket would take the place of the first and a product would be lost.
    expect(app.backend.sent.filter((call) => call.includes('create'))).toHaveLength(1);
  });

  describe('at another restaurant', () => {
    it('names what it does not sell, and drops what its menu hides', async () => {
      const names = ['Apple Juice Box', 'One Very Good Cookie', 'Cutlery Set'];
      await app.actions.addToBasket(names.map((name) => app.line(name)));
      await app.actions.getLocation(sellsDrinksOnly);
      expect(app.bag).toEqual(['1 One Very Good Cookie']);
      // The cutlery set isn't named here: only the juice box counts as not transferred, while a
      // line that the menu hides is dropped without mention.
      expect(app.state).toMatchObject({
        basket: { vendorid: sellsDrinksOnly },
        selectedLocation: { id: sellsDrinksOnly },
        itemsnottransferred: ['Apple Juice Box'],
      });
    });

    it('is handed over as the guest wants it there', async () => {
      await app.actions.makeDelivery(home);
      // The mode passed along replaces the delivery chosen before. The bag is empty, so no line
      // can be left behind.
      await app.actions.transferBasket(2302, Basket.MODE_CURBSIDE);
      expect(app.state.basket).toMatchObject({
        vendorid: 2302,
        deliverymode: 'curbside',
        itemsnottransferred: [],
      });
    });

    it('is there although it can not be handed over as wanted', async () => {
      await app.actions.addToBasket([app.line('Apple Juice Box')]);
      // The move comes before the change of mode, so a refused curbside rejects the call but
      // leaves the order at the new restaurant, as pickup and with its lines.
      await expect(app.actions.transferBasket(pickupOnly, Basket.MODE_CURBSIDE)).rejects.toBeDefined();
      expect(app.state.basket).toMatchObject({ vendorid: pickupOnly, deliverymode: 'pickup' });
      expect(app.bag).toEqual(['1 Apple Juice Box']);
    });

    it('begins anew where baskets can not be moved', async () => {
      await app.actions.addToBasket([app.line('Apple Juice Box')]);
      // Refusing the transfer makes the flow fall back to a new basket at the chosen restaurant,
      // which starts without the old lines.
      app.backend.refuse(/transfer/);
      await app.actions.getLocation(pickupOnly);
      expect(app.state.basket).toMatchObject({ vendorid: pickupOnly, products: [] });
    });

    it('keeps its lines there although one that the menu hides can not be taken out', async () => {
      await app.actions.addToBasket(['One Very Good Cookie', 'Cutlery Set'].map((name) => app.line(name)));
      // Only the removal of the hidden line fails, after the transfer is done. The cutlery may
      // therefore remain, which is why the check asks for the cookie and not for the exact bag.
      app.backend.refuse(/DELETE .*products/);
      await app.actions.getLocation(sellsDrinksOnly);
      expect(app.state.basket).toMatchObject({ vendorid: sellsDrinksOnly });
      expect(app.bag).toContain('1 One Very Good Cookie');
    });

    // Unlike the plain refusal above, these answers must not lead to a new basket, whether they
    // speak of the restaurant or of a product.
    it.each(['This restaurant is currently unavailable.', 'Apple Juice Box is currently unavailable.'])(
      'is neither emptied nor moved when the answer is "%s"',
      async (reason) => {
        await app.actions.addToBasket([app.line('Apple Juice Box')]);
        app.backend.refuse(/transfer/, reason);
        await expect(app.actions.transferBasket(pickupOnly)).rejects.toMatchObject({ error: { num: 0 } });
        app.backend.recover();
        // Reads the basket from the backend again, so the checks cover what it holds and not just
        // the local state.
        await app.actions.getBasket(true);
        expect(app.state).toMatchObject({
          basket: { vendorid: allModes },
          selectedLocation: { id: allModes },
        });
        expect(app.bag).toEqual(['1 Apple Juice Box']);
      },
    );

    it('arrives with time, promo code and answers, and without a tip where none is taken', async () => {
      await app.actions.addToBasket([app.line('Apple Juice Box')]);
      await app.actions.makeCurbside();
      // Read after the change to curbside, so that the fields are those of the order in that mode.
      const { id, customfields } = app.state.basket!;
      await app.actions.setCustomField(new CustomField({ ...customfields![0], value: 'Red' }), id);
      const time = app.state.basket!.getCurrentTime().plus({ days: 1 }).set({ hour: 12, minute: 0 });
      await app.actions.setTimeWanted(time);
      await app.actions.applyCoupon('WELCOME10');
      await app.actions.applyTip(0, 2);

      await app.actions.transferBasket(holdsOrders);
      const { basket } = app.state;
      expect(basket).toMatchObject({
        vendorid: holdsOrders,
        deliverymode: 'curbside',
        timewanted: { hour: 12 },
        coupon: { couponcode: 'WELCOME10' },
        tip: 2,
      });
      expect(basket!.customfields![0].value).toBe('Red');

      // A second move with the tip of 2 still set: at this restaurant it has to fall to 0.
      await app.actions.transferBasket(takesNoTips);
      expect(app.state.basket).toMatchObject({ vendorid: takesNoTips, tip: 0 });
    });
  });

  it('repeats an earlier one, and tells where it comes from', async () => {
    await app.signIn();
    const ordering = TestBed.inject(OloOrderingService);
    const guest = app.state.authentication!;
    const curbside = (await ordering.recent(guest)).find((order) => order.isCurbside())!;
    await app.actions.createBasketFromOrder(curbside, true);
    expect(app.state.basket).toMatchObject({ vendorid: curbside.vendorid, deliverymode: 'curbside' });
    expect(app.state.selectedLocation).toMatchObject({ id: curbside.vendorid });
    // The event must carry the basket that is in the state now, which the equal ids show.
    expect(startOrder()).toMatchObject({ origin: 'reorder', order: { id: app.state.basket!.id } });

    const [favorite] = await ordering.favoriteOrders(guest);
    await app.actions.createBasketFromOrder(favorite, true);
    expect(app.state.basket!.products).not.toHaveLength(0);
    expect(startOrder()).toMatchObject({ origin: 'favorite' });
  });

  describe('that is read again', () => {
    it('is gone, and the guest told, when the backend has closed it', async () => {
      // Only reading is refused. The action resolves with undefined instead of rejecting, and the
      // guest learns the reason from the alert.
      app.backend.refuse(/GET .baskets/, 'This order can no longer be changed.', 209);
      expect(await app.actions.getBasket(true)).toBeUndefined();
      expect(app.state).toMatchObject({
        basket: null,
        openAlert: true,
        alertContent: { description: ['This order can no longer be changed.'], button: 'Continue' },
      });
    });

    it('does not take the place of one that was begun meanwhile', async () => {
      // Deliberately not awaited: the answer has to arrive after another basket has been set.
      const reading = app.actions.getBasket(true);
      // Differs from the open basket in its id alone, so the late answer belongs to an order that
      // is no longer the current one.
      const next = new Basket({ ...app.state.basket, id: 'next' });
      app.actions.setBasket(next);
      await reading;
      expect(app.state.basket).toBe(next);
    });
  });

  // The changes are functions because this table is built before `beforeEach` has assigned `app`.
  it.each([
    { what: 'an addition', change: () => app.actions.addToBasket([app.line('One Very Good Cookie')]) },
    { what: 'a removal', change: () => app.actions.deleteFromBasket(app.state.basket!.products![0]) },
    { what: 'the last check', change: () => app.actions.validateBasket() },
  ])('keeps its lines when the connection is lost at $what', async ({ change }) => {
    await app.actions.addToBasket([app.line('Apple Juice Box')]);
    app.backend.disconnect();
    await expect(change()).rejects.toBeDefined();
    // Holds for the removal too: a line leaves the bag only once the backend has confirmed it.
    expect(app.bag).toEqual(['1 Apple Juice Box']);
  });

  it('says why it can not be placed, whatever the failure', async () => {
    app.backend.refuse(/validate/, 'Please choose a time for your order.');
    await expect(app.actions.validateBasket()).rejects.toMatchObject({
      message: 'Please choose a time for your order.',
    });
    app.backend.recover();
    // Without an answer there is no reason to quote, so the general message takes the place of the
    // backend's own words. `recover` has to come first, or the earlier refusal would still apply.
    app.backend.disconnect(/validate/);
    await expect(app.actions.validateBasket()).rejects.toMatchObject({
      message: 'Unable to validate your basket - please try again later',
    });
    expect(app.state.basket).toMatchObject({ vendorid: allModes });
  });
});
