/*
 * Runs searches, choices of a restaurant and lookups through the actions of a headless app, then
 * reads the outcome from its state and from the backend's list of sent calls. Every test gets its
 * own app, which is closed afterwards. Where timing matters, an answer is held back and must be
 * released before its promise is awaited, or the test would hang.
 */
import { HeadlessApp, allModes, pickupOnly } from '../../../../testing/headless-app';
import { Restaurant } from '../../../core/models/restaurant/restaurant';

/**
 * Has to stay one shared object: a place counts as picked again only by identity, so a literal
 * with equal coordinates would be searched anew.
 */
const lakeview = { latitude: 41.9387, longitude: -87.6426 };

describe('Finding and choosing a restaurant', () => {
  let app: HeadlessApp;
  const searches = () => app.backend.sent.filter((call) => call.includes('near'));

  beforeEach(() => {
    app = new HeadlessApp();
  });

  afterEach(() => {
    // Gives back `console.error`, which one test silences.
    vi.restoreAllMocks();
    app.close();
  });

  it('searches around a place once, and again when that failed', async () => {
    const { actions } = app;
    app.backend.disconnect();
    await expect(actions.setSearchLocation(lakeview)).rejects.toBeDefined();
    app.backend.recover();
    await actions.setSearchLocation(lakeview);
    // The call that was cut off counts too. Its failure set the remembered place back to null, so
    // the same object led to a second request.
    expect(searches()).toHaveLength(2);
    expect(searches()[0]).toContain('radius=20&limit=6');
    const { searchLocations } = app.state;
    expect(searchLocations![0]).toMatchObject({ id: 2101 });

    await actions.setSearchLocation(lakeview);
    expect(searches()).toHaveLength(2);
    expect(app.state.searchLocations).toBe(searchLocations);
    await expect(actions.setSearchLocation(null)).rejects.toBe('address undefined');
  });

  it('lists what the latest search found, in whatever order the answers come', async () => {
    const { actions } = app;
    // Only the wide search has radius=50, so the later one with radius 1 is answered first.
    const release = app.backend.hold(/near.*radius=50/);
    const wide = actions.getLocations(lakeview.latitude, lakeview.longitude, 50, 40);
    const near = await actions.getLocations(lakeview.latitude, lakeview.longitude, 1);
    release();
    // The late answer still reaches its own caller, but it isn't dispatched because a newer search
    // has begun.
    expect((await wide).payload!.length).toBeGreaterThan(near.payload!.length);
    expect(app.state.searchLocations).toBe(near.payload);
  });

  it('stays at the restaurant that the guest chose while the last one was refreshed', async () => {
    await app.actions.getLocation(allModes);
    app.restart();
    const release = app.backend.hold(new RegExp(`restaurants.${allModes}`));
    const refreshing = app.actions.refreshLocation();
    // Puts another restaurant in the state while the refresh waits. Without the comparison after
    // the answer, the refresh would take the order back to the first one.
    await app.actions.getLocation(pickupOnly);
    release();
    await refreshing;
    expect(app.state).toMatchObject({
      basket: { vendorid: pickupOnly },
      selectedLocation: { id: pickupOnly },
    });
  });

  it('looks a restaurant up without touching the order', async () => {
    await app.actions.getLocation(allModes);
    const { basket, selectedLocation } = app.state;
    expect(await app.actions.getLocation(pickupOnly, false)).toBeInstanceOf(Restaurant);
    expect(await app.actions.getLocation(999)).toBeUndefined();
    expect(app.state).toMatchObject({ basket, selectedLocation });
  });

  it('chooses a restaurant although no order can begin there', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const closedForOrders = 2107;
    await app.actions.getLocation(closedForOrders);
    expect(app.state.selectedLocation).toMatchObject({ id: closedForOrders });
    // The failed basket was swallowed when the restaurant was chosen. Adding a product tries
    // again, and this time the caller gets the failure.
    expect(app.state.basket).toBeUndefined();
    await expect(app.actions.addToBasket([app.line('Apple Juice Box')])).rejects.toBeDefined();
  });

  it('tells its readers when a chosen restaurant gets another menu', async () => {
    const [store] = (await app.actions.getLocations(lakeview.latitude, lakeview.longitude)).payload!;
    await app.actions.setLocation(store);
    const { selectedLocation, selectedMenu } = app.state;
    // A menu that the restaurant didn't carry yet leads to a new object, so that readers comparing
    // by reference notice the change.
    expect(selectedLocation).not.toBe(store);
    expect(selectedLocation).toMatchObject({ id: store.id, menu: selectedMenu });
    expect(selectedMenu!.restaurant!.calendars).toBeTruthy();
  });

  it('reads the options of a product, for everybody or only for the caller', async () => {
    await app.actions.getLocation(allModes);
    const bowl = { id: app.line('Green Goddess Bowl').productid };
    const groups = await app.actions.getModifiers(app.state.selectedLocation!, bowl, false);
    expect(groups.length).toBeGreaterThan(1);
    // With `publish` false the groups go to the caller alone, and no product counts as being
    // customised.
    expect(app.state.selectedProductModifiers).toBeUndefined();
    await app.actions.getModifiers(app.state.selectedLocation!, bowl);
    expect(app.state.selectedProductModifiers).toHaveLength(groups.length);
  });

  it("keeps the guest's favourites", async () => {
    await app.signIn();
    const ids = () => app.state.favoriteLocations!.map(({ id }) => id);
    await app.actions.getUserFavoriteLocations();
    expect(ids()).toEqual([2101]);
    const other = (await app.actions.getLocation(allModes, false)) as Restaurant;
    await app.actions.addFavoriteLocation(other);
    expect(ids()).toEqual([allModes, 2101]);
    await app.actions.deleteFavoriteLocation(other);
    expect(ids()).toEqual([2101]);
  });
});
