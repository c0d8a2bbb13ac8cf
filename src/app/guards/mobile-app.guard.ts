/*
 * Asks for both the isMobileApp setting and a platform that reports 'hybrid', so the phone app's
 * pages stay closed in an ordinary browser even with the setting on.
 */
import { inject, Injectable } from '@angular/core';
import { type CanActivate, Router } from '@angular/router';
import { Platform } from '@ionic/angular/platform';
import { environment } from '../core/settings/environment';

/** For pages that only the phone app has. */
@Injectable({ providedIn: 'root' })
export class MobileAppGuard implements CanActivate {
  private readonly platform = inject(Platform);
  private readonly router = inject(Router);

  canActivate() {
    return (environment.isMobileApp && this.platform.is('hybrid')) || this.router.parseUrl('/');
  }
}
