import type { Style } from '@capacitor/status-bar';
import { pluginAdapter } from '../bridge/plugin-adapter';

const plugin = pluginAdapter('StatusBar', {
  setStyle: async () => {},
  setOverlaysWebView: async () => {},
  setBackgroundColor: async () => {},
});

export const statusBar = {
  ...plugin,
  /** "LIGHT" is dark text for a light background. Takes the enum's value: importing it bundles the package. */
  setStyle: ({ style }: { style: `${Style}` }) => plugin.setStyle({ style: style as Style }),
};
