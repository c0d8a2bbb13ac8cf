import { pluginAdapter } from '../bridge/plugin-adapter';

interface StatusBar {
  /** LIGHT is for a light background: its text is dark. */
  setStyle(options: { style: 'LIGHT' | 'DARK' }): Promise<void>;
  setOverlaysWebView(options: { overlay: boolean }): Promise<void>;
  setBackgroundColor(options: { color: string }): Promise<void>;
}

export const statusBar = pluginAdapter<StatusBar>('StatusBar', {
  setStyle: async () => {},
  setOverlaysWebView: async () => {},
  setBackgroundColor: async () => {},
});
