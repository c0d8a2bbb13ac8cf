import type { KeyboardInfo } from '@capacitor/keyboard';
import { listenToWindow } from '../bridge/listener';
import { pluginAdapter } from '../bridge/plugin-adapter';

/** The soft keyboard. */
export const keyboard = pluginAdapter('Keyboard', {
  hide: async () => {},
  setAccessoryBarVisible: async () => {},
  addListener: (event: string, listener: (info: KeyboardInfo) => void) =>
    listenToWindow([event], () => listener({ keyboardHeight: 0 })),
});
