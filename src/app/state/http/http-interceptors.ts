import { DeviceIdInterceptor } from '../../core/http/interceptors/device-id-interceptor';
import { ForceRefreshCacheInterceptor } from '../../core/http/interceptors/force-refresh-cache-interceptor';
import { PunchhBearerInterceptor } from './punchh-bearer-interceptor';
import { PunchhHeadersInterceptor } from './punchh-headers-interceptor';

/** The app's own interceptors, as `provideHttp` takes them. Nobody waits for the device id of a cached answer. */
export const httpInterceptors = [
  DeviceIdInterceptor,
  ForceRefreshCacheInterceptor,
  PunchhBearerInterceptor,
  PunchhHeadersInterceptor,
];
