import {
  HttpErrorResponse,
  type HttpEvent,
  type HttpHandler,
  type HttpInterceptor,
  type HttpRequest,
  type HttpResponse,
} from '@angular/common/http';
import { type Observable, concatMap, last, map, of, throwError, timer } from 'rxjs';
import { noAnswer } from './backend-faults';

/** Numbers from 0 up to 1 that repeat for the same seed (mulberry32). */
export function seededRandom(seed: number): () => number {
  return () => {
    seed = (seed + 0x6d2b79f5) | 0;
    let mixed = Math.imul(seed ^ (seed >>> 15), seed | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

const faults = ['refusal', 'outage', 'offline', 'silence', 'lost answer', 'lost answer'] as const;

/** A request as the network saw it. */
export interface Exchange {
  /** Such as "PUT /baskets/…/tip". */
  call: string;
  body: unknown;
  fault?: (typeof faults)[number];
  /** What the backend answered, whether or not that reached the app. */
  reply?: unknown;
  isDelivered?: boolean;
}

/** Delays requests and answers at random, and spoils a share of them. */
export class FlakyNetwork implements HttpInterceptor {
  /** The share of requests that meet a fault. */
  faultRate = 0;
  private isCutOff = false;

  constructor(
    private readonly random: () => number,
    private readonly onRequest: (exchange: Exchange) => void,
  ) {}

  /** Ends what is under way and all that follows, as closing the app does. */
  cutOff() {
    this.isCutOff = true;
  }

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const { method, url, body } = request;
    const { random } = this;
    const fault = random() < this.faultRate ? faults[Math.floor(random() * faults.length)] : undefined;
    const exchange: Exchange = { call: `${method} ${url.replace(/^.*?\/api/, '')}`, body, fault };
    this.onRequest(exchange);
    const [outward, back] = [0, 1].map(() => timer(random() < 0.25 ? random() * 40 : 0));
    const fail = (status: number) =>
      throwError(() => new HttpErrorResponse({ status, url, error: { error: { message: 'Not now' } } }));

    if (fault === 'refusal') return fail(400);
    if (fault === 'outage') return fail(500);
    if (fault === 'offline') return noAnswer(url);
    // As the time limit would end it, only sooner.
    if (fault === 'silence') return timer(100).pipe(concatMap(() => noAnswer(url)));
    return outward.pipe(
      concatMap(() => (this.isCutOff ? noAnswer(url) : next.handle(request).pipe(last()))),
      concatMap((response) => {
        exchange.reply = (response as HttpResponse<unknown>).body;
        return back.pipe(map(() => response));
      }),
      concatMap((response) => {
        exchange.isDelivered = !fault && !this.isCutOff;
        return exchange.isDelivered ? of(response) : noAnswer(url);
      }),
    );
  }
}
