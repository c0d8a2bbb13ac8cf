import type { HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { UtilityService } from '../../utility.service';

/** Says whether the web site, a kiosk or which phone asks. */
@Injectable({ providedIn: 'root' })
export class PlatformHeaderInterceptor implements HttpInterceptor {
  private readonly utility = inject(UtilityService);

  intercept(request: HttpRequest<unknown>, next: HttpHandler) {
    const platform = this.utility.getPlatform().toLowerCase().replace('app', '').trim();
    return next.handle(request.clone({ setHeaders: { 'zenmur-platform': platform } }));
  }
}
