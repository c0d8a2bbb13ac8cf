import { Injectable, type Signal, computed, inject, linkedSignal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { distinctUntilChanged, map } from 'rxjs';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { guestIdentity } from '../../state/app/guest-identity';
import { RecentService } from '../details/recent.service';

export type ListStatus = 'loading' | 'failed' | 'empty' | 'filled';

/** A history of more orders than this is cut; a shorter one is filtered by age. */
const longestUncutHistory = 6;
const ordersOfLongHistory = 5;

/** A list in the store, with what the store can't tell: whether it is empty or merely hasn't been read. */
class GuestList<T> {
  private readonly lastRead = linkedSignal<unknown, ListStatus>({
    source: () => this.guest(),
    computation: () => 'loading',
  });

  readonly status = computed<ListStatus>(() => (this.entries().length ? 'filled' : this.lastRead()));

  constructor(
    readonly entries: Signal<T[]>,
    private readonly guest: Signal<unknown>,
    private readonly read: () => Promise<unknown>,
  ) {}

  /** Never fails. A list that has entries keeps them when it can't be read. */
  async load(): Promise<void> {
    const guest = this.guest();
    if (this.lastRead() === 'failed') this.lastRead.set('loading');
    const outcome = await this.read().then(
      () => 'empty' as const,
      () => 'failed' as const,
    );
    if (guest === this.guest()) this.lastRead.set(outcome);
  }
}

/** The two lists of the dashboard. */
@Injectable()
export class OrderLists {
  private readonly actions = inject(AppStateActions);
  private readonly selectors = inject(AppStateSelectors);
  private readonly recentService = inject(RecentService);

  private readonly authentication = toSignal(this.selectors.authentication);
  private readonly history = toSignal(this.selectors.recent);
  private readonly saved = toSignal(this.selectors.favoriteOrders);
  /** Changes with every sign-in and sign-out, also those that a hidden page never renders. */
  private readonly guest = toSignal(
    this.selectors.authentication.pipe(
      map(guestIdentity),
      distinctUntilChanged(),
      map((identity) => ({ identity })),
    ),
  );

  readonly recent = new GuestList(
    computed(() => {
      const orders = this.history() ?? [];
      return orders.length > longestUncutHistory
        ? orders.slice(0, ordersOfLongHistory)
        : (this.recentService.checkOldestSupportedDay(orders) ?? []);
    }),
    this.guest,
    () => this.actions.getRecentOrders(),
  );

  readonly favorites = new GuestList(
    computed(() => this.saved() ?? []),
    this.guest,
    () => this.actions.getFavoriteOrders(),
  );

  /** Reads both side by side, so that neither waits for the other or fails with it. */
  async load(): Promise<void> {
    if (this.authentication()) await Promise.all([this.favorites.load(), this.recent.load()]);
  }
}
