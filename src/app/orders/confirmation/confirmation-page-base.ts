import { Directive, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Basket } from '../../core/models/basket/basket';
import type { LastSessionOrder } from '../../core/models/order/last-session-order';
import type { Order } from '../../core/models/order/order';
import { environment } from '../../core/settings/environment';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { Alerts } from '../../widgets/alerts/alerts';
import { SingleRequest } from '../../widgets/busy/single-request';
import { PageVisit } from '../../widgets/page/page-visit';
import { SeoPageBase } from '../../widgets/page/seo-page-base';
import { FavoriteOrders } from '../favorite-orders';
import { ConfirmedOrder } from './confirmed-order';

export const confirmationProviders = [PageVisit, ConfirmedOrder];

/** The last order that was placed on this device, which a signed-in guest can keep as a favourite. */
@Directive()
export abstract class ConfirmationPageBase extends SeoPageBase {
  protected readonly actions = inject(AppStateActions);
  protected readonly visit = inject(PageVisit);
  protected readonly shown = inject(ConfirmedOrder);
  private readonly selectors = inject(AppStateSelectors);
  private readonly favorites = inject(FavoriteOrders);
  private readonly alerts = inject(Alerts);

  readonly authentication = toSignal(this.selectors.authentication);
  readonly favoriteName = toSignal(this.selectors.favoriteName);
  /** As it was submitted. Only it knows the lead time that the guest was promised. */
  readonly basket = signal<Basket | null>(null);
  readonly orderResponse = this.shown.order;
  readonly location = this.shown.location;
  readonly menu = this.shown.menu;

  private readonly orderSavedInVisit = signal<Order | null>(null);
  private readonly favorite = computed(() => {
    const order = this.orderSavedInVisit();
    return order && order.id === this.orderResponse()?.id ? this.favorites.savedAs(order) : undefined;
  });
  /** Whether the guest has saved the order during this visit; earlier favourites aren't searched. */
  readonly saved = computed(() => !!this.favorite());

  private readonly favoriteChange = new SingleRequest();

  override ionViewWillEnter(): void {
    if (!this.visit.begin()) return;
    super.ionViewWillEnter();
    this.actions.viewedConfirmationPage(true);
    this.visit.follow(this.selectors.lastSessionOrder, (last) => this.showLastOrder(last));
    // The page may come back for the next order, and must not open with this one.
    this.visit.onEnd(() => this.forgetOrder());
  }

  ionViewDidLeave(): void {
    this.visit.end();
  }

  getPriorOrderResponse(orderRef: Order): void {
    this.shown.load(orderRef);
  }

  async handleFavorite(order: Order): Promise<void> {
    // The guest has been told of a failure, and the heart stays as it was.
    await this.favoriteChange.run(() => this.changeFavorite(order)).catch(() => {});
  }

  private async changeFavorite(order: Order): Promise<void> {
    const favorite = this.favorite();
    if (!favorite) return this.saveFavorite(order);
    await this.favorites.deleteFavoriteOrder(favorite, {
      title: environment.deleteFavoriteTitle,
      description: environment.deleteFavoriteDescription,
      button: environment.continueDelete,
      closeButton: environment.discardDelete,
    });
  }

  private async saveFavorite(order: Order): Promise<void> {
    const visit = this.visit.current();
    const isNamed = await this.alerts.confirm({
      title: environment.addFavoriteTitle,
      description: environment.addFavoriteDescription,
      button: environment.continueAdding,
      closeButton: environment.discardAdding,
      hasFormField: true,
    });
    if (!isNamed || visit.hasEnded()) return;
    await this.favorites.save(order, this.favoriteName() ?? '');
    if (!visit.hasEnded()) this.orderSavedInVisit.set(order);
  }

  private showLastOrder(last: LastSessionOrder | null | undefined): void {
    const order = last?.orderResponse;
    // The order that shows already comes again when it has been cancelled.
    if (!order || order.id !== this.orderResponse()?.id) this.forgetOrder();
    this.basket.set(last?.basket ?? null);
    if (order) this.getPriorOrderResponse(order);
  }

  private forgetOrder(): void {
    this.shown.clear();
    this.orderSavedInVisit.set(null);
  }
}
