/*
 * Runs requests through the chain that provideHttp assembles, with Angular's testing backend at
 * its end, and checks what arrives there or how the page reacts. The tests steer the chain through
 * the shared environment object, a stubbed location and the hybrid flag. The settings are laid
 * down before each test, and settings and globals are put back after it.
 */
import { HttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Platform } from '@ionic/angular/platform';
import { installFakePlugins } from '../../../../testing/fake-plugins';
import { environment, type Environment } from '../../settings/environment';
import { provideHttp } from '../provide-http';

/**
 * A copy, taken before a test writes to the shared object, from which afterEach restores the
 * values.
 */
const settings = { ...environment };
const api = 'https://api.example.com/api';

describe('The interceptor chain', () => {
  let backend: HttpTestingController;
  let isHybrid: boolean;

  beforeEach(() => {
    Object.assign(environment, {
      apiBaseUrl: api,
      apiClientId: 'brand',
      isMobileApp: false,
      pxEnabled: false,
    });
    // The fake Platform reads this at each call, so a test can still switch it after the module is
    // set up.
    isHybrid = false;
    TestBed.configureTestingModule({
      providers: [
        provideHttp(),
        provideHttpClientTesting(),
        { provide: Platform, useValue: { is: (name: string) => name === 'hybrid' && isHybrid } },
      ],
    });
    backend = TestBed.inject(HttpTestingController);
  });

  afterEach(() => {
    vi.unstubAllGlobals();
    Object.assign(environment, settings);
  });

  // Returns the request just sent: match also takes what it finds off the backend's list, so
  // earlier unanswered requests don't come back. The chain has to pass the request on
  // synchronously, which is why this doesn't suit a test that reads the device id.
  const send = (url: string, changes: Partial<Environment> = {}, headers = {}) => {
    Object.assign(environment, changes);
    TestBed.inject(HttpClient)
      .get(url, { headers })
      // Many are never answered, and the time limit ends them during some other test.
      .subscribe({ error: () => {} });
    return backend.match(() => true)[0];
  };
  // A header with several values shows up as one text, joined by commas.
  const headersOf = (...args: Parameters<typeof send>) => {
    const { headers } = send(...args).request;
    return Object.fromEntries(headers.keys().map((name) => [name, headers.getAll(name)!.join()]));
  };
  // Replaces the global location with just the parts that the interceptors use. The returned spy
  // shows where the guest would have been sent.
  const page = (address: string) => {
    const { href, host, origin } = new URL(address);
    const assign = vi.fn();
    vi.stubGlobal('location', { href, host, origin, assign });
    return assign;
  };

  it('names client and session to the backend alone', () => {
    const own = headersOf(`${api}/a`);
    expect(own).toMatchObject({
      clientid: 'brand',
      'Content-Type': 'application/json',
      'zenmur-platform': 'web',
    });
    expect(own['x-zmapi-trace-id']).toMatch(/.{20}/);
    // The id lasts as long as the session storage: a second request repeats it, and clearing the
    // store brings a new one.
    expect(headersOf(`${api}/b`)['x-zmapi-trace-id']).toBe(own['x-zmapi-trace-id']);
    sessionStorage.clear();
    expect(headersOf(`${api}/c`)['x-zmapi-trace-id']).not.toBe(own['x-zmapi-trace-id']);

    // An exact comparison, so that a client id, content type or trace id sent to a foreign host
    // fails the test.
    expect(headersOf('https://geocoder.example.com/a')).toEqual({ 'zenmur-platform': 'web' });
  });

  it('makes up a session id where the browser has no random ones', () => {
    // An empty object offers neither randomUUID nor getRandomValues. The id made up instead has 16
    // characters and two further parts, joined by hyphens.
    vi.stubGlobal('crypto', {});
    expect(headersOf(`${api}/a`)['x-zmapi-trace-id']).toMatch(/^[a-z0-9+/]{16}(-[a-z0-9+/]+){2}$/);
  });

  it("forwards the bot defence's cookies to every host", () => {
    // Each assignment adds one cookie. The first lacks the prefix `_px` and must not be forwarded.
    for (const cookie of ['a=1', '_px2=x', '_pxhd=y']) document.cookie = cookie;
    const headers = headersOf('https://other.example.com/', { pxEnabled: true });
    // The cookies are split at ';' alone, so each keeps the blank before it; the comma comes from
    // the join in headersOf.
    expect(headers).toMatchObject({ 'Content-Type': 'application/json', perimeterX: ' _px2=x, _pxhd=y' });
  });

  // From the shop's site the address moves to that host, which makes it the site's own and brings
  // the cookies along. From localhost the request keeps the backend's address and gets none.
  it.each([
    { site: 'https://shop.example.com', sentTo: 'https://shop.example.com/api/a?b=1', withCookies: true },
    { site: 'http://localhost:4200', sentTo: `${api}/a?b=1`, withCookies: false },
  ])('reaches the backend from $site at $sentTo', ({ site, sentTo, withCookies }) => {
    page(site);
    const moved = { enableApiCdn: true, switchApiHostToHostDomainForWeb: true, sendXhrWithCredentials: true };
    const { request } = send(`${api}/a?b=1`, moved);
    expect(request.urlWithParams).toBe(sentTo);
    expect(request.withCredentials).toBe(withCookies);
    expect(request.headers.get('x-zenmur-api')).toBe('1');
  });

  // The last four rows each break one condition: status, content type, server or platform. They
  // have no kind, so no page may open.
  it.each([
    { status: 403, body: 'a captcha', kind: 'challenge' },
    { status: 503, body: 'by cloudflare', kind: 'js-challenge' },
    { status: 500, body: 'a captcha' },
    { status: 403, body: 'a captcha', type: 'application/json' },
    { status: 403, body: 'a captcha', server: 'nginx' },
    { status: 403, body: 'a captcha', isMobileApp: true },
  ])(
    'opens the page "$kind" for a $status with $body',
    ({ status, body, kind, type = 'text/html', server = 'cloudflare', isMobileApp = false }) => {
      const assign = page('https://shop.example.com/order?x=1');
      const headers = { 'content-type': type, server };
      send(`${api}/a`, { isMobileApp }).flush(body, { status, statusText: 'No', headers });
      const target = `/security-${kind}?originalUrl=${btoa('https://shop.example.com/order?x=1')}`;
      expect(assign.mock.calls).toEqual(kind ? [[target]] : []);
    },
  );

  it('names the phone in what goes out, and answers from the cache without asking for its id', async () => {
    isHybrid = true;
    environment.isMobileApp = true;
    const getId = vi.fn(async () => ({ identifier: 'phone-1' }));
    installFakePlugins({ Device: { getId } });
    const answers: unknown[] = [];
    const read = () =>
      TestBed.inject(HttpClient)
        .get(`${api}/a`, { headers: { 'ui-cache-ttl': '60' } })
        .subscribe((answer) => answers.push(answer));

    read();
    // The id is read asynchronously, so the request goes out a little later. Until then expectOne
    // throws, and waitFor tries again.
    const request = await vi.waitFor(() => backend.expectOne(`${api}/a`));
    expect(request.request.headers.get('X-Device-Id')).toBe('phone-1');
    request.flush(1);
    // The answer is late too, as the cache stores it before passing it on.
    await vi.waitFor(() => expect(answers).toEqual([1]));
    // This time the answer is there without waiting, which it could not be if the device id were
    // read before the cache is asked.
    read();
    expect(answers).toEqual([1, 1]);
    expect(getId).toHaveBeenCalledTimes(1);
  });

  it('lets the last interceptor that the app lists see a request first', () => {
    const seen: string[] = [];
    // Each call makes a class of its own, so the two can serve as separate injection tokens.
    const noting = (name: string) =>
      class {
        intercept(request: any, next: any) {
          seen.push(name);
          return next.handle(request);
        }
      };
    const [First, Last] = [noting('first'), noting('last')];
    // The module from beforeEach is already in use and can't be configured any further, so it has
    // to go first.
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({
      providers: [First, Last, provideHttp([First, Last]), provideHttpClientTesting()],
    });
    // `backend` still belongs to the module that was reset, so the result of send is of no use
    // here; only the order noted in `seen` counts.
    send(`${api}/a`);
    expect(seen).toEqual(['last', 'first']);
  });
});
