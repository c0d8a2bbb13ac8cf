import { makeEnvironmentProviders, provideAppInitializer } from '@angular/core';
import { AngularDelegate, ConfigToken, provideComponentInputBinding } from '@ionic/angular/common';
import { ModalController } from '@ionic/angular/modal-controller';
import { type IonicConfig, initialize } from '@ionic/core/components';

/**
 * Sets Ionic up as its `provideIonicAngular` does, but without the popover controller, which would load and register
 * the popover element on the first page. `PopoverService` brings it along. Keep `@ionic/core` and `@ionic/angular` at
 * the same version, or there are two copies of the core.
 */
export const provideIonic = (config: IonicConfig & { useSetInputAPI: boolean }) =>
  makeEnvironmentProviders([
    { provide: ConfigToken, useValue: config },
    provideAppInitializer(() => {
      // Without this class Ionic hides its elements until a hydration that never comes.
      document.documentElement.classList.add('ion-ce');
      initialize(config);
    }),
    provideComponentInputBinding(),
    AngularDelegate,
    ModalController,
  ]);
