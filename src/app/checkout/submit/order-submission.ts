import { Injectable, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import { extractErrorMessage } from '../../core/http/failures';
import { loggable } from '../../core/http/without-tokens';
import type { Basket } from '../../core/models/basket/basket';
import { toUSD } from '../../core/models/numbers';
import { PaymentData } from '../../core/models/payment/payment';
import type { WalletContact, WalletToken } from '../../core/providers/payment-provider';
import { environment } from '../../core/settings/environment';
import { atMost } from '../../core/time/at-most';
import { AppStateActions } from '../../state/app/app-state-actions';
import { UnconfirmedOrder, mayStillArrive } from '../../state/app/pending-submit';
import { RootStore } from '../../state/root-state';
import { PageVisit } from '../../widgets/page/page-visit';
import { InvalidCardFields } from '../card-entry/card-provider';
import { isAtCheckout } from '../page/at-checkout';
import { ContactForm } from '../page/forms/contact-form';
import { DeliveryForm } from '../page/forms/delivery-form';
import type { CheckoutOverride, PaymentMethod } from '../payment/methods/payment-method';
import { PaymentList } from '../payment/payment-list';
import type { PaymentFacts } from './checkout-events';
import { OrderCompletion } from './order-completion';
import { SubmitRecovery } from './submit-recovery';

/** What a wallet hands over once the guest has authorised the payment. */
export interface WalletAuthorization {
  method: PaymentMethod;
  token: WalletToken;
  /** What the order cost when the sheet opened. */
  total: number;
  contact?: WalletContact | null;
}

/** The part of the page that holds an order back, and says why. */
export type Obstacle = 'banner' | 'contact' | 'instructions' | 'payment';

/** Ends a submit before anything is sent. Without an obstacle there is nothing to show. */
class Stopped {
  constructor(readonly obstacle?: Obstacle) {}
}

/** The way from the page's forms to the order, for the button and for wallets alike. */
@Injectable()
export class OrderSubmission {
  protected readonly payments = inject(PaymentList);
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly router = inject(Router);
  private readonly translate = inject(TranslateService);
  private readonly visit = inject(PageVisit);
  private readonly contact = inject(ContactForm);
  private readonly delivery = inject(DeliveryForm);
  private readonly completion = inject(OrderCompletion);
  private readonly recovery = inject(SubmitRecovery);

  readonly submitted = this.recovery.submitted.asReadonly();
  readonly obstacles = new Subject<Obstacle>();
  private readonly failure = signal<string | null>(null);
  private readonly pending = toSignal(this.store.select(({ appState }) => appState.pendingSubmit));
  /** The text of the banner, which also tells of an earlier submit for as long as its outcome is open. */
  readonly error = computed(() => {
    const isUnheard = this.pending() && !this.submitted();
    return this.failure() ?? (isUnheard ? this.translate.instant('Checkout.order_unheard') : null);
  });

  private get state() {
    return this.store.getValue().appState;
  }

  /**
   * Resolves only when the order is placed. A failure has been shown by the time it rejects; the rejection is for a
   * wallet, whose sheet must not show success.
   */
  async submit(wallet?: WalletAuthorization): Promise<void> {
    if (this.submitted()) throw new Error('The order is being placed already.');
    const visit = this.visit.current();
    const hasLeft = () => visit.hasEnded() || !isAtCheckout(this.router);
    this.recovery.submitted.set(true);
    this.clearErrors();
    try {
      const payment = await this.placeOrder(hasLeft, wallet);
      // The order is accepted, and nothing from here on fails.
      await this.completion.complete(payment);
    } catch (failure) {
      await this.report(failure, hasLeft());
      throw failure;
    } finally {
      this.recovery.submitted.set(false);
    }
  }

  /** Whether a wallet's sheet may open; if not, the page shows why. It sends no request. */
  admitsWallet(): boolean {
    if (this.submitted()) return false;
    this.clearErrors();
    const obstacle = this.findObstacle({ hasWalletContact: !this.state.authentication });
    if (obstacle) this.obstacles.next(obstacle);
    return !obstacle;
  }

  clearErrors(): void {
    this.failure.set(null);
    this.delivery.error.set(null);
  }

  showFailure(failure: unknown): void {
    this.failure.set(failure instanceof UnconfirmedOrder ? null : this.describe(failure));
    this.obstacles.next(failure instanceof InvalidCardFields ? 'payment' : 'banner');
  }

  /** Gives the payment data its last form, and chooses who sends it; null leaves that to the store. */
  protected async prepareSending(
    paymentData: PaymentData,
    _basket: Basket,
    _wallet?: WalletAuthorization,
  ): Promise<CheckoutOverride | null> {
    return this.payments.getCheckoutOverrideFunc(paymentData);
  }

  private async placeOrder(hasLeft: () => boolean, wallet?: WalletAuthorization): Promise<PaymentFacts> {
    if (await this.wasPlacedEarlier()) return this.getPaymentFacts();

    const isGuest = !this.state.authentication;
    const walletContact = isGuest && Object.keys(wallet?.contact ?? {}).length ? wallet?.contact : null;
    const requireReady = () => {
      const obstacle = this.findObstacle({ hasWalletContact: !!walletContact });
      if (obstacle) throw new Stopped(obstacle);
    };
    requireReady();
    const seenTotal = wallet?.total ?? this.requireBasket().total;
    await this.saveInstructions();
    await Promise.all(this.payments.validPayments(false, '', wallet?.method));
    // The instructions may have changed the total, and a check may have changed a balance.
    this.requireTotal(seenTotal);
    requireReady();

    const basket = this.requireBasket();
    const entries = await Promise.all(
      this.payments.submitPayments(wallet?.token, wallet?.method, wallet?.contact),
    );
    const paymentData = new PaymentData({
      ...(walletContact ?? this.contact.getUserInfo()),
      billingaccounts: entries.filter(Boolean),
      guestoptin: this.contact.form.controls.guestoptin.value,
    });
    const facts = this.getPaymentFacts();
    const send = await this.prepareSending(paymentData, basket, wallet);
    // A guest who has left the page by now may be changing the order.
    if (hasLeft()) throw new Stopped();
    await this.actions
      .checkout(paymentData, send ?? undefined, facts.paymentType)
      .catch(async (failure: unknown) => {
        // The next press would be refused as well if money has been spent elsewhere.
        await atMost(3000, this.payments.readBalances());
        throw failure;
      });
    return facts;
  }

  /** Nobody pays a total that they haven't seen. The next press accepts the one that shows now. */
  private requireTotal(seen: number): void {
    const total = toUSD(Number(this.requireBasket().total));
    if (total === toUSD(Number(seen))) return;
    this.failure.set(this.translate.instant('Checkout.total_changed', { total: total.toFixed(2) }));
    throw new Stopped('banner');
  }

  /**
   * While an earlier submit may become an order, only its own basket can be sent again, which becomes one order at most.
   * The bag may hold a copy of it.
   */
  private async wasPlacedEarlier(): Promise<boolean> {
    const { pendingSubmit: earlier } = this.state;
    const outcome = earlier && (await this.actions.findSubmitOutcome());
    if (!outcome || outcome === 'placed') return !!outcome;
    const isOver = !mayStillArrive(earlier);
    if (outcome !== 'open' || (!isOver && earlier.basket.id !== this.requireBasket().id))
      throw new UnconfirmedOrder(outcome);
    if (isOver) this.actions.forgetPendingSubmit();
    return false;
  }

  /** Also makes the obstacle's message show. */
  private findObstacle({ hasWalletContact = false }): Obstacle | undefined {
    const needsContact = !hasWalletContact && this.contact.form.invalid;
    const needsInstructions = this.delivery.needsCorrection(this.requireBasket());
    if (needsInstructions) this.delivery.form.markAllAsDirty();
    if (needsContact) this.contact.showErrors();
    if (needsContact || needsInstructions) return needsContact ? 'contact' : 'instructions';
    if ((this.payments.getRemainingBalance() ?? 0) <= 0) return undefined;
    this.failure.set(this.translate.instant('Checkout.total_not_covered'));
    return 'banner';
  }

  private async saveInstructions(): Promise<void> {
    const basket = this.requireBasket();
    await this.delivery.save(basket).catch((failure) => {
      this.delivery.error.set(
        extractErrorMessage(failure) ?? this.translate.instant('Checkout.instructions_not_saved'),
      );
      throw new Stopped('instructions');
    });
  }

  private async report(failure: unknown, hasLeft: boolean): Promise<void> {
    // A check rejects with `false` when its fields say why.
    const stop = failure === false ? new Stopped('payment') : failure;
    if (stop instanceof Stopped) return void (stop.obstacle && this.obstacles.next(stop.obstacle));

    console.error('The order was not placed: ', extractErrorMessage(failure) ?? loggable(failure));
    if (failure instanceof UnconfirmedOrder && !this.state.pendingSubmit) return;
    if (failure instanceof UnconfirmedOrder && failure.outcome === 'gone') await this.recovery.giveUp();
    else if (hasLeft || !this.state.basket) this.recovery.alert(this.describe(failure));
    else this.showFailure(failure);
  }

  private describe(failure: unknown): string {
    if (failure instanceof UnconfirmedOrder) return this.translate.instant('Checkout.order_unheard');
    if (environment.oloOrderFailureOverride) return this.translate.instant('Error.olo_order_failure_message');
    return extractErrorMessage(failure) ?? this.translate.instant('Checkout.order_failed');
  }

  private getPaymentFacts(): PaymentFacts {
    const entry = this.payments.selectedNewCard()?.cardEntry;
    const newCard = entry && { oloPay: entry.oloPay, currentPCI: entry.currentPCI() };
    return { paymentType: this.payments.getPaymentType(), newCard };
  }

  private requireBasket(): Basket {
    const { basket } = this.state;
    if (!basket) throw new Stopped();
    return basket;
  }
}
