/*
 * Sends requests through the app's interceptor list into Angular's testing backend and checks the
 * headers that come out, so nothing reaches a network. Settings come from the shared `environment`
 * object and the guest from the root store; a test changes either one between requests and looks
 * at what the next request carries. Both are read for each request, which is why the interceptors
 * needn't be built again.
 */
import { HttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideHttp } from '../../core/http/provide-http';
import { OAuthToken } from '../../core/models/account/token';
import { AuthenticatedUser } from '../../core/models/account/user';
import { MobileAppSettings } from '../../core/models/mobile-app-settings';
import { type Environment, environment } from '../../core/settings/environment';
import { RootStore, provideRootState } from '../root-state';
import { httpInterceptors } from './http-interceptors';

/**
 * Copied before a test writes to `environment`, so that `afterEach` can put the values back.
 */
const settings = { ...environment };
const api = 'https://user.example.com/api';

describe('The interceptors that know the guest', () => {
  let store: RootStore;

  beforeEach(() => {
    Object.assign(environment, { apiBaseUrl: api, isMobileApp: false });
    TestBed.configureTestingModule({
      providers: [provideRootState(), provideHttp(httpInterceptors), provideHttpClientTesting()],
    });
    store = TestBed.inject(RootStore);
  });

  afterEach(() => {
    // Assigning the copy overwrites keys but removes none, so a flag that a case added has to be
    // deleted first.
    delete environment.supportsAPIv5;
    Object.assign(environment, settings);
  });

  // The changes stay in `environment` until the test ends, so a second call in the same test
  // needn't repeat them.
  function headersOf(method: string, path: string, changes: Partial<Environment> = {}) {
    Object.assign(environment, changes);
    const headers = { Authorization: 'own' };
    TestBed.inject(HttpClient)
      .request(method, api + path, { headers })
      // Nobody answers, and the time limit ends it during some other test.
      .subscribe({ error: () => {} });
    // `match` also takes the request off the controller's open list, so index 0 is the new request
    // on a second call too.
    return TestBed.inject(HttpTestingController).match(() => true)[0].request.headers;
  }

  // The host and the query of the `/baskets` case both contain "user", but its path
  // `/api/baskets/1` doesn't, so the header stays. In the last case there is neither a loyalty
  // token nor a `primary_idp_id`, so `sub` is taken before `uuid`.
  it.each<[method: string, path: string, authorization: string, changes?: Partial<Environment>]>([
    ['GET', '/punchhv2/user', 'Bearer t1'],
    ['POST', '/a/punchhv2b', 'Bearer t1'],
    ['DELETE', '/users/a/faves/1', 'Bearer t1'],
    ['GET', '/users/a', 'own'],
    ['DELETE', '/baskets/1?a=user', 'own'],
    ['GET', '/punchhv2/user', 'own', { punchh: false }],
    ['GET', '/punchhv2/user', 'own', { supportsAPIv5: true }],
    ['GET', '/punchhv2/user', 'Bearer sub', { ssoProvider: 'COGNITO' }],
  ])('send %s %s with "%s"', (method, path, authorization, changes) => {
    // Without a guest there is no token, and the caller's own header passes unchanged.
    expect(headersOf(method, path, changes).get('Authorization')).toBe('own');
    store.dispatch('AUTHENTICATE', new AuthenticatedUser({ idpProfile: { sub: 'sub', uuid: 'uuid' } }));
    store.dispatch('AUTHENTICATE_OAUTH', new OAuthToken({ access_token: 't1' }));
    expect(headersOf(method, path).get('Authorization')).toBe(authorization);
  });

  it('name the phone to the loyalty service once both names are known', () => {
    const name = () => headersOf('GET', '/profiles/1', { isMobileApp: true }).get('punchh-app-device-id');
    store.dispatch('MOBILE_APP_SETTINGS', new MobileAppSettings({ punchhDeviceId: 'd1' }));
    expect(name()).toBeNull();
    store.dispatch(
      'MOBILE_APP_SETTINGS',
      new MobileAppSettings({ punchhDeviceId: 'd1', punchhUserAgent: 'phone' }),
    );
    expect(name()).toBe('d1');
    expect(headersOf('GET', '/menu').has('punchh-app-device-id')).toBe(false);
  });
});
