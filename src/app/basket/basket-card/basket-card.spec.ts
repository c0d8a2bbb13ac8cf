/*
 * Drives `LineChanges` against a headless backend whose answers can be held, lost or refused, and
 * then checks the bag, the alerts and the events. Most cases start changes without awaiting them,
 * act while a write or a question is open, and then wait for `settled`. The cases about a placed
 * order cover the question that comes before its last line goes. The final case renders the card
 * itself.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { answerAlert, openAlert } from '../../../testing/alerts';
import { provideDialogs } from '../../../testing/dialogs';
import { HeadlessApp, allModes } from '../../../testing/headless-app';
import { placeOrder } from '../../../testing/place-order';
import { Basket } from '../../core/models/basket/basket';
import { provideTexts } from '../../core/texts/provide-texts';
import { RootStore } from '../../state/root-state';
import { CustomBasketCardComponent } from './custom-basket-card.component';
import { LineChanges } from './line-changes';

describe('The lines of a bag', () => {
  let app: HeadlessApp;
  let changes: LineChanges;
  // Looks the line up afresh on each call, since a write replaces the basket in the state.
  const juice = () => app.state.basket!.products![0];
  const events = () => TestBed.inject(RootStore).getValue().eventState;
  const updates = /^PUT .*products/;

  beforeEach(async () => {
    app = new HeadlessApp([provideTexts(), provideRouter([]), provideDialogs()]);
    await app.actions.createBasket(allModes);
    await app.actions.addToBasket([app.line('Apple Juice Box', 2)]);
    changes = TestBed.inject(LineChanges);
  });

  afterEach(() => app.close());

  it('send only the last of the taps that come during a write, and report the difference', async () => {
    const answer = app.backend.hold(updates);
    // The write of 3 goes out and is held. The taps for 4, 5 and 6 come during it, and only the 6
    // is sent afterwards, which makes the two calls counted below.
    for (const quantity of [3, 4, 5, 6]) void changes.setQuantity(juice(), quantity);
    // The wanted quantity is known at once, while the stored line still says 2.
    expect(changes.pendingQuantity(juice())).toBe(6);
    expect(juice().quantity).toBe(2);
    answer();
    await changes.settled();

    expect(app.bag).toEqual(['6 Apple Juice Box']);
    expect(app.backend.sent.filter((call) => updates.test(call))).toHaveLength(2);
    // The event names 3 pieces, the step of the last write from 3 to 6, and not the 4 that the
    // guest has added since the start.
    expect(events().addedToBasket).toMatchObject([
      { addMethod: 'cart', basketProduct: { quantity: 3, totalcost: 1.95 } },
    ]);
  });

  it('go back to the stored quantity when the backend refuses the line, with its words', async () => {
    await changes.setQuantity(juice(), 5000);
    // Nothing may stay pending after a refusal, or the row would go on showing 5000.
    expect(changes.pendingQuantity(juice())).toBeUndefined();
    expect(app.bag).toEqual(['2 Apple Juice Box']);
    expect(app.state.alertContent?.description?.[0]).toContain('Apple Juice Box');
    expect(events().addedToBasket ?? []).toEqual([]);
  });

  it.each([
    [1, ['1 Apple Juice Box']],
    [0, []],
  ])('tell of no failure when only the answer to quantity %i is lost', async (quantity, bag) => {
    // The backend carries out the change and only its reply goes missing, so the bag must show the
    // new quantity, and the guest must not read of an error.
    app.backend.loseAnswers(/^(PUT|DELETE) /);
    await changes.setQuantity(juice(), quantity);
    expect(app.bag).toEqual(bag);
    expect(app.state.openAlert).toBeFalsy();
    expect(events().removedFromBasket).toHaveLength(1);
  });

  // Closing the question counts as keeping the order, just like the primary button. The bag is
  // then undefined, because the basket is dropped; only the secondary button empties it.
  it.each([
    ['primary', undefined],
    ['closed', undefined],
    ['secondary', []],
  ] as const)('of a placed order leave it as it is unless the guest refuses (%s)', async (answer, bag) => {
    await app.actions.modifyRecentOrder(await placeOrder(app));
    const [juices, cookies] = app.state.basket!.products!;
    // The cookies still remain after this, so no question is due yet.
    await changes.setQuantity(juices, 0);
    expect(app.state.openAlert).toBeFalsy();
    // Not awaited, because the change can't finish before the question is answered further down.
    void changes.setQuantity(cookies, 0);
    await openAlert();
    // A reload now would find the last line, and with it the changes that it belongs to.
    await app.actions.getBasket(true);
    expect(app.bag).toEqual(['3 One Very Good Cookie']);
    expect(await answerAlert(answer)).toMatchObject({ title: 'Keep Your Order?' });
    await changes.settled();
    expect(app.bag).toEqual(bag);
  });

  it('of a placed order are asked about once when all go together, one of them after another change, and later again', async () => {
    await app.actions.modifyRecentOrder(await placeOrder(app));
    const [juices, cookies] = app.state.basket!.products!;
    const release = app.backend.hold(updates);
    // The write of 5 is held and the removal queues behind it. With the cookies going too, the bag
    // would end up empty, so the question comes although no line has gone yet.
    for (const quantity of [5, 0]) void changes.setQuantity(juices, quantity);
    void changes.setQuantity(cookies, 0);
    await openAlert();
    release();
    // The earlier write still lands while the question is open, but the removal waits for the
    // answer.
    await vi.waitFor(() => expect(juice().quantity).toBe(5));
    await answerAlert('secondary');
    await changes.settled();
    expect(app.bag).toEqual([]);

    // The guest doesn't see the cutlery, so the juice is the last line.
    await app.actions.addToBasket([app.line('Apple Juice Box'), app.line('Cutlery Set')]);
    // An earlier agreement doesn't carry over: emptying the bag again brings the question again.
    void changes.setQuantity(juice(), 0);
    expect(await answerAlert('closed')).toMatchObject({ title: 'Keep Your Order?' });
  });

  it('of a placed order that the guest keeps tell nothing of the removals that it stops', async () => {
    await app.actions.modifyRecentOrder(await placeOrder(app));
    await app.actions.addToBasket([app.line('Apple Juice Box')]);
    const release = app.backend.hold(/^DELETE/);
    // The removals before the last one are already on their way, and held, when the question
    // opens.
    for (const line of app.state.basket!.products!) void changes.setQuantity(line, 0);
    await answerAlert('primary');
    // The basket has to be gone before the held removals are answered, so that their replies meet
    // an order that is no longer there.
    await vi.waitFor(() => expect(app.state.basket).toBeNull());
    release();
    await changes.settled();
    expect(app.state.openAlert).toBe(false);
  });

  it('are forgotten with their order: a guest who logs out during a slow change reads of no failure', async () => {
    const release = app.backend.hold(updates);
    for (const quantity of [3, 4]) void changes.setQuantity(juice(), quantity);
    // The write of 3 is still held and the 4 still waits when the orders are forgotten; neither
    // may raise an alert afterwards.
    app.actions.forgetOrders();
    release();
    await changes.settled();
    expect(app.state.openAlert).toBeFalsy();
  });

  it('of a placed order stay when the news of a refused removal takes the place of the question', async () => {
    await app.actions.modifyRecentOrder(await placeOrder(app));
    // Taken before the removals, to be compared with the bag at the end.
    const { bag } = app;
    app.backend.refuse(/^DELETE/, 'Not now.');
    const release = app.backend.hold(/^DELETE/);
    for (const line of app.state.basket!.products!) void changes.setQuantity(line, 0);
    // The question must be open before the refusal is let through, or there would be nothing for
    // the news to replace.
    expect(await openAlert()).toMatchObject({ title: 'Keep Your Order?' });
    release();
    await changes.settled();
    // The question was never answered, which must not pass for consent: the bag is the same as
    // before.
    expect([app.bag, app.state.alertContent?.description]).toEqual([bag, ['Not now.']]);
  });

  it('show the cost of all pieces and repeated options, no serviceware, and a stepper also for what has left the menu', async () => {
    // An option with quantity 2 is written out twice, and one without a quantity once, hence
    // "Lime, Lime, Ice".
    const choices = [{ name: 'Lime', quantity: 2 }, { name: 'Ice' }];
    const products = [
      { ...juice(), choices },
      { id: 'gone', productId: 1, name: 'Old Favorite', quantity: 1, totalcost: 2 },
      { id: 'fork', productId: 2, name: 'Wooden CUTLERY', quantity: 1, totalcost: 0 },
    ];
    const card = TestBed.createComponent(CustomBasketCardComponent);
    const inputs = { order: new Basket({ products }), menu: app.state.selectedMenu, quantitySelector: true };
    for (const [name, value] of Object.entries(inputs)) card.componentRef.setInput(name, value);
    await card.whenStable();

    const rows = [...(card.nativeElement as HTMLElement).querySelectorAll('li')];
    // Three products give two rows: the cutlery is left out whatever the case of its name. The
    // second row is the product that the menu doesn't have, and it has its stepper all the same.
    expect(rows.map((row) => !!row.querySelector('output'))).toEqual([true, true]);
    expect(rows[0].textContent).toContain('Lime, Lime, Ice');
    expect(rows[0].textContent).toContain('Qty: 2');
    expect(rows[0].textContent).toContain('$3.90');
  });
});
