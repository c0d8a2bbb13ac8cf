/** What a plugin gives for a listener: the way to end it. */
export interface ListenerHandle {
  remove(): Promise<void>;
}

/** Listens to events of the browser window as a plugin would to the phone's. */
export async function onWindow(events: string[], listener: () => void): Promise<ListenerHandle> {
  for (const event of events) window.addEventListener(event, listener);
  return {
    remove: async () => {
      for (const event of events) window.removeEventListener(event, listener);
    },
  };
}
