import { Injectable, computed, inject, signal } from '@angular/core';
import type { Basket } from '../../../core/models/basket/basket';
import { ProductImpressionEvent } from '../../../core/models/events/events';
import { sameId } from '../../../core/models/ids';
import { CategoryProduct } from '../../../core/models/menu/category-product';
import { hasMetadata } from '../../../core/models/menu/metadata';
import { environment } from '../../../core/settings/environment';
import { AppStateActions } from '../../../state/app/app-state-actions';
import { EventStateActions } from '../../../state/events/event-state-actions';
import { PageVisit } from '../../../widgets/page/page-visit';
import { BagContent } from '../bag-content';

const availableIn = (basket: Basket | undefined): CategoryProduct[] =>
  basket?.crosssell.filter(({ availability }) => availability?.always || availability?.now) ?? [];

/** The entries up to the position `last`, counted from 0, one for each slug. With `last` 0 there is no limit. */
export function pickCrossSells(available: CategoryProduct[], last: number): CategoryProduct[] {
  return available
    .slice(0, last ? last + 1 : undefined)
    .filter((product, position, list) => list.findIndex(({ slug }) => slug === product.slug) === position);
}

/** A card needs the options to tell whether its product can be added as it is, unless the menu says so. */
const needsModifiers = (product: CategoryProduct) =>
  !product.modifiers && !product.canAutoApply() && !hasMetadata(product.metadata, 'auto-add', 'false');

/** What the bag recommends. The list changes only for a new name, so cards don't move under the guest's finger. */
@Injectable()
export class CrossSells {
  private readonly actions = inject(AppStateActions);
  private readonly events = inject(EventStateActions);
  private readonly content = inject(BagContent);
  private readonly visit = inject(PageVisit);

  private readonly list = signal<CategoryProduct[]>([]);
  private readonly hasFailed = signal(false);

  readonly context = ProductImpressionEvent.RECOMMENDED;
  readonly crosssells = this.list.asReadonly();
  /** How many cards there are or are about to be, so that their place can be kept. */
  readonly expectedCount = computed(
    () =>
      this.list().length ||
      (this.hasFailed()
        ? 0
        : pickCrossSells(availableIn(this.content.basket()), environment.crossSellMaxProducts).length),
  );

  async initializeCrossells(): Promise<void> {
    const available = availableIn(this.content.basket());
    if (!this.visit.isActive() || !this.hasNewName(available)) return;
    const visit = this.visit.current();
    // The store has recorded the failure; the list stays as it is until the next basket.
    const list = await this.build(available).catch(() => undefined);
    if (visit.hasEnded()) return;
    this.hasFailed.set(!list);
    // Another build may have brought the same cards meanwhile.
    if (!list || !this.hasNewName(list)) return;
    this.list.set(list);
    this.events.productImpression(
      list.map(
        (categoryProduct, position) =>
          new ProductImpressionEvent({ categoryProduct, position, list: this.context }),
      ),
    );
  }

  clear(): void {
    this.list.set([]);
    this.hasFailed.set(false);
  }

  private hasNewName(products: CategoryProduct[]): boolean {
    return products.some(({ name }) => !this.list().some((shown) => shown.name === name));
  }

  /** Those whose options must be read come last, in the order in which they arrive. */
  private async build(available: CategoryProduct[]): Promise<CategoryProduct[]> {
    const list: CategoryProduct[] = [];
    const add = async (product: CategoryProduct) => {
      const shown = this.list().find(({ id }) => sameId(id, product.id));
      if (shown || !needsModifiers(product)) return list.push(shown ?? new CategoryProduct(product));
      const modifiers = await this.actions.getModifiers(this.content.selectedLocation()!, product, false);
      return list.push(new CategoryProduct({ ...product, modifiers }));
    };
    await Promise.all(pickCrossSells(available, environment.crossSellMaxProducts).map(add));
    return list;
  }
}
