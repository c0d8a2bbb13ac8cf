/*
 * Watches failed requests on the web for the bot defence's page and, when it recognises one, sends
 * the browser to the matching page of the site. The failure still reaches the caller, since tap
 * only looks on. Recognition goes by headers and status first, then by words in the body.
 */
import {
  HttpErrorResponse,
  type HttpHandler,
  type HttpInterceptor,
  type HttpRequest,
} from '@angular/common/http';
import { Injectable } from '@angular/core';
import { tap } from 'rxjs';
import { environment } from '../../settings/environment';

/** When the bot defence answers with a page to solve, shows the guest that page in place of the app. */
@Injectable({ providedIn: 'root' })
export class ChallengeInterceptor implements HttpInterceptor {
  intercept(request: HttpRequest<unknown>, next: HttpHandler) {
    if (environment.isMobileApp) return next.handle(request);
    return next.handle(request).pipe(
      tap({
        error: (failure) => {
          const kind = failure instanceof HttpErrorResponse && challengeIn(failure);
          if (kind) location.assign(`/security-${kind}?originalUrl=${btoa(location.href)}`);
        },
      }),
    );
  }
}

function challengeIn({ status, headers, error }: HttpErrorResponse) {
  const isPage = headers.get('content-type')?.includes('text') && headers.get('server') === 'cloudflare';
  if (!isPage || ![403, 503].includes(status)) return undefined;
  // A body that isn't text, null included, is serialised first so that the searches below work on
  // it.
  const page = typeof error === 'string' ? error : JSON.stringify(error);
  // Comes first because a page that mentions both a captcha and a challenge has to count as
  // 'challenge'.
  if (page.includes('captcha')) return 'challenge';
  return /challenge|cloudflare/.test(page) ? 'js-challenge' : undefined;
}
