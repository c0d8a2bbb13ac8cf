/*
 * Follows tips from a choice in `TipService` to the amount on the basket, including the watch that
 * prices them again when the bag changes. `watch` sets up the app, a basket of two juice boxes and
 * the running watch; the tests then choose tips or add boxes. The watch works in the background,
 * so tests poll for its results or call `validateBasket` before they read the tip.
 */
import { TestBed } from '@angular/core/testing';
import { HeadlessApp, allModes } from '../../../testing/headless-app';
import { placeOrder } from '../../../testing/place-order';
import { type Environment, environment } from '../../core/settings/environment';
import type { Order } from '../../core/models/order/order';
import { TipService } from './tip.service';

describe('Tips', () => {
  let app: HeadlessApp;
  const tipWrites = /^PUT .*\/tip/;
  // Two boxes cost $3.90 and stay below this threshold; eight more make $19.50, where the choices
  // are percentages.
  const percents = { tipThresholdEnabled: true, tipThreshold: 10 };
  const becomes = (read: () => unknown, value: unknown) => vi.waitFor(() => expect(read()).toEqual(value));
  const tipBecomes = (tip: number) => becomes(() => app.state.basket?.tip, tip);
  const addJuice = (quantity: number) => app.actions.addToBasket([app.line('Apple Juice Box', quantity)]);

  /** With a subtotal of $3.90. */
  async function watch(settings: Partial<Environment> = {}) {
    app = new HeadlessApp();
    // Has to come before `TipService` is injected, which copies the threshold, the lists and the
    // default index when it is created.
    Object.assign(environment, settings);
    await app.actions.createBasket(allModes);
    await addJuice(2);
    const tips = TestBed.inject(TipService);
    tips.watchBasket();
    await becomes(() => app.state.defaultTip, true);
    return tips;
  }

  afterEach(() => app.close());

  it('record a default past the list and send nothing', async () => {
    const tips = await watch();
    // Index 4 has no amount in the list, so it is recorded without one; `chosenIndex` is null
    // because undefined doesn't equal the tip of 0.
    expect([app.state.tipIndex, tips.chosenIndex()]).toEqual([4, null]);
    expect(app.backend.sent.filter((call) => tipWrites.test(call))).toEqual([]);
  });

  it('end at the last tap, also when that is the amount which the basket still has', async () => {
    const tips = await watch();
    const taps = [tips.setTipIndex(0, false), tips.setTipIndex(3, false)];
    await taps[0];
    // The first tap was for $3, the second for $0. The first answer clears only its own pending
    // write, so the tip still reads as 0 and matches index 3.
    expect(tips.chosenIndex()).toBe(3);
    await taps[1];
    expect(app.state.basket?.tip).toBe(0);
  });

  it('go back to the accepted choice after a refusal, and stay there when the bag changes', async () => {
    const tips = await watch({ tipIndexDefault: 1 });
    await tipBecomes(2);
    app.backend.refuse(tipWrites);
    await expect(tips.setTipIndex(0, false)).rejects.toBeDefined();
    app.backend.recover();
    // The new subtotal wakes the watch. Had index 0 stayed recorded, it would now send $3; with
    // index 1 back, the basket's $2 is right already.
    await addJuice(1);
    await app.actions.validateBasket();
    expect([tips.chosenIndex(), app.state.basket?.tip]).toEqual([1, 2]);
  });

  it.each([
    ['the amount', {}, 0, 3],
    ['no tip', {}, 3, 0],
    ['no tip where the restaurant has percentages of its own', { supportsDynamicCMSTips: true }, 3, 0],
    ['only the default', { tipResetOnThresholdChange: true, tipIndexDefault: 1 }, 2, 1.95],
  ])('keep %s when the subtotal crosses the threshold', async (_, settings, index, tip) => {
    const tips = await watch({ ...percents, ...settings });
    await tips.setTipIndex(index, false);
    await addJuice(8);
    await becomes(() => tips.isPercentMode(), true);
    await app.actions.validateBasket();
    await tipBecomes(tip);
    // From now on it follows the subtotal only if it is one of the percentages.
    await addJuice(1);
    await app.actions.validateBasket();
    // Eleven boxes cost $21.45, a tenth of which is 2.145 and rounds to 2.15. The other tips are
    // amounts and stay.
    expect(app.state.basket?.tip).toBe(tip === 1.95 ? 2.15 : tip);
  });

  it('take the restaurant’s percentage of the present subtotal', async () => {
    const tips = await watch({ ...percents, supportsDynamicCMSTips: true });
    await addJuice(8);
    await becomes(() => tips.isPercentMode(), true);
    await tips.setTipIndex(1, false);
    const tip = app.state.basket!.tip!;
    await addJuice(8);
    await becomes(() => app.state.basket!.tip! > tip, true);
    expect(tips.chosenIndex()).toBe(1);
  });

  it.each([
    ['goes on to the next bag', () => app.actions.clearBasket(), 3],
    ['goes with the guest who logs out', () => app.actions.forgetOrders(), 0],
    [
      'stays off an earlier order that is opened for changes',
      (order: Order) => app.actions.modifyRecentOrder(order),
      0,
    ],
  ])('that was chosen %s', async (_, leave, tip) => {
    const tips = await watch();
    const order = await placeOrder(app);
    await addJuice(1);
    await tips.setTipIndex(0, false);
    await leave(order);
    await addJuice(1);
    await app.actions.validateBasket();
    // The default has no amount here, so a tip of 3 can only come from the choice made before
    // leaving.
    expect(app.state.basket?.tip).toBe(tip);
  });

  it('keep a custom amount over a restart and a change, and drop it with the last line', async () => {
    await (await watch(percents)).setValue(4.254, false);
    app.restart();
    // Creating the service is enough: its constructor starts the watch once the state has a tip
    // mark.
    TestBed.inject(TipService);
    await app.actions.refreshBasket();
    await addJuice(8);
    await app.actions.validateBasket();
    expect(app.state.basket?.tip).toBe(4.25);

    for (const line of app.state.basket!.products!) await app.actions.deleteFromBasket(line);
    await tipBecomes(0);
  });
});
