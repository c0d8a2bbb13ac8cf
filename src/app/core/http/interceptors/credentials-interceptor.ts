/*
 * Sets withCredentials on web requests to the page's own host if the settings ask for it; the rest
 * go on as they came.
 */
import type { HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { environment } from '../../settings/environment';
import { goesToOwnHost } from '../hosts';

/** Lets the web site's requests to its own host carry cookies. */
@Injectable({ providedIn: 'root' })
export class CredentialsInterceptor implements HttpInterceptor {
  intercept(request: HttpRequest<unknown>, next: HttpHandler) {
    const { isMobileApp, sendXhrWithCredentials } = environment;
    // The host is judged as it stands at this point of the chain, so a backend address already
    // moved to the site's host counts as its own.
    const withCredentials = !isMobileApp && sendXhrWithCredentials && goesToOwnHost(request);
    return next.handle(withCredentials ? request.clone({ withCredentials }) : request);
  }
}
