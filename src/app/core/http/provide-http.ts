import {
  HTTP_INTERCEPTORS,
  type HttpInterceptor,
  provideHttpClient,
  withInterceptorsFromDi,
  withXhr,
} from '@angular/common/http';
import { type EnvironmentProviders, type Type, makeEnvironmentProviders } from '@angular/core';
import { ApiCdnInterceptor } from './interceptors/api-cdn-interceptor';
import { ChallengeInterceptor } from './interceptors/challenge-interceptor';
import { ClientHeadersInterceptor } from './interceptors/client-headers-interceptor';
import { CredentialsInterceptor } from './interceptors/credentials-interceptor';
import { DeviceIdInterceptor } from './interceptors/device-id-interceptor';
import { DotSegmentInterceptor } from './interceptors/dot-segment-interceptor';
import { ForceRefreshCacheInterceptor } from './interceptors/force-refresh-cache-interceptor';
import { NativeHttpInterceptor } from './interceptors/native-http-interceptor';
import { PerimeterXInterceptor } from './interceptors/perimeter-x-interceptor';
import { PlatformHeaderInterceptor } from './interceptors/platform-header-interceptor';
import { TimeLimitInterceptor } from './interceptors/time-limit-interceptor';

/** Outermost first. The last ones act on what the others made of the request. */
const platformChain: Type<HttpInterceptor>[] = [
  DotSegmentInterceptor,
  TimeLimitInterceptor,
  ClientHeadersInterceptor,
  PerimeterXInterceptor,
  PlatformHeaderInterceptor,
  ApiCdnInterceptor,
  CredentialsInterceptor,
  ChallengeInterceptor,
  NativeHttpInterceptor,
];

/**
 * The HTTP client with the chain that every request passes.
 *
 * The app's own interceptors come before the platform's, the last one listed first. What stands behind the
 * cache in the list runs for every request, what stands before it only for those that go out.
 */
export function provideHttp(
  httpInterceptors: Type<HttpInterceptor>[] = [DeviceIdInterceptor, ForceRefreshCacheInterceptor],
): EnvironmentProviders {
  const chain = [...httpInterceptors.toReversed(), ...platformChain];
  return makeEnvironmentProviders([
    // Over fetch, a request without an answer would lack the event by which sign-in knows it.
    provideHttpClient(withInterceptorsFromDi(), withXhr()),
    chain.map((useExisting) => ({ provide: HTTP_INTERCEPTORS, useExisting, multi: true })),
  ]);
}
