/*
 * Runs changes of the saved lists through the headless app while its backend loses answers, is cut
 * off or gets a request late. The table of changes gives for each how it is made, how its list is
 * read from the state and what that list must then be. Two tests run the whole table, and the
 * others pick one entry to look at repeats and late arrivals. The lists are loaded before each
 * test because several entries take their item from the state.
 */
import { HeadlessApp, allModes } from '../../../../testing/headless-app';
import { SavedProductItem } from '../../../core/models/menu/menu-parts';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';
import { environment } from '../../../core/settings/environment';

describe('A change of a saved item', () => {
  let app: HeadlessApp;
  const tea = new SavedProductItem({ name: 'My Tea', chainproductid: 1001 });
  const getStore = (id: number) => app.actions.getLocation(id, false) as Promise<Restaurant>;

  // The expected lists build on what the signed-in guest starts with: restaurant 2101 is a
  // favourite already, and there are two addresses and two cards, of which one is left. A new app
  // for each test keeps the entries independent.
  const changes = {
    'a new favourite restaurant': {
      make: async () => app.actions.addFavoriteLocation(await getStore(allModes)),
      list: () => app.state.favoriteLocations!.map(({ id }) => id),
      after: [allModes, 2101],
    },
    'a removed favourite restaurant': {
      make: async () => app.actions.deleteFavoriteLocation(await getStore(2101)),
      list: () => app.state.favoriteLocations,
      after: [],
    },
    'a new favourite order': {
      make: () => app.actions.addFavoriteOrder(app.state.recent![0], 'Again'),
      // Only the first name is compared, since the guest's earlier favourites follow the new one.
      list: () => app.state.favoriteOrders!.map(({ name }) => name).slice(0, 1),
      after: ['Again'],
    },
    'a removed favourite order': {
      make: () => app.actions.deleteFavoriteOrder(app.state.favoriteOrders![0]),
      list: () => app.state.favoriteOrders!.length,
      after: 1,
    },
    'a saved product': {
      make: () => app.actions.addSavedProduct(tea),
      list: () => app.state.savedProducts!.map(({ name }) => name),
      after: ['My Tea'],
    },
    'a removed address': {
      make: () => app.actions.deleteUserDeliveryAddress(app.state.addresses![0]),
      list: () => app.state.addresses!.length,
      after: 1,
    },
    'a removed card': {
      make: () => app.actions.deleteUserBillingAccount(app.state.billingAccounts![0]),
      list: () => app.state.billingAccounts!.length,
      after: 1,
    },
  };
  const names = Object.keys(changes) as (keyof typeof changes)[];
  // Reads and changes are told apart by method, so a test can cut off one and leave the other
  // working. The short "fav" also covers favelocations.
  const lists = /GET .*(fav|saved|address|billing)/;
  const change = /(POST|DELETE) .*(fav|saved|address|billing)/;

  beforeEach(async () => {
    app = new HeadlessApp();
    await app.signIn();
    const { actions } = app;
    await Promise.all([
      actions.getRecentOrders(),
      actions.getFavoriteOrders(),
      actions.getSavedProducts(),
      actions.getUserFavoriteLocations(),
      actions.getUserAddresses(),
      actions.getUserBillingAccounts(),
    ]);
  });
  afterEach(() => app.close());

  it.each(names)('is made when only its answer is lost: %s', async (name) => {
    const { make, list, after } = changes[name];
    // The backend carries out the change but the app hears nothing, so make can succeed only by
    // finding the change in the list.
    app.backend.loseAnswers(change);
    await make();
    expect(list()).toEqual(after);
    expect(app.state.errors).toBeFalsy();
  });

  it.each(names)('shows although its list can’t be read again: %s', async (name) => {
    const { make, list, after } = changes[name];
    // The change itself gets through. What the state shows must then be built from the list held
    // before and the item added or removed.
    app.backend.disconnect(lists);
    await make();
    expect(list()).toEqual(after);
  });

  it('is not made twice when a repeated one finds that the first has arrived', async () => {
    const { make } = changes['a new favourite order'];
    const getNames = () => app.state.favoriteOrders!.map(({ name }) => name);
    const before = getNames();
    // Being offline makes the first attempt give up at once instead of watching the list for the
    // lost change.
    const offline = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    app.backend.loseAnswers(change);
    await expect(make()).rejects.toBeDefined();
    offline.mockRestore();
    app.backend.recover();
    // The first order did arrive, so this repeat finds it and sends nothing: one "Again" in the
    // list.
    await make();
    expect(getNames()).toEqual(['Again', ...before]);
    // After that success the same name is a new wish, which gives the second "Again".
    await make();
    expect(getNames()).toEqual(['Again', 'Again', ...before]);
  });

  describe('that the backend gets late, or never,', () => {
    const { make, list, after } = changes['a new favourite restaurant'];
    // Counts the list reads so far, which shows whether the app is looking for its change.
    const looks = () => app.backend.sent.filter((call) => lists.test(call)).length;

    beforeEach(() => app.backend.disconnect(change));

    it('is found', async () => {
      const before = looks();
      const late = make();
      // One more read means that sending has failed and the search has begun. Only then may the
      // favourite arrive, or it would not be late.
      await vi.waitFor(() => expect(looks()).toBe(before + 1));
      const { apiBaseUrl } = environment;
      // Stands in for the app's own request reaching the backend late.
      await fetch(`${apiBaseUrl}/users/${app.state.authentication!.authtoken}/favelocations/${allModes}`, {
        method: 'POST',
      });
      await late;
      expect(list()).toEqual(after);
    });

    it('fails once the list has not shown it for a few seconds, and can be made again', async () => {
      await expect(make()).rejects.toBeDefined();
      // The failed add must leave the earlier list as it was.
      expect(list()).toEqual([2101]);
      app.backend.recover();
      await make();
      expect(list()).toEqual(after);
    });

    it('fails at once while the device is offline', async () => {
      vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
      const before = looks();
      await expect(make()).rejects.toBeDefined();
      // No list was read: offline, the search is not even begun.
      expect(looks()).toBe(before);
    });
  });
});
