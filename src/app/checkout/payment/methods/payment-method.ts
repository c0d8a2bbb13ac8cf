import { computed, inject, signal } from '@angular/core';
import { Subscription } from 'rxjs';
import type { Basket } from '../../../core/models/basket/basket';
import type { PaymentType } from '../../../core/models/enums';
import type { Order } from '../../../core/models/order/order';
import type { BillingScheme, PaymentData, PaymentEntry } from '../../../core/models/payment/payment';
import type { PaymentContainer } from '../../../core/models/payment/payment-parts';
import type { PaymentComponent, WalletContact, WalletToken } from '../../../core/providers/payment-provider';
import { PaymentChoice } from '../payment-choice';
import type { Payer, Share } from '../rules/split';

/** Places the order in a payment method's own way. */
export type CheckoutOverride = () => Promise<Order>;

const nothing: Share = { amount: 0, tipportion: 0 };
let count = 0;

/** The state of one entry of the payment list. Each kind is a subclass, made in the page's injection context. */
export abstract class PaymentMethod implements Payer, PaymentComponent {
  abstract readonly type: PaymentType;

  protected readonly choice = inject(PaymentChoice);
  protected readonly subscriptions = new Subscription();
  private readonly knownBalance = signal<number | null>(null);

  /** For element ids. */
  readonly id = String(++count);
  readonly balance = this.knownBalance.asReadonly();
  readonly isSelected = computed(() => this.choice.selected().includes(this));
  readonly isDisabled = computed(() => this.choice.isShutOut(this));
  readonly share = computed((): Share => this.choice.shares().get(this) ?? nothing);

  constructor(readonly container: PaymentContainer) {
    container.instance = this;
  }

  get billingScheme(): BillingScheme {
    return this.container.billingScheme!;
  }

  get billingSchemeAccount() {
    return this.container.billingSchemeAccount ?? null;
  }

  /** What a wallet's sheet charges. */
  get paymentForm() {
    return { value: this.share() };
  }

  select(): void {
    this.choice.select(this);
  }

  deselect(): void {
    this.choice.deselect(this);
  }

  toggle(): void {
    if (this.isSelected()) this.deselect();
    else this.select();
  }

  remove(): void {
    this.choice.remove(this);
  }

  /** Selects a wallet and asks the page to open its sheet. */
  triggerSubmitEvent(): void {
    this.select();
    this.choice.submitRequests.next(this);
  }

  /** Whether the guest has filled in what the method needs; until then its share doesn't count as paid. */
  isComplete(): boolean {
    return true;
  }

  /**
   * Rejects unless the method is ready to pay; with `false` when its fields say why. With `forAdding` the question is
   * whether another method of `type` may be added.
   */
  async valid(forAdding = false, type = ''): Promise<void> {
    if (forAdding && this.type !== type) return;
    if (this.isSelected()) await this.check();
  }

  /** The method's part of the order, with the amounts of this moment; null when it pays nothing this way. */
  async submit(token?: WalletToken, contact?: WalletContact | null): Promise<PaymentEntry | null> {
    return this.isSelected() && this.share().amount ? this.buildEntry(token, contact) : null;
  }

  /** For money that may have been spent elsewhere since. Rejects when the balance can't be read. */
  async readBalance(): Promise<void> {}

  getCheckoutOverrideFunc(_paymentData: PaymentData): CheckoutOverride | null {
    return null;
  }

  /** The method's name for analytics. */
  getName(): string | null {
    return this.billingScheme.name;
  }

  onDestroy(): void {
    this.subscriptions.unsubscribe();
  }

  protected async check(): Promise<void> {}

  protected abstract buildEntry(token?: WalletToken, contact?: WalletContact | null): PaymentEntry | null;

  protected setBalance(balance: number | null | undefined): void {
    this.knownBalance.set(Number(balance) || 0);
    this.choice.deselectShutOut();
  }

  protected requireBasket(): Basket {
    const basket = this.choice.basket();
    if (!basket) throw new Error('There is no basket');
    return basket;
  }
}
