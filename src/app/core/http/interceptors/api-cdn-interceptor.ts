/*
 * Sets the client headers on backend requests and, on the web where the settings ask for it, swaps
 * the origin of their address for the page's own. Requests to other hosts pass unchanged, as do
 * all while the delivery network is switched off.
 */
import type { HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { environment } from '../../settings/environment';
import { goesToApi } from '../hosts';

/** Sends backend requests through the delivery network, on the web if need be under the site's own host. */
@Injectable({ providedIn: 'root' })
export class ApiCdnInterceptor implements HttpInterceptor {
  intercept(request: HttpRequest<unknown>, next: HttpHandler) {
    if (!environment.enableApiCdn || !goesToApi(request)) return next.handle(request);
    const setHeaders = {
      clientid: environment.apiClientId,
      'x-zenmur-api': '1',
      'Content-Type': 'application/json',
    };
    return next.handle(request.clone({ setHeaders, url: this.address(request.url) }));
  }

  private address(url: string) {
    const { isMobileApp, switchApiHostToHostDomainForWeb } = environment;
    const staysThere =
      isMobileApp || !switchApiHostToHostDomainForWeb || location.origin.includes('localhost');
    // Parsed without a base, so the address has to be absolute. Only its origin changes; path and
    // query stay.
    return staysThere ? url : url.replace(new URL(url).origin, location.origin);
  }
}
