import { pluginAdapter } from '../bridge/plugin-adapter';

interface ScreenBrightness {
  /** Between 0 and 1. */
  getBrightness(): Promise<{ brightness: number }>;
  setBrightness(options: { brightness: number }): Promise<void>;
}

let inBrowser = 1;

export const screenBrightness = pluginAdapter<ScreenBrightness>('ScreenBrightness', {
  getBrightness: async () => ({ brightness: inBrowser }),
  setBrightness: async ({ brightness }) => {
    inBrowser = brightness;
  },
});
