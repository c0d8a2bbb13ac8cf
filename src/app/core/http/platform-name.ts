import { DevicePlatform } from '../models/enums';
import { environment } from '../settings/environment';

export const WEB_APP = 'web app';
export const KIOSK_APP = 'kiosk app';
export const IOS_APP = 'ios app';
export const ANDROID_APP = 'android app';

/** What the app runs on; `isOn` is the UI kit's test of the device. */
export function platformName(isOn: (device: DevicePlatform) => boolean): string {
  if (!environment.isMobileApp) return environment.isKiosk ? KIOSK_APP : WEB_APP;
  if (isOn(DevicePlatform.IOS)) return IOS_APP;
  return isOn(DevicePlatform.Android) ? ANDROID_APP : WEB_APP;
}

/** The same in one word, for the backend: "web", "kiosk", "ios" or "android". */
export const platformWord = (name: string): string => name.replace('app', '').trim().toLowerCase();
