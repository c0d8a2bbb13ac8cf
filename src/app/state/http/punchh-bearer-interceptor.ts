import type { HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { environment } from '../../core/settings/environment';
import type { AppState } from '../app/app-state';
import { RootStore } from '../root-state';

/** Adds the guest's bearer token to loyalty requests. It reads the store each time, so a new token applies at once. */
@Injectable({ providedIn: 'root' })
export class PunchhBearerInterceptor implements HttpInterceptor {
  private readonly store = inject(RootStore);

  intercept(request: HttpRequest<unknown>, next: HttpHandler) {
    const token = needsToken(request) && bearerTokenOf(this.store.getValue().appState);
    if (!token) return next.handle(request);
    const setHeaders = { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` };
    return next.handle(request.clone({ setHeaders }));
  }
}

function needsToken({ url, method }: HttpRequest<unknown>): boolean {
  if (!environment.punchh || environment.supportsAPIv5) return false;
  const { pathname } = new URL(url, location.href);
  // A deletion under a guest's account may be passed on to the loyalty service.
  return pathname.includes('punchhv2') || (method === 'DELETE' && pathname.includes('user'));
}

function bearerTokenOf({
  authentication,
  authenticationOauth,
  authenticationOauthLoyalty,
}: AppState): string | null | undefined {
  if (!authenticationOauth || environment.ssoProvider !== 'COGNITO') return authenticationOauth?.access_token;
  const { primary_idp_id, sub, uuid } = authentication?.idpProfile ?? {};
  return authenticationOauthLoyalty?.access_token || primary_idp_id || sub || uuid;
}
