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

/** Shows the bar over the keyboard, with "Done" and the arrows that lead from field to field. */
export function showKeyboardBar(): void {
  // Only iPhones have it; other phones refuse the call.
  keyboard.setAccessoryBarVisible({ isVisible: true }).catch(() => {});
}
