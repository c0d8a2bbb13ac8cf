/*
 * Runs the app without pages to check that a refused request does not sign the guest out while the
 * device is offline, whereas the guest's own sign-out still works.
 */
import { HeadlessApp } from '../../../testing/headless-app';
import { environment } from '../../core/settings/environment';

describe('A session that looks over while the device is offline', () => {
  let app: HeadlessApp;

  beforeEach(async () => {
    app = new HeadlessApp();
    environment.ignoreLogoutReqWhenNoInternet = true;
    // Signs in before `onLine` is mocked, so the session starts while the device counts as online.
    await app.signIn();
    vi.spyOn(console, 'error').mockReturnValue();
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  });

  afterEach(() => {
    vi.restoreAllMocks();
    app.close();
  });

  it.each([
    { operation: 'getFavoriteOrders', num: 101 },
    { operation: 'getContactDetails', num: 0 },
    { operation: 'refreshZenmurUser', num: 0 },
    { operation: 'refreshAuthentication', num: 0 },
  ] as const)('is kept when $operation is refused with error $num', async ({ operation, num }) => {
    app.backend.refuse(/users/, 'Your session has ended.', num);
    // The refused operation may reject; only what it leaves behind matters here.
    await Promise.allSettled([app.actions[operation]()]);
    // Nobody awaits the app's own sign-out, so give it the time of a request to start.
    await app.actions.getAllLocations();
    // Neither the backend nor the state may show a sign-out.
    expect(app.backend.sent).not.toContainEqual(expect.stringContaining('DELETE /users'));
    expect(app.state.authentication).toMatchObject({ firstname: 'Ann' });
  });

  it('ends when the guest asks for it', async () => {
    await app.actions.userLoggedOut();
    expect(app.state.authentication).toBeNull();
  });
});
