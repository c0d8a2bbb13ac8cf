import { type ProviderToken, Injector, inject } from '@angular/core';

/** Parts that only arrived under another address, by their own: each exists once, as its services do. */
const recovered: Record<string, Promise<any>> = {};

/**
 * Loads a part of the app that the first page does without. Some browsers count a file that didn't arrive as lost until
 * the page is loaded anew; under another address they ask for it again.
 */
export async function loadPart<T>(load: () => Promise<T>): Promise<T> {
  try {
    return await load();
  } catch (failure) {
    const [address] = /https?:\S+?\.js/.exec(String(failure)) ?? [];
    if (!address) throw failure;
    recovered[address] ??= import(/* @vite-ignore */ `${address}?${Date.now()}`);
    return recovered[address].catch((again) => {
      delete recovered[address];
      throw again;
    });
  }
}

/** A service whose code is loaded when somebody asks for it. One that didn't arrive is asked for again the next time. */
export function injectPart<P, T>(
  load: () => Promise<P>,
  serviceIn: (part: P) => ProviderToken<T>,
): () => Promise<T> {
  const injector = inject(Injector);
  return async () => injector.get(serviceIn(await loadPart(load)));
}
