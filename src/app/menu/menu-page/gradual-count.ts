import { type Signal, afterRenderEffect, computed, linkedSignal } from '@angular/core';
import type { CategoryProduct } from '../../core/models/menu/category-product';

/** The frame that answers the tap has the rest of the new view to draw, too. */
const firstCards = 2;
const cardsPerFrame = 4;

/**
 * How many of the products to draw. All cards at once would keep a phone from answering a tap, so each frame adds a
 * few. The count starts anew with another list, but not when the same list is delivered again.
 */
export function gradualCount(products: () => CategoryProduct[]): Signal<number> {
  const firstId = computed(() => products()[0]?.id);
  const count = linkedSignal({ source: firstId, computation: () => firstCards });
  afterRenderEffect((onCleanup) => {
    if (count() >= products().length) return;
    const frame = requestAnimationFrame(() => count.update((drawn) => drawn + cardsPerFrame));
    onCleanup(() => cancelAnimationFrame(frame));
  });
  return count;
}
