/*
 * Runs the steps of the app's start one by one against a headless app: the remembered page, the
 * recovery of a failed first navigation, the forced update and Apple's return address. The router
 * has a single catch-all route whose guard records the remembered page at the moment it runs. That
 * shows the order of events, which the final state alone would not.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter, withRouterConfig } from '@angular/router';
import { installFakePlugins } from '../../../testing/fake-plugins';
import { HeadlessApp } from '../../../testing/headless-app';
import { provideTexts } from '../../core/texts/provide-texts';
import { environment } from '../../core/settings/environment';
import { ForcedUpdate } from './forced-update';
import { setAppleReturnHost } from './apple-return-address';
import { recoverFirstNavigation } from './first-page';
import { rememberRedirect } from './redirect-memory';

@Component({ template: '' })
class Page {}

describe('start', () => {
  let app: HeadlessApp;
  const seen: unknown[] = [];

  beforeEach(() => {
    // push returns the new length, which is at least 1, so the guard lets every navigation through
    // while it records.
    const look = () => !!seen.push(app.state.redirect);
    app = new HeadlessApp([
      provideTexts(),
      provideRouter(
        [{ path: '**', component: Page, canActivate: [look], runGuardsAndResolvers: 'always' }],
        withRouterConfig({ onSameUrlNavigation: 'reload' }),
      ),
    ]);
  });
  afterEach(() => app.close());

  it('remembers where the guest came from before the guards look, but no page of the account', async () => {
    TestBed.runInInjectionContext(rememberRedirect);
    for (const url of [
      '/order',
      '/account/login',
      '/account/settings',
      '/rewards',
      '/location?q=1',
      '/order',
    ]) {
      await TestBed.inject(Router).navigateByUrl(url);
    }
    // One entry for each navigation, showing the page before it. The first has no predecessor. On
    // the way to /account/settings and to /rewards the page left behind belongs to the account, so
    // /order stays remembered; /rewards replaces it only when the guest moves on to /location.
    expect(seen).toEqual([undefined, '/order', '/order', '/order', '/rewards', '/location?q=1']);
  });

  it.each([
    ['is refused', () => false],
    ['fails', () => Promise.reject(new Error('no'))],
  ])('opens the start when the first page %s', async (_case, guard) => {
    const startOpens = vi.fn(() => true);
    const router = TestBed.inject(Router);
    // The catch-all route now turns every address away except the empty one, so only the start
    // page can open.
    router.resetConfig([
      { path: '', pathMatch: 'full', component: Page, canActivate: [startOpens] },
      { path: '**', component: Page, canActivate: [guard] },
    ]);
    TestBed.runInInjectionContext(recoverFirstNavigation);
    // A guard that throws makes this promise reject, which is expected here; a guard that returns
    // false doesn't.
    await router.navigateByUrl('/first').catch(() => {});
    await vi.waitFor(() => expect(startOpens).toHaveBeenCalledOnce());

    // This navigation fails as well, but the recovery has ended after its first use, so the start
    // page's guard isn't asked again.
    await router.navigateByUrl('/later').catch(() => {});
    expect(startOpens).toHaveBeenCalledOnce();
  });

  // Versions compare number by number: 2.9.5 is below 2.10.0 because 9 < 10, although it would
  // sort after it as text. 2.10 counts as equal to 2.10.0. An undefined lowest version stands for
  // a failed read, after which the app starts as usual.
  it.each([
    ['2.10.0', '2.9.5', true],
    ['2.10.0', '2.10', false],
    ['', '1.0', false],
    [undefined, '1.0', false],
  ])('with %s as the lowest version, %s must be updated: %s', async (lowest, installed, isDue) => {
    // The unused parameter gives the mock's recorded calls a typed first argument, which the last
    // check reads.
    const setSettings = vi.fn(async (_settings: unknown) => {});
    installFakePlugins({
      FirebaseRemoteConfig: {
        setSettings,
        fetchAndActivate: async () => {},
        getString: async () =>
          lowest === undefined ? Promise.reject(new Error('offline')) : { value: lowest },
      },
      App: { getInfo: async () => ({ id: 'app', name: 'Vellani', build: '1', version: installed }) },
    });
    await TestBed.inject(ForcedUpdate).initRemoteConfig();
    expect(!!app.state.openAlert).toBe(isDue);
    // The plugin takes the interval under another name than the one initRemoteConfig passes, so
    // this also checks the translation in between.
    expect(setSettings.mock.calls[0][0]).toEqual({ minimumFetchIntervalInSeconds: 3600 });
  });

  it('lets Apple send guests back to the host that they came from', () => {
    environment.siwaRedirectURI = 'https://order.vellani.example/order.html';
    setAppleReturnHost('order.vellani.example');
    expect(environment.siwaRedirectURI).toBe('https://order.vellani.example/order.html');
    // The first two labels of this host come back in swapped order, and the path stays as it was.
    setAppleReturnHost('vellani.zenmur-prod.example');
    expect(environment.siwaRedirectURI).toBe('https://zenmur-prod.vellani.example/order.html');
  });
});
