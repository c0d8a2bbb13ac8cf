import { Injectable, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { filter } from 'rxjs';
import { BagService } from '../../basket/bag.service';
import { isRead } from '../../basket/bag-page/bag-content';
import type { Basket } from '../../core/models/basket/basket';
import { sameId } from '../../core/models/ids';
import { Restaurant } from '../../core/models/restaurant/restaurant';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { StoreConfigLoader } from '../../state/persistence/store-config-loader';
import { RootStore } from '../../state/root-state';
import { PageVisit } from '../../widgets/page/page-visit';
import { SubmitRecovery } from '../submit/submit-recovery';
import { isAtCheckout } from './at-checkout';

/** The basket that the checkout shows, with its restaurant and menu; and the way out for one that can't be ordered. */
@Injectable()
export class CheckoutContent {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly selectors = inject(AppStateSelectors);
  private readonly configLoader = inject(StoreConfigLoader);
  private readonly router = inject(Router);
  private readonly visit = inject(PageVisit);
  private readonly bagService = inject(BagService);
  private readonly recovery = inject(SubmitRecovery);

  private readonly shownBasket = signal<Basket | undefined>(undefined);
  private readonly location = signal<Restaurant | undefined>(undefined);
  private readonly storedMenu = toSignal(this.selectors.selectedMenu);

  /** The last basket with lines: a paid one stays on the screen until the confirmation has opened. */
  readonly basket = this.shownBasket.asReadonly();
  readonly selectedLocation = this.location.asReadonly();
  readonly selectedMenu = computed(() => this.basket()?.restaurant?.menu ?? this.storedMenu());
  readonly hasFailed = signal(false);

  private get state() {
    return this.store.getValue().appState;
  }

  reset(): void {
    this.shownBasket.set(undefined);
    this.location.set(undefined);
  }

  /** Validates the basket and reads its restaurant. True when the page can be shown; the basket is then followed. */
  async load(): Promise<boolean> {
    const visit = this.visit.current();
    this.hasFailed.set(false);
    if (!isRead(this.state.basket)) await this.configLoader.refreshed;
    if (visit.hasEnded() || (await this.recovery.resume()) || !(await this.validate(visit))) return false;

    const location = await this.findLocation(this.state.basket!);
    if (visit.hasEnded()) return false;
    this.hasFailed.set(!location);
    if (!location) return false;
    this.visit.follow(this.selectors.basket.pipe(filter(hasLines)), (basket) => this.shownBasket.set(basket));
    this.location.set(location);
    // The store has recorded the failure; only the list of lines needs the menu.
    if (!this.selectedMenu()) this.actions.getMenu(location).catch(() => {});
    return !!this.basket();
  }

  /** True when the store holds nothing to order, and the guest has been led away. */
  async leaveIfEmpty(): Promise<boolean> {
    const { basket } = this.state;
    // A kept basket has no lines until it has been read.
    if (basket && basket.products?.length !== 0) return false;
    await this.leaveTo(basket ? '/order/my-bag' : '/');
    return true;
  }

  private async validate(visit: { hasEnded(): boolean }): Promise<boolean> {
    if (await this.leaveIfEmpty()) return false;
    const { basketWasValidated, redirect } = this.state;
    try {
      await this.actions.validateBasket(!(basketWasValidated && redirect?.includes('my-bag')));
      return !visit.hasEnded() && !(await this.leaveIfEmpty());
    } catch (failure) {
      if (!visit.hasEnded() && (await this.leaveTo(this.state.basket ? '/order/my-bag' : '/')))
        this.bagService.showFailure(failure);
      return false;
    }
  }

  /** The basket may be gone because it was ordered; then that news comes first, and this is false. */
  private async leaveTo(address: string): Promise<boolean> {
    const visit = this.visit.current();
    if ((await this.recovery.resume()) || visit.hasEnded() || !isAtCheckout(this.router)) return false;
    await this.router.navigateByUrl(address, { replaceUrl: true });
    return true;
  }

  private async findLocation({ vendorid, restaurant }: Basket): Promise<Restaurant | undefined> {
    const { selectedLocation } = this.state;
    if (selectedLocation?.name && sameId(selectedLocation.id, vendorid)) return selectedLocation;
    // The restaurant that came with the basket does as well.
    const found = await this.actions.getLocation(vendorid!, false).catch(() => undefined);
    return found instanceof Restaurant ? found : (restaurant ?? undefined);
  }
}

const hasLines = (basket: Basket | null | undefined): basket is Basket => !!basket?.products?.length;
