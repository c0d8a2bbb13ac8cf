import type { HttpEvent, HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { failUnansweredAfter, timeLimitOf } from '../time-limits';

/** Cancels a request that stays without an answer, and fails it as unanswered. */
@Injectable({ providedIn: 'root' })
export class TimeLimitInterceptor implements HttpInterceptor {
  intercept(request: HttpRequest<unknown>, next: HttpHandler) {
    return next
      .handle(request)
      .pipe(failUnansweredAfter<HttpEvent<unknown>>(timeLimitOf(request), request.url));
  }
}
