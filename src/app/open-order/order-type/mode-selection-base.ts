import { PlatformLocation } from '@angular/common';
import { DestroyRef, Directive, computed, inject, input, model, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { filter, switchMap } from 'rxjs';
import { Basket } from '../../core/models/basket/basket';
import { Restaurant } from '../../core/models/restaurant/restaurant';
import { environment } from '../../core/settings/environment';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { injectDismiss } from '../../widgets/sheets/inject-dismiss';
import { getFullAddress } from '../address-line';
import { HandoffSelectionBase } from './handoff/handoff-selection-base';
import { OrderTypeAlerts } from './order-type-alerts';
import { TimeSelectionBase } from './time/time-selection-base';

export type OrderTypeStep = 'handoff' | 'time' | 'curbside-info';

/** The dialog in which the guest confirms how and when the order comes. It closes with true when it is completed. */
@Directive()
export abstract class ModeSelectionBase {
  /** Shown by the time step. */
  readonly errMessage = input<string | null>(null);
  /** The step on screen. */
  readonly currentMode = model<OrderTypeStep | null>(null);

  protected readonly router = inject(Router);
  protected readonly alerts = inject(OrderTypeAlerts);
  private readonly actions = inject(AppStateActions);
  private readonly baskets = inject(AppStateSelectors).basket;

  readonly dismissModal = injectDismiss();
  readonly basket = toSignal(this.baskets);
  private readonly lookedUpRestaurant = toSignal(
    this.baskets.pipe(
      filter((basket): basket is Basket => !!basket && !basket.restaurant),
      // Without its restaurant the dialog only lacks header and address.
      switchMap(({ vendorid }) => this.actions.getLocation(vendorid, false).catch(() => undefined)),
      filter((found) => found instanceof Restaurant),
    ),
  );
  readonly selectedLocation = computed(() => this.basket()?.restaurant ?? this.lookedUpRestaurant());

  /** A step is found by the base that it provides, while it is drawn. */
  protected readonly handoffSelectionComponent = viewChild(HandoffSelectionBase);
  protected readonly timeSelectionComponent = viewChild(TimeSelectionBase);
  readonly handoffIsValid = computed(() => !!this.handoffSelectionComponent()?.selectedHandoff());
  readonly timeIsValid = computed(() => !!this.timeSelectionComponent()?.isComplete());

  constructor() {
    // The dialog goes with its page, also while a wheel or an alert lies on top of it.
    inject(DestroyRef).onDestroy(inject(PlatformLocation).onPopState(() => this.dismissModal()));
  }

  /** Writes the chosen mode unless the basket has it. False when that failed; the guest has been told why. */
  protected async saveHandoff(): Promise<boolean> {
    const step = this.handoffSelectionComponent();
    const mode = step?.selectedHandoff();
    if (!mode || mode === this.basket()?.deliverymode) return true;
    try {
      await (mode === Basket.MODE_CURBSIDE
        ? this.actions.makeCurbside()
        : this.actions.setDeliveryMode(mode));
      return true;
    } catch (failure) {
      step?.presetHandoffMode();
      void this.alerts.showFailure(failure);
      return false;
    }
  }

  // The platform's interface: nothing in this app uses what follows.

  /** The dialog was opened while an order is being started. */
  readonly beginOrderFlow = input(false);

  readonly buttonText: string = inject(TranslateService).instant('Order.continue_order');
  readonly isLocationFinder = /^\/(order)?$|\/order\/(carryout|delivery)/.test(this.router.url);

  /** Continue on the handoff step. An order that is just beginning may leave its time to the checkout. */
  async setHandoffInBasket(): Promise<void> {
    if (!(await this.saveHandoff())) return;
    if (this.beginOrderFlow() && environment.timeSelectionAtCheckout) this.dismissModal(true);
    else this.currentMode.set('time');
  }

  /** Continue on the time step. A delivery address that the backend drops with the new time is written again. */
  async updateOrder(): Promise<void> {
    const address = this.basket()?.deliveryaddress;
    if (!(await this.timeSelectionComponent()?.save())) return;
    const basket = this.basket();
    if (address && basket?.isDelivery() && !basket.deliveryaddress)
      await this.actions.setDeliveryAddress(address);
    this.dismissModal(true);
  }

  getFullAddress(): string {
    const store = this.selectedLocation();
    return store ? getFullAddress(store, this.basket()) : '';
  }

  async dismissAndSwitchToDelivery(): Promise<void> {
    this.dismissModal(false);
    // By way of another page, a delivery finder that is open already is built again.
    if (this.router.url.includes('actions/delivery')) await this.router.navigateByUrl('/order');
    await this.router.navigateByUrl('/order/actions/delivery');
  }
}
