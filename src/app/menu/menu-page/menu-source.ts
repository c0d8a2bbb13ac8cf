import { Injectable, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { sameId } from '../../core/models/ids';
import { LinkedOrder } from '../../open-order/start/linked-order';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { PageVisit } from '../../widgets/page/page-visit';
import type { MenuParams } from './menu-address';

/** Takes the order to the restaurant that the address names, and gives its menu; never another restaurant's. */
@Injectable()
export class MenuSource {
  private readonly actions = inject(AppStateActions);
  private readonly linkedOrder = inject(LinkedOrder);
  private readonly selectors = inject(AppStateSelectors);
  private readonly visit = inject(PageVisit);

  private readonly chosenStore = toSignal(this.selectors.selectedLocation);
  private readonly deliveredMenu = toSignal(this.selectors.selectedMenu);
  /** False while the app state still holds what was there before this page asked. */
  private readonly hasArrived = signal(false);
  private hasLoaded = false;

  readonly basket = toSignal(this.selectors.basket);
  readonly store = computed(() => (this.hasArrived() && this.chosenStore()) || undefined);
  /** A restaurant's menu is delivered before the restaurant is chosen, so the two may differ for a moment. */
  readonly menu = computed(() => {
    const [store, menu] = [this.store(), this.deliveredMenu()];
    return store && menu && (!menu.restaurant || sameId(menu.restaurant.id, store.id)) ? menu : undefined;
  });
  /** The chosen restaurant's menu could not be loaded. */
  readonly hasFailed = signal(false);

  /** Asks the backend when the page is new, and later only when the order or the menu isn't this restaurant's. */
  async open({ slug, product, wantsCurbside }: MenuParams): Promise<void> {
    if (!slug) return;
    const visit = this.visit.current();
    const isHere = this.linkedOrder.isAt(slug);
    this.hasFailed.set(false);
    this.hasArrived.set(isHere && !(wantsCurbside && this.canSwitchToCurbside()));
    try {
      if (!this.hasLoaded || !this.menu()) {
        if (!product) this.actions.clearProduct();
        if (!(await this.linkedOrder.open(slug, visit.hasEnded))) return;
        if (isHere) await this.reload();
        this.hasLoaded = true;
      }
    } catch (failure) {
      console.error(failure);
      return this.hasFailed.set(!visit.hasEnded());
    }
    if (visit.hasEnded()) return;
    // A refusal is recorded, and the strip shows the mode that holds.
    if (wantsCurbside && this.canSwitchToCurbside()) await this.actions.makeCurbside().catch(() => {});
    this.hasArrived.set(true);
  }

  async reload(): Promise<void> {
    const store = this.chosenStore();
    if (store) await this.actions.getMenu(store);
  }

  private canSwitchToCurbside(): boolean {
    return this.basket()?.isCurbside() === false && !!this.chosenStore()?.supportscurbside;
  }
}
