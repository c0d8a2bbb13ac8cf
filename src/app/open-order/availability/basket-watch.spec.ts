/*
 * Runs the watch over the open order on a faked clock that starts one minute before two of the
 * three lines stop being sold. `hold` stores a basket and then creates the watch, `pass` moves the
 * clock, and `alert` reads what the guest is told. The mocked deletion leaves the stored basket as
 * it is, so the same lines come up again in a later round; the call counts rely on that.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Basket } from '../../core/models/basket/basket';
import { BasketProduct } from '../../core/models/basket/basket-product';
import { CategoryProduct } from '../../core/models/menu/category-product';
import { Restaurant } from '../../core/models/restaurant/restaurant';
import { environment } from '../../core/settings/environment';
import { provideTexts } from '../../core/texts/provide-texts';
import { AppStateActions } from '../../state/app/app-state-actions';
import { RootStore, provideRootState } from '../../state/root-state';
import { BasketWatch } from './basket-watch';

/**
 * Kept because the kiosk test changes the shared `environment` object; `afterEach` copies these
 * values back into it.
 */
const settings = { ...environment };
const restaurant = { id: 1, utcoffset: -6 };

/** A line of something that is sold until noon. */
const breakfast = (name: string) => {
  const metadata = [{ key: 'availability', value: JSON.stringify({ day: 'everyday', endTime: '12:00' }) }];
  return new BasketProduct({ name, categoryProduct: new CategoryProduct({ name, metadata }) });
};

describe('The open order', () => {
  const navigateByUrl = vi.fn();
  let deleteFromBasket: ReturnType<typeof vi.fn>;
  let store: RootStore;

  beforeEach(() => {
    // 11:59 at the restaurant.
    vi.useFakeTimers({ now: new Date('2026-01-02T17:59:00Z') });
    navigateByUrl.mockClear();
    deleteFromBasket = vi.fn().mockResolvedValue(undefined);
    // Really empties the stored basket, which is how the kiosk test sees that the order has ended.
    const clearBasket = () => store.dispatch('SET_BASKET', null);
    TestBed.configureTestingModule({
      providers: [
        provideRootState(),
        provideTexts(),
        { provide: AppStateActions, useValue: { deleteFromBasket, clearBasket } },
        { provide: Router, useValue: { navigateByUrl } },
      ],
    });
    store = TestBed.inject(RootStore);
  });

  afterEach(() => {
    Object.assign(environment, settings);
    vi.useRealTimers();
  });

  // The first call creates the watch; a later one gets the same instance and just puts a new
  // basket under it.
  const hold = (raw: object = {}) => {
    const products = [breakfast('Waffle'), breakfast('Pancakes'), new BasketProduct({ name: 'Tea' })];
    store.dispatch('SET_BASKET', new Basket({ vendorid: 1, restaurant, products, timemode: 'asap', ...raw }));
    TestBed.inject(BasketWatch);
  };
  // The async variant also lets promises settle between timers, so deletions and the alert after
  // them get their turn.
  const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);
  const alert = () => {
    const { openAlert, alertContent } = store.getValue().appState;
    return openAlert ? alertContent?.description?.join() : undefined;
  };

  it('loses what its restaurant stops selling, and the guest reads what is really gone', async () => {
    hold();
    store.dispatch('SET_LOCATION', new Restaurant({ id: 2 }));
    await pass(60);
    // It is 12:00:00 now, the very end of the window, and nothing has gone yet.
    expect(deleteFromBasket).not.toHaveBeenCalled();

    // Refuses the first deletion, Waffle, so the alert may name Pancakes alone.
    deleteFromBasket.mockRejectedValueOnce('refused');
    await pass(60);
    expect(deleteFromBasket.mock.calls.map(([{ name }]) => name)).toEqual(['Waffle', 'Pancakes']);
    expect(alert()).toMatch(/removed from your basket Pancakes$/);

    store.dispatch('CLOSE_ALERT_MODAL');
    await pass(4);
    // Two lines in two rounds make four calls.
    expect(deleteFromBasket).toHaveBeenCalledTimes(4);
  });

  it('lists the removed lines with a comma and a blank', async () => {
    hold();
    await pass(124);
    expect(alert()).toMatch(/Waffle, Pancakes$/);
  });

  it('goes on without a word when nothing could be removed', async () => {
    hold();
    deleteFromBasket.mockRejectedValue('refused');
    await pass(124);
    expect(deleteFromBasket).toHaveBeenCalledTimes(4);
    expect(alert()).toBeUndefined();
  });

  // The second rest ends at once while the first still waits for `arrive`. A plain on/off switch
  // would fail here: the end of the second would wake the watch in the middle of the move.
  it('keeps its lines while it moves, also after another start has ended', async () => {
    hold();
    let arrive!: () => void;
    const move = new Promise<void>((resolve) => (arrive = resolve));
    const moved = TestBed.inject(BasketWatch).restDuring(move);
    await TestBed.inject(BasketWatch).restDuring(Promise.resolve());
    await pass(120);
    expect(deleteFromBasket).not.toHaveBeenCalled();
    arrive();
    await moved;
    await pass(4);
    expect(deleteFromBasket).toHaveBeenCalledTimes(2);
  });

  it('is left alone once its time has passed', async () => {
    hold({ timemode: 'advance', timewanted: '20260102 11:59', products: [] });
    await pass(6);
    // This basket has breakfast lines, and 126 seconds after the start it is 12:01:06. They stay,
    // because the watch saw the time of the order before it pass.
    hold();
    await pass(120);
    expect(deleteFromBasket).not.toHaveBeenCalled();
  });

  it('ends on a kiosk that nobody has touched for five minutes', async () => {
    environment.isKiosk = true;
    // Without lines, the end of breakfast can't interfere during the ten minutes that follow.
    hold({ products: [] });
    await pass(600);
    // Ten idle minutes don't end the order, since nobody has touched the kiosk yet. The click
    // starts the five minutes: the basket is still there after 299 seconds and gone by 304.
    expect(store.getValue().appState.basket).not.toBeNull();
    document.dispatchEvent(new Event('click'));
    await pass(299);
    expect(store.getValue().appState.basket).not.toBeNull();
    await pass(5);
    expect(store.getValue().appState.basket).toBeNull();
    expect(navigateByUrl).toHaveBeenCalledWith('/');
  });
});
