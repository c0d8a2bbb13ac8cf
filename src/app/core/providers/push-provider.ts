import { Injectable, InjectionToken, type Type } from '@angular/core';

/** Somebody who wants to hear of push tokens and notifications. */
export interface PushProvider {
  initProvider(): unknown;
  onPushTokenReceived(token: any): unknown;
  getProvider(): unknown;
  onPushNotificationReceived(notification: any): unknown;
  pushNotificationActionPerformed(action: any): unknown;
}

@Injectable({ providedIn: 'root' })
export class NoopPushProvider implements PushProvider {
  initProvider() {
    return null;
  }
  onPushTokenReceived(_token: any) {
    return null;
  }
  getProvider() {
    return null;
  }
  onPushNotificationReceived(_notification: any) {
    return null;
  }
  pushNotificationActionPerformed(_action: any) {
    return null;
  }
}

/** The classes, not their instances: whoever uses them asks the injector for each. */
export const ZenmurPushProviders = new InjectionToken<Type<PushProvider>[]>('ZenmurPushProviders', {
  providedIn: 'root',
  factory: () => [NoopPushProvider],
});
