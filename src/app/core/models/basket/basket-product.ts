import { BaseModel, RawRecord, withParts } from '../base-model';
import { BasketChoice } from './basket-parts';
import type { CategoryProduct } from '../menu/category-product';
import { sameId } from '../ids';
import { toFixedNumber } from '../numbers';

/** One line of a basket, an order or a favourite. */
export class BasketProduct extends BaseModel {
  id: number | string | null = null;
  choicecustomfields: any[] = [];
  options: any = null;
  /** Favourites and orders spell the menu product's id this way, baskets the other. */
  productid: number | string | null = null;
  productId: number | string | null = null;
  quantity: number | null = null;
  original_quantity: number | null = null;
  recipient = '';
  specialinstructions: string | null = null;
  choices: BasketChoice[] = [];
  status: string | null = null;
  totalcost: number | null = null;
  /** The choices as the guest reads them: equal ones add up. */
  displayChoices: BasketChoice[] = [];
  name: string | null = null;
  costperproduct: number | null = null;
  disabled = false;
  /** The product in the menu as it was when the basket was read. Screens look it up in the present menu. */
  declare categoryProduct?: CategoryProduct | null;

  constructor(raw?: RawRecord | null) {
    super();
    if (!raw) return;
    this.initialize({
      ...withParts(raw, { choices: [BasketChoice] }),
      displayChoices: [],
      original_quantity: raw.original_quantity || (raw.quantity ?? null),
      costperproduct: raw.costperproduct || (costOfOne(raw) ?? null),
    });
    this.addDisplayChoices(this.choices ?? []);
  }

  addDisplayChoices(choices: BasketChoice[]): void {
    const groups = new Map<string, BasketChoice>();
    for (const choice of choices) {
      const key = `${choice.name} ${choice.price ?? 0}`;
      const quantity = (groups.get(key)?.quantity ?? 0) + (choice.quantity ?? 1);
      groups.set(key, new BasketChoice({ ...(groups.get(key) ?? choice), quantity }));
    }
    this.displayChoices.push(...groups.values());
  }

  /** Whether both lines hold the same product of the menu. */
  equals(other: Pick<BasketProduct, 'productid' | 'productId'>): boolean {
    const ids = [other.productid, other.productId];
    return ids.some((id) => sameId(id, this.productid) || sameId(id, this.productId));
  }
}

function costOfOne({ costperproduct, quantity, totalcost }: RawRecord): number | null | undefined {
  if (quantity === 1) return totalcost;
  return quantity > 1 && totalcost != null ? toFixedNumber(totalcost / quantity, 2) : costperproduct;
}
