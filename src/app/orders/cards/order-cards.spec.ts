/*
 * Presses the real buttons of the recent and favourite cards against a simulated backend and
 * checks the bag, the requests sent, the open alert and the address. The cases cover a bag that
 * would be replaced, a guest who leaves during a slow reorder, and products that can't be had any
 * more. Each test starts signed in on the recent orders page with an app of its own.
 */
import { type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { answerAlert, openAlert } from '../../../testing/alerts';
import { provideDialogs } from '../../../testing/dialogs';
import { HeadlessApp, allModes, newRegular } from '../../../testing/headless-app';
import { placeOrder } from '../../../testing/place-order';
import { FavoriteOrder } from '../../core/models/order/favorite-order';
import { Order } from '../../core/models/order/order';
import { provideTexts } from '../../core/texts/provide-texts';
import { CustomFavoriteOrderCardComponent } from './custom-favorite-order-card.component';
import { CustomRecentOrderCardComponent } from './custom-recent-order-card.component';

describe('A card on the dashboard', () => {
  let app: HeadlessApp;
  const url = () => TestBed.inject(Router).url;
  // What the bag holds once placeOrder's order has been repeated. It differs from the single juice
  // box of the first test, so a replaced bag can be told from a kept one.
  const meal = ['10 Apple Juice Box', '3 One Very Good Cookie'];
  const reorders = () => app.backend.sent.filter((call) => /createfrom/.test(call));

  // Resolves right after the click and doesn't wait for the handler, which may itself be waiting
  // for an alert that the test has yet to answer.
  async function press(name: string, card: Type<unknown>, inputs: Record<string, unknown>) {
    const fixture = TestBed.createComponent(card);
    // Required inputs throw when they are read unset, so they are set before the card first
    // settles.
    for (const [input, value] of Object.entries(inputs)) fixture.componentRef.setInput(input, value);
    await fixture.whenStable();
    const buttons: HTMLElement[] = [...fixture.nativeElement.querySelectorAll('button')];
    buttons.find((button) => button.textContent?.includes(name))!.click();
  }
  const pressRecent = (name: string, order: Order) => press(name, CustomRecentOrderCardComponent, { order });

  beforeEach(async () => {
    app = new HeadlessApp([provideTexts(), provideDialogs(), provideRouter([{ path: '**', children: [] }])]);
    await app.signIn(newRegular('hana'));
    await TestBed.inject(Router).navigateByUrl('/order/recents');
  });
  afterEach(() => app.close());

  it('asks before it replaces a filled bag with a recent order', async () => {
    // The spread copies the fields but not the class's methods, which new Order brings back.
    const order = new Order({ ...(await placeOrder(app)), iseditable: false });
    await app.actions.createBasket(allModes);
    await app.actions.addToBasket([app.line('Apple Juice Box')]);
    await pressRecent('Order Again', order);
    expect(await answerAlert('closed')).toMatchObject({ title: 'Order in Progress' });
    // Closing the alert has to leave both sides alone: no reorder was sent and the bag keeps its
    // one line.
    expect([reorders(), app.bag]).toEqual([[], ['1 Apple Juice Box']]);

    await pressRecent('Order Again', order);
    await answerAlert('primary');
    await vi.waitFor(() => expect([url(), app.bag]).toEqual(['/order/my-bag', meal]));
  });

  // The last column picks the request that is held up. For delivery that is the address call, so
  // the guest leaves at a different step than with pickup.
  it.each([
    ['Order Again', 'pickup', /createfromorder/],
    ['Order Again', 'delivery', /deliveryaddress/],
    ['Modify Order', 'pickup', /edit/],
  ])(
    'fills the bag after a slow "%s" for %s, but leaves a guest who has gone on',
    async (name, mode, slow) => {
      const placed = await placeOrder(app, mode);
      const release = app.backend.hold(slow);
      // Placing the order may have sent a matching call already, which would end the wait below
      // too early.
      app.backend.sent.splice(0);
      await pressRecent(name, new Order({ ...placed, iseditable: name === 'Modify Order' }));
      // The guest must leave while the request is under way, not before it has gone out.
      await vi.waitFor(() => expect(app.backend.sent).toContainEqual(expect.stringMatching(slow)));
      await TestBed.inject(Router).navigateByUrl('/account');
      release();
      await vi.waitFor(() => expect(app.bag).toEqual(meal));
      await app.actions.validateBasket(false);
      // A navigation that must not happen can't be awaited, so the test gives a late one time to
      // show itself before it reads the address.
      await new Promise((turn) => setTimeout(turn, 20));
      expect(url()).toBe('/account');
    },
  );

  const vendorname = 'Vellani Clybourn';
  const products = [{ id: 7, name: 'Pumpkin Latte' }];
  // The two kinds mark a missing product differently: a favourite disables the line itself, while
  // a recent order names it in unavailableproducts.
  it.each([
    [
      'a favorite',
      CustomFavoriteOrderCardComponent,
      { favoriteOrder: new FavoriteOrder({ vendorname, products: [{ ...products[0], disabled: true }] }) },
    ],
    [
      'a recent order',
      CustomRecentOrderCardComponent,
      { order: new Order({ vendorname, products, unavailableproducts: products }) },
    ],
  ])('says that nothing of %s can be had any more', async (_, card, inputs) => {
    await press('Order Again', card, inputs);
    expect((await openAlert()).description?.[0]).toMatch(
      /all of the items .* unavailable at Vellani Clybourn$/,
    );
    expect(reorders()).toEqual([]);
  });

  it('offers to repeat a favorite without what is missing when a brand starts it without asking', async () => {
    const { componentRef, componentInstance } = TestBed.createComponent(CustomFavoriteOrderCardComponent);
    // One of two lines is missing, so there is something left to order and the alert offers to go
    // on, unlike above where nothing remains.
    const lines = [
      { ...products[0], disabled: true },
      { id: 8, name: 'Oat Milk' },
    ];
    componentRef.setInput('favoriteOrder', new FavoriteOrder({ id: 1, vendorname, products: lines }));
    // Not awaited, because the promise stays open as long as the alert has no answer.
    void componentInstance.createBasketFromOrder();
    expect((await openAlert()).description?.[0]).toMatch(/Pumpkin Latte.* proceed without them/);
  });
});
