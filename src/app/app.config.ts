import { ApplicationConfig, inject, provideAppInitializer } from '@angular/core';
import { REMOVE_STYLES_ON_COMPONENT_DESTROY } from '@angular/platform-browser';
import {
  RouteReuseStrategy,
  provideRouter,
  withDisabledInitialNavigation,
  withPreloading,
  withRouterConfig,
} from '@angular/router';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { AnimationController } from '@ionic/angular/animation-controller';
import { customOrderTypeViews } from './open-order/order-type/custom-order-type-views';
import { OrderTypeViews } from './open-order/order-type/order-type-views';
import { environment } from './core/settings/environment';
import { provideTexts } from './core/texts/provide-texts';
import { MapboxMapProvider } from './locations/map/mapbox-map-provider';
import { QuietPreloading } from './shell/routes/quiet-preloading';
import { TabsPageModule } from './shell/routes/tabs.routes';
import { prefetchRestaurants } from './shell/start/prefetch-restaurants';
import { provideIonic } from './shell/start/provide-ionic';
import { startTrackingLater } from './shell/start/late-tracking';
import { AppStateActions } from './state/app/app-state-actions';
import { CustomAppStateActions } from './state/app/custom-app-state-actions';
import { httpInterceptors } from './state/http/http-interceptors';
import { PunchhLoyaltyService } from './state/loyalty/punchh-loyalty.service';
import { provideRootState } from './state/root-state';
import { PunchhIDPService } from './state/sso/punchh-idp.service';
import { StoreConfigLoader } from './state/persistence/store-config-loader';
import { BusyView } from './widgets/busy/busy.directive';
import { DefaultBusyComponent } from './widgets/busy/custom-default-busy.component';
import { ZenmurModule } from './zenmur.module';

/** A function, because the settings may only be read after the build's overlay has been applied. */
export const appConfig = (): ApplicationConfig => ({
  providers: [
    provideIonic({
      useSetInputAPI: true,
      mode: 'ios',
      animated: !matchMedia('(prefers-reduced-motion: reduce)').matches,
      // On the web, pages change at once and the browser's own gesture goes back.
      ...(!environment.isMobileApp && {
        navAnimation: () => new AnimationController().create(),
        swipeBackEnabled: false,
      }),
      ...(environment.platform && { platform: environment.platform }),
    }),
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    // Each style sheet that comes or goes has the browser index all rules anew, in the middle of a tap.
    { provide: REMOVE_STYLES_ON_COMPONENT_DESTROY, useValue: false },
    provideRouter(
      TabsPageModule,
      withRouterConfig({ onSameUrlNavigation: 'reload' }),
      withPreloading(QuietPreloading),
      // The phone app has no address bar: it chooses its first page by itself.
      ...(environment.isMobileApp ? [withDisabledInitialNavigation()] : []),
    ),
    provideRootState(),
    provideTexts(),
    ZenmurModule.forRoot({
      environment,
      ssoProvider: PunchhIDPService,
      loyaltyProvider: PunchhLoyaltyService,
      mapProvider: MapboxMapProvider,
      pushProviders: [],
      httpInterceptors,
    }),
    { provide: AppStateActions, useExisting: CustomAppStateActions },
    { provide: BusyView, useValue: DefaultBusyComponent },
    { provide: OrderTypeViews, useValue: customOrderTypeViews },
    // Before the refresh of the kept state, which can raise events.
    provideAppInitializer(startTrackingLater),
    provideAppInitializer(prefetchRestaurants),
    // Nothing waits for the promise: at a slow connection the guest would see an empty frame meanwhile.
    provideAppInitializer(() => void inject(StoreConfigLoader).load()),
  ],
});
