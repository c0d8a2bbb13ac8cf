import { nativePlugin } from '../bridge/native-plugin';
import { keptId } from './kept-id';

/** The phone's id; in a browser, a random id that is kept in local storage. */
export async function readDeviceId(): Promise<string> {
  const device = nativePlugin('Device');
  if (!device) return keptId('localStorage', 'device-id', () => Math.random().toString(36).slice(2));
  return (await device.getId()).identifier;
}
