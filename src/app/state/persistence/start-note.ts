import type { Basket } from '../../core/models/basket/basket';

/** The order as it was when a start began. It is kept in the tab for as long as the start lasts, in case of a reload. */
export interface StartNote {
  vendorid: Basket['vendorid'];
  storeName?: string | null;
  lineNames: (string | null)[];
}

const key = 'orderStart';

/** An empty bag has nothing to lose. */
export function keepStartNote(basket?: Basket | null): void {
  if (!basket?.products?.length) return;
  const { vendorid, restaurant, products } = basket;
  const storeName = restaurant?.storename ?? restaurant?.name;
  const note: StartNote = { vendorid, storeName, lineNames: products.map(({ name }) => name) };
  withStorage((storage) => storage.setItem(key, JSON.stringify(note)));
}

export const readStartNote = (): StartNote | null | undefined =>
  withStorage((storage) => JSON.parse(storage.getItem(key) ?? 'null'));

export const dropStartNote = (): void => withStorage((storage) => storage.removeItem(key));

function withStorage<T>(use: (storage: Storage) => T): T | undefined {
  try {
    return use(sessionStorage);
  } catch {
    // With storage switched off, no bag outlives a reload either.
    return undefined;
  }
}
