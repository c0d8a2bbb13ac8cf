/*
 * Checks that a bag is cleared after thirty idle minutes, and what restarts, outlasts or stops
 * that time. A fake clock drives the tests: they fill the bag, set the time of its last change,
 * start the watch and move the clock to either side of the limit. Dialogs and navigation are
 * mocked, so the notice and the way to "/order" show up as calls.
 */
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { Basket } from '../../core/models/basket/basket';
import { AppStateActions } from '../../state/app/app-state-actions';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import { RootStore } from '../../state/root-state';
import { HeadlessApp } from '../../../testing/headless-app';
import { Sheets } from '../../widgets/sheets/sheets';
import { IdleBasket } from './idle-basket';

const minutes = (count: number) => count * 60_000;

describe('IdleBasket', () => {
  let app: HeadlessApp;
  const open = vi.fn(async () => ({}));
  const navigate = vi.fn(async () => true);

  beforeEach(() => {
    // The clock is replaced before the app exists, so that no timer is started on the real one.
    vi.useFakeTimers({ now: new Date('2026-03-02T12:00:00Z') });
    app = new HeadlessApp([provideRouter([]), { provide: Sheets, useValue: { open } }]);
    vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockImplementation(navigate);
    // Clears the counted calls and keeps the implementation, since the mock outlives a single
    // test.
    open.mockClear();
  });
  afterEach(() => {
    app.close();
    vi.useRealTimers();
  });

  const hold = (products: object[]) =>
    TestBed.inject(AppStateActions).setBasket(new Basket({ id: 'a', products }));
  const watch = (idleFor?: number) => {
    // No argument means an unknown age and stores null, whereas 0 means changed just now. Twenty
    // minutes at noon give a stamp of 11:40.
    const stamp = idleFor === undefined ? null : Date.now() - idleFor;
    TestBed.inject(LocalAppStateActions).setBasketLastModifiedTimestamp(stamp);
    TestBed.inject(IdleBasket).watchBasketInactivity();
  };
  const isCleared = async (after: number) => {
    // The async form also lets promises settle between timers. Calls add up: each goes on from
    // where the last one left the clock.
    await vi.advanceTimersByTimeAsync(after);
    return app.state.basket === null;
  };
  const line = { id: 1, productId: 101, quantity: 1 };

  it('counts the time while the app was closed, then says so and starts anew', async () => {
    hold([line]);
    watch(minutes(20));
    // 20 minutes before the start and 10 after it make 30; one millisecond less must leave the bag
    // alone.
    expect(await isCleared(minutes(10) - 1)).toBe(false);
    // A navigation that fails must not keep the bag from being cleared or the notice from opening.
    navigate.mockRejectedValueOnce(new Error('refused'));
    expect(await isCleared(1)).toBe(true);
    expect(open).toHaveBeenCalledOnce();
    expect(navigate).toHaveBeenCalledWith('/order');
    expect(TestBed.inject(RootStore).getValue().localAppState.basketLastModifiedTimestamp).toBeNull();
  });

  it('starts the time again with every change', async () => {
    hold([line]);
    watch(minutes(29));
    // One minute was left. The change grants the full thirty again, or the bag would be gone long
    // before the next check.
    hold([line, line]);
    expect(await isCleared(minutes(30) - 1)).toBe(false);
    expect(await isCleared(1)).toBe(true);
  });

  it('leaves the bag to an order that is sent at the last moment', async () => {
    hold([line]);
    watch(minutes(30) - 1000);
    // Carries the id of the bag held above, with one second left on the clock.
    const pending = { basket: { id: 'a' }, sentAt: Date.now(), utcoffset: 0 };
    TestBed.inject(RootStore).dispatch('SET_PENDING_SUBMIT', pending);
    expect(await isCleared(minutes(5))).toBe(false);
  });

  it('counts the time that the device slept', async () => {
    hold([line]);
    watch(minutes(5));
    // Moves the time without firing timers, as when a device sleeps through them. The event below
    // stands for the guest's return, when the elapsed time has to be compared again.
    vi.setSystemTime(Date.now() + minutes(60));
    document.dispatchEvent(new Event('visibilitychange'));
    expect(await isCleared(1)).toBe(true);
  });

  it.each([
    { idleFor: minutes(600), left: 0 },
    { idleFor: minutes(20), left: minutes(10) },
  ])("doesn't take a slow start's read for a change, $left ms before the end", async ({ idleFor, left }) => {
    // A bag restored without its products, as it stands before the first read has answered.
    const restored = { id: 'a', subtotal: 4 };
    app.actions.setBasket(new Basket(restored));
    watch(idleFor);
    // The same bag with its lines filled in. Taken for a change, it would start another thirty
    // minutes and the check below would fail.
    app.actions.setBasket(new Basket({ ...restored, products: [line] }));
    expect(await isCleared(left + 1)).toBe(true);
  });

  it('watches a bag that came right after another change', async () => {
    hold([]);
    watch(0);
    // Two updates in a row, the first still empty: the watch must take up the second one and count
    // thirty minutes from it.
    hold([]);
    hold([line]);
    expect(await isCleared(minutes(30) - 1)).toBe(false);
    expect(await isCleared(1)).toBe(true);
  });

  it.each([
    ['clears a bag of unknown age at once', [line], undefined, true],
    ['leaves an empty bag, however old', [], minutes(600), false],
  ])('%s', async (_case, products, idleFor, cleared) => {
    hold(products);
    watch(idleFor);
    // One millisecond is enough, because a bag that is due at the start is cleared without further
    // waiting.
    expect(await isCleared(1)).toBe(cleared);
  });
});
