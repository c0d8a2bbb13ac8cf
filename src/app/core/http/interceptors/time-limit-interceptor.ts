import type {
  HttpErrorResponse,
  HttpEvent,
  HttpHandler,
  HttpInterceptor,
  HttpRequest,
} from '@angular/common/http';
import { Injectable } from '@angular/core';
import { catchError } from 'rxjs';
import { createUnanswered, isPage } from '../failures';
import { failUnansweredAfter, timeLimitOf } from '../time-limits';

/** Cancels a request that stays without an answer. It fails as unanswered, and so does one that only a gateway has answered. */
@Injectable({ providedIn: 'root' })
export class TimeLimitInterceptor implements HttpInterceptor {
  intercept(request: HttpRequest<unknown>, next: HttpHandler) {
    return next.handle(request).pipe(
      failUnansweredAfter<HttpEvent<unknown>>(timeLimitOf(request), request.url),
      catchError((failure) => {
        throw isForeign(failure) ? createUnanswered(request.url) : failure;
      }),
    );
  }
}

/** A success that can't be read, or a page in place of a refusal. One with 429 proves nothing anyway, and says who is too busy. */
const isForeign = ({ status, error }: HttpErrorResponse) =>
  (status > 0 && status < 400) || (isPage(error) && status !== 429);
