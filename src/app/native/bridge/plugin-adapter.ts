import { nativePlugin } from './native-plugin';
import type { ShellPlugins } from './shell-plugins';

interface NativeCall {
  plugin: string;
  call: string;
  options?: unknown;
}

type Methods = Record<string, (options?: unknown, listener?: unknown) => unknown>;

/** The calls that a web fallback answered, oldest first. Browser tests read them at `window.nativeCalls`. */
export const nativeCalls: NativeCall[] = [];
Object.assign(globalThis, { nativeCalls });

/** Only the last thousand are kept, as a page can stay open for days. */
export function recordNativeCall(call: NativeCall): void {
  if (nativeCalls.push(call) > 1000) nativeCalls.shift();
}

/**
 * The methods of a plugin that the app uses: those that `fallback` implements. Each call goes to the shell's
 * plugin, or to the fallback where there is none.
 */
export function pluginAdapter<Name extends keyof ShellPlugins, Method extends keyof ShellPlugins[Name]>(
  name: Name,
  fallback: Pick<ShellPlugins[Name], Method>,
): Pick<ShellPlugins[Name], Method> {
  const adapter: Methods = {};
  for (const call of Object.keys(fallback)) {
    // Async, because the bridge's own `addListener` returns its handle without the promise that the types declare.
    adapter[call] = async (options, listener) => {
      const plugin = nativePlugin(name);
      if (!plugin) recordNativeCall({ plugin: name, call, options });
      return ((plugin ?? fallback) as Methods)[call](options, listener);
    };
  }
  return adapter as typeof fallback;
}
