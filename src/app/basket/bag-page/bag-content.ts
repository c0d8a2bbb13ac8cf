import { Injectable, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Basket } from '../../core/models/basket/basket';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { StoreConfigLoader } from '../../state/persistence/store-config-loader';
import { RootStore } from '../../state/root-state';

/** False for a basket restored from storage: it has no lines and no menu yet, which doesn't make it an empty one. */
export const isRead = (basket: Basket | null | undefined): boolean =>
  !!basket?.products && (basket.isEmpty() || !!basket.restaurant?.menu);

/** The basket that the bag shows, with its restaurant and menu. */
@Injectable()
export class BagContent {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly selectors = inject(AppStateSelectors);
  private readonly configLoader = inject(StoreConfigLoader);

  private readonly storedLocation = toSignal(this.selectors.selectedLocation);
  private readonly storedMenu = toSignal(this.selectors.selectedMenu);
  private readonly shownBasket = signal<Basket | undefined>(undefined);
  private readonly hasReadFailed = signal(false);
  private isReading = false;

  readonly basket = this.shownBasket.asReadonly();
  readonly selectedLocation = computed(() => this.storedLocation() ?? this.basket()?.restaurant);
  readonly selectedMenu = computed(
    () => this.storedMenu() ?? this.selectedLocation()?.menu ?? this.basket()?.restaurant?.menu,
  );
  readonly hasVisibleLines = computed(() => !!this.basket()?.getTotalProducts());
  readonly status = computed(() => {
    if (isRead(this.basket()) && this.selectedLocation()) return 'ready';
    return this.hasReadFailed() ? 'failed' : 'loading';
  });

  /** Shows a basket, and reads what it lacks. True when it is complete. */
  async show(basket: Basket): Promise<boolean> {
    this.shownBasket.set(basket);
    if (!isRead(basket)) {
      void this.read();
      return false;
    }
    const location = this.selectedLocation();
    // The store has recorded the failure, and the next basket tries again.
    if (location && !this.selectedMenu()) await this.actions.getMenu(location).catch(() => {});
    return !!this.selectedMenu();
  }

  /** The basket arrives through the store. */
  async read(): Promise<void> {
    if (this.isReading) return;
    this.isReading = true;
    this.hasReadFailed.set(false);
    const isMissing = () => !isRead(this.store.getValue().appState.basket);
    await this.configLoader.refreshed;
    // A failure shows in the basket, which then stays without its lines.
    if (isMissing()) await this.actions.refreshBasket().catch(() => {});
    this.hasReadFailed.set(isMissing());
    this.isReading = false;
  }
}
