/*
 * Checks the main reducer by playing actions through it from the initial state and comparing what
 * comes out. A table covers short sequences whose result fits in one line. The tests after it
 * cover what a comparison of values alone can't show: the order of a list, the class of a record,
 * and whether the very same object comes back.
 */
import { Basket } from '../../core/models/basket/basket';
import { SavedDeliveryAddress } from '../../core/models/account/saved-address';
import { AuthenticatedUser } from '../../core/models/account/user';
import { initialAppState } from './app-state';
import { appStateReducer } from './app-state-reducer';
import { eventStateReducer } from '../events/event-state';

/**
 * Each action gets the state that the one before it left. Without actions the result is
 * `initialAppState` itself.
 */
const reduce = (...actions: [type: string, payload?: unknown][]) =>
  actions.reduce((state, [type, payload]) => appStateReducer(state, { type, payload }), initialAppState);

describe('The main state', () => {
  // `gives` names just the fields that differ from the initial state. Some rows depend on order:
  // of the two tip flags, the one set last is true and turns the other off.
  it.each([
    { actions: [['SET_CURRENT', 1]], gives: { current: 1 } },
    {
      actions: [
        ['SET_BASKET', new Basket({ id: 'b', deliverymode: 'pickup' })],
        ['SET_BASKET_HANDOFF_MODE', 'curbside'],
      ],
      gives: { basket: { id: 'b', deliverymode: 'curbside' } },
    },
    {
      actions: [['BASKET_TRANSFER', { id: 'b', itemsnottransferred: ['Soup'] }]],
      gives: { basket: { id: 'b' }, itemsnottransferred: ['Soup'] },
    },
    {
      actions: [['BASKET_TRANSFER', { itemsnottransferred: ['Soup'] }], ['CLEAR_NON_TRANSFERABLE']],
      gives: { itemsnottransferred: null },
    },
    {
      actions: [['OPEN_ALERT_MODAL', { title: 'A' }], ['CLOSE_ALERT_MODAL']],
      gives: { openAlert: false, alertContent: { title: 'A' } },
    },
    {
      actions: [
        ['SHOWN_MODAL', 'a'],
        ['SHOWN_MODAL', 'a'],
      ],
      gives: { shownModals: ['a', 'a'] },
    },
    {
      actions: [
        ['ADD_RECENT', { id: 1 }],
        ['ADD_RECENT', { id: 2 }],
      ],
      gives: { recent: [{ id: 1 }, { id: 2 }] },
    },
    {
      actions: [
        ['SET_USER_TIP', true],
        ['SET_DEFAULT_TIP', true],
      ],
      gives: { defaultTip: true, userTip: false },
    },
    {
      actions: [
        ['SET_DEFAULT_TIP', true],
        ['SET_USER_TIP', true],
      ],
      gives: { defaultTip: false, userTip: true },
    },
    { actions: [['USER_LOGGED_OUT'], ['AUTHENTICATE', null]], gives: { logout: true } },
  ] as { actions: [string, unknown?][]; gives: object }[])(
    'after $actions is $gives',
    ({ actions, gives }) => {
      // Spreading the initial state first makes a row fail too when an action changes a field that
      // the row doesn't name.
      expect(reduce(...actions)).toMatchObject({ ...initialAppState, ...gives });
    },
  );

  it('lists the newest address of a guest first, and each only once', () => {
    const [home, work] = ['1 Elm St', '2 Oak St'].map(
      (streetaddress) => new SavedDeliveryAddress({ streetaddress }),
    );
    // The same address under another id. The expected list shows that the repeat neither moves to
    // the front nor replaces the record already held.
    const again = new SavedDeliveryAddress({ ...home, id: 7 });
    const { addressesGuest } = reduce(
      ['ADD_GUEST_ADDRESS', home],
      ['ADD_GUEST_ADDRESS', work],
      ['ADD_GUEST_ADDRESS', again],
    );
    expect(addressesGuest).toEqual([work, home]);
  });

  it('notes in a new record that the guest has seen the dashboard', () => {
    const before = reduce(['AUTHENTICATE', new AuthenticatedUser({ authtoken: 't' })]);
    const { authentication } = appStateReducer(before, { type: 'SET_DASHBOARD_SEEN' });
    expect(authentication).toBeInstanceOf(AuthenticatedUser);
    expect(authentication).toMatchObject({ authtoken: 't', dashboardseen: true });
    // The old record must stay untouched, as changing it in place would go unnoticed by code that
    // compares by identity.
    expect(before.authentication!.dashboardseen).toBe(false);
  });

  it("stays the same record for other slices' actions", () => {
    // `toString` exists on every plain object, so a handler looked up by name without care for
    // inherited members would be found and called. `toBe` demands the same object, not an equal
    // copy.
    expect(reduce(['ADD_TO_BASKET', []], ['toString'])).toBe(initialAppState);
    const events = eventStateReducer(undefined, { type: 'CANCEL', payload: 1 });
    expect(eventStateReducer(events, { type: 'SET_BASKET' })).toBe(events);
  });
});
