/*
 * Follows one order through a log-in and a move, then replaces and clears it, counting how often
 * `injectOrderEnd` emits.
 */
import { TestBed } from '@angular/core/testing';
import { HeadlessApp, allModes, pickupOnly } from '../../../testing/headless-app';
import { injectOrderEnd } from './order-end';

it('an order ends when it is replaced or given up, not when it moves or its guest logs in', async () => {
  const app = new HeadlessApp();
  const baskets = new Set<string | undefined>();
  const onEnd = vi.fn(() => baskets.clear());
  const note = () => baskets.add(app.state.basket?.id);
  TestBed.runInInjectionContext(injectOrderEnd).subscribe(onEnd);

  await app.actions.createBasket(allModes);
  await app.actions.addToBasket([app.line('Apple Juice Box')]);
  note();
  await app.signIn();
  note();
  await app.actions.getLocation(pickupOnly);
  expect(app.state.basket?.vendorid).toBe(pickupOnly);
  // Two ids were noted for one order, as the log-in created its basket again. An emission would
  // have emptied the set.
  expect(baskets.size).toBe(2);
  expect(onEnd).not.toHaveBeenCalled();

  await app.actions.createBasket(allModes);
  expect(onEnd).toHaveBeenCalledTimes(1);
  app.actions.clearBasket();
  expect(onEnd).toHaveBeenCalledTimes(2);
  await app.actions.createBasket(allModes);
  // Going from no basket to a new one ends nothing, so the count stays at 2.
  expect(onEnd).toHaveBeenCalledTimes(2);
  app.close();
});
