/*
 * Puts one word for the platform on each request that passes, whatever its host. The word is
 * worked out anew per request by two shared helpers, which get Ionic's device check as a function.
 */
import type { HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { platformName, platformWord } from '../platform-name';

/** Says whether the web site, a kiosk or which phone asks. */
@Injectable({ providedIn: 'root' })
export class PlatformHeaderInterceptor implements HttpInterceptor {
  private readonly platform = inject(Platform);

  intercept(request: HttpRequest<unknown>, next: HttpHandler) {
    const name = platformWord(platformName((device) => this.platform.is(device)));
    return next.handle(request.clone({ setHeaders: { 'zenmur-platform': name } }));
  }
}
