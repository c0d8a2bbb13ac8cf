import { Injectable, InjectionToken, type Type } from '@angular/core';
import type { ActionPerformed, PushNotificationSchema, Token } from '@capacitor/push-notifications';

/** A messaging service that the app tells about its push token and about notifications. */
export interface PushProvider {
  initProvider(): unknown;
  onPushTokenReceived(token: Token): unknown;
  getProvider(): unknown;
  onPushNotificationReceived(notification: PushNotificationSchema): unknown;
  pushNotificationActionPerformed(action: ActionPerformed): unknown;
}

@Injectable({ providedIn: 'root' })
export class NoopPushProvider implements PushProvider {
  initProvider() {
    return null;
  }
  onPushTokenReceived(_token: Token) {
    return null;
  }
  onPushNotificationReceived(_notification: PushNotificationSchema) {
    return null;
  }
  pushNotificationActionPerformed(_action: ActionPerformed) {
    return null;
  }

  // The platform's interface: nothing in this app uses what follows.

  getProvider() {
    return null;
  }
}

/** Lists the provider classes; the push service gets an instance of each from the injector. */
export const ZenmurPushProviders = new InjectionToken<Type<PushProvider>[]>('ZenmurPushProviders', {
  providedIn: 'root',
  factory: () => [NoopPushProvider],
});
