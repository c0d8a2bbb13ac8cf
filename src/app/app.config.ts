import { provideHttpClient, withInterceptorsFromDi, withXhr } from '@angular/common/http';
import { ApplicationConfig, provideZonelessChangeDetection } from '@angular/core';
import { RouteReuseStrategy, provideRouter } from '@angular/router';
import { IonicRouteStrategy, PlatformConfig, provideIonicAngular } from '@ionic/angular';

export const appConfig = (platform?: PlatformConfig): ApplicationConfig => ({
  providers: [
    provideZonelessChangeDetection(),
    provideIonicAngular({ useSetInputAPI: true, mode: 'ios', ...(platform && { platform }) }),
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    provideRouter([]),
    provideHttpClient(withInterceptorsFromDi(), withXhr()),
  ],
});
