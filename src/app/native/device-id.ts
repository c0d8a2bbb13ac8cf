import { nativePlugin } from './native-plugin';

interface Device {
  /** `uuid` in older versions of the plugin. */
  getId(): Promise<{ uuid?: string; identifier?: string }>;
}

const storageKey = 'device-id';

/** What tells this device from others; in a browser, an id that it keeps. Asked for with every request. */
export async function readDeviceId(): Promise<string> {
  const device = nativePlugin<Device>('Device');
  if (device) {
    const { uuid, identifier } = await device.getId();
    return (uuid || identifier)!;
  }
  const id = localStorage.getItem(storageKey) ?? Math.random().toString(36).slice(2);
  localStorage.setItem(storageKey, id);
  return id;
}
