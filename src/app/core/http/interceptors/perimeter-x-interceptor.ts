/*
 * Copies the bot defence's cookies from the page into a request header while the defence is
 * switched on, whatever host the request goes to.
 */
import type { HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { environment } from '../../settings/environment';

/** Hands on the bot defence's cookies, which don't reach another host by themselves. */
@Injectable({ providedIn: 'root' })
export class PerimeterXInterceptor implements HttpInterceptor {
  intercept(request: HttpRequest<unknown>, next: HttpHandler) {
    if (!environment.pxEnabled) return next.handle(request);
    const perimeterX = document.cookie.split(';').filter((cookie) => cookie.trim().startsWith('_px'));
    // Without such a cookie the length is 0, and spreading 0 adds nothing: the header is left out,
    // while the content type is set either way.
    const setHeaders = { 'Content-Type': 'application/json', ...(perimeterX.length && { perimeterX }) };
    return next.handle(request.clone({ setHeaders }));
  }
}
