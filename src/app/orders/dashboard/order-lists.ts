import { Injectable, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { injectGuestList } from '../../widgets/page/guest-list';
import { RecentService } from '../details/recent.service';
import { FavoriteOrders } from '../favorite-orders';

/** A history of more orders than this is cut; a shorter one is filtered by age. */
const longestUncutHistory = 6;
const ordersOfLongHistory = 5;

/** The two lists of the dashboard. */
@Injectable()
export class OrderLists {
  private readonly actions = inject(AppStateActions);
  private readonly selectors = inject(AppStateSelectors);
  private readonly recentService = inject(RecentService);

  private readonly authentication = toSignal(this.selectors.authentication);
  private readonly history = toSignal(this.selectors.recent);

  readonly recent = injectGuestList(
    computed(() => {
      const orders = this.history() ?? [];
      return orders.length > longestUncutHistory
        ? orders.slice(0, ordersOfLongHistory)
        : this.recentService.checkOldestSupportedDay(orders);
    }),
    () => this.actions.getRecentOrders(),
  );

  readonly favorites = inject(FavoriteOrders).list;

  /** Reads both side by side, so that neither waits for the other or fails with it. */
  async load(): Promise<void> {
    if (this.authentication()) await Promise.all([this.favorites.load(), this.recent.load()]);
  }
}
