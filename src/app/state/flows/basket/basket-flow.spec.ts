/*
 * Checks that refreshing reads the basket and then selects its restaurant, but drops that choice
 * when the basket changes during the look-up. Each test starts with no restaurant selected, so a
 * selection afterwards comes from the refresh.
 */
import { TestBed } from '@angular/core/testing';
import { HeadlessApp, allModes, pickupOnly } from '../../../../testing/headless-app';
import { ZenmurLocationService } from '../../../core/clients/location-client';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { Basket } from '../../../core/models/basket/basket';

describe('Refreshing the basket', () => {
  let app: HeadlessApp;

  beforeEach(async () => {
    app = new HeadlessApp();
    await app.actions.getLocation(allModes);
    app.actions.clearSelectedLocation();
  });

  afterEach(() => app.close());

  it("chooses the basket's restaurant", async () => {
    await app.actions.refreshBasket();
    expect(app.state).toMatchObject({ selectedLocation: { id: allModes }, refreshed: true });
  });

  it.each([
    { what: 'cleared', basket: null },
    { what: 'replaced', basket: new Basket({ id: 'other', vendorid: pickupOnly }) },
  ])('leaves a basket alone that is $what while its restaurant is looked up', async ({ basket }) => {
    const locations = TestBed.inject(ZenmurLocationService);
    // Fetched before the spy below takes over the next call, so that the mock can answer with the
    // restaurant itself.
    const store = await locations.location(allModes);
    // Reading a basket looks its restaurant up too; the look-up meant here is the one after it.
    vi.spyOn(TestBed.inject(OloOrderingService), 'getBasket').mockResolvedValue(app.state.basket!);
    // The basket changes before the look-up answers: its vendorid is then missing or `pickupOnly`
    // instead of `allModes`, so the store isn't chosen.
    vi.spyOn(locations, 'location').mockImplementationOnce(async () => {
      app.actions.setBasket(basket);
      return store;
    });
    await app.actions.refreshBasket();
    expect(app.state.basket).toBe(basket);
    expect(app.state.selectedLocation).toBeNull();
  });
});
