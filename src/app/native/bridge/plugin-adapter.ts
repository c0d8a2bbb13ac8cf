import { nativePlugin } from './native-plugin';

type Plugin<T> = { [M in keyof T]: (options?: any, listener?: any) => Promise<unknown> };

interface NativeCall {
  plugin: string;
  call: string;
  options?: unknown;
}

/** What the app asked of a phone while it ran in a browser, oldest first; also at `window.nativeCalls`. */
export const nativeCalls: NativeCall[] = [];
Object.assign(globalThis, { nativeCalls });

/** A plugin of the phone; where there is none, `browser` answers in its place, and the call is recorded. */
export function pluginAdapter<T extends Plugin<T>>(name: string, browser: T): T {
  const run = (call: keyof T & string) => async (options?: unknown, listener?: unknown) => {
    const plugin = nativePlugin<T>(name);
    if (!plugin) nativeCalls.push({ plugin: name, call, options });
    return (plugin ?? browser)[call](options, listener);
  };
  return Object.fromEntries(Object.keys(browser).map((call) => [call, run(call as keyof T & string)])) as T;
}
