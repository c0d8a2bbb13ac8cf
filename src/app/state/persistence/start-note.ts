import type { Basket } from '../../core/models/basket/basket';
import { listedLines } from '../../core/models/basket/listed-lines';
import { InterruptionNote } from './interruption-note';

/** The order as it was when a start began. It is kept for as long as the start lasts. */
export interface StartNote {
  vendorid: Basket['vendorid'];
  storeName?: string | null;
  lineNames: (string | null)[];
}

const note = new InterruptionNote<StartNote>('orderStart');

/** An empty bag has nothing to lose. */
export function keepStartNote(basket?: Basket | null): void {
  if (!basket?.products?.length) return;
  const { vendorid, restaurant, products } = basket;
  const storeName = restaurant?.storename ?? restaurant?.name;
  const lineNames = listedLines(products, restaurant?.menu).map(({ name }) => name);
  note.keep({ vendorid, storeName, lineNames });
}

export const readStartNote = () => note.read();

export const dropStartNote = () => note.drop();
