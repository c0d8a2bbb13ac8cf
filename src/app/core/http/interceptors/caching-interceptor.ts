import {
  HttpHeaders,
  HttpResponse,
  type HttpEvent,
  type HttpHandler,
  type HttpInterceptor,
  type HttpRequest,
} from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { type Observable, concatMap, finalize, of, tap } from 'rxjs';
import { HttpCache } from '../cache/http-cache';
import { ResponseCache } from '../cache/response-cache';

/** Answers from the cache where the request allows it, and keeps every answer that arrives. */
@Injectable({ providedIn: 'root' })
export class CachingInterceptor implements HttpInterceptor {
  /** What a stored answer keeps of its request, besides the key. */
  protected readonly headers = ['ui-transformer', 'ui-response-transformer'];
  protected readonly cache = inject(HttpCache);
  private readonly models = inject(ResponseCache);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const stored = this.cache.get(request);
    return stored ? of(stored.clone()) : this.sendRequest(request, next);
  }

  private sendRequest(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const answered = () => this.cache.answered(request);
    return next.handle(request).pipe(
      // A write that failed or was given up may have reached the backend all the same.
      tap({
        next: (event) => event instanceof HttpResponse && answered(),
        error: answered,
        unsubscribe: answered,
      }),
      concatMap((event) => (event instanceof HttpResponse ? this.keep(request, event) : of(event))),
      finalize(() => this.cache.settled(request)),
    );
  }

  private async keep(request: HttpRequest<unknown>, response: HttpResponse<unknown>) {
    const key = request.headers.get('ui-cache-key') ?? this.models.drawKey();
    const kept = this.headers.filter((name) => request.headers.has(name));
    const headers = kept.reduce(
      (list, name) => list.set(name, request.headers.get(name)!),
      new HttpHeaders({ 'ui-cache-key': key }),
    );
    const labelled = response.clone({ headers });
    const seconds = Number(request.headers.get('ui-cache-ttl')) || 0;
    const modelKey = await this.cache.set(request, labelled, seconds);
    return labelled.clone({ headers: headers.set('ui-cache-key', modelKey) });
  }
}
