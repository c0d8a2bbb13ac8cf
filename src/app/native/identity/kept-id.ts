const unkept: Record<string, string> = {};

/** An id that the browser keeps. Where storage is full or switched off, it lasts as long as the page. */
export function keptId(storage: 'localStorage' | 'sessionStorage', key: string, make: () => string): string {
  try {
    const known = window[storage].getItem(key);
    if (known) return known;
    const id = make();
    window[storage].setItem(key, id);
    return id;
  } catch {
    // Where storage is blocked, the id lasts as long as the page.
    return (unkept[key] ??= make());
  }
}
