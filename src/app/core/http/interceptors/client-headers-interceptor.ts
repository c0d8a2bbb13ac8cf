/*
 * Labels requests to the backend's host with the client id, a JSON content type and the trace id.
 * A request to another host goes on untouched, so these values don't reach, say, a geocoder.
 */
import type { HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { environment } from '../../settings/environment';
import { goesToApi } from '../hosts';
import { getTraceId } from '../trace-id';

/** Tells the ordering backend, and nobody else, which client asks. */
@Injectable({ providedIn: 'root' })
export class ClientHeadersInterceptor implements HttpInterceptor {
  intercept(request: HttpRequest<unknown>, next: HttpHandler) {
    if (!goesToApi(request)) return next.handle(request);
    const setHeaders = {
      clientid: environment.apiClientId,
      'Content-Type': 'application/json',
      'x-zmapi-trace-id': getTraceId(),
    };
    // Requests are immutable, so the headers go on a copy, where they replace values of the same
    // name.
    return next.handle(request.clone({ setHeaders }));
  }
}
