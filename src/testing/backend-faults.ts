import {
  HttpErrorResponse,
  type HttpHandler,
  type HttpInterceptor,
  type HttpRequest,
  HttpResponse,
} from '@angular/common/http';
import {
  ReplaySubject,
  concatMap,
  delayWhen,
  dematerialize,
  finalize,
  last,
  map,
  materialize,
  of,
  throwError,
} from 'rxjs';
import { environment } from '../app/core/settings/environment';

interface Fault {
  on: RegExp;
  status: number;
  error: unknown;
}

const isUnreadable = ({ error }: Fault) => (error as { error?: unknown }).error instanceof SyntaxError;

/** How a request fails when the connection is lost. */
export const noAnswer = (url: string) =>
  throwError(() => new HttpErrorResponse({ status: 0, error: new ProgressEvent('error'), url }));

/** Notes what goes out to the backend, and answers in its place where a test wants a failure. */
export class BackendFaults implements HttpInterceptor {
  /** "PUT /baskets/…/tip", in the order in which they went out. */
  readonly sent: string[] = [];
  /** How many requests have no answer yet. */
  underWay = 0;
  private faults: Fault[] = [];
  private losses: RegExp[] = [];
  private emptied: RegExp[] = [];
  private delays: { on: RegExp; until: ReplaySubject<void>; once: boolean }[] = [];

  /** Refuses every request like "PUT /baskets/…/tip" that matches, as the ordering backend does; with status 200 too. */
  refuse(on: RegExp, message = 'Refused by the test', num = 0, status = 400) {
    this.faults.push({ on, status, error: { error: { num, message } } });
  }

  /** Lets matching requests get no answer at all; without a pattern the device is offline. */
  disconnect(on = /./) {
    this.faults.push({ on, status: 0, error: new ProgressEvent('error') });
  }

  /** Keeps the answers to matching requests back, or `once` the next one, failures too, until the given function is called. */
  hold(on = /./, { once = false } = {}): () => void {
    const until = new ReplaySubject<void>();
    this.delays.push({ on, until, once });
    return () => until.next();
  }

  /** Lets the backend do what matching requests ask for, and loses its answers. */
  loseAnswers(on: RegExp) {
    this.losses.push(on);
  }

  /** As `loseAnswers`, with "{}" for an answer. */
  emptyAnswers(on: RegExp) {
    this.emptied.push(on);
  }

  /** Lets a gateway answer matching requests with a page of its own. */
  showPage(on: RegExp, status: number) {
    const text = '<!doctype html><title>Please wait</title>';
    this.faults.push({ on, status, error: status < 400 ? { error: new SyntaxError(), text } : text });
  }

  recover() {
    this.faults = [];
    this.losses = [];
    this.emptied = [];
  }

  intercept(request: HttpRequest<unknown>, next: HttpHandler) {
    const url = request.urlWithParams;
    const call = `${request.method} ${url.replace(environment.apiBaseUrl, '')}`;
    this.sent.push(call);
    this.underWay++;
    const answer = this.answer(call, request, next).pipe(finalize(() => this.underWay--));
    const delay = this.delays.find(({ on }) => on.test(call));
    if (delay?.once) this.delays.splice(this.delays.indexOf(delay), 1);
    return delay
      ? answer.pipe(
          materialize(),
          delayWhen(() => delay.until),
          dematerialize(),
        )
      : answer;
  }

  private answer(call: string, request: HttpRequest<unknown>, next: HttpHandler) {
    const url = request.urlWithParams;
    const fault = this.faults.find(({ on }) => on.test(call));
    if (fault?.status === 200 && !isUnreadable(fault))
      return of(new HttpResponse({ body: fault.error, url }));
    if (fault) return throwError(() => new HttpErrorResponse({ ...fault, url }));
    if (this.emptied.some((on) => on.test(call)))
      return next
        .handle(request)
        .pipe(map((event) => (event instanceof HttpResponse ? event.clone({ body: {} }) : event)));
    if (!this.losses.some((on) => on.test(call))) return next.handle(request);
    return next.handle(request).pipe(
      last(),
      concatMap(() => noAnswer(url)),
    );
  }
}
