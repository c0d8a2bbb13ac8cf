/*
 * Checks the transport that hands requests to the cordova HTTP plugin in place of the web view.
 * The tests send through Angular's HttpClient, so the interceptor chain runs before a stubbed
 * plugin calls back with a reply or a failure. They cover what the plugin is given, how its
 * replies become answers or errors of the usual kind, and how often the client's certificate is
 * set.
 */
import { HttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Platform } from '@ionic/angular/platform';
import { firstValueFrom } from 'rxjs';
import { installFakePlugins } from '../../../testing/fake-plugins';
import { environment } from '../settings/environment';
import { isUnanswered } from './failures';
import { provideHttp } from './provide-http';

const settings = { ...environment };
const url = 'https://api.example.com/a';

describe('Requests sent by the phone itself', () => {
  // Shared by all the tests, so the mocks are reset before each one; otherwise the replies and
  // calls of one test would show up in the next.
  const plugin = { setDataSerializer: vi.fn(), setClientAuthMode: vi.fn(), sendRequest: vi.fn() };

  beforeEach(() => {
    Object.assign(environment, { apiBaseUrl: 'https://api.example.com', pxEnabled: false });
    // NativeHttpInterceptor takes over only with both flags on. Its constructor reads them too, so
    // they are set before it is created.
    Object.assign(environment, { isMobileApp: true, enableNativeHTTP: true });
    for (const operation of Object.values(plugin)) operation.mockReset();
    // The reset has dropped the implementation as well. This one reports success at once, which is
    // the case unless a test says otherwise.
    plugin.setClientAuthMode.mockImplementation((_mode, _options, done) => done());
    vi.stubGlobal('cordova', { plugin: { http: plugin } });
    TestBed.configureTestingModule({
      providers: [
        provideHttp(),
        provideHttpClientTesting(),
        { provide: Platform, useValue: { is: () => false, ready: async () => 'cordova' } },
      ],
    });
  });

  afterEach(() => {
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
    // Object.assign only writes keys, so a `cfpd` that the saved settings lack would otherwise
    // stay for later tests.
    delete environment.cfpd;
    Object.assign(environment, settings);
  });

  // The plugin works with callbacks: the third argument takes a reply, the fourth a failure.
  // Fields of `reply` win over the defaults before it.
  const replies = (reply: object) =>
    plugin.sendRequest.mockImplementation((_url, _request, done) => done({ url, headers: {}, ...reply }));
  const fails = (failure: unknown) =>
    plugin.sendRequest.mockImplementation((_url, _request, _done, failed) => failed(failure));
  const send = () =>
    firstValueFrom(
      TestBed.inject(HttpClient).get(url, { headers: { several: ['one', 'two'] }, params: { q: 'x' } }),
    );

  it('go past the web view, with one value for each name', async () => {
    replies({ status: 200, data: '{"id":1}' });
    expect(await send()).toEqual({ id: 1 });
    const [address, request] = plugin.sendRequest.mock.calls[0];
    expect(address).toBe(url);
    // The header was sent as ['one', 'two']; the plugin gets a single text for each name, and the
    // first value is the one that stays.
    expect(request).toMatchObject({
      method: 'get',
      params: { q: 'x' },
      headers: { several: 'one' },
      data: {},
    });
    // Nothing may reach Angular's own backend, as the native transport ends the chain.
    TestBed.inject(HttpTestingController).expectNone(() => true);
  });

  it('give text that is no JSON as it is', async () => {
    // Not valid JSON, yet the request must succeed with the raw text instead of failing over the
    // parsing.
    replies({ status: 200, data: 'plain' });
    expect(await send()).toBe('plain');
  });

  it('fail as those of the web view do', async () => {
    // Comes through the callback for success, but the status must still make it an error, with its
    // body parsed.
    replies({ status: 404, data: '{"error":1}' });
    await expect(send()).rejects.toMatchObject({
      name: 'HttpErrorResponse',
      status: 404,
      error: { error: 1 },
    });
    // The same kind of error has to come out of the failure callback, with status and text kept.
    fails({ status: 401, error: 'who?', url, headers: {} });
    await expect(send()).rejects.toMatchObject({ name: 'HttpErrorResponse', status: 401, error: 'who?' });
    // A negative status is no HTTP status. It must end as a request without an answer, just as a
    // timeout in the web view does.
    fails({ status: -4, error: 'Request timed out' });
    await expect(send()).rejects.toSatisfy(isUnanswered);
    // A failure that is a bare text has no status to go by and is passed on unchanged.
    fails('no network');
    await expect(send()).rejects.toBe('no network');
  });

  it("carry the client's certificate, and try again when it could not be set", async () => {
    environment.cfpd = btoa('terces');
    // Its content doesn't matter; the test only checks that it reaches the plugin.
    const certificate = new ArrayBuffer(2);
    vi.stubGlobal('fetch', async () => ({ ok: true, arrayBuffer: async () => certificate }));
    vi.spyOn(console, 'debug').mockImplementation(() => {});
    const report = { recordException: vi.fn(), sendUnsentReports: vi.fn() };
    installFakePlugins({ FirebaseCrashlytics: report });
    // Holds for one call only. After that the implementation from beforeEach applies again and
    // succeeds.
    plugin.setClientAuthMode.mockImplementationOnce((_mode, _options, _done, failed) =>
      failed(new Error('Locked')),
    );
    replies({ status: 200 });

    // Three requests but two attempts to set the certificate: one that fails and one that works,
    // after which it isn't set again. The failed attempt must not fail a request either, as each
    // of these has to resolve.
    await send();
    await send();
    await send();
    expect(plugin.setClientAuthMode).toHaveBeenCalledTimes(2);
    const [mode, options] = plugin.setClientAuthMode.mock.calls[1];
    expect([mode, options]).toEqual(['buffer', { rawPkcs: certificate, pkcsPassword: 'secret' }]);
    // The failed attempt is reported with its stack trace taken apart into frames, whose line
    // numbers must be real numbers.
    expect(report.recordException.mock.calls[0][0].stacktrace[0]).toMatchObject({
      lineNumber: expect.any(Number),
    });
    expect(report.sendUnsentReports).toHaveBeenCalledTimes(1);
  });
});
