import {
  HttpErrorResponse,
  type HttpHandler,
  type HttpInterceptor,
  type HttpRequest,
} from '@angular/common/http';
import { Injectable } from '@angular/core';
import { throwError } from 'rxjs';

const dotSegment = /^[^?]*\/\.\.?(\/|\?|$)/;

/**
 * Refuses a path with a segment "." or "..". No encoding protects an id or slug like that: the browser resolves it,
 * and the request would reach another resource.
 */
@Injectable({ providedIn: 'root' })
export class DotSegmentInterceptor implements HttpInterceptor {
  intercept(request: HttpRequest<unknown>, next: HttpHandler) {
    const { url } = request;
    if (!dotSegment.test(url)) return next.handle(request);
    return throwError(() => new HttpErrorResponse({ status: 400, url }));
  }
}
