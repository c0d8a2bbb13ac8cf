/*
 * Turns a brand's configuration into the providers of the app. Settings are written into the
 * shared `environment` object, and each service that the brand leaves out falls back to a default,
 * except push, which then isn't registered here at all.
 */
import { type EnvironmentProviders, type Provider, type Type, makeEnvironmentProviders } from '@angular/core';
import type { HttpInterceptor } from '@angular/common/http';
import { provideHttp } from './core/http/provide-http';
import { ZenmurLoyaltyProvider } from './core/providers/loyalty-provider';
import { ZenmurMapProvider } from './core/providers/map-provider';
import { type PushProvider, ZenmurPushProviders } from './core/providers/push-provider';
import { ZenmurSSOProvider } from './core/providers/sso-provider';
import { type Environment, environment } from './core/settings/environment';
import { GoogleMapProvider } from './locations/map/google-map-provider';
import { DefaultLoyaltyProvider } from './state/loyalty/default-loyalty-provider';
import { OloIDPService } from './state/sso/olo-idp.service';

/** What a brand brings to the platform. */
export interface ZenmurConfig {
  /** Laid over the settings. */
  environment: Partial<Environment>;
  /**
   * Bound with `useExisting`, so the class must be injectable in its own right, as must those for
   * loyalty and the map.
   */
  ssoProvider?: Type<ZenmurSSOProvider>;
  loyaltyProvider?: Type<ZenmurLoyaltyProvider>;
  mapProvider?: Type<ZenmurMapProvider>;
  /**
   * One class or a list of them; both end up as a list.
   */
  pushProviders?: Type<PushProvider> | Type<PushProvider>[];
  httpInterceptors?: Type<HttpInterceptor>[];
}

/** The platform, to be built into a brand's app. */
export const ZenmurModule = {
  forRoot(config: ZenmurConfig): EnvironmentProviders {
    // Changes the shared object in place, so whoever imported it sees the brand's values. The copy
    // is shallow: a nested object replaces the default one whole.
    Object.assign(environment, config.environment);
    // `useExisting` makes the token an alias, so asking for the token or for the class gives the
    // same instance.
    const providers: (Provider | EnvironmentProviders)[] = [
      { provide: ZenmurSSOProvider, useExisting: config.ssoProvider ?? OloIDPService },
      { provide: ZenmurLoyaltyProvider, useExisting: config.loyaltyProvider ?? DefaultLoyaltyProvider },
      { provide: ZenmurMapProvider, useExisting: config.mapProvider ?? GoogleMapProvider },
      provideHttp(config.httpInterceptors),
    ];
    if (config.pushProviders) {
      // `flat` turns both [A] and [[A, B]] into a plain list. The value holds the classes
      // themselves, not instances.
      providers.push({ provide: ZenmurPushProviders, useValue: [config.pushProviders].flat() });
    }
    return makeEnvironmentProviders(providers);
  },
};
