import type { HttpHandler, HttpRequest } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { CachingInterceptor } from './caching-interceptor';

/** A cache that never answers for points and rewards: they change with every visit to a restaurant. */
@Injectable({ providedIn: 'root' })
export class ForceRefreshCacheInterceptor extends CachingInterceptor {
  private readonly forceRefreshEndpointsSegments = ['/qualifyingrewards', '/balance'];

  override intercept(request: HttpRequest<unknown>, next: HttpHandler) {
    if (this.forceRefreshRequest(request)) this.cache.delete(request.urlWithParams);
    return super.intercept(request, next);
  }

  private forceRefreshRequest({ url }: HttpRequest<unknown>) {
    return this.forceRefreshEndpointsSegments.some((segment) => url.includes(segment));
  }
}
