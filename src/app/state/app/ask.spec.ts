/*
 * Checks that `ask` settles with the right answer for each way an alert can end, and that it does
 * not settle too early when asked from within a store subscriber.
 */
import { TestBed } from '@angular/core/testing';
import { ask } from './ask';
import { RootStore, provideRootState } from '../root-state';

describe('ask', () => {
  let store: RootStore;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideRootState()] });
    store = TestBed.inject(RootStore);
  });

  const close = () => store.dispatch('CLOSE_ALERT_MODAL');
  // Works after `close` too, because closing leaves the content in the state.
  const answer = (value: unknown) => store.getValue().appState.alertContent!.callback!(value);

  // The later `{ data: false }` must change nothing, since a promise settles only once.
  it.each([
    ['primary', 'the first button', () => [close(), answer(true), answer({ data: false })]],
    ['secondary', 'the second button', () => [close(), answer(false), answer({ data: false })]],
    ['closed', 'a tap beside it', () => [answer({ role: 'backdrop' }), close()]],
    ['closed', 'being skipped', () => close()],
    ['closed', 'another question', () => void ask(store, { title: 'Another?' })],
  ])('settles as "%s" after %s', async (expected, _, end) => {
    const asked = ask(store, { title: 'Sure?' });
    end();
    expect(await asked).toBe(expected);
  });

  it('waits for its answer when it was asked while the store told of a change', async () => {
    let asked: Promise<string> | undefined;
    store
      .select(({ appState }) => appState.current)
      .subscribe((value) => {
        if (value) asked = ask(store, {});
      });
    store.dispatch('SET_CURRENT', 'here');
    // Long enough for a premature "closed" to settle the promise, which would make the "primary"
    // below come too late.
    await new Promise((done) => setTimeout(done, 5));
    close();
    answer(true);
    expect(await asked).toBe('primary');
  });
});
