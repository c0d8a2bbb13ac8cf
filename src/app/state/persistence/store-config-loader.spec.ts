/*
 * Checks what the loader brings back when the app starts from kept state. Before each test a guest
 * chooses a restaurant, fills a bag and signs in. Most tests then restart the app, let the backend
 * fail, refuse or wait, and call `load`. What could not be read has to follow once the connection
 * returns or a page asks for it.
 */
import { TestBed } from '@angular/core/testing';
import { HeadlessApp, allModes } from '../../../testing/headless-app';
import { Basket } from '../../core/models/basket/basket';
import { Restaurant } from '../../core/models/restaurant/restaurant';
import { AuthenticatedUser } from '../../core/models/account/user';
import { environment } from '../../core/settings/environment';
import { StoreConfigLoader } from './store-config-loader';

describe('The start of the app', () => {
  let app: HeadlessApp;
  // Looked up at each call, so that no test holds on to a loader from before a restart.
  const loader = () => TestBed.inject(StoreConfigLoader);
  // Here the browser itself reports that it is offline. Cutting off the backend alone leaves
  // `navigator.onLine` as it was, which is the second case below.
  const offline = () => {
    app.backend.disconnect();
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  };

  beforeEach(async () => {
    app = new HeadlessApp();
    environment.isMobileApp = false;
    await app.actions.getLocation(allModes);
    await app.actions.addToBasket([app.line('Apple Juice Box', 2)]);
    await app.signIn();
  });

  afterEach(() => {
    vi.restoreAllMocks();
    app.close();
  });

  it("chooses a kiosk's own restaurant when none is kept", async () => {
    // Read before the restart, after which the state no longer holds a restaurant.
    const { id } = app.state.selectedLocation!;
    Object.assign(environment, { isKiosk: true, kioskLocationId: id });
    localStorage.clear();
    app.restart();
    expect(app.state.selectedLocation).toBeFalsy();
    await loader().load();
    expect(app.state.selectedLocation?.id).toBe(id);
  });

  it.each([
    ['a connection', () => offline()],
    ['an answer from the backend', () => app.backend.disconnect()],
  ])('loses nothing without %s', async (_case, disconnect) => {
    const { id } = app.state.basket!;
    app.restart();
    disconnect();
    await loader().load();
    const { authentication, selectedLocation, basket } = app.state;
    // The classes are checked too, as plain objects with the same data would lack their methods.
    expect(authentication).toBeInstanceOf(AuthenticatedUser);
    expect(selectedLocation).toBeInstanceOf(Restaurant);
    expect(basket).toBeInstanceOf(Basket);
    expect(basket!.id).toBe(id);

    // Takes back the spy on `navigator.onLine` before the event is sent, so that whoever reads it
    // then finds a connection.
    vi.restoreAllMocks();
    app.backend.recover();
    window.dispatchEvent(new Event('online'));
    await vi.waitFor(() => expect(app.bag).toEqual(['2 Apple Juice Box']));
    expect(app.state.authentication).toMatchObject({ firstname: 'Ann' });
  });

  it('reads the profile of a member without a bag when the connection returns', async () => {
    app.actions.clearBasket();
    app.restart();
    app.backend.disconnect(/punchhv2/);
    await loader().load();
    expect(app.state.punchhUser).toBeFalsy();

    app.backend.recover();
    window.dispatchEvent(new Event('online'));
    await vi.waitFor(() => expect(app.state.punchhUser).toMatchObject({ first_name: 'Ann' }));
    await vi.waitUntil(() => app.state.contactDetails);
  });

  it('keeps the bag of a guest whose session has ended meanwhile', async () => {
    app.restart();
    // A refusal with status 401 ends the sign-in, whereas a missing connection leaves it in place.
    app.backend.refuse(/users|punchhv2/, 'Your session has ended.', 101, 401);
    await loader().load();
    expect(app.state.authentication).toBeNull();
    expect(app.bag).toEqual(['2 Apple Juice Box']);
  });

  it("reads the bag without waiting for the member's profile", async () => {
    app.restart();
    const release = app.backend.hold(/punchhv2/);
    // Not awaited yet: the profile is held until `release`, and waiting for `load` before that
    // could block the test.
    const loading = loader().load();
    await vi.waitFor(() => expect(app.bag).toEqual(['2 Apple Juice Box']));
    release();
    await loading;
    expect(app.state.punchhUser).toMatchObject({ first_name: 'Ann' });
  });

  it('reads a profile for the page that needs it when the start could not', async () => {
    app.restart();
    app.backend.refuse(/punchhv2/, 'Busy', 0, 503);
    await loader().load();
    // `load` resolves although the profile was refused, while `readProfile` hands the failure to
    // its caller, who can try again.
    await expect(loader().readProfile()).rejects.toThrow();
    app.backend.recover();
    await loader().readProfile();
    expect(app.state.punchhUser).toMatchObject({ first_name: 'Ann' });
  });

  it('signs nobody out for want of a connection, unless the guest asks for it', async () => {
    offline();
    // Without a connection this call leaves the guest signed in. `userLoggedOut` is the guest's
    // own wish and takes effect even so, but the bag stays.
    await app.actions.clearAuthentication();
    expect(app.state.authentication).toMatchObject({ firstname: 'Ann' });
    await app.actions.userLoggedOut();
    expect(app.state).toMatchObject({ authentication: null, authenticationOauth: null, logout: true });
    expect(app.bag).toEqual(['2 Apple Juice Box']);
  });
});
