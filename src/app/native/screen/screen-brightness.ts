import { pluginAdapter } from '../bridge/plugin-adapter';

let browserBrightness = 1;

/** Brightness runs from 0 to 1. On Android, -1 stands for the phone's own setting. */
export const screenBrightness = pluginAdapter('ScreenBrightness', {
  getBrightness: async () => ({ brightness: browserBrightness }),
  setBrightness: async ({ brightness }) => {
    browserBrightness = brightness;
  },
});
