import { onTestFinished } from 'vitest';
import type { ShellPlugins } from '../app/native/bridge/shell-plugins';

/** Fakes of some methods of some plugins, checked against their packages' types. */
export type FakePlugins = { [Name in keyof ShellPlugins]?: Partial<ShellPlugins[Name]> };

/** Puts the fakes on the bridge until the test ends. With `isShell`, the app also believes it is installed. */
export function installFakePlugins(plugins: FakePlugins, { isShell = false } = {}): void {
  Object.assign(globalThis, { Capacitor: { Plugins: plugins, isNativePlatform: () => isShell } });
  onTestFinished(() => void Reflect.deleteProperty(globalThis, 'Capacitor'));
}
