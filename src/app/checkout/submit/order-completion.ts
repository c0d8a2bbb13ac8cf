import { Injectable, inject } from '@angular/core';
import { NavigationEnd, NavigationStart, Router } from '@angular/router';
import { debounce, exhaustMap, filter, interval, skip, startWith, takeUntil } from 'rxjs';
import { TipService } from '../../basket/tips/tip.service';
import { loggable } from '../../core/http/without-tokens';
import { CheckoutEvent } from '../../core/models/events/product-events';
import { findProductByProperty } from '../../core/models/menu/menu-search';
import { LastSessionOrder } from '../../core/models/order/last-session-order';
import { environment } from '../../core/settings/environment';
import { HimService } from '../../device/him.service';
import { AppStateActions } from '../../state/app/app-state-actions';
import { EventStateActions } from '../../state/events/event-state-actions';
import { RootStore } from '../../state/root-state';
import { Sheets } from '../../widgets/sheets/sheets';
import { type PaymentFacts, cardEvents } from './checkout-events';
import { composeReceipt } from './receipt';

const confirmation = '/order/confirmation';

/**
 * A tap within 700 ms of the confirmation's opening, or of another such tap, was meant for the page before. They are counted
 * in steps, which a busy phone delays as it delays the tap.
 */
const strayTapsEnd = interval(100).pipe(skip(6));

/** Ionic names an animation when it steps back by itself, after a swipe or at the phone's back button. */
const isStepBack = (router: Router) => 'animation' in (router.currentNavigation()?.extras ?? {});

async function logOnFailure(label: string, step: () => unknown): Promise<void> {
  try {
    await step();
  } catch (failure) {
    console.error(label, loggable(failure));
  }
}

/** Everything that follows an accepted order, up to its confirmation. The guest has paid, so nothing here fails. */
@Injectable({ providedIn: 'root' })
export class OrderCompletion {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly events = inject(EventStateActions);
  private readonly router = inject(Router);
  private readonly tipService = inject(TipService);
  private readonly himService = inject(HimService);
  private readonly sheets = inject(Sheets);

  private readonly completions = new WeakMap<LastSessionOrder, Promise<void>>();

  private get state() {
    return this.store.getValue().appState;
  }

  /** Completes the last order, once however many ask. After a reload nothing is known of its payment. */
  async complete(payment: PaymentFacts = { paymentType: '' }): Promise<void> {
    const order = this.state.lastSessionOrder;
    if (!order?.orderResponse) return;
    if (!this.completions.has(order)) this.completions.set(order, this.runSteps(order, payment));
    await this.completions.get(order);
  }

  private async runSteps(order: LastSessionOrder, payment: PaymentFacts): Promise<void> {
    await logOnFailure('The order could not be tracked: ', () => this.registerEvents(order, payment));
    this.actions.setBasketWasValidated(false);
    await logOnFailure('The receipt could not be printed: ', () => this.printReceipt(order));
    // The confirmation waits for none of these; their results arrive through the store.
    void logOnFailure('The recent orders could not be read: ', () => this.refreshRecentOrders());
    void logOnFailure('No new basket could be created: ', () => this.replaceBasket(order));
    if (environment.resetTipAfterCheckout)
      void logOnFailure('unable to reset tip', () => this.tipService.applyDefaultTip());
    await logOnFailure('The confirmation could not be opened: ', () => this.openConfirmation(order));
    if (this.state.pendingSubmit?.basket.id === order.basket?.id) this.actions.forgetPendingSubmit();
  }

  /** Holds out against taps on the page before: the guest would be left with an empty bag and no word of the order. */
  private async openConfirmation(order: LastSessionOrder): Promise<void> {
    await this.sheets.closeAll();
    await this.goToConfirmation(order);
    const strayTaps = this.router.events.pipe(
      filter((event) => event instanceof NavigationStart || event instanceof NavigationEnd),
      // After a swipe the page below shows already, so Ionic has to arrive there before it can return.
      filter((event) => event instanceof NavigationEnd || !isStepBack(this.router)),
      filter(({ url }) => url !== confirmation),
    );
    const pause = strayTaps.pipe(
      startWith(null),
      debounce(() => strayTapsEnd),
    );
    strayTaps
      .pipe(
        takeUntil(pause),
        exhaustMap(() => this.goToConfirmation(order)),
      )
      .subscribe();
  }

  /** Any tap cancels a navigation that is under way. */
  private async goToConfirmation({ orderResponse }: LastSessionOrder): Promise<void> {
    for (let tries = 0; tries < 5; tries++) {
      // Whoever logs out meanwhile takes the order along, and leaves only its basket's id.
      if (this.state.lastSessionOrder?.orderResponse?.id !== orderResponse?.id) return;
      // A step back from the confirmation must not lead to a checkout that is over. `isAtCheckout` would already say no
      // while a tap is under way.
      const replaceUrl = this.router.url.startsWith('/order/checkout');
      const extras = { replaceUrl, onSameUrlNavigation: 'reload' } as const;
      if (await this.router.navigateByUrl(confirmation, extras)) return;
    }
  }

  private registerEvents(order: LastSessionOrder, payment: PaymentFacts): void {
    const { selectedLocation: location, selectedMenu, pendingSubmit } = this.state;
    const pending = pendingSubmit?.basket.id === order.basket?.id ? pendingSubmit : undefined;
    if (pending?.isReported) return;
    if (pending) this.actions.keepPendingSubmit({ ...pending, isReported: true });
    // A reload leaves the order without its restaurant.
    const lastSessionOrder = order.basket?.restaurant
      ? order
      : new LastSessionOrder({ ...order, basket: { ...order.basket, restaurant: location } });
    const products = lastSessionOrder.basket?.products?.map((basketProduct) => ({
      categoryProduct: findProductByProperty('id', basketProduct.productId, selectedMenu),
      basketProduct,
    }));
    const paymentType = payment.paymentType || pending?.paymentType;
    this.events.checkout(new CheckoutEvent({ location, lastSessionOrder, products, paymentType }));
    for (const event of cardEvents(lastSessionOrder.paymentData, payment)) this.events.genericEvent(event);
  }

  private printReceipt({ basket }: LastSessionOrder): void {
    const receipt = environment.isKiosk && environment.supportsHIM && basket && composeReceipt(basket);
    if (receipt) this.himService.executePrint(receipt);
  }

  private async refreshRecentOrders(): Promise<void> {
    if (this.state.authentication) await this.actions.getRecentOrders(true);
  }

  /** The paid basket or its copy leaves first, so that it is gone even if no new one can be had. One begun since then stays. */
  private async replaceBasket({ basket: paid }: LastSessionOrder): Promise<void> {
    const { basket, selectedLocation } = this.state;
    if (basket && basket.id !== paid?.id && !this.actions.holdsSubmittedBasket()) return;
    this.actions.clearBasket();
    if (!environment.isMobileApp && selectedLocation) await this.actions.createBasket(selectedLocation);
  }
}
