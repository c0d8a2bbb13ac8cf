import type { PluginListenerHandle } from '@capacitor/core';

/** Listens to window events, and returns the same kind of handle as a plugin's `addListener`. */
export async function listenToWindow(events: string[], listener: () => void): Promise<PluginListenerHandle> {
  for (const event of events) window.addEventListener(event, listener);
  return {
    remove: async () => {
      for (const event of events) window.removeEventListener(event, listener);
    },
  };
}
