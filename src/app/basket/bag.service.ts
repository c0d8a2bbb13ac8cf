import { Injectable, type Type, inject } from '@angular/core';
import { Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { loggable } from '../core/http/without-tokens';
import { BasketProduct } from '../core/models/basket/basket-product';
import type { CategoryProduct } from '../core/models/menu/category-product';
import { findProductByProperty } from '../core/models/menu/menu-search';
import { AlertContent, ModalOptions } from '../core/models/screen';
import { isCurbsideField } from '../core/ordering/curbside-fields';
import { OrderTypeViews } from '../open-order/order-type/order-type-views';
import { AppStateActions } from '../state/app/app-state-actions';
import { RootStore } from '../state/root-state';
import { Alerts } from '../widgets/alerts/alerts';
import { Sheets } from '../widgets/sheets/sheets';
import { extractBagMessage } from './bag-failure';

/** What the bag and its panels share: menu look-ups, the curbside sheet and the alerts about failures. */
@Injectable({ providedIn: 'root' })
export class BagService {
  private readonly store = inject(RootStore);
  private readonly alerts = inject(Alerts);
  private readonly actions = inject(AppStateActions);
  private readonly translate = inject(TranslateService);
  private readonly router = inject(Router);
  private readonly sheets = inject(Sheets);
  private readonly views = inject(OrderTypeViews);

  private get state() {
    return this.store.getValue().appState;
  }

  getMenuProduct(item: CategoryProduct | BasketProduct): CategoryProduct | null {
    const id = item instanceof BasketProduct ? item.productId : item.id;
    return findProductByProperty('id', id, this.state.selectedMenu);
  }

  /** Asks the curbside questions, and settles once their sheet begins to close. With `open` off it goes back to pickup. */
  async openCurbsideModal(
    open: boolean,
    goToCheckout = false,
    view?: Type<unknown> | null,
    options = new ModalOptions(),
  ): Promise<void> {
    if (!open) return void this.setToPickup();
    const page = this.router.url;
    if (!this.state.basket?.isCurbside()) {
      await this.actions.makeCurbside().catch((failure) => this.showError(this.describeFailure(failure)));
    }
    void this.refreshBasket();
    const form = view ?? (await this.views.curbsideInfo());
    if (this.router.url !== page) return;
    const { data } = await this.sheets.open(form, { cssClass: 'global-alert' }, options);
    if (data === true && goToCheckout) await this.router.navigateByUrl('/order/checkout');
  }

  /** Switches to pickup and deletes the answers about the car. Never fails. */
  async setToPickup(): Promise<void> {
    try {
      await this.actions.makePickup();
    } catch (failure) {
      return this.showError(this.describeFailure(failure));
    }
    const { basket } = this.state;
    for (const field of basket?.customfields?.filter(isCurbsideField) ?? []) {
      await this.actions
        .deleteCustomField(field, basket!.id)
        .catch((failure) => console.error('A curbside answer could not be deleted: ', loggable(failure)));
    }
    await this.refreshBasket();
  }

  /** The backend's message, else a general text. */
  describeFailure(failure: unknown): string {
    return extractBagMessage(failure) ?? this.translate.instant('Error.bag_not_updated');
  }

  /** Tells the guest that something they asked of the bag has failed. */
  showFailure(failure: unknown): void {
    this.alerts.tellError(this.describeFailure(failure));
  }

  showError(message: string): void {
    this.showErrorGeneric(message);
  }

  /** Opens in the next task, so that an alert that is just closing doesn't take it along. */
  showErrorGeneric(message: string): void {
    this.actions.confirmAlert();
    const content = new AlertContent({
      title: this.translate.instant('Common.Labels.Alert'),
      description: [message],
      button: this.translate.instant('Common.Labels.Okay'),
      closeButton: this.translate.instant('Common.Labels.Remove'),
    });
    setTimeout(() => this.actions.openAlertModal(content));
  }

  private refreshBasket(): Promise<void> {
    // The stored basket is the reply to the last write, so it stays usable.
    return this.actions.refreshBasket().catch(() => {});
  }
}
