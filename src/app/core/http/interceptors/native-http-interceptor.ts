import type { HttpEvent, HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { type Observable, defer } from 'rxjs';
import { injectPart } from '../../load-part';
import { environment } from '../../settings/environment';

const isOn = () => environment.isMobileApp && environment.enableNativeHTTP;

/** Ends the chain on phones that send their requests natively. */
@Injectable({ providedIn: 'root' })
export class NativeHttpInterceptor implements HttpInterceptor {
  private readonly transport = injectPart(
    () => import('../native-transport'),
    (part) => part.NativeTransport,
  );

  constructor() {
    // What fails here is tried again, and told, with the first request.
    if (isOn())
      this.transport().then(
        (transport) => transport.initClientAuth(),
        () => {},
      );
  }

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    if (!isOn()) return next.handle(request);
    return defer(async () => (await this.transport()).handleNativeRequest(request));
  }
}
