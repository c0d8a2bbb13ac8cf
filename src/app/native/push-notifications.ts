import type { PermissionStatus } from '@capacitor/push-notifications';
import { pluginAdapter } from './bridge/plugin-adapter';

/** A browser without the Notification API counts as having denied it. */
const toStatus = (permission: NotificationPermission = 'denied'): PermissionStatus => ({
  receive: permission === 'default' ? 'prompt' : permission,
});

export const pushNotifications = pluginAdapter('PushNotifications', {
  checkPermissions: async () => toStatus(globalThis.Notification?.permission),
  requestPermissions: async () => toStatus(await globalThis.Notification?.requestPermission()),
  // A browser gets no push token, so nothing ever arrives.
  register: async () => {},
  addListener: async () => ({ remove: async () => {} }),
  removeAllListeners: async () => {},
  removeAllDeliveredNotifications: async () => {},
});
