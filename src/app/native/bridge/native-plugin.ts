import type { CapacitorGlobal } from '@capacitor/core';
import type { ShellPlugins } from './shell-plugins';

/** What the shell puts on `window` before the app's code runs. A browser has none of it. */
const shell = globalThis as {
  Capacitor?: Partial<Pick<CapacitorGlobal, 'isNativePlatform'>> & { Plugins?: Partial<ShellPlugins> };
};

const reportedMissing = new Set<string>();

/** A Capacitor plugin of the shell; undefined in a browser, and in a shell that was built without it. */
export function nativePlugin<Name extends keyof ShellPlugins>(name: Name): ShellPlugins[Name] | undefined {
  const plugin = shell.Capacitor?.Plugins?.[name];
  if (!plugin) reportMissingPlugin(name);
  return plugin;
}

/** Logs once that the shell lacks a plugin, which the fallback would otherwise hide. Silent in a browser. */
export function reportMissingPlugin(name: string): void {
  if (!shell.Capacitor?.isNativePlatform?.() || reportedMissing.has(name)) return;
  reportedMissing.add(name);
  console.error(`The native plugin ${name} is missing from this shell; its web fallback answers instead.`);
}
