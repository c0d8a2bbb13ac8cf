import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { type Observable, filter, map, pairwise } from 'rxjs';
import { BasketSuccession } from '../flows/basket/basket-succession';
import { RootStore } from '../root-state';

/**
 * Emits when the open order is over: paid, given up, or replaced by another. One that moves to another restaurant, or is
 * created again at a log-in, goes on. For pages and their services, which outlive the order that something was typed for.
 */
export function injectOrderEnd(): Observable<void> {
  const succession = inject(BasketSuccession);
  return inject(RootStore)
    .select(({ appState }) => appState.basket?.id)
    .pipe(
      pairwise(),
      filter(([former, id]) => !!former && succession.presentBasketId(former) !== id),
      map(() => undefined),
      takeUntilDestroyed(),
    );
}
