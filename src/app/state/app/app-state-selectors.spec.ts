/*
 * Checks when the streams of the state and of the events emit, using a real `RootStore` that
 * `setUp` provides afresh for each test.
 */
import { TestBed } from '@angular/core/testing';
import { Basket } from '../../core/models/basket/basket';
import { AppStateSelectors } from './app-state-selectors';
import { EventStateActions } from '../events/event-state-actions';
import { EventStateSelectors } from '../events/event-state-selectors';
import { RootStore, provideRootState } from '../root-state';

describe('The streams of the state', () => {
  const setUp = () => {
    TestBed.configureTestingModule({ providers: [provideRootState()] });
    return TestBed.inject(RootStore);
  };

  it('tell the present value at once, and then every other record, also an equal one', () => {
    const store = setUp();
    const heard: unknown[] = [];
    TestBed.inject(AppStateSelectors).basket.subscribe((basket) => heard.push(basket));
    // Equal in content but two different objects, which shows that the streams compare by
    // reference.
    const [first, equal] = [new Basket({ id: 'b' }), new Basket({ id: 'b' })];
    store.dispatch('SET_BASKET', first);
    // Changes another field, so the basket stream must stay silent.
    store.dispatch('SET_TIP_INDEX', 1);
    store.dispatch('SET_BASKET', first);
    store.dispatch('SET_BASKET', equal);
    expect(heard).toHaveLength(3);
    // Identity is compared with `===`, because `toEqual` could not tell the two baskets apart.
    expect([heard[0], heard[1] === first, heard[2] === equal]).toEqual([undefined, true, true]);
  });

  it('bring the last event to whoever comes late, except that an order was confirmed', () => {
    setUp();
    const [actions, events] = [TestBed.inject(EventStateActions), TestBed.inject(EventStateSelectors)];
    // Both events are raised before anybody subscribes. The late subscriber gets the empty list,
    // but null in place of the confirmation.
    actions.removedFromBasket([]);
    actions.confirmation({ id: 1 });
    const heard: unknown[] = [];
    events.removedFromBasket.subscribe((event) => heard.push(event));
    events.confirmation.subscribe((event) => heard.push(event));
    expect(heard).toEqual([[], null]);
  });
});
