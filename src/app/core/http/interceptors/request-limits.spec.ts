/*
 * Checks two ways in which a request fails without an answer from the backend: it runs into the
 * time limit of its path, or it is refused before going out because its id is a dot segment.
 * provideHttp gets an empty list here, so both must work without interceptors that the app adds.
 */
import { HttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { OloOrderingService } from '../../clients/ordering-client';
import { isUnanswered } from '../failures';
import { provideHttp } from '../provide-http';

describe('A request', () => {
  let backend: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttp([]), provideHttpClientTesting()] });
    backend = TestBed.inject(HttpTestingController);
  });

  afterEach(() => vi.useRealTimers());

  // Submitting an order and paying for a gift card get 90 s, the others 30 s. The last row makes
  // sure that `auto_reload` isn't taken for `reload`.
  it.each([
    ['/baskets/create', 30],
    ['/baskets/b1/submit', 90],
    ['/pci/submit/b1', 90],
    ['/punchhv2/gift_cards/purchase', 90],
    ['/punchhv2/gift_cards/g1/reload', 90],
    ['/punchhv2/gift_cards/g1/auto_reload', 30],
  ])('to %s is cancelled and fails as unanswered after %i s', async (path, seconds) => {
    // Has to come before the request, or its limit would run on the real clock.
    vi.useFakeTimers();
    const error = vi.fn();
    TestBed.inject(HttpClient).post(`https://api.example.com/api${path}`, {}).subscribe({ error });
    // One millisecond short of the limit, so 29,999 for 30 s, nothing may have failed yet.
    await vi.advanceTimersByTimeAsync(seconds * 1000 - 1);
    expect(error).not.toHaveBeenCalled();

    await vi.advanceTimersByTimeAsync(1);
    const [failure] = error.mock.calls[0];
    // The flows pass on the failure's `error`.
    expect([failure, failure.error].map(isUnanswered)).toEqual([true, true]);
    expect(backend.expectOne(() => true).cancelled).toBe(true);
  });

  it.each(['.', '..'])('about the id "%s" fails without going out', async (id) => {
    // Goes through the client rather than a bare URL, so the way it builds a path from an id is
    // covered as well.
    const ordering = TestBed.inject(OloOrderingService);
    await expect(ordering.cancelOrder(id)).rejects.toMatchObject({ status: 400 });
    await expect(ordering.getBasket(id)).rejects.toMatchObject({ status: 400 });
    backend.expectNone(() => true);
  });
});
