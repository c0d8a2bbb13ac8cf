import { pluginAdapter } from './bridge/plugin-adapter';

interface PushPermission {
  receive: string;
}

interface PushNotifications {
  checkPermissions(): Promise<PushPermission>;
  requestPermissions(): Promise<PushPermission>;
}

const named = (permission?: NotificationPermission): PushPermission => ({
  receive: permission === 'default' ? 'prompt' : (permission ?? 'denied'),
});

export const pushNotifications = pluginAdapter<PushNotifications>('PushNotifications', {
  checkPermissions: async () => named(globalThis.Notification?.permission),
  requestPermissions: async () => named(await globalThis.Notification?.requestPermission()),
});
