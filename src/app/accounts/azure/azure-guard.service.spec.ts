/*
 * Checks which addresses count as a return from the tenant's pages, and how the guard drives the
 * in-app browser. The first suite calls `matchReturnAddress` directly. The second puts a stub in
 * place of the `cordova` global: its `open` hands out a browser that records the listeners added
 * to it, and the tests call these by hand to play the tenant's pages. The outcome is read from the
 * router's address and from the `open` and `close` mocks.
 */
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { HeadlessApp } from '../../../testing/headless-app';
import { environment } from '../../core/settings/environment';
import { AzureGuardService } from './azure-guard.service';
import { matchReturnAddress } from './return-address';

describe('matchReturnAddress', () => {
  // `URL` drops the default port, lowers the host's case and resolves `..` before the comparison,
  // so `/account/../order` is judged as `/order`. `/accounts` fails because paths are compared as
  // folders, with a closing slash.
  it.each([
    ['https://app.example/account', '/account'],
    ['https://app.example/account/settings?code=1#top', '/account/settings?code=1#top'],
    ['https://APP.example:443/account/', '/account/'],
    ['https://app.example/accounts', null],
    ['https://app.example/account/../order', null],
    ['http://app.example/account', null],
    ['https://app.example.evil.test/account', null],
    ['https://tenant.test/?redirect_uri=https://app.example/account', null],
    ['not an address', null],
  ])('reads %s as %s', (address, target) => {
    expect(matchReturnAddress(address, 'https://app.example/account')).toBe(target);
  });

  it('tells schemes of apps apart, and matches nothing without a setting', () => {
    expect(matchReturnAddress('vellani://auth?code=1', 'vellani://auth')).toBe('/?code=1');
    expect(matchReturnAddress('other://auth', 'vellani://auth')).toBeNull();
    expect(matchReturnAddress('https://app.example/', null)).toBeNull();
  });
});

describe('AzureGuardService in the phone app', () => {
  let app: HeadlessApp;
  let guard: AzureGuardService;
  let listeners: Record<string, (event: { url: string }, load?: (url: string) => void) => void>;
  // Both mocks are made once for the suite, so their calls must be cleared before each test.
  const close = vi.fn();
  const open = vi.fn((_address: string, _target: string, _options: string) => ({
    addEventListener: (type: string, listener: () => void) => (listeners[type] = listener),
    close,
  }));
  // The guard does not wait for its navigation, so the address has to be polled.
  const expectPage = (url: string) => vi.waitFor(() => expect(TestBed.inject(Router).url).toBe(url));

  beforeEach(async () => {
    vi.clearAllMocks();
    vi.stubGlobal('cordova', { InAppBrowser: { open } });
    listeners = {};
    // The wildcard route accepts every address, so a navigation can't fail for want of a page.
    app = new HeadlessApp([provideRouter([{ path: '**', children: [] }])]);
    Object.assign(environment, {
      isMobileApp: true,
      azure: true,
      azureResponseType: 'code id_token',
      azureClientId: 'app',
      azureEndpoint: 'https://tenant.test/authorize?p=in',
      azureSignupEndpoint: 'https://tenant.test/authorize?p=up',
      azureLogoutEndpoint: 'https://tenant.test/logout?p=in',
      azureRedirectUri: 'https://app.example/account',
      azureLogoutRedirectUri: 'https://app.example/bye',
    });
    guard = TestBed.inject(AzureGuardService);
    // Starts away from '/', so that a test expecting '/' proves a navigation took place.
    await TestBed.inject(Router).navigateByUrl('/start');
  });

  afterEach(() => {
    vi.unstubAllGlobals();
    app.close();
  });

  it('lets everybody through while the tenant is off, and nobody in a build without accounts', async () => {
    environment.azure = false;
    expect(guard.canActivate({ data: {} })).toBe(true);

    // `guestOnly` is checked before `azure`, so it wins although both are on.
    Object.assign(environment, { azure: true, guestOnly: true });
    expect(guard.canActivate({ data: {} })).toBe(false);
    await expectPage('/');
    expect(open).not.toHaveBeenCalled();
  });

  it.each([
    ['https://app.example/account/settings?code=7', '/account/settings?code=7'],
    ['https://app.example/bye?error=cancelled', '/'],
  ])("follows the tenant's pages until they return to %s", async (returnAddress, page) => {
    expect(guard.canActivate({ data: { isSignUp: true } })).toBe(false);
    const [address] = open.mock.calls[0];
    // The endpoint's own `p=up` stays in front, and the other parameters follow with `&`.
    expect(address).toBe(
      'https://tenant.test/authorize?p=up&response_type=code%20id_token&client_id=app&redirect_uri=https:%2F%2Fapp.example%2Faccount',
    );

    const load = vi.fn();
    // With `beforeload=yes` the browser holds a page back until `load` is called, so an address of
    // the tenant must be passed on or sign-in would stall.
    listeners['beforeload']({ url: 'https://tenant.test/password' }, load);
    listeners['loadstart']({ url: 'https://tenant.test/password' });
    expect(load).toHaveBeenCalledWith('https://tenant.test/password');
    expect(close).not.toHaveBeenCalled();

    listeners['loadstart']({ url: returnAddress });
    await expectPage(page);
    expect(close).toHaveBeenCalledOnce();
  });

  it.each([
    [null, '/location'],
    ['/rewards?tab=all', '/rewards?tab=all'],
  ])(
    "signs out with the tenant's cookies in place, and leads from redirect %s to %s",
    async (redirect, page) => {
      // Without a stored redirect, signing out falls back to `/location`.
      app.actions.setRedirect(redirect);
      guard.logout();
      expect(open.mock.calls[0][2]).not.toContain('cleardata');

      listeners['loadstart']({ url: 'https://app.example/bye' });
      await expectPage(page);
    },
  );
});
