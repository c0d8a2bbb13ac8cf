import { type ProviderToken, Injector, inject } from '@angular/core';

/** Modules that loaded on a retry, by their original address, so that each module and its services exist once. */
const recovered: Record<string, Promise<unknown>> = {};

/**
 * Loads a part of the app that the first page does without. Some browsers cache a failed import until the page is
 * reloaded, so the retry adds a query to the address.
 */
export async function loadPart<T>(load: () => Promise<T>): Promise<T> {
  try {
    return await load();
  } catch (failure) {
    const [address] = /https?:\S+?\.js/.exec(String(failure)) ?? [];
    if (!address) throw failure;
    recovered[address] ??= import(/* @vite-ignore */ `${address}?${Date.now()}`);
    return (recovered[address] as Promise<T>).catch((again: unknown) => {
      delete recovered[address];
      throw again;
    });
  }
}

/** Injects a service whose code is loaded on first use. A failed load is tried again on the next use. */
export function injectPart<P, T>(
  load: () => Promise<P>,
  serviceIn: (part: P) => ProviderToken<T>,
): () => Promise<T> {
  const injector = inject(Injector);
  return async () => injector.get(serviceIn(await loadPart(load)));
}
