/*
 * Checks how an order gets started, by running the finder service inside a headless app whose
 * backend can be told to refuse, hold back or drop requests. A case usually fills a bag, sets up
 * the backend's misbehaviour, awaits an attempt and then reads the outcome from the app's state,
 * from the last route navigated to, or from the sheet opened. The router and the sheets are mocks
 * shared by the cases, so they are put back before each one, while the app and the service are
 * built anew. Backend trouble lasts until `recover`, so its place between two attempts matters.
 */
import { Router } from '@angular/router';
import { TestBed } from '@angular/core/testing';
import { Platform } from '@ionic/angular/platform';
import { firstValueFrom } from 'rxjs';
import { HeadlessApp, allModes, pickupOnly } from '../../../testing/headless-app';
import { ZenmurLocationService } from '../../core/clients/location-client';
import { GeocodeResult, type ParsedAddress } from '../../core/models/restaurant/places';
import { SavedDeliveryAddress } from '../../core/models/account/saved-address';
import { environment } from '../../core/settings/environment';
import { provideTexts } from '../../core/texts/provide-texts';
import { AvailabilityService } from '../../open-order/availability/availability.service';
import { Sheets } from '../../widgets/sheets/sheets';
import { FinderService } from './finder.service';

/**
 * `found` looks these ids up in the backend's location list. An id that isn't there gives
 * undefined in spite of the non-null assertion, and the attempt then fails for a reason that has
 * nothing to do with the case.
 */
const byCourier = 2102;
const byDriver = 2101;
const noOnlineOrders = 2107;
const closedToday = 2108;
const outsideSite = 2109;
const sellsDrinksOnly = 2203;
/**
 * The awkward characters are intended. A delivery below expects the spaces to be gone from the zip
 * code, ' 606 14' becoming '60614', and the building to arrive unchanged with its '#' and '&'.
 */
const home = new SavedDeliveryAddress({
  streetaddress: '1755 N Clybourn Ave',
  building: '#4 & Main',
  city: 'Chicago',
  state: 'IL',
  zipcode: ' 606 14',
});

describe('Starting an order', () => {
  const navigate = vi.fn(async () => true);
  const router = { navigate, url: '/order' };
  // Stands in for opening a sheet. Its result is the guest's answer: `{}` means closed without
  // consent, `{ data: true }` means agreed.
  const open = vi.fn();
  let app: HeadlessApp;
  let finder: FinderService;

  beforeEach(() => {
    // `mockClear` drops the recorded calls but keeps the implementation that resolves to true.
    // `open` gets a full reset instead, since a case may have left it answering `{ data: true }`.
    navigate.mockClear();
    router.url = '/order';
    open.mockReset().mockResolvedValue({});
    app = new HeadlessApp([
      provideTexts(),
      { provide: Router, useValue: router },
      { provide: Sheets, useValue: { open } },
      { provide: Platform, useValue: { is: () => false } },
    ]);
    environment.isMobileApp = false;
    // Comes after the app is built, because TestBed takes no more providers once something has
    // been injected.
    finder = TestBed.inject(FinderService);
  });

  afterEach(async () => {
    // However an attempt ends, by success, refusal or rejection, the loading state must be off
    // again.
    expect(await firstValueFrom(finder.loading)).toBe(false);
    app.close();
  });

  /** Restaurants as a search finds them: without their menus. */
  async function found(...ids: number[]) {
    const all = (await TestBed.inject(ZenmurLocationService).locations())!;
    // Keeps the order of the ids, which is the order in which the restaurants are offered to the
    // attempt. No ids give an empty list.
    return ids.map((id) => all.find((store) => store.id === id)!);
  }
  // Undefined means that no alert is open, so a case can also assert that the guest was told
  // nothing.
  const shownAlert = () => (app.state.openAlert ? app.state.alertContent?.description?.join() : undefined);
  // Joins the route commands of the last navigation, so `['/order', 'my-bag']` reads
  // '/order/my-bag'. It is undefined when nothing was navigated to. Each argument is treated as an
  // array, so a call with navigation extras would make it throw.
  const whereTo = () => navigate.mock.lastCall?.map((path) => (path as string[]).join('/'))[0];

  async function fill(store: number, ...products: string[]) {
    await app.actions.getLocation(store);
    await app.actions.addToBasket(products.map((name) => app.line(name)));
  }

  it('leads to the menu with an empty bag, and from then on to the bag', async () => {
    const [store] = await found(allModes);
    const candidates = [store];
    await finder.basketAttempt(candidates, { handoffMode: 'curbside' });
    expect(app.state.basket).toMatchObject({ vendorid: allModes, deliverymode: 'curbside' });
    expect(whereTo()).toBe(`/location/${store.slug}/menu`);
    // The list belongs to the caller, so an attempt may not take entries out of it.
    expect(candidates).toEqual([store]);

    await app.actions.addToBasket([app.line('Apple Juice Box')]);
    // Without options the mode is pickup again; the curbside of the first attempt isn't carried
    // over.
    await finder.basketAttempt([store]);
    expect(app.state.basket).toMatchObject({ vendorid: allModes, deliverymode: 'pickup' });
    expect(whereTo()).toBe('/order/my-bag');
  });

  it('opens the product that the guest came for', async () => {
    await finder.basketAttempt(await found(allModes), { productSlug: 'apple-juice-box' });
    expect(app.state.productRedirect).toMatchObject({ product_slug: 'apple-juice-box' });
  });

  it('leaves the restaurant chosen that has the order', async () => {
    await fill(pickupOnly, 'Apple Juice Box');
    // Keeps the bag from moving to the other restaurant. The selection has to stay with the bag,
    // or the guest would see one restaurant and order at another.
    app.backend.refuse(/transfer/);
    await finder.basketAttempt(await found(allModes));
    expect(app.state.selectedLocation).toMatchObject({ id: pickupOnly });

    // Now selection and bag disagree before the attempt starts, and the attempt has to bring the
    // selection back to the restaurant that has the bag.
    await app.actions.setLocation(allModes);
    await finder.basketAttempt(await found(pickupOnly));
    expect(app.state.selectedLocation).toMatchObject({ id: pickupOnly });
    expect(app.bag).toEqual(['1 Apple Juice Box']);
  });

  it('forgets an order that the backend no longer knows', async () => {
    await fill(pickupOnly, 'Apple Juice Box');
    // The pattern is this basket's own id, so requests that name it fail while a new basket can
    // still be created for the second attempt.
    app.backend.refuse(new RegExp(app.state.basket!.id), 'Please start a new one.', 209);
    const stores = await found(allModes);
    await finder.basketAttempt(stores);
    expect(shownAlert()).toMatch(/^Please start a new one.*no longer in your bag: Apple Juice Box$/);
    await finder.basketAttempt(stores);
    expect(app.state.basket).toMatchObject({ vendorid: allModes, products: [] });
  });

  it('leaves a guest alone who has gone elsewhere meanwhile', async () => {
    // `hold` returns the function that lets the answer through. The attempt isn't awaited until
    // the URL has changed, which places the guest's departure in the middle of it.
    const answer = app.backend.hold(/baskets.create/);
    const attempt = finder.basketAttempt(await found(allModes));
    router.url = '/rewards';
    answer();
    await attempt;
    // The basket is still kept in the state; what falls away is the navigation, which would pull
    // the guest off the other page.
    expect(app.state.basket).toMatchObject({ vendorid: allModes });
    expect(navigate).not.toHaveBeenCalled();
  });

  it('begins at a restaurant that is closed today', async () => {
    await finder.basketAttempt(await found(closedToday));
    expect(app.state.basket).toMatchObject({ vendorid: closedToday });
    expect(shownAlert()).toBeUndefined();
  });

  it('leaves for a restaurant that takes orders elsewhere', async () => {
    // Mocked so that no real window is opened. '_self' means that the guest leaves in the same
    // tab, and no basket is created for it.
    const leave = vi.spyOn(window, 'open').mockReturnValue(null);
    await finder.basketAttempt(await found(outsideSite));
    expect(leave).toHaveBeenCalledWith('https://example.com/order/hyde-park', '_self');
    expect(app.state.basket).toBeUndefined();
    leave.mockRestore();
  });

  it('says what went wrong, and starts with the next press', async () => {
    const stores = await found(allModes);
    app.backend.refuse(/baskets.create/, 'The kitchen is on fire');
    // Repeats the press to show that a failure leaves nothing behind that would silence or change
    // the next one. The alert is closed first, so that a message left over from the previous press
    // can't pass for a new one.
    for (const press of [1, 2, 3, 4, 5]) {
      app.actions.closeAlertModal();
      await finder.basketAttempt(stores);
      expect(shownAlert(), `press ${press}`).toBe('The kitchen is on fire');
    }
    app.actions.closeAlertModal();
    // Lifts the refusal before cutting the connection, so that the next failure has no backend
    // text and the general advice has to appear.
    app.backend.recover();
    app.backend.disconnect();
    await finder.basketAttempt(stores);
    expect(shownAlert()).toContain('Please try again');

    app.actions.closeAlertModal();
    app.backend.recover();
    await finder.basketAttempt(stores);
    expect(app.state.basket).toMatchObject({ vendorid: allModes });
    expect(shownAlert()).toBeUndefined();
  });

  it('says that a restaurant takes no orders, and leaves the bag as it is', async () => {
    await fill(pickupOnly, 'Apple Juice Box');
    await finder.basketAttempt(await found(noOnlineOrders));
    expect(shownAlert()).toContain('not accepting online orders');
    expect(app.bag).toEqual(['1 Apple Juice Box']);
  });

  // The first row offers another day and a close button. The second leaves 'asap' as the sole time
  // mode, and its alert has no close button.
  it.each([
    ['primary', 'Place future day order'],
    ['closed', undefined],
  ])('asks first where no time can be chosen at checkout (%s)', async (answer, closeButton) => {
    environment.timeSelectionAtCheckout = false;
    const [store] = await found(closedToday);
    if (!closeButton) store.supportedtimemodes = ['asap'];
    class ModeDialog {}
    await finder.basketAttempt([store], { modeDialog: async () => ModeDialog });
    const { alertContent } = app.state;
    expect(alertContent).toMatchObject({ button: 'Browse the Menu', hasCloseButton: Boolean(closeButton) });

    // `alertContent` was read before this, so its callback can still be called in the first row.
    // In the second row closing without the callback is itself the answer, and leads to the mode
    // dialog. Both follow after the attempt has resolved, hence the waiting.
    app.actions.closeAlertModal();
    if (answer === 'primary') {
      alertContent!.callback!(true);
      await vi.waitFor(() => expect(whereTo()).toBe(`/location/${store.slug}/menu`));
      expect(open).not.toHaveBeenCalled();
    } else {
      await vi.waitFor(() => expect(open).toHaveBeenCalledOnce());
      const [view, { componentProps }] = open.mock.lastCall!;
      expect([view, componentProps.currentMode]).toEqual([ModeDialog, 'handoff']);
      expect(navigate).not.toHaveBeenCalled();
    }
  });

  describe('for a delivery', () => {
    it('goes on to the next restaurant when one refuses', async () => {
      const stores = await found(byCourier, allModes, byDriver);
      // Hits the courier restaurant's way of setting an address and not that of `allModes`, which
      // therefore takes the order. The refusal passed on the way must not surface as an alert.
      app.backend.refuse(/dispatchaddress/);
      await finder.basketAttempt(stores, { address: home });
      expect(app.state.basket).toMatchObject({
        vendorid: allModes,
        deliverymode: 'delivery',
        deliveryaddress: { building: '#4 & Main', zipcode: '60614' },
      });
      expect(shownAlert()).toBeUndefined();
      expect(whereTo()).toContain('clybourn/menu');
    });

    it('shows one failure when all refuse', async () => {
      // Two different texts show which refusal reaches the guest: exactly one, not both joined.
      app.backend.refuse(/dispatchaddress/, 'No driver');
      app.backend.refuse(/deliveryaddress/, 'Too far');
      await finder.basketAttempt(await found(byDriver, allModes, byCourier), { address: home });
      expect(shownAlert()).toBe('No driver');
    });

    it('tells the caller when nobody is left to deliver', async () => {
      // `FinderOrder.basketAttempt` looks for this very string in a rejected array to show its own
      // message, so the shape is part of the contract. It is the same for an empty list, a
      // restaurant without delivery and a refused address.
      const failure = ['errorCannotDeliverToThatAddress'];
      const attempt = async (...ids: number[]) =>
        finder.basketAttempt(await found(...ids), { address: home });
      await expect(attempt()).rejects.toEqual(failure);
      await expect(attempt(pickupOnly)).rejects.toEqual(failure);
      app.backend.refuse(/deliveryaddress/);
      await expect(attempt(allModes)).rejects.toEqual(failure);
      app.backend.recover();
      await attempt(allModes);
      expect(app.state.basket).toMatchObject({ deliverymode: 'delivery' });
    });

    it('brings the bag past a restaurant without online orders', async () => {
      await fill(pickupOnly, 'Apple Juice Box');
      const stores = await found(noOnlineOrders, allModes);
      // Makes it count as a restaurant that delivers, so that the attempt reaches it and has to
      // move on with the bag intact.
      stores[0].supportsdispatch = true;
      await finder.basketAttempt(stores, { address: home });
      expect(app.state.basket).toMatchObject({ vendorid: allModes, deliverymode: 'delivery' });
      expect(app.bag).toEqual(['1 Apple Juice Box']);
    });

    it('has the order back at its restaurant when the address was refused after the move', async () => {
      await fill(pickupOnly, 'Apple Juice Box');
      // The address is refused once the bag has already moved, so the move has to be undone,
      // including the change from pickup to delivery.
      app.backend.refuse(/deliveryaddress/);
      await finder.basketAttempt(await found(byDriver, allModes), { address: home });
      expect(app.state.basket).toMatchObject({ vendorid: pickupOnly, deliverymode: 'pickup' });
      expect(app.bag).toEqual(['1 Apple Juice Box']);
    });

    it('finds who delivers to a place, and its address', async () => {
      const place = new GeocodeResult({ latitude: 41.9132, longitude: -87.6505 });
      place.parsedAddress = {
        street: '1755 N Clybourn Ave',
        postal: '60614',
        subpremise: '12',
      } as ParsedAddress;
      // False says that the guest isn't signed in, which is why the address turns up among the
      // guest addresses of the state. The unit '12' becomes the building '#12'.
      const { locations, address } = (await finder.setupBasket(place, false))!;
      expect(locations.map(({ id }) => id)).toEqual([allModes, byCourier, 2105]);
      expect(address).toMatchObject({
        streetaddress: '1755 N Clybourn Ave',
        building: '#12',
        geocode: place,
      });
      expect(app.state.addressesGuest).toEqual([address]);

      const saved = new SavedDeliveryAddress({ ...home, zipcode: '60614' });
      // One address carries the place it was found by, the other was built without a geocode. Both
      // must lead to the same restaurants, with the pickup-only one left out.
      for (const near of [address, saved]) {
        const stores = await finder.getGeoCode(near, await found(allModes, pickupOnly));
        expect(stores.map(({ id }) => id)).toEqual([allModes]);
      }
    });
  });

  describe('with a bag that the restaurant can’t fill', () => {
    it('asks before it leaves anything out', async () => {
      await fill(allModes, 'Apple Juice Box', 'One Very Good Cookie');
      const stores = await found(sellsDrinksOnly);
      await finder.basketAttempt(stores);
      const [, options] = open.mock.lastCall!;
      // Go by the products here rather than by the constant's name: the juice is what this
      // restaurant can't supply, and the cookie is what moves along.
      expect(options.componentProps.invalids).toMatchObject([{ name: 'Apple Juice Box' }]);
      expect(app.state.basket).toMatchObject({ vendorid: allModes });
      expect(app.bag).toHaveLength(2);
      expect(navigate).not.toHaveBeenCalled();

      open.mockResolvedValue({ data: true });
      await finder.basketAttempt(stores);
      expect(app.state.basket).toMatchObject({ vendorid: sellsDrinksOnly });
      expect(app.bag).toEqual(['1 One Very Good Cookie']);
      expect(whereTo()).toBe('/order/my-bag');
    });

    // With two products the cookie survives and the subtitle introduces the changes. With the
    // juice alone nothing is left in the bag, and there is no subtitle.
    it.each([
      ['The following updates have been made:', ['One Very Good Cookie', 'Apple Juice Box']],
      [undefined, ['Apple Juice Box']],
    ])('names what gets lost unforeseen, and lets the notice stand', async (subTitle, products) => {
      await fill(allModes, ...products);
      // The check in advance reports nothing missing, so the loss comes to light with the move
      // itself. The navigation that follows must not close the notice.
      vi.spyOn(TestBed.inject(AvailabilityService), 'checkForUnavailableProducts').mockResolvedValue([]);
      await finder.basketAttempt(await found(sellsDrinksOnly));
      expect(navigate).toHaveBeenCalledOnce();
      expect(app.state.alertContent).toMatchObject({ title: 'Heads Up', subTitle });
      expect(shownAlert()).toMatch(/removed from your basket: Apple Juice Box$/);
    });
  });

  describe('with a time that has passed', () => {
    const letPass = () => {
      const { basket } = app.state;
      // Counts from the basket's own clock, not the device's: at 12:00 there the wanted time
      // becomes 11:59.
      const timewanted = basket!.getCurrentTime().minus({ minutes: 1 });
      app.actions.setBasket(Object.assign(basket!, { timemode: 'advance', timewanted }));
    };

    it('takes the order as soon as possible', async () => {
      await fill(allModes, 'Apple Juice Box');
      letPass();
      await finder.basketAttempt(await found(allModes));
      expect(app.state.basket).toMatchObject({ timemode: 'asap' });
      expect(whereTo()).toBe('/order/my-bag');
    });

    it('finds another time when that is refused, also where it is closed today', async () => {
      await fill(closedToday, 'Apple Juice Box');
      letPass();
      await finder.basketAttempt(await found(closedToday));
      const { basket } = app.state;
      // As soon as possible is no way out at a restaurant closed today, so a later time, strictly
      // after the basket's present, has to be chosen.
      expect(basket!.inLaterMode()).toBe(true);
      expect(basket!.timewanted! > basket!.getCurrentTime()).toBe(true);
    });

    it('keeps the order when nobody answers', async () => {
      await fill(allModes, 'Apple Juice Box');
      letPass();
      // Cuts off just the requests that match, those about the wanted time and those that read a
      // basket. Silence must not be taken for a basket that the backend no longer knows, which
      // would empty the bag.
      app.backend.disconnect(/timewanted|GET .baskets/);
      await finder.basketAttempt(await found(allModes));
      expect(shownAlert()).toContain('Please try again');
      expect(app.bag).toHaveLength(1);
    });

    it('says so, and leaves the order as it was, when there is none', async () => {
      await fill(allModes, 'Apple Juice Box');
      letPass();
      app.backend.refuse(/timewanted/, 'We are closed.');
      await finder.basketAttempt(await found(allModes));
      // Matches the beginning alone, since the backend's reason may be followed by more text.
      expect(shownAlert()).toMatch(/^We are closed\./);
      expect(app.bag).toEqual(['1 Apple Juice Box']);
    });
  });
});
