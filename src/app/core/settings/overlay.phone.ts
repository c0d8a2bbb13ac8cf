import type { PlatformConfig } from '@ionic/angular';
import { overlay } from './overlay';
import { loadStandInWallet, standIn } from './stand-in';

const page = new URL(location.href);

overlay(standIn(page));

/** What the app takes the device for. Only an iPhone has the wallet's plugin, so with the stand-in's it is one. */
export const platform: PlatformConfig = {
  hybrid: () => true,
  ...(loadStandInWallet(page) && { ios: () => true, android: () => false }),
};
