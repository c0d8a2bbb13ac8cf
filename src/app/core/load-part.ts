import { type ProviderToken, type Type, Injector, inject } from '@angular/core';

/** Modules that loaded on a retry, by their original address, so that each module and its services exist once. */
const recovered: Record<string, Promise<unknown>> = {};

/**
 * Loads a part of the app that the first page does without. When its file can't be fetched, the failure has no message,
 * so that screens show their own text in place of the browser's "Failed to fetch …/chunk.js".
 */
export function loadPart<T>(load: () => Promise<T>): Promise<T> {
  return importWithRetry(load).catch((cause: unknown) => {
    throw cause instanceof TypeError ? new Error('', { cause }) : cause;
  });
}

/** Some browsers cache a failed import until the page is reloaded, so the retry adds a query to the address. */
async function importWithRetry<T>(load: () => Promise<T>): Promise<T> {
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

/** Gives the function that loads a dialog's view, the module's export `name`. A failed load is tried again on the next call. */
export function lazyView<Name extends string>(
  load: () => Promise<Record<NoInfer<Name>, Type<unknown>>>,
  name: Name,
): () => Promise<Type<unknown>> {
  return async () => (await loadPart(load))[name];
}

/** Injects a service whose code is loaded on first use. A failed load is tried again on the next use. */
export function injectPart<P, T>(
  load: () => Promise<P>,
  serviceIn: (part: P) => ProviderToken<T>,
): () => Promise<T> {
  const injector = inject(Injector);
  return async () => injector.get(serviceIn(await loadPart(load)));
}
