/*
 * Runs `OrderService` against a `HeadlessApp`, whose backend records the requests and can be told
 * to refuse them, to drop them or to lose their answers. The tests follow a placed order through
 * ordering again, changing or cancelling it, saving it as a favourite and refreshing the guest's
 * lists. Most calls that ask the guest something are started without `await`, then the alert is
 * answered, and then the promise is awaited; awaiting first would hang, as the promise waits for
 * the answer. The results are read from the route, the app's state and the recorded requests.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { ModalController } from '@ionic/angular/modal-controller';
import { answerAlert, openAlert } from '../../testing/alerts';
import { HeadlessApp, allModes } from '../../testing/headless-app';
import { placeOrder } from '../../testing/place-order';
import { BasketProduct } from '../core/models/basket/basket-product';
import { FavoriteOrder } from '../core/models/order/favorite-order';
import { Order } from '../core/models/order/order';
import { provideTexts } from '../core/texts/provide-texts';
import { OrderService } from './order.service';

let app: HeadlessApp;
let service: OrderService;
/**
 * Stands in for the lookup of the topmost sheet. It is shared by the tests, so `beforeEach` resets
 * it, which also drops queued one-time results, and then lets it report that no sheet is open.
 */
const getTop = vi.fn();
const url = () => TestBed.inject(Router).url;
const sent = (pattern: RegExp) => app.backend.sent.filter((call) => pattern.test(call));
const meal = ['10 Apple Juice Box', '3 One Very Good Cookie'];

beforeEach(() => {
  getTop.mockReset().mockResolvedValue(undefined);
  app = new HeadlessApp([
    provideTexts(),
    provideRouter([{ path: '**', children: [] }]),
    { provide: ModalController, useValue: { getTop } },
  ]);
  service = TestBed.inject(OrderService);
});
afterEach(() => app.close());

describe('Ordering again', () => {
  it('makes one basket for a double press, and puts a delivery address back', async () => {
    const order = await placeOrder(app, 'delivery');
    await Promise.all([service.createBasketFromOrder(order), service.createBasketFromOrder(order)]);
    expect([url(), app.bag, sent(/createfromorder/).length]).toEqual(['/order/my-bag', meal, 1]);
    // The address may reach the basket after both calls have settled, so the state is polled here.
    await vi.waitFor(() => expect(app.state.basket?.deliverymode).toBe('delivery'));
    expect(app.state.basket?.deliveryaddress?.streetaddress).toBe('1800 N Clybourn Ave');
  });

  it.each(['createBasketFromOrder', 'modifyOrder'] as const)(
    'keeps a delivery address off the basket that %s opens meanwhile',
    async (open) => {
      // The delivery order is reopened first and the pickup order while that is still under way.
      // The address of the first must not land on the basket of the second.
      const [delivery, pickup] = [await placeOrder(app, 'delivery'), await placeOrder(app)];
      // Counted once both orders are placed, because placing a delivery order may send an address
      // itself.
      const before = sent(/deliveryaddress/).length;
      await Promise.all([service.createBasketFromOrder(delivery), service[open](pickup)]);
      expect([url(), app.state.basket?.deliverymode]).toEqual(['/order/my-bag', 'pickup']);
      expect(sent(/deliveryaddress/)).toHaveLength(before);
    },
  );

  it('brings the address of an order to the basket made from it, and shows the bag', async () => {
    const order = await placeOrder(app, 'delivery');
    await app.actions.createBasketFromOrder(order);
    await service.setDelivery(order);
    expect([url(), app.state.basket?.deliverymode]).toEqual(['/order/my-bag', 'delivery']);
  });

  it('waits for a lost answer about the address, and then claims nothing about delivery', async () => {
    const order = await placeOrder(app, 'delivery');
    // With `loseAnswers` the backend still carries out the request and just the reply goes
    // missing; with `disconnect`, further down, the request has no effect. Reading the basket
    // fails here too, so at first the app can't find out whether the address was taken.
    app.backend.loseAnswers(/deliveryaddress|GET .baskets/);
    await service.createBasketFromOrder(order);
    // Recovery has to wait until the app has tried to read the basket back; otherwise that read
    // would succeed at once and the wait would go untested.
    await vi.waitFor(() => expect(app.backend.sent.at(-1)).toMatch(/GET .baskets/));
    app.backend.recover();
    await vi.waitFor(() => expect(app.state.basket?.deliverymode).toBe('delivery'));

    app.backend.disconnect(/deliveryaddress/);
    await service.createBasketFromOrder(order);
    expect((await openAlert()).description?.[0]).toMatch(/^We couldn’t set your order to delivery/);
  });

  it('asks before it replaces a kept bag whose lines have not been read yet', async () => {
    const order = await placeOrder(app);
    await app.actions.createBasket(allModes);
    // This settles without an answered alert: the basket is known to have no lines, so nothing is
    // lost by replacing it.
    expect(await service.orderAgain(order)).toBe(true);
    app.restart();
    expect(app.state.basket?.products).toBeUndefined();
    // Injected anew, since `service` dates from before the restart. The lines are now undefined
    // rather than empty, and unknown lines call for the question.
    const isReplaced = TestBed.inject(OrderService).orderAgain(order);
    await answerAlert('closed');
    expect(await isReplaced).toBe(false);
  });

  // An order lists its unavailable lines apart, while a favourite marks them with `disabled` among
  // its products. "C" isn't marked and so isn't named.
  it.each([
    new Order({ id: 'a', unavailableproducts: [{ name: 'A' }, { name: 'B' }] }),
    new FavoriteOrder({
      id: 1,
      products: [{ name: 'A', disabled: true }, { name: 'C' }, { name: 'B', disabled: true }],
    }),
  ])('stops at unavailable lines before the backend is asked', async (source) => {
    await expect(service.createBasketFromOrder(source)).rejects.toMatchObject({
      num: 250,
      message:
        'The following item(s) are currently unavailable: A,B. Would you like to proceed without them?',
    });
    expect(app.backend.sent).toEqual([]);
  });

  // The number and message are found at several depths of the failure. Numbers 224 and 211 offer
  // to go on, and the question is added only where the message doesn't already speak of
  // proceeding. A failure without a message gets the general text.
  it.each([
    [{ error: { error: { num: 224, message: 'No soup.' } } }, 'No soup. Would you like to proceed?', 'Yes'],
    [{ error: { num: 211, message: 'No soup, proceed?' } }, 'No soup, proceed?', 'Yes'],
    [{ num: 500, message: 'Error' }, 'Error', 'Ok'],
    [new ProgressEvent('error'), 'Order could not be recreated. Please try again.', 'Ok'],
  ])('explains the failure %j, and tries nothing unasked', async (failure, text, button) => {
    const explained = service.processCreateBasketError(failure, new Order({ id: 'a' }));
    expect(await answerAlert('closed')).toMatchObject({ title: "We're Sorry", description: [text], button });
    await explained;
    expect(app.backend.sent).toEqual([]);
  });

  it('does without the unavailable lines on "Yes", and says so when that fails too', async () => {
    // The listed soup makes the first attempt fail before a request goes out, and that failure
    // opens the question that `agree` answers.
    const order = new Order({ ...(await placeOrder(app)), unavailableproducts: [{ name: 'Soup' }] });
    const agree = async () => {
      const reorder = service
        .createBasketFromOrder(order)
        .catch((failure) => service.processCreateBasketError(failure, order));
      await answerAlert('primary');
      await reorder;
    };
    app.backend.refuse(/createfromorder/, 'Nothing is left.', 211);
    await agree();
    // Number 211 offered "Yes" in the table above. After the guest has already agreed, the same
    // number gives a plain notice, so the question doesn't come round again.
    expect(await answerAlert('primary')).toMatchObject({ description: ['Nothing is left.'], button: 'Ok' });

    app.backend.recover();
    await agree();
    expect([url(), app.bag]).toEqual(['/order/my-bag', meal]);
  });

  it("names the products of a list that didn't reach the bag", async () => {
    await app.actions.createBasket(allModes);
    const juice = app.line('Apple Juice Box');
    // Bound before the spy is set, so that the replacement can call the real method. It passes on
    // the juice alone, which leaves the soup out of the bag as if the backend had dropped it.
    const add = app.actions.addToBasket.bind(app.actions);
    vi.spyOn(app.actions, 'addToBasket').mockImplementation(() => add([juice]));
    await service.createBasketFromProductList([juice, new BasketProduct({ productid: 1, name: 'Soup' })]);
    expect((await openAlert()).description?.[0]).toMatch(/Vellani Clybourn .* basket: Soup$/);
    expect([url(), app.state.errors]).toEqual(['/order/my-bag', null]);
  });

  it('takes the lines that the menu no longer names out of the new basket', async () => {
    const order = await placeOrder(app);
    const selectedMenu = { categories: [{ products: [{ name: 'Apple Juice Box' }] }] } as never;
    service.getNonTransferableItems({ order, selectedMenu, location: app.state.selectedLocation });
    expect((await openAlert()).description?.[0]).toMatch(/basket: One Very Good Cookie$/);
    // `getNonTransferableItems` isn't awaited, so the removal of the cookie has to be polled for.
    await vi.waitFor(() => expect(app.bag).toEqual(['10 Apple Juice Box']));
    expect([service.itemsnottransferred, order.success]).toEqual([[], 'Your cart has been updated.']);
  });
});

describe('Changing a placed order', () => {
  // The alert's secondary button is the one that cancels; the primary button and closing the alert
  // both keep the order, and then no request is sent.
  it.each([
    ['primary', false],
    ['closed', false],
    ['secondary', true],
  ] as const)('answered with %s, cancelling gives %s', async (answer, isCancelled) => {
    const cancelled = service.cancelOrder(await placeOrder(app));
    await answerAlert(answer);
    expect(await cancelled).toBe(isCancelled);
    expect(sent(/cancel/)).toHaveLength(Number(isCancelled));
  });

  it('counts a cancellation whose answer is lost, but not one that never arrived', async () => {
    const order = await placeOrder(app);
    const cancel = async () => {
      // The `catch` is attached before the alert is answered, so a rejection that comes during
      // `answerAlert` is already handled.
      const cancelled = service.cancelOrder(order).catch(() => 'failed');
      await answerAlert('secondary');
      return cancelled;
    };
    app.backend.disconnect(/cancel/);
    expect(await cancel()).toBe('failed');
    expect((await answerAlert('primary')).description?.[0]).toContain('confirm the cancellation');

    app.backend.recover();
    app.backend.loseAnswers(/cancel/);
    expect(await cancel()).toBe(true);
  });

  it('closes the sheet that the order was shown in, not one that opened meanwhile', async () => {
    const [details, later] = [{ dismiss: vi.fn() }, { dismiss: vi.fn() }];
    // The first lookup finds the details sheet and later ones find the newer sheet. The service
    // therefore has to hold on to what it found first; looking again at closing time would dismiss
    // `later`.
    getTop.mockResolvedValueOnce(details).mockResolvedValue(later);
    const cancelled = service.cancelOrder(await placeOrder(app));
    await answerAlert('secondary');
    await cancelled;
    await vi.waitFor(() => expect(details.dismiss).toHaveBeenCalled());
    expect(later.dismiss).not.toHaveBeenCalled();
  });

  it('modifies at once without a basket, and asks before it replaces one', async () => {
    const order = await placeOrder(app);
    expect(await service.modifyOrder(order)).toBe(true);
    expect(app.bag).toEqual(meal);

    const again = service.modifyOrder(order);
    await answerAlert('closed');
    // The single edit request is that of the first call, so declining sends none.
    expect([await again, sent(/edit/).length]).toEqual([false, 1]);
  });

  it('shows a refusal, fails with it, and reads what can still be changed', async () => {
    // Signing in matters for the end of the test: the recent orders belong to a guest, and a
    // refresh without one asks nothing.
    await app.signIn();
    const order = await placeOrder(app);
    app.backend.refuse(/edit/, 'The kitchen has begun.');
    await expect(service.modifyOrder(order)).rejects.toBeDefined();
    expect((await openAlert()).description).toEqual(['The kitchen has begun.']);
    await vi.waitFor(() => expect(app.state.recent?.[0].id).toBe(order.id));
  });
});

describe("An order's heart", () => {
  // Serves for saving and for removing, since both open an alert that the primary button confirms.
  // The name matters just for saving.
  const press = async (order: Order, name?: string) => {
    const toggled = service.toggleFavorite(order);
    await answerAlert('primary', name);
    await toggled;
  };

  beforeEach(() => app.signIn());

  it('follows the favourites for equal orders, and removes by id among equal names', async () => {
    const order = await placeOrder(app);
    // The same restaurant and lines under another id: the twin's heart can be filled by equality
    // alone, not by the id remembered when `order` was saved.
    const twin = new Order({ ...order, id: 'another' });
    await press(order, 'Friday lunch');
    const saved = service.favoriteOf(twin)!;
    expect(service.favoriteOf(order)).toBe(saved);
    expect(await service.findAssociatedFav(twin)).toBe('Friday lunch');

    // The twin shares the favourite of `order`, so this press removes it and empties both hearts.
    // The guest's other "Friday lunch", from restaurant 2101, must survive, which it wouldn't if
    // favourites were removed by name.
    await press(twin);
    expect(service.favoriteOf(order)).toBeUndefined();
    expect(app.state.favoriteOrders?.map(({ name, vendorid }) => [name, vendorid])).toContainEqual([
      'Friday lunch',
      2101,
    ]);
  });

  it('stays filled although the favourite leaves a line out, until the guest signs out', async () => {
    const placed = await placeOrder(app);
    // The extra line is missing from the saved favourite, so the two are not equal. The heart
    // stays filled through the id kept in `savedIds`.
    const order = new Order({ ...placed, products: [...placed.products!, { name: 'Sold out' }] });
    await press(order, 'Snack');
    expect(service.favoriteOf(order)?.name).toBe('Snack');

    await app.actions.clearAuthentication();
    // The remembered id is looked up among the guest's current favourites, so it finds nothing
    // once signing out has emptied them.
    expect(service.favoriteOf(order)).toBeUndefined();
  });

  it('is neither filled nor empty until the favourites have been read', async () => {
    const order = await placeOrder(app);
    app.backend.disconnect(/faves/);
    await service.doRefresh();
    // Undefined means "not known yet". An empty heart here would invite the guest to save an order
    // that may already be a favourite.
    expect(service.isFavorite(order)).toBeUndefined();
    app.backend.recover();
    await service.doRefresh();
    expect(service.isFavorite(order)).toBe(false);
  });

  it('shows what the backend has done, without an alarm, when only the answer is lost', async () => {
    const order = await placeOrder(app);
    app.backend.loseAnswers(/(POST|DELETE) .*faves/);
    await press(order, 'Snack');
    expect(service.favoriteOf(order)?.name).toBe('Snack');
    await press(order);
    expect(service.favoriteOf(order)).toBeUndefined();
    // The questions for the name and the removal have been answered by `press`, so an alert that
    // is still open could only report a failure.
    expect(app.state.openAlert).toBe(false);
  });

  it('stays empty when saving fails, and says why', async () => {
    const order = await placeOrder(app);
    app.backend.refuse(/POST .*faves/, 'Too many favorites.');
    await press(order, 'Snack');
    expect(await openAlert()).toMatchObject({
      title: 'Error Setting Favorite',
      description: ['Too many favorites.'],
    });
    expect(service.favoriteOf(order)).toBeUndefined();
  });
});

describe("The refresh of a guest's orders", () => {
  it('asks nothing while nobody is signed in', async () => {
    await service.doRefresh();
    expect(app.backend.sent).toEqual([]);
  });

  it("settles although a list fails, and keeps the guest's token out of the console", async () => {
    await app.signIn();
    // Angular builds the message of an `HttpErrorResponse` from its URL, and this URL holds the
    // guest's token, "T1". Logged as it is, the failure would print the token, so the log must
    // show `***` in its place.
    const failure = new HttpErrorResponse({ status: 502, url: '/users/T1/recentorders' });
    vi.spyOn(app.actions, 'getRecentOrders').mockRejectedValue(failure);
    const log = vi.spyOn(console, 'log');
    await service.doRefresh();
    expect(log).toHaveBeenCalledWith('err: ', expect.stringContaining('/users/***/recentorders'));
  });
});
