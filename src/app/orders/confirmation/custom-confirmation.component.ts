import { Component, type ElementRef, effect, inject, signal, viewChild } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { CustomBasketCardComponent } from '../../basket/basket-card/custom-basket-card.component';
import type { Order } from '../../core/models/order/order';
import { AnimationComponent } from '../../widgets/animation.component';
import { BusyDirective } from '../../widgets/busy/busy.directive';
import { SingleRequest } from '../../widgets/busy/single-request';
import { ButtonType } from '../../widgets/button/button-type';
import { ButtonComponent } from '../../widgets/button/button.component';
import { DishComponent } from '../../widgets/dish.component';
import { CustomFooterComponent } from '../../widgets/footer/custom-footer.component';
import { RootStore } from '../../state/root-state';
import { injectFocusRestorer } from '../../widgets/page/focus-restorer';
import { OrderService } from '../order.service';
import { OrderCostsComponent } from '../parts/order-costs.component';
import { OrderHeartComponent } from '../parts/order-heart.component';
import { ConfirmationPageBase, confirmationProviders } from './confirmation-page-base';
import { CustomHandoffFactsComponent } from './custom-handoff-facts.component';
import { CustomReadyTimeComponent } from './custom-ready-time.component';

@Component({
  selector: 'app-custom-confirmation-page',
  templateUrl: './custom-confirmation.component.html',
  styleUrl: './custom-confirmation.component.css',
  providers: confirmationProviders,
  imports: [
    AnimationComponent,
    BusyDirective,
    ButtonComponent,
    CustomBasketCardComponent,
    CustomFooterComponent,
    CustomHandoffFactsComponent,
    CustomReadyTimeComponent,
    DishComponent,
    IonContent,
    OrderCostsComponent,
    OrderHeartComponent,
    RouterLink,
    TranslatePipe,
  ],
})
export class CustomConfirmationPageComponent extends ConfirmationPageBase {
  private readonly orderService = inject(OrderService);
  private readonly rootStore = inject(RootStore);
  private readonly restoreFocus = injectFocusRestorer();

  private readonly heading = viewChild<ElementRef<HTMLElement>>('heading');
  private readonly status = viewChild<ElementRef<HTMLElement>>('status');
  private readonly hasEntered = signal(false);

  protected readonly ButtonType = ButtonType;
  /** Ordering again, modifying and cancelling exclude each other. */
  protected readonly orderChange = new SingleRequest();

  constructor() {
    super();
    // "Place Order" went with the checkout. The heading takes over, so that a screen reader says that the order is placed.
    effect(() => {
      const heading = this.heading()?.nativeElement;
      if (heading && this.hasEntered()) void this.restoreFocus(() => heading);
    });
  }

  ionViewDidEnter(): void {
    this.hasEntered.set(true);
    this.visit.onEnd(() => this.hasEntered.set(false));
  }

  /** Also begins the guest's next order at the same restaurant. */
  override getPriorOrderResponse(orderRef: Order): void {
    super.getPriorOrderResponse(orderRef);
    // An order that the guest has begun elsewhere since then stays there.
    if (orderRef.vendorid && !this.rootStore.getValue().appState.basket?.hasLines()) {
      // The placed order doesn't depend on it, and the next product added begins an order too.
      this.actions.getLocation(orderRef.vendorid).catch(() => {});
    }
  }

  async createBasketFromOrder(order: Order): Promise<void> {
    await this.changeOrder(() => this.orderService.orderAgain(order));
  }

  async modifyOrder(order: Order): Promise<void> {
    await this.changeOrder(() => this.orderService.modifyOrder(order));
  }

  /** The state marks the last order as cancelled, which reloads the page's, and reads the recent orders again. */
  async cancelOrder(order: Order): Promise<void> {
    const visit = this.visit.current();
    await this.changeOrder(async () => {
      const isCancelled = await this.orderService.cancelOrder(order);
      if (isCancelled && !visit.hasEnded()) this.focusStatus();
    });
  }

  /** The pressed button is gone. The question may still be closing, and holds the focus until it has. */
  private focusStatus(): void {
    const status = this.status()?.nativeElement;
    status?.focus();
    void this.restoreFocus(() => status);
  }

  /** `OrderService` tells the guest of a failure. */
  private async changeOrder(change: () => Promise<unknown>): Promise<void> {
    await this.orderChange.run(change).catch(() => {
      // The kitchen may have begun, so that the order can no longer be changed.
      const order = this.orderResponse();
      if (order) this.shown.load(order);
    });
  }
}
