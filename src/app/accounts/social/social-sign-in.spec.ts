/*
 * Checks when Apple sign-in is offered and what a Facebook login in the phone app yields. The
 * services are real and come from `TestBed`; plugins, browser globals and settings are replaced
 * around them. The tests write to the one shared `environment` object, so they depend on the
 * cleanup after each test to stay independent of each other.
 */
import type { DeviceInfo } from '@capacitor/device';
import { TestBed } from '@angular/core/testing';
import { installFakePlugins } from '../../../testing/fake-plugins';
import { environment } from '../../core/settings/environment';
import { FacebookService } from './facebook.service';
import { SiwaService } from './siwa.service';
import { socialAuthRequest, toSocialUser } from './social-user';

/**
 * A copy, not a reference: the tests change `environment` in place, and the values to go back to
 * would otherwise change along with it.
 */
const settings = { ...environment };

afterEach(() => {
  Object.assign(environment, settings);
  vi.unstubAllGlobals();
});

describe('SiwaService', () => {
  const address = 'https://apple.test/sign-in.js';
  const scripts = () => document.querySelectorAll(`script[src="${address}"]`);

  // Script elements outlive a test in the shared document, and a leftover would upset the count
  // and the use of `scripts()[0]` in the next one.
  afterEach(() => scripts().forEach((script) => script.remove()));

  // "13.0" has to count as equal to the required "13.0.0". Android 15 has the higher number and is
  // still refused, because the platform is checked as well.
  it.each([
    ['ios', '13.0', true],
    ['ios', '12.4.1', false],
    ['android', '15', false],
  ])('in the phone app on %s %s is offered: %s', async (platform, osVersion, isOffered) => {
    environment.isMobileApp = true;
    installFakePlugins({ Device: { getInfo: async () => ({ platform, osVersion }) as DeviceInfo } });
    expect(await TestBed.inject(SiwaService).initSIWA()).toBe(isOffered);
  });

  it("loads Apple's script once, and prepares it with a new nonce for every form", async () => {
    Object.assign(environment, {
      isMobileApp: false,
      siwaJSLibrary: address,
      siwaRedirectURI: 'https://back',
    });
    const [siwa, init] = [TestBed.inject(SiwaService), vi.fn()];
    const isOffered = siwa.initSIWA();
    // The order matters. `AppleID` must be missing when `initSIWA` starts, or no script would be
    // requested, and present before the load event, because `prepare` looks for it again
    // afterwards.
    vi.stubGlobal('AppleID', { auth: { init } });
    scripts()[0].dispatchEvent(new Event('load'));

    // The second call finds `AppleID` and skips the loading, but still runs `webAppleInit`, which
    // is why `init` has two calls to compare.
    expect([await isOffered, await siwa.initSIWA()]).toEqual([true, true]);
    expect(scripts()).toHaveLength(1);
    const [[first], [second]] = init.mock.calls;
    expect(JSON.parse(first.state)).toEqual({ platform: 'web', redirect_uri: 'https://back' });
    expect(second.nonce).not.toBe(first.nonce);
  });

  it('is not offered on the web when the script has no address or fails', async () => {
    Object.assign(environment, { isMobileApp: false, siwaJSLibrary: '' });
    const siwa = TestBed.inject(SiwaService);
    expect(await siwa.initSIWA()).toBe(false);

    environment.siwaJSLibrary = address;
    const isOffered = siwa.initSIWA();
    // `AppleID` is never defined in this test, so the second look for it after the failed load
    // gives false.
    scripts()[0].dispatchEvent(new Event('error'));
    expect(await isOffered).toBe(false);
  });
});

describe('FacebookService in the phone app', () => {
  const logIn = () => TestBed.inject(FacebookService).handleLogin(['email']);

  beforeEach(() => (environment.isMobileApp = true));

  // Runs of spaces separate words once, and middle names are dropped. A single word serves as both
  // names, a trailing space leaves an empty last word, and a missing name gives null for both.
  it.each([
    ['Ana  Maria Ruiz', 'Ana', 'Ruiz'],
    ['Ana', 'Ana', 'Ana'],
    ['Ana ', 'Ana', ''],
    [undefined, null, null],
  ])('splits the name "%s"', async (name, firstName, lastName) => {
    installFakePlugins({
      FacebookLogin: {
        login: async () => ({ accessToken: { token: 'token', userId: '7' } }),
        getProfile: async <Profile>() => ({ name }) as Profile,
      },
    });
    expect(await logIn()).toMatchObject({ id: '7', authToken: 'token', firstName, lastName });
  });

  it('fails when the guest cancels', async () => {
    installFakePlugins({ FacebookLogin: { login: async () => ({ accessToken: null }) } });
    await expect(logIn()).rejects.toThrow('cancelled');
  });

  it("signs in with a legacy shell's plugin, which is always asked for profile and e-mail address", async () => {
    // The legacy plugin reports through callbacks, here the second argument, and spells the id
    // `userID`.
    const login = vi.fn((_permissions, succeed) =>
      succeed({ authResponse: { accessToken: 'old', userID: '7' } }),
    );
    vi.stubGlobal('facebookConnectPlugin', { login });

    const request = socialAuthRequest(toSocialUser(await logIn()));
    expect(request).toMatchObject({ provider: 'FACEBOOK', providertoken: 'old', provideruserid: '7' });
    expect(login.mock.calls[0][0]).toEqual(['public_profile', 'email']);
  });
});
