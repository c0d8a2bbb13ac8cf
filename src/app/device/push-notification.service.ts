/*
 * Connects Capacitor's push plugin with the push providers that are configured for the app. On
 * construction in the mobile app it creates the providers, listens to the plugin and registers;
 * from then on a token goes to the app state and the providers, and notifications and taps on them
 * go to the providers. Registering doesn't ask the guest for permission: that is a separate path,
 * which callers start with `requestPushPermissions`.
 */
import { Injectable, Injector, type OnDestroy, inject } from '@angular/core';
import type { PushNotificationSchema, Token } from '@capacitor/push-notifications';
import { Platform } from '@ionic/angular/platform';
import type { Subscription } from 'rxjs';
import { PushTokens } from '../core/models/account/user';
import { PermissionState } from '../core/models/enums';
import { type PushProvider, ZenmurPushProviders } from '../core/providers/push-provider';
import { environment } from '../core/settings/environment';
import { pushNotifications } from '../native/push-notifications';
import { AppStateActions } from '../state/app/app-state-actions';
import { DeviceService } from './device.service';

const ignore = () => {};

/** Asks for the permission to notify, and connects the phone's push service with the brand's push providers. */
@Injectable({ providedIn: 'root' })
export class PushNotificationService implements OnDestroy {
  private readonly deviceService = inject(DeviceService);
  private readonly injector = inject(Injector);
  private readonly platform = inject(Platform);
  private readonly appStateActions = inject(AppStateActions);
  private readonly providerTypes = inject(ZenmurPushProviders);
  private providers: PushProvider[] = [];
  private resumes?: Subscription;

  constructor() {
    // Without providers nobody would receive a token, so the plugin is left alone.
    if (environment.isMobileApp && this.providerTypes.length) void this.init();
  }

  async init(): Promise<void> {
    // The providers are in place before the listeners, since the handlers loop over this list and
    // an event that met an empty one would be lost to them.
    this.providers = this.providerTypes.map((type) => this.injector.get(type));
    for (const provider of this.providers) provider.initProvider();
    console.log('PushNotificationService init');
    try {
      // Listening comes before registering, or a token that arrives quickly would find no
      // listener. If one listener can't be added, the registration is skipped.
      await this.listenToPlugin();
      await pushNotifications.register();
    } catch (failure) {
      console.error(failure);
    }
    // Outside the `try`, so that old notifications are cleared even when registering failed.
    await pushNotifications.removeAllDeliveredNotifications().catch(console.error);
    console.log('PushNotifications.register() complete.');
    this.resumes = this.platform.resume.subscribe(() => {
      pushNotifications.removeAllDeliveredNotifications().catch(ignore);
    });
  }

  /** Asks for notifications; after an earlier refusal, with `askSettings`, by way of the system settings. */
  async requestPushPermissions(askSettings = false): Promise<PermissionState | undefined> {
    const state = toPermissionState(await pushNotifications.checkPermissions());
    if (state === PermissionState.denied) {
      // A system that was refused doesn't prompt again, so the settings are the only way left.
      // Without `askSettings`, or when the settings weren't opened, the answer stays denied.
      if (!askSettings || !(await this.deviceService.askToGoToSettings('notification'))) return state;
      // The guest may change the permission or not while away, so it is read afresh on the return.
      await this.deviceService.waitForResume();
      return this.getPushPermissionStatus();
    }
    // Covers "prompt" and "prompt-with-rationale". Granted and unknown states are returned without
    // asking.
    return state?.startsWith('prompt')
      ? toPermissionState(await pushNotifications.requestPermissions())
      : state;
  }

  async getPushPermissionStatus(): Promise<PermissionState | undefined> {
    const state = toPermissionState(await pushNotifications.checkPermissions());
    console.log('getPushPermissionStatus: ', state);
    return state;
  }

  onPushTokenReceived(token: Token): void {
    // Without the token itself: whoever has it can address this phone.
    console.log('onPushTokenReceived');
    const isAndroid = this.platform.is('android');
    // On iOS a token "x" becomes `apnToken: "x"` with readability false; on Android it fills both
    // `gcmToken` and `fcmToken`, with readability true.
    const tokens = new PushTokens({
      apnToken: this.platform.is('ios') ? token.value : undefined,
      ...(isAndroid && { gcmToken: token.value, fcmToken: token.value }),
      gcmTokenReadability: isAndroid,
    });
    this.appStateActions.setPushTokens(tokens);
    for (const provider of this.providers) provider.onPushTokenReceived(token);
  }

  onPushNotificationReceived(notification: PushNotificationSchema): void {
    console.log('onPushNotificationReceived', JSON.stringify(notification));
    for (const provider of this.providers) provider.onPushNotificationReceived(notification);
  }

  ngOnDestroy(): void {
    // Removes the plugin's listeners altogether, not just those added by this service.
    pushNotifications.removeAllListeners().catch(ignore);
    this.resumes?.unsubscribe();
  }

  private listenToPlugin(): Promise<unknown> {
    const { addListener } = pushNotifications;
    return Promise.all([
      addListener('registration', (token) => this.onPushTokenReceived(token)),
      addListener('pushNotificationReceived', (message) => this.onPushNotificationReceived(message)),
      addListener('registrationError', (error) => {
        // Guests never see a registration error; test builds show it, since it would otherwise
        // pass unnoticed on a phone.
        if (environment.production) return;
        alert(
          `(this message will not be shown in production) Error on registration: ${JSON.stringify(error)}`,
        );
      }),
      addListener('pushNotificationActionPerformed', (action) => {
        for (const provider of this.providers) provider.pushNotificationActionPerformed(action);
      }),
    ]);
  }
}

/** Undefined for a state that the app doesn't know. */
const toPermissionState = ({ receive }: { receive: string }): PermissionState | undefined =>
  PermissionState[receive as keyof typeof PermissionState];
