import type { HttpEvent, HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { type Observable, defer } from 'rxjs';
import { environment } from '../../settings/environment';
import type { NativeTransport } from '../native-transport';

const isOn = () => environment.isMobileApp && environment.enableNativeHTTP;

/** Ends the chain on phones that send their requests natively. */
@Injectable({ providedIn: 'root' })
export class NativeHttpInterceptor implements HttpInterceptor {
  private readonly platform = inject(Platform);
  private transport?: Promise<NativeTransport>;

  constructor() {
    if (isOn()) void this.load().then((transport) => transport.initClientAuth());
  }

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    if (!isOn()) return next.handle(request);
    return defer(async () => (await this.load()).handleNativeRequest(request));
  }

  private load() {
    this.transport ??= import('../native-transport').then(
      ({ NativeTransport }) => new NativeTransport(() => this.platform.ready()),
    );
    return this.transport;
  }
}
