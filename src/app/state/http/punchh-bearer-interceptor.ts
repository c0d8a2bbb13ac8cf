import type { HttpErrorResponse, HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { tap } from 'rxjs';
import { environment } from '../../core/settings/environment';
import type { AppState } from '../app/app-state';
import { SessionEnd } from '../flows/session-end';
import { RootStore } from '../root-state';

/**
 * Adds the guest's bearer token to loyalty requests. It reads the store each time, so a new token applies at once. The
 * loyalty service refuses the token of a session that has ended.
 */
@Injectable({ providedIn: 'root' })
export class PunchhBearerInterceptor implements HttpInterceptor {
  private readonly store = inject(RootStore);
  private readonly sessionEnd = inject(SessionEnd);

  intercept(request: HttpRequest<unknown>, next: HttpHandler) {
    const readToken = () => bearerTokenOf(this.store.getValue().appState);
    const token = needsToken(request) && readToken();
    if (!token) return next.handle(request);
    const setHeaders = { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` };
    return next.handle(request.clone({ setHeaders })).pipe(
      tap({
        error: ({ status }: HttpErrorResponse) => {
          if (status === 401 && token === readToken()) this.sessionEnd.endInBackground();
        },
      }),
    );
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
