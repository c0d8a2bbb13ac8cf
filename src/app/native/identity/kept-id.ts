const idsInMemory: Record<string, string> = {};

/** An id in the browser's storage, made on first use. Without storage it lasts as long as the page. */
export function keptId(storage: 'localStorage' | 'sessionStorage', key: string, make: () => string): string {
  try {
    const known = window[storage].getItem(key);
    if (known) return known;
    const id = make();
    window[storage].setItem(key, id);
    return id;
  } catch {
    // Storage is full or blocked.
    return (idsInMemory[key] ??= make());
  }
}
