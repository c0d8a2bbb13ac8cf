// The platform's interface: nothing in this app uses what follows.

import type { DeviceInfo } from '../native/identity/device-info';

export const isAndroidTenOrLater = ({ platform, osVersion }: DeviceInfo) =>
  platform.toLowerCase() === 'android' && Number.parseFloat(osVersion) >= 10;

/** Tells by the identifier: the first iPhones without a home button are "iPhone10,3" and "iPhone10,6". */
export function isIphoneWithoutHomeButton({ platform, model }: DeviceInfo): boolean {
  const generation = Number(/iphone(\d{1,2})/i.exec(model)?.[1]);
  return platform === 'ios' && (generation >= 11 || /iphone10,[36]/i.test(model));
}
