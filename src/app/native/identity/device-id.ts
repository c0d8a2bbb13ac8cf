import { keptId } from './kept-id';
import { nativePlugin } from '../bridge/native-plugin';

interface Device {
  /** `uuid` in older versions of the plugin. */
  getId(): Promise<{ uuid?: string; identifier?: string }>;
}

/** What tells this device from others; in a browser, an id that it keeps. Asked for with every request. */
export async function readDeviceId(): Promise<string> {
  const device = nativePlugin<Device>('Device');
  if (!device) return keptId('localStorage', 'device-id', () => Math.random().toString(36).slice(2));
  const { uuid, identifier } = await device.getId();
  return (uuid || identifier)!;
}
