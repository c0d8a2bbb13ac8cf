import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { Basket } from '../../../core/models/basket/basket';
import { BasketProduct } from '../../../core/models/basket/basket-product';
import { sameId } from '../../../core/models/ids';
import { pairLines } from '../../../core/ordering/order-contents';

/**
 * Remembers what baskets and lines became when they were re-created or moved, which gives them new ids. An operation
 * that waited meanwhile, or a form that was open, still names the old ones.
 */
@Injectable({ providedIn: 'root' })
export class BasketSuccession {
  private readonly translate = inject(TranslateService);
  /** From every earlier id to the present one. */
  private readonly basketIds = new Map<string, string>();
  private readonly lineIds = new Map<BasketProduct['id'], BasketProduct['id']>();

  /** Notes that `next` takes the place of `old`, and returns the names of the lines that it lacks. */
  note(old: Basket, next: Basket): string[] {
    const successors = pairLines(old.products ?? [], next.products ?? []);
    redirect(this.basketIds, new Map([[old.id, next.id]]));
    redirect(this.lineIds, new Map([...successors].map(([line, successor]) => [line.id, successor.id])));
    return namesOf(old.products?.filter((line) => !successors.has(line)));
  }

  presentBasketId(id: string): string {
    return this.basketIds.get(id) ?? id;
  }

  /** The line with the id that it has now. */
  presentLine(line: BasketProduct): BasketProduct {
    return new BasketProduct({ ...line, id: this.lineIds.get(line.id) ?? line.id });
  }

  /** Those of `lines` that weren't in the basket yet when it held `before`. */
  findNewLines(before: BasketProduct[], lines: BasketProduct[] = []): BasketProduct[] {
    const known = before.map((line) => this.presentLine(line).id);
    return lines.filter(({ id }) => !known.some((each) => sameId(each, id)));
  }

  /** The failure of an operation that was meant for another basket than the one held when its turn comes. */
  createChangedError(): Error {
    return new Error(this.translate.instant('Bag.changed'));
  }
}

export const namesOf = (lines: BasketProduct[] = []): string[] => lines.map(({ name }) => name ?? '');

function redirect<Id>(ids: Map<Id, Id>, changes: Map<Id, Id>): void {
  for (const [earlier, present] of ids) ids.set(earlier, changes.get(present) ?? present);
  for (const [old, next] of changes) ids.set(old, next);
}
