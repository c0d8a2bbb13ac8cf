import { type ListenerHandle, onWindow } from '../bridge/listener';
import { pluginAdapter } from '../bridge/plugin-adapter';

interface Keyboard {
  hide(): Promise<void>;
  addListener(event: 'keyboardWillShow' | 'keyboardWillHide', listener: () => void): Promise<ListenerHandle>;
}

/** The soft keyboard. */
export const keyboard = pluginAdapter<Keyboard>('Keyboard', {
  hide: async () => {},
  addListener: (event, listener) => onWindow([event], listener),
});
