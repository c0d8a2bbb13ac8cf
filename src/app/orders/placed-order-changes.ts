import { Injectable, Injector, inject } from '@angular/core';
import { Router } from '@angular/router';
import { ModalController } from '@ionic/angular/modal-controller';
import type { Order } from '../core/models/order/order';
import { environment } from '../core/settings/environment';
import { AppStateActions } from '../state/app/app-state-actions';
import { RootStore } from '../state/root-state';
import { Alerts } from '../widgets/alerts/alerts';
import { watchLeaving } from '../widgets/page/watch-leaving';
import { bagPath } from './reorder';
import { RunningWork } from './running-work';

/**
 * Cancels a placed order or opens it again. A refusal is shown to the guest here and then thrown, so callers only have to
 * stop. A second call for the same order joins the running one.
 */
@Injectable({ providedIn: 'root' })
export class PlacedOrderChanges {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);
  private readonly alerts = inject(Alerts);
  private readonly cancellations = new RunningWork<boolean>();
  private readonly modifications = new RunningWork<boolean>();

  /** Asks first. True once the order is cancelled; the sheet that it was shown in closes. */
  cancelOrder(order: Order): Promise<boolean> {
    return this.cancellations.join(order.id, async () => {
      const closeSheet = this.holdTopSheet();
      const answer = await this.alerts.ask({
        title: 'Alert_Action.cancel_order.title',
        subTitle: 'Alert_Action.cancel_order.subtitle',
        description: 'Alert_Action.cancel_order.description',
        button: 'Alert_Action.cancel_order.keep',
        closeButton: 'Alert_Action.cancel_order.discard',
      });
      // It is the second button that cancels.
      if (answer !== 'secondary') return false;

      await this.actions.cancelRecentOrder(order).catch((failure) => {
        this.tellFailure(failure, 'Order.not_cancelled');
        throw failure;
      });
      void closeSheet();
      return true;
    });
  }

  /**
   * True once the order is the open basket, which then shows unless the guest has gone on. After a question, the sheet that
   * the order was shown in closes.
   */
  async modifyOrder(order: Order): Promise<boolean> {
    const hasLeft = watchLeaving(this.router);
    const isOpenAgain = await this.modifications.join(order.id, () => this.reopenOrder(order));
    if (isOpenAgain && !hasLeft()) await this.router.navigateByUrl(bagPath);
    return isOpenAgain;
  }

  private async reopenOrder(order: Order): Promise<boolean> {
    const closeSheet = this.mustConfirmModifying() ? this.holdTopSheet() : undefined;
    if (closeSheet && !(await this.confirmModifying())) return false;
    try {
      await this.actions.modifyRecentOrder(order);
    } catch (failure) {
      await closeSheet?.();
      this.tellFailure(failure, 'Order.not_modified');
      throw failure;
    }
    // The order is the basket by now, and the bag reads it again.
    await this.actions.refreshBasket().catch(() => {});
    void closeSheet?.();
    return true;
  }

  /** Also reads the list again: the kitchen may have begun, or only the answer got lost. */
  private tellFailure(failure: unknown, text: string): void {
    this.alerts.tellFailure(failure, text);
    // If this fails too, the list keeps what it had.
    if (this.store.getValue().appState.authentication) this.actions.getRecentOrders(true).catch(() => {});
  }

  /** A basket without lines has no count, which isn't 0: only one whose lines are all hidden goes unasked. */
  private mustConfirmModifying(): boolean {
    const { basket } = this.store.getValue().appState;
    return !!environment.alwaysNotifyOnModifyOrder || (!!basket && basket.getTotalProducts() !== 0);
  }

  private confirmModifying(): Promise<boolean> {
    return this.alerts.confirm({
      title: 'Alert_Action.modify_order.title',
      subTitle: 'Alert_Action.modify_order.subtitle',
      description: 'Alert_Action.modify_order.description',
      button: 'Alert_Action.modify_order.buttonLabel',
      closeButton: 'Alert_Action.modify_order.closeButton',
    });
  }

  /** Gives the function that closes the sheet which is on top now: by the backend's answer, another one may be. */
  private holdTopSheet(): () => Promise<unknown> {
    const sheet = this.injector.get(ModalController).getTop();
    // The guest may have closed it meanwhile.
    return () => sheet.then((top) => top?.dismiss()).catch(() => false);
  }
}
