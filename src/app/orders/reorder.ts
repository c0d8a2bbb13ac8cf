import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { extractErrorMessage, provesNothing } from '../core/http/failures';
import type { DeliveryAddress } from '../core/models/basket/basket-parts';
import type { BasketProduct } from '../core/models/basket/basket-product';
import { sameId } from '../core/models/ids';
import type { FavoriteOrder } from '../core/models/order/favorite-order';
import { Order } from '../core/models/order/order';
import { AppStateActions } from '../state/app/app-state-actions';
import { ChangeNotice } from '../state/notices/change-notice';
import { RootStore } from '../state/root-state';
import type { AppAction } from '../state/store-actions';
import { Alerts } from '../widgets/alerts/alerts';
import { watchLeaving } from '../widgets/page/watch-leaving';
import { RunningWork } from './running-work';

export const bagPath = '/order/my-bag';

interface NumberedFailure {
  num?: number | string;
  error?: NumberedFailure;
}

/** Stops a reorder before the backend is asked. */
class ReorderRefusal extends Error implements NumberedFailure {
  readonly num = 250;

  constructor(readonly unavailableItems: BasketProduct[]) {
    const names = unavailableItems.map(({ name }) => name).join(',');
    super(
      `The following item(s) are currently unavailable: ${names}. Would you like to proceed without them?`,
    );
  }
}

/** The numbers of the refusals that leaving some products out gets around. */
const unavailableProducts = [250, 224, 211, 212];

const numberOf = (failure?: NumberedFailure | null) =>
  Number((failure?.error?.error ?? failure?.error ?? failure)?.num);

const reasonOf = (failure: unknown) =>
  extractErrorMessage(failure) ?? 'Error.order_not_recreated.messageString';

const unavailableLines = (source: Order | FavoriteOrder): BasketProduct[] =>
  source instanceof Order
    ? (source.unavailableproducts ?? [])
    : source.products.filter(({ disabled }) => disabled);

/** Whether the restaurant has nothing of it any more. */
function isSoldOut(source: Order | FavoriteOrder): boolean {
  const gone = unavailableLines(source);
  const isGone = ({ disabled, id }: BasketProduct) => disabled || gone.some((line) => sameId(line.id, id));
  return gone.length > 0 && (source.products ?? []).every(isGone);
}

/** Makes the open basket from a past order or a favourite, and takes the guest to the bag. */
@Injectable({ providedIn: 'root' })
export class Reorder {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly router = inject(Router);
  private readonly notice = inject(ChangeNotice);
  private readonly alerts = inject(Alerts);
  private readonly reorders = new RunningWork<AppAction<'SET_BASKET'>>();

  /**
   * What every "Order Again" does: asks before it replaces a bag that holds something, and tells the guest what goes wrong.
   * True once the order is the open basket.
   */
  async orderAgain(source: Order | FavoriteOrder): Promise<boolean> {
    if (isSoldOut(source)) {
      this.tellNothingAvailable(source.restaurant?.name ?? source.vendorname);
      return false;
    }
    if (this.state.basket?.hasLines() && !(await this.alertUserHasBasket())) return false;
    return this.createBasketFromOrder(source).then(
      () => true,
      (failure) => this.processCreateBasketError(failure, source),
    );
  }

  /** True when the guest gives up the order in progress. */
  alertUserHasBasket(): Promise<boolean> {
    return this.alerts.confirm({
      title: 'Alert_Action.order_in_progress.title',
      description: 'Alert_Action.order_in_progress.description',
      button: 'Common.Labels.yes_do_it',
      closeButton: 'Common.Labels.Nevermind',
    });
  }

  /**
   * With `proceed` unavailable products are left out; without it they stop the reorder. Hand a failure to
   * `processCreateBasketError`. A second call for the same order joins the running one.
   */
  async createBasketFromOrder(
    source: Order | FavoriteOrder,
    proceed = false,
  ): Promise<AppAction<'SET_BASKET'>> {
    const hasLeft = watchLeaving(this.router);
    const action = await this.reorders.join(source.id, () => this.createBasket(source, proceed));
    if (!hasLeft()) await this.router.navigateByUrl(bagPath);
    return action;
  }

  /** Says why a reorder failed, and offers to do without unavailable products. True when that second try succeeds. */
  async processCreateBasketError(failure: unknown, source: Order | FavoriteOrder): Promise<boolean> {
    if (!unavailableProducts.includes(numberOf(failure as NumberedFailure))) return this.tellFailure(failure);

    const message = extractErrorMessage(failure) ?? '';
    const proceeds = await this.alerts.confirm({
      title: "We're Sorry",
      description: message.includes('proceed') ? message : `${message} Would you like to proceed?`,
      button: 'Common.Labels.Yes',
      closeButton: 'Common.Labels.No',
    });
    if (!proceeds) return false;
    return this.createBasketFromOrder(source, true).then(
      () => true,
      (again) => this.tellFailure(again),
    );
  }

  tellNothingAvailable(selectedLocation: string | null | undefined): void {
    void this.alerts.ask({
      title: 'Error.order_not_recreated.title',
      description: 'Error.order_not_recreated.description',
      button: 'Error.order_not_recreated.buttonLabel',
      values: { selectedLocation },
    });
  }

  private async createBasket(
    source: Order | FavoriteOrder,
    proceed: boolean,
  ): Promise<AppAction<'SET_BASKET'>> {
    const unavailable = unavailableLines(source);
    if (unavailable.length && !proceed) throw new ReorderRefusal(unavailable);

    const action = await this.actions.createBasketFromOrder(source, proceed);
    // The guest may have chosen another order meanwhile, whose basket must not get this one's address.
    await this.actions.waitForBasketTurns();
    const { basket } = this.state;
    const isStillOpen = basket?.id === action.payload?.id;
    const address = source instanceof Order && source.isDelivery() && source.deliveryaddress;
    if (address && isStillOpen && basket?.products?.length) void this.setDelivery(address);
    return action;
  }

  /** Puts the order's delivery address on the basket just made from it, and tells the guest when it is refused. */
  async setDelivery(address: DeliveryAddress): Promise<void> {
    const { basket: before, selectedLocation } = this.state;
    try {
      if (selectedLocation?.candeliver) await this.actions.makeDelivery(address);
      else await this.actions.makeDispatch(address);
      this.notice.tellChanges(before, this.state.basket, { isHandoffAsked: true });
    } catch (failure) {
      const general = provesNothing(failure) ? 'Error.delivery_not_set' : 'Error.delivery_is_unavailable';
      void this.alerts.ask({
        title: "Sorry, something's wrong",
        description: extractErrorMessage(failure) ?? general,
        button: 'Common.Labels.Okay',
      });
    }
  }

  private tellFailure(failure: unknown): false {
    void this.alerts.ask({
      title: "We're Sorry",
      description: reasonOf(failure),
      button: 'Common.Labels.Ok',
    });
    return false;
  }

  private get state() {
    return this.store.getValue().appState;
  }
}
