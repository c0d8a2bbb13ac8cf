/*
 * Checks the response cache through Angular's HttpClient, with a testing backend in place of the
 * network and a fake clock in place of waiting. A test opens a request, answers it by hand and
 * then looks whether a later read reaches the backend, which tells a stored answer from a dropped
 * one. Reads go either straight to HttpClient or through ApiHelper, because requests under way are
 * joined only on the second path.
 */
import { HttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { environment } from '../../settings/environment';
import { ApiHelper } from '../api-helper';
import { HttpCache } from './http-cache';
import { provideHttp } from '../provide-http';
import { ResponseCache } from './response-cache';
import { Transformer } from './transformer';

const settings = { ...environment };
const api = 'https://api.example.com';

type Headers = Record<string, string>;
const read: Headers = { 'ui-cache-ttl': '600', 'ui-cache-key': 'cards' };
const write: Headers = { ...read, 'ui-update-cache': '1' };

describe('The response cache', () => {
  let http: HttpClient;
  let sender: ApiHelper;
  let backend: HttpTestingController;

  beforeEach(() => {
    Object.assign(environment, { apiBaseUrl: api, isMobileApp: false });
    // The cache takes due times from Date.now and releases models through setTimeout, so both must
    // be fake before it runs.
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: [provideHttp(), provideHttpClientTesting()] });
    http = TestBed.inject(HttpClient);
    sender = TestBed.inject(ApiHelper);
    backend = TestBed.inject(HttpTestingController);
    TestBed.inject(Transformer).robotsInDisguise['double'] = (body) => body * 2;
  });

  afterEach(() => {
    vi.useRealTimers();
    Object.assign(environment, settings);
  });

  // Moves no time, but lets waiting promises and zero-delay timers run: storing an answer is
  // asynchronous, and models are released by such a timer.
  const settle = () => vi.advanceTimersByTimeAsync(0);
  const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

  /** A read past the sender, which joins nothing. */
  const get = (path: string, headers = read) => firstValueFrom(http.get<any>(api + path, { headers }));
  const model = async (path: string, headers = read) => {
    const response = await firstValueFrom(http.get(api + path, { headers, observe: 'response' }));
    return TestBed.inject(ResponseCache).get(response.headers.get('ui-cache-key'));
  };
  /** A read through the sender. */
  const ask = (path: string, headers = read) => {
    const pairs = Object.entries(headers);
    const request = { url: api + path, method: 'get', headers: sender.createHeaders(pairs) };
    return firstValueFrom(sender.zenmurRequest({ ...request, observe: 'response' }));
  };
  const answer = async (path: string, body: any, method = 'GET') => {
    // expectOne throws unless exactly one such request is open, so this also checks that the
    // request went out.
    backend.expectOne({ url: api + path, method }).flush(body);
    await settle();
  };
  const stored = async (path: string, body: any, headers = read) => {
    const result = get(path, headers);
    await answer(path, body);
    return result;
  };
  /** Whether a read of the path goes out; its answer is left open. */
  const goesOut = async (path: string, headers = read) => {
    void get(path, headers).catch(() => {});
    await settle();
    // match also takes the request off the backend's list, so a later expectOne for the address
    // doesn't count it again.
    return backend.match(api + path).length === 1;
  };

  it('answers for as long as the request said, and not a moment longer', async () => {
    await stored('/cards', 1);
    await pass(599);
    expect(await get('/cards')).toBe(1);
    // The answer is due 600,000 ms after it was stored. At 599,000 that still lies ahead; at
    // 600,000 it equals the clock, and due has to be strictly greater.
    await pass(1);
    expect(await goesOut('/cards')).toBe(true);
  });

  it('asks each time for what has no time to live, or changes with every visit', async () => {
    await stored('/cards', 1, {});
    expect(await goesOut('/cards')).toBe(true);
    // Sent with 600 seconds to live and still asked for again: here the address decides, not the
    // header.
    await stored('/users/1/qualifyingrewards', 1);
    expect(await goesOut('/users/1/qualifyingrewards')).toBe(true);
  });

  it('shows a write to reads made right after it, and to those that overtook it', async () => {
    const before = ask('/cards');
    await answer('/cards', ['old']);
    expect(await before).toEqual(['old']);

    const deleted = firstValueFrom(http.delete(`${api}/cards/1`, { headers: write }));
    const meanwhile = ask('/cards');
    await answer('/cards', ['old']);
    expect(await meanwhile).toEqual(['old']);
    const slow = ask('/cards?all');
    // The write's answer drops the group a second time: the entry for /cards goes, and /cards?all,
    // still open, may no longer be kept.
    await answer('/cards/1', null, 'DELETE');
    await deleted;
    await answer('/cards?all', ['old']);
    expect(await slow).toEqual(['old']);

    // Both must go out anew. Had an old answer survived, there would be no open request to answer
    // and expectOne would throw.
    const after = [ask('/cards'), ask('/cards?all')];
    await answer('/cards', []);
    await answer('/cards?all', []);
    expect(await Promise.all(after)).toEqual([[], []]);
  });

  it('drops the group although the write fails, with what was read meanwhile', async () => {
    await stored('/cards', 1);
    const failed = firstValueFrom(http.put(`${api}/cards/1`, {}, { headers: write }));
    await stored('/cards', 1);
    backend.expectOne(`${api}/cards/1`).flush('no', { status: 400, statusText: 'Bad' });
    await expect(failed).rejects.toBeTruthy();
    expect(await goesOut('/cards')).toBe(true);
  });

  // The header is read as a number first. "order-12, recent" is none, so it is split at the comma
  // and trimmed into two group names; "1" stands for every group; "0" is a number that names
  // nothing and clears nothing.
  it.each([
    { clear: 'order-12, recent', left: ['menu'] },
    { clear: '1', left: [] },
    { clear: '0', left: ['order-12', 'recent', 'menu'] },
  ])('clears "$clear" and leaves $left', async ({ clear, left }) => {
    const groups = ['order-12', 'recent', 'menu'];
    const of = (group: string) => ({ ...read, 'ui-cache-key': group });
    for (const group of groups) await stored(`/${group}`, group, of(group));
    // Stays unanswered: the groups are cleared when the request goes out, not when it returns.
    void get('/cancel', { 'ui-cache-clear': clear });
    const gone: string[] = [];
    for (const group of groups) if (await goesOut(`/${group}`, of(group))) gone.push(group);
    expect(groups.filter((group) => !gone.includes(group))).toEqual(left);
  });

  it("serves a group's latest answer at its other addresses only where the same converter made them", async () => {
    const double = { ...read, 'ui-transformer': 'double' };
    await stored('/a', 1, double);
    await stored('/b', 2, double);
    // The body of /b is 2, doubled to 4. Storing it also put its entry in place of the one at /a,
    // and the group has a single model.
    expect(await model('/a', double)).toBe(4);

    await stored('/c', 3);
    expect(await goesOut('/a', double)).toBe(true);
    // Neither /c nor /d names a converter, so nothing shows that they hold the same kind of thing,
    // and /c is dropped rather than refilled.
    await stored('/d', 4);
    expect(await goesOut('/c')).toBe(true);
  });

  it("does not take a write's answer for that of a read at the same address", async () => {
    const written = firstValueFrom(http.post(`${api}/faves`, {}, { headers: write }));
    await answer('/faves', 1, 'POST');
    await written;
    expect(await goesOut('/faves', { ...read, 'ui-transformer': 'double' })).toBe(true);
  });

  it('fails a request whose converter is unknown, and stores nothing', async () => {
    const headers = { ...read, 'ui-transformer': 'missing' };
    const failed = get('/cards', headers);
    // The rejection comes while the answer settles, before the expectation below listens for it;
    // without this handler it would count as unhandled.
    failed.catch(() => {});
    await answer('/cards', 1);
    await expect(failed).rejects.toThrow('missing');
    expect(await goesOut('/cards', headers)).toBe(true);
  });

  it('forgets a guest: nothing read for the one before answers the next, also if it arrives late', async () => {
    await stored('/cards', 'hers');
    const joined = ask('/faves');
    await answer('/faves', 'hers');
    await joined;
    const late = ask('/late');
    const lateModel = model('/later');

    TestBed.inject(HttpCache).forgetGuest();
    // Neither request may be kept any more, so their models are only lent, under a drawn key that
    // a zero-delay timer removes.
    await answer('/late', 'hers');
    await answer('/later', 'hers');
    expect(await late).toBe('hers');
    expect(await lateModel).toBe('hers');

    expect(TestBed.inject(ResponseCache).get('cards')).toBeUndefined();
    for (const path of ['/cards', '/late', '/later']) expect(await goesOut(path)).toBe(true);
    void ask('/faves');
    backend.expectOne(`${api}/faves`);
  });

  it('lets go of a model without a group together with its answer', async () => {
    const models = TestBed.inject(ResponseCache);
    const response = firstValueFrom(http.get(`${api}/a`, { observe: 'response' }));
    await answer('/a', 'first');
    const key = (await response).headers.get('ui-cache-key');
    expect(models.get(key)).toBe('first');
    // Storing /b sweeps out what is due. /a named no time to live, so it was due at once but
    // stayed until this sweep, and its model goes with it.
    await stored('/b', 'second', {});
    expect(models.get(key)).toBeUndefined();
  });
});
