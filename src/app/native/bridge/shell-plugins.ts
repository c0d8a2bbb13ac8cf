/*
 * Maps each plugin name to the type of its methods, which is what lets nativePlugin and
 * pluginAdapter check names, calls and fallbacks at compile time. Everything here is a type and
 * disappears from the built code, so no plugin package is bundled because of it. The last two
 * interfaces are written by hand and have to be kept in step with the shell.
 */
import type { AdvertisingIdPlugin } from '@capacitor-community/advertising-id';
import type { SignInWithApplePlugin } from '@capacitor-community/apple-sign-in';
import type { FacebookLoginPlugin } from '@capacitor-community/facebook-login';
import type { FirebaseAnalyticsPlugin } from '@capacitor-community/firebase-analytics';
import type { ScreenBrightnessPlugin } from '@capacitor-community/screen-brightness';
import type { FirebaseCrashlyticsPlugin } from '@capacitor-firebase/crashlytics';
import type { FirebaseRemoteConfigPlugin } from '@capacitor-firebase/remote-config';
import type { AppPlugin } from '@capacitor/app';
import type { DevicePlugin } from '@capacitor/device';
import type { GeolocationPlugin } from '@capacitor/geolocation';
import type { KeyboardPlugin } from '@capacitor/keyboard';
import type { NetworkPlugin } from '@capacitor/network';
import type { PushNotificationsPlugin } from '@capacitor/push-notifications';
import type { SplashScreenPlugin } from '@capacitor/splash-screen';
import type { StatusBarPlugin } from '@capacitor/status-bar';
import type { AppReviewPlugin } from '@capawesome/capacitor-app-review';
import type { EmailComposerPlugin } from 'capacitor-email-composer';
import type { NativeSettingsPlugin } from 'capacitor-native-settings';

/** The shell's Capacitor plugins, by the name under which each registers on the bridge. */
export interface ShellPlugins {
  /**
   * A key is also the name looked up at run time in Capacitor.Plugins. A misspelt one would still
   * compile, but the lookup would find nothing and the fallback would answer even on a phone.
   */
  AdvertisingId: AdvertisingIdPlugin;
  App: AppPlugin;
  AppReview: AppReviewPlugin;
  BrazeBridge: BrazeBridgePlugin;
  Device: DevicePlugin;
  EmailComposer: EmailComposerPlugin;
  FacebookLogin: FacebookLoginPlugin;
  FirebaseAnalytics: FirebaseAnalyticsPlugin;
  FirebaseCrashlytics: FirebaseCrashlyticsPlugin;
  FirebaseRemoteConfig: FirebaseRemoteConfigPlugin;
  Geolocation: GeolocationPlugin;
  Keyboard: KeyboardPlugin;
  NativeSettings: NativeSettingsPlugin;
  Network: NetworkPlugin;
  PunchhHelper: PunchhHelperPlugin;
  PushNotifications: PushNotificationsPlugin;
  ScreenBrightness: ScreenBrightnessPlugin;
  SignInWithApple: SignInWithApplePlugin;
  SplashScreen: SplashScreenPlugin;
  StatusBar: StatusBarPlugin;
}

/** This plugin has no public package: the shell implements it on the loyalty provider's SDK. */
export interface PunchhHelperPlugin {
  getDeviceId(): Promise<{ value: string }>;
  getUserAgent(): Promise<{ value: string }>;
}

/** Nor has this one: the shell implements it on the customer-engagement SDK. */
export interface BrazeBridgePlugin {
  /**
   * Both members are strings, so structured data has to be turned into text before the call.
   */
  sendJSON(options: { key: string; value: string }): Promise<{ value: string }>;
  echo<T>(value: T): Promise<T>;
  initIt(options: object): Promise<{ results: object[] }>;
}
