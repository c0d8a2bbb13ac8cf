/*
 * Checks `ApiHelper` against Angular's fake HTTP backend: which requests are joined, how failures
 * are worded and logged, and the social sign-in. A test issues calls with `send`, collects what
 * went out with `sent` and flushes the answers by hand. The clock is fake, so the time for which
 * an answer is kept passes only when a test advances it. The environment is one shared object,
 * which the hooks change before each test and put back afterwards.
 */
import { HttpParams, type HttpResponse } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { environment } from '../settings/environment';
import { ApiHelper, type ZenmurRequest } from './api-helper';
import { provideHttp } from './provide-http';

const settings = { ...environment };
const api = 'https://api.example.com/api';

describe('ApiHelper', () => {
  let sender: ApiHelper;
  let backend: HttpTestingController;

  beforeEach(() => {
    Object.assign(environment, { apiBaseUrl: api, isMobileApp: false, supportsApiLogger: true });
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: [provideHttp(), provideHttpClientTesting()] });
    sender = TestBed.inject(ApiHelper);
    backend = TestBed.inject(HttpTestingController);
  });

  afterEach(() => {
    vi.useRealTimers();
    // `Object.assign` can't remove a key, so a flag that the saved settings lack has to be deleted
    // first; if they have it, the next line brings it back.
    delete environment.supportsApiLogger;
    Object.assign(environment, settings);
  });

  // `firstValueFrom` subscribes at once, so the request is already out when this returns, even if
  // nobody awaits the promise.
  const send = (request: Partial<ZenmurRequest>) =>
    firstValueFrom(sender.zenmurRequest({ url: `${api}/things`, method: 'get', ...request }));
  // `match` also takes the requests off the controller's list, so each call gives only those sent
  // since the last one.
  const sent = () => backend.match(() => true);
  // Lets pending promise callbacks run without moving the clock on.
  const settle = () => vi.advanceTimersByTimeAsync(0);

  it('sends identical reads once and gives each caller what it asked for', async () => {
    const headers = sender.createHeaders([['ui-cache-key', 'things']]);
    // Headers are not part of what makes requests identical, so all four join the first one. It
    // alone names a cache key, yet the second caller gets the model too, because the choice
    // depends on the response's header.
    const answers = [
      send({ observe: 'response', headers }),
      send({ observe: 'response' }),
      send({}),
      send({ observe: 'response', disableResponseMapping: true }),
    ];
    const [request, ...others] = sent();
    expect(others).toEqual([]);
    request.flush({ id: 1 });
    const [model, sameModel, body, response] = await Promise.all(answers);
    expect(model).toEqual({ id: 1 });
    expect(sameModel).toBe(model);
    expect(body).toEqual({ id: 1 });
    expect((response as HttpResponse<unknown>).headers.get('ui-cache-key')).toBe('things');
  });

  it('serves an answer for three more seconds', async () => {
    const first = send({});
    sent()[0].flush('first');
    await first;
    // An answer is kept for 3000 ms. At 2000 it is still served, and a new request would leave
    // this `await` hanging; at 2000 + 1000 the timer has fired and the next call sends again.
    await vi.advanceTimersByTimeAsync(2000);
    expect(await send({})).toBe('first');
    await vi.advanceTimersByTimeAsync(1000);
    void send({});
    expect(sent()).toHaveLength(1);
  });

  const inOrder = (...names: string[]) =>
    new HttpParams({ fromObject: Object.fromEntries(names.map((n) => [n, 1])) });

  // Plain writes are never registered for joining. Shared ones are, and a missing body counts as
  // `{}`, so the second pair is identical. Parameters are compared as text: `a=1&b=1` is not
  // `b=1&a=1`.
  it.each<[what: string, one: Partial<ZenmurRequest>, other: Partial<ZenmurRequest>, requests: number]>([
    ['writes', { method: 'post', body: {} }, { method: 'post', body: {} }, 2],
    ['shared writes', { method: 'post', share: true }, { method: 'post', share: true, body: {} }, 1],
    ['parameters in another order', { params: inOrder('a', 'b') }, { params: inOrder('b', 'a') }, 2],
  ])('sends %s as often as needed', (_, one, other, requests) => {
    void send(one);
    void send(other);
    expect(sent()).toHaveLength(requests);
  });

  it('never joins a refresh to a pending read, but reads to a refresh', () => {
    const headers = sender.createHeaders([
      ['ui-cache-key', 'things'],
      ['ui-update-cache', '1'],
    ]);
    // The first read is pending, the refresh ignores it and takes its place, and the last read
    // joins the refresh: two requests for three calls.
    void send({});
    void send({ headers });
    void send({});
    expect(sent()).toHaveLength(2);
  });

  it('sends again after a failure, as the next caller wants it, and after everybody left', async () => {
    const failed = send({});
    sent()[0].flush('no', { status: 400, statusText: 'Bad' });
    await expect(failed).rejects.toMatchObject({ error: 'no' });
    // A failed request is forgotten at once, so this call goes out with its own headers. It is
    // going to fail as well, and the empty `catch` keeps that from being an unhandled rejection.
    send({ headers: sender.createHeaders([['ui-cache-ttl', '60']]) }).catch(() => {});
    const [again] = sent();
    expect(again.request.headers.get('ui-cache-ttl')).toBe('60');
    again.flush('no', { status: 400, statusText: 'Bad' });

    // When the only subscriber leaves, the request is cancelled and forgotten; otherwise the third
    // call would join one that never answers.
    sender
      .zenmurRequest({ url: `${api}/things`, method: 'get' })
      .subscribe()
      .unsubscribe();
    expect(sent()[0].cancelled).toBe(true);
    const third = send({});
    sent()[0].flush('yes');
    expect(await third).toBe('yes');
  });

  // Only a 500 without an error record of its own is logged. A 503 gets the same general message
  // but no log entry, and a body that already has an `error` is passed on as it is.
  it.each([
    { status: 404, body: '', error: { error: { message: 'Not found', statusCode: 404 } }, logs: 0 },
    { status: 404, body: {}, error: { error: { message: 'Not found', statusCode: 404 } }, logs: 0 },
    { status: 429, body: '', error: { error: { message: 'Rate limit', statusCode: 429 } }, logs: 0 },
    {
      status: 503,
      body: '',
      error: { error: { message: 'Unknown error occurred', statusCode: 503 } },
      logs: 0,
    },
    {
      status: 500,
      body: '',
      error: { error: { message: 'Unknown error occurred', statusCode: 500 } },
      logs: 1,
    },
    { status: 500, body: { error: { num: 9 } }, error: { error: { num: 9 } }, logs: 0 },
  ])('explains a $status with body "$body"', async ({ status, body, error, logs }) => {
    // Both callers share one request and one failure, yet a 500 must be logged once, not once for
    // each.
    const failed = Promise.allSettled([send({}), send({})]);
    sent()[0].flush(body, { status, statusText: 'Failed' });
    for (const outcome of await failed) expect(outcome).toMatchObject({ reason: { status, error } });

    const posts = sent();
    expect(posts).toHaveLength(logs);
    // The log request fails with a 500 itself, which must not be logged in turn, or a broken log
    // would be written to without end.
    for (const post of posts) post.flush('', { status: 500, statusText: 'Failed' });
    await settle();
    expect(sent()).toEqual([]);
  });

  it('keeps the event of a request that got no answer', async () => {
    const failed = send({});
    sent()[0].error(new ProgressEvent('error'));
    await expect(failed).rejects.toMatchObject({ status: 0, error: expect.any(ProgressEvent) });
  });

  it('logs a failure without the tokens of the guest', async () => {
    // The token holds a slash, so it is encoded in the path but plain in the parameters; both
    // forms have to be masked.
    const url = `${api}/users/s3cret%2F1/faves`;
    const params = sender.createParams([['authtoken', 's3cret/1']]);
    const failed = send({ url, params });
    sent()[0].flush('', { status: 500, statusText: 'Failed' });
    await expect(failed).rejects.toBeTruthy();

    // The host begins with "api" too, so only the `/api` of the path may be cut off to reach the
    // log.
    const { request } = backend.expectOne('https://api.example.com/webhook/log');
    const target = `get to ${api}/users/***/faves`;
    expect(request.body).toMatchObject({
      level: 'error',
      message: `Encountered unknown error in http request. Request info: ${target}`,
      eventType: 'ui-logging',
    });
    expect(JSON.stringify(request.body)).not.toContain('s3cret');
  });

  it('signs in with the token that the social account got', async () => {
    const user = sender.authenticateWithSocial({ provider: 'google', providertoken: 'g' } as any);
    backend.expectOne(`${api}/users/getorcreate`).flush({ authtoken: 'a/b' });
    // The second request leaves only after the promise of the first has resolved, so `expectOne`
    // would find nothing without this.
    await settle();
    backend.expectOne(`${api}/users/a%2Fb`).flush({ authtoken: 'a/b', firstname: 'Ada' });
    expect(await user).toMatchObject({ firstname: 'Ada' });
  });
});
