import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { EMPTY, type Observable, filter, fromEvent, merge, of, pairwise, skip, switchMap, timer } from 'rxjs';
import type { Basket } from '../../core/models/basket/basket';
import { environment } from '../../core/settings/environment';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import { LocalAppStateSelectors } from '../../state/local/local-app-state-selectors';
import { readBasketTimestamp } from '../../state/persistence/store-persistence';
import { RootStore } from '../../state/root-state';
import { Sheets, sheetOf } from '../../widgets/sheets/sheets';
import { ClearBasketModalComponent } from './clear-basket-modal.component';

/** Empties a bag that nobody has touched for too long. The time runs on while the app is closed. */
@Injectable({ providedIn: 'root' })
export class IdleBasket {
  private readonly store = inject(RootStore);
  private readonly appStateActions = inject(AppStateActions);
  private readonly localAppStateActions = inject(LocalAppStateActions);
  private readonly basket = inject(AppStateSelectors).basket;
  private readonly lastModified = inject(LocalAppStateSelectors).basketLastModifiedTimestamp;
  private readonly router = inject(Router);
  private readonly sheets = inject(Sheets);
  private readonly destroyed = inject(DestroyRef);

  watchBasketInactivity(): void {
    const changes = this.basket.pipe(
      pairwise(),
      filter(([before, after]) => !isFirstRead(before, after)),
    );
    // Paying changes no basket, but the bag must not be emptied while its order is under way.
    const submits = this.store
      .select(({ appState }) => appState.pendingSubmit)
      .pipe(skip(1), filter(Boolean));
    merge(changes, submits)
      .pipe(takeUntilDestroyed(this.destroyed))
      .subscribe(() => this.localAppStateActions.setBasketLastModifiedTimestamp(Date.now()));
    // Timers pause while the device sleeps, so this one is set again when the page becomes visible.
    merge(this.basket, this.lastModified, fromEvent(document, 'visibilitychange'))
      .pipe(
        switchMap(() => this.createIdleTimer()),
        takeUntilDestroyed(this.destroyed),
      )
      .subscribe(() => void this.reset());
  }

  private createIdleTimer(): Observable<unknown> {
    const { appState, localAppState } = this.store.getValue();
    if (!appState.basket?.hasLines()) return EMPTY;
    return waitUntilIdle(localAppState.basketLastModifiedTimestamp ?? 0);
  }

  private async reset(): Promise<void> {
    this.appStateActions.clearBasket();
    void this.openClearBasketConfirmationModal();
    // The timestamp is cleared even when the navigation fails.
    await this.router.navigateByUrl('/order').catch(() => false);
    this.localAppStateActions.setBasketLastModifiedTimestamp(null);
  }

  private async openClearBasketConfirmationModal(): Promise<void> {
    const options = { id: 'clearBasket', cssClass: 'clear-basket' };
    await this.sheets.open(ClearBasketModalComponent, options, sheetOf(0.45));
  }
}

/** Whether `after` only brings the lines of a restored basket. On a slow start they arrive after the watch began. */
const isFirstRead = (before?: Basket | null, after?: Basket | null) =>
  !!before && !before.products && before.id === after?.id && before.subtotal === after.subtotal;

/** Somebody may be filling the bag in another tab, which this one hears of from the storage. */
function waitUntilIdle(stamp: number): Observable<unknown> {
  return timer(getBasketResetTimeout(stamp)).pipe(
    switchMap(() => {
      const latest = readBasketTimestamp();
      return latest > stamp ? waitUntilIdle(latest) : of(null);
    }),
  );
}

/** The milliseconds until a bag that was last changed at `stamp` has been idle for too long. */
export function getBasketResetTimeout(stamp: number): number {
  const limit = environment.basketResetTimeout * 3_600_000;
  return Math.max(0, stamp + limit - Date.now());
}
