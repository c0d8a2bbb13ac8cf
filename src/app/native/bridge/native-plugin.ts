/** A plugin of the native shell that the app runs in; undefined in a browser. */
export function nativePlugin<T>(name: string): T | undefined {
  return (globalThis as { Capacitor?: { Plugins?: Record<string, any> } }).Capacitor?.Plugins?.[name];
}
