/*
 * Adds the device id as a header in the hybrid app. Reading the id is asynchronous, so the request
 * goes on only once the id is there, and a read that rejects fails the request with it.
 */
import type { HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { from, switchMap } from 'rxjs';
import { readDeviceId } from '../../../native/identity/device-id';
import { environment } from '../../settings/environment';

/** Names the phone that asks. */
@Injectable({ providedIn: 'root' })
export class DeviceIdInterceptor implements HttpInterceptor {
  private readonly platform = inject(Platform);

  intercept(request: HttpRequest<unknown>, next: HttpHandler) {
    // On the web, or in an app build that doesn't run as hybrid, no id is read.
    if (!environment.isMobileApp || !this.platform.is('hybrid')) return next.handle(request);
    return from(readDeviceId()).pipe(
      switchMap((id) => next.handle(request.clone({ setHeaders: { 'X-Device-Id': id } }))),
    );
  }
}
