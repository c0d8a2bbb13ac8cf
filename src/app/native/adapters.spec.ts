/*
 * Runs several adapters against faked plugins, or none, and checks what the app gets back: a
 * fallback's answer, a translated status or error code, or a call passed on with its arguments.
 * The console is spied on where it matters whether something is logged.
 */
import type { LaunchNavigator } from 'uk.co.workingedge.phonegap.plugin.launchnavigator';
import { installFakePlugins } from '../../testing/fake-plugins';
import { geolocation } from './geolocation';
import { advertisingId } from './identity/advertising-id';
import { navigationApp } from './navigation-app';
import { remoteConfig } from './remote-config';
import { splashScreen } from './screen/splash-screen';

describe('native adapters', () => {
  afterEach(() => {
    // Takes away the global launchnavigator stubbed below, which would otherwise outlive its test.
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });

  it('log a missing plugin once inside a shell, never in a browser, and let the fallback answer', async () => {
    const logged = vi.spyOn(console, 'error').mockReturnValue();
    await splashScreen.hide();
    expect(logged).not.toHaveBeenCalled();

    installFakePlugins({ SplashScreen: { hide: async () => {} } }, { isShell: true });
    await splashScreen.hide();
    await remoteConfig.fetchAndActivate();
    expect(await remoteConfig.getString({ key: 'lowest' })).toEqual({ value: '' });
    // Two calls missed the same plugin, yet one line is logged, because the names already reported
    // are remembered for as long as the module lives.
    expect(logged.mock.calls).toEqual([[expect.stringContaining('FirebaseRemoteConfig')]]);
  });

  it.each([
    ['Authorized', false],
    ['Denied', true],
    ['Not Determined', true],
  ] as const)('read the advertising status %s as limited: %s', async (status, isAdTrackingLimited) => {
    installFakePlugins({ AdvertisingId: { getAdvertisingStatus: async () => ({ status }) } });
    expect(await advertisingId.getAdvertisingInfo()).toEqual({ isAdTrackingLimited });
  });

  // The third code is not in the adapter's table and so becomes 0, while a numeric code, as a
  // browser gives, passes through unchanged.
  it.each([
    ['OS-PLUG-GLOC-0003', 1],
    ['OS-PLUG-GLOC-0010', 3],
    ['OS-PLUG-GLOC-0015', 0],
    [2, 2],
  ])("give the position error %s as a browser's code %s", async (code, expected) => {
    installFakePlugins({ Geolocation: { getCurrentPosition: () => Promise.reject({ code }) } });
    await expect(geolocation.getCurrentPosition()).rejects.toMatchObject({ code: expected });
  });

  it("hand a route to the navigation app chooser, and don't log the guest's cancelling it", async () => {
    const logged = vi.spyOn(console, 'error').mockReturnValue();
    // Answers at once through the error callback, as a cancelled choice would.
    const navigate = vi.fn<LaunchNavigator['navigate']>((_to, options) =>
      options?.errorCallback?.('cancelled'),
    );
    vi.stubGlobal('launchnavigator', { navigate });
    await navigationApp.navigate({ destination: '1 Main St', destinationName: 'Vellani' });
    expect(navigate).toHaveBeenCalledWith(
      '1 Main St',
      expect.objectContaining({ destinationName: 'Vellani' }),
    );
    expect(logged).not.toHaveBeenCalled();
  });
});
