/*
 * Adds two headers to requests whose path looks like a loyalty call, and passes other requests on
 * untouched. The values come from the mobile settings in the store, read at each request, so they
 * apply from the first request after they arrive.
 */
import type { HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { environment } from '../../core/settings/environment';
import { RootStore } from '../root-state';

/**
 * Matched anywhere in the path, so `/api/profiles/1` counts and `/api/menu` doesn't.
 */
const loyaltyParts = ['punchh', 'apple/signin', 'profiles'];

/** Names the phone to the loyalty service, once its plugin has said how. */
@Injectable({ providedIn: 'root' })
export class PunchhHeadersInterceptor implements HttpInterceptor {
  private readonly store = inject(RootStore);

  intercept(request: HttpRequest<unknown>, next: HttpHandler) {
    const { punchhDeviceId, punchhUserAgent } = this.store.getValue().appState.mobileAppSettings ?? {};
    if (!punchhDeviceId || !punchhUserAgent || !goesToLoyalty(request)) return next.handle(request);
    const setHeaders = { 'punchh-app-device-id': punchhDeviceId, 'punchh-user-agent': punchhUserAgent };
    return next.handle(request.clone({ setHeaders }));
  }
}

function goesToLoyalty({ url }: HttpRequest<unknown>): boolean {
  if (!environment.punchh || !environment.isMobileApp) return false;
  // Automated runs may start before the address of the backend is known.
  const address = environment.automation ? url.replace('undefined', environment.apiBaseUrl) : url;
  // The base only matters for a relative address. Taking the path alone keeps a host or query that
  // contains one of the parts from matching.
  const { pathname } = new URL(address, location.href);
  return loyaltyParts.some((part) => pathname.includes(part));
}
