import {
  DestroyRef,
  Injectable,
  Injector,
  computed,
  inject,
  runInInjectionContext,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, pairwise } from 'rxjs';
import { OloOrderingService } from '../../core/clients/ordering-client';
import { extractErrorMessage } from '../../core/http/failures';
import type { Basket } from '../../core/models/basket/basket';
import { PaymentType } from '../../core/models/enums';
import { toUSD } from '../../core/models/numbers';
import type { BillingScheme, PaymentData, PaymentEntry } from '../../core/models/payment/payment';
import { PaymentContainer } from '../../core/models/payment/payment-parts';
import { ApplePayServiceDIToken } from '../../core/providers/apple-pay';
import type { WalletContact, WalletToken } from '../../core/providers/payment-provider';
import { environment } from '../../core/settings/environment';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { hasGuestLeft } from '../../state/app/guest-identity';
import { PageVisit } from '../../widgets/page/page-visit';
import { ApplePayMethod } from './methods/apple-pay';
import { createPaymentMethod } from './methods/create-payment-method';
import { NewCardMethod } from './methods/new-card';
import type { CheckoutOverride, PaymentMethod } from './methods/payment-method';
import { PaymentChoice } from './payment-choice';
import { containersOf, getValidBillingSchemes } from './rules/billing-schemes';

/** The ways to pay that the checkout page offers: loads them, checks those selected and collects their payments. */
@Injectable()
export class PaymentList {
  protected readonly choice = inject(PaymentChoice);
  private readonly injector = inject(Injector);
  private readonly ordering = inject(OloOrderingService);
  private readonly applePayService = inject(ApplePayServiceDIToken);
  private readonly visit = inject(PageVisit);

  readonly status = signal<'loading' | 'ready' | 'failed'>('loading');
  /** The backend's reason for the status "failed", if it gave one. */
  readonly loadFailure = signal<string | null>(null);
  readonly billingSchemes = signal<BillingScheme[]>([]);
  readonly methods = this.choice.methods.asReadonly();
  readonly selected = this.choice.selected;
  readonly paymentContainers = computed(() => this.methods().map(({ container }) => container));

  /** Each method as it becomes selected, by the guest or by default. */
  readonly selections = this.choice.selections.asObservable();
  /** Each wallet that asks for its sheet to be opened. */
  readonly submitRequests = this.choice.submitRequests.asObservable();

  readonly applePay = computed(() => this.methods().find((method) => method instanceof ApplePayMethod));
  readonly applePayExists = computed(() => !!this.applePay());
  readonly selectedNewCard = computed(() =>
    this.selected().find((method) => method instanceof NewCardMethod),
  );
  readonly supportsGiftCard = computed(() => this.findScheme(PaymentType.GiftCard));

  /** What the selected methods leave unpaid, in dollars; null without a basket. */
  readonly getRemainingBalance = computed(() => {
    if (!this.choice.basket()) return null;
    const complete = this.selected().filter((method) => method.isComplete());
    return toUSD(this.choice.total() - complete.reduce((sum, method) => sum + method.share().amount, 0));
  });

  /** The latest load. An earlier one that is still under way leaves the list alone. */
  protected loading?: Promise<void>;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.resetContainers());
    inject(AppStateSelectors)
      .authentication.pipe(
        pairwise(),
        filter(([former, present]) => hasGuestLeft(former, present) || (!former && !!present)),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        // Saved cards belong to their guest.
        if (this.loading && this.visit.isActive()) void this.initBillingSchemes();
        else this.resetContainers();
      });
  }

  resetContainers(): void {
    for (const method of this.methods()) method.remove();
    this.loading = undefined;
    this.billingSchemes.set([]);
    this.loadFailure.set(null);
    this.status.set('loading');
  }

  /** Builds the list anew for the open basket. Never fails: `status` says how it went. */
  initBillingSchemes(): Promise<void> {
    this.resetContainers();
    const basket = this.choice.basket();
    if (!basket) return Promise.resolve();
    const loading: Promise<void> = this.loadSchemes(basket).then(
      (schemes) => {
        if (this.loading === loading) this.offer(schemes, basket);
      },
      (failure) => {
        if (this.loading !== loading) return;
        this.loadFailure.set(extractErrorMessage(failure));
        this.status.set('failed');
      },
    );
    return (this.loading = loading);
  }

  /** Adds an empty method of the type and selects it, once those of its type that are there have passed their check. */
  async addPaymentMethod(type: string, name?: string): Promise<void> {
    try {
      await Promise.all(this.validPayments(true, type));
    } catch (failure) {
      return console.log('error validating all payments ', extractErrorMessage(failure));
    }
    const billingScheme = this.findScheme(type, name);
    if (!billingScheme) return;
    const container = new PaymentContainer({ type, billingScheme, selected: true, added: true });
    this.append(() => this.createMethod(container))?.select();
  }

  /** The checks of all methods, or of `only` alone; see `PaymentMethod.valid`. */
  validPayments(forAdding = false, type = '', only?: PaymentMethod | null): Promise<void>[] {
    return (only ? [only] : this.methods()).map((method) => method.valid(forAdding, type));
  }

  /** The payments of all methods, or of `only` alone, with null for each that pays nothing. Check them first. */
  submitPayments(
    payment?: WalletToken | boolean | null,
    only?: PaymentMethod | null,
    contact?: WalletContact | null,
  ): Promise<PaymentEntry | null>[] {
    const token = (typeof payment === 'object' && payment) || undefined;
    return (only ? [only] : this.methods()).map((method) => method.submit(token, contact));
  }

  /** After an order that was refused, perhaps because its money has been spent elsewhere. Never fails. */
  async readBalances(): Promise<void> {
    await Promise.allSettled(this.selected().map((method) => method.readBalance()));
  }

  /** How the first selected method that has a way of its own places the order. */
  getCheckoutOverrideFunc(paymentData: PaymentData): CheckoutOverride | null {
    const overrides = this.selected().map((method) => method.getCheckoutOverrideFunc(paymentData));
    return overrides.find(Boolean) ?? null;
  }

  /** The names of the selected methods, for analytics. */
  getPaymentType(): string {
    const names = this.selected().map((method) => method.getName());
    return names.sort().join(', ');
  }

  protected async loadSchemes(basket: Basket): Promise<BillingScheme[]> {
    const schemes = await this.ordering.getBillingSchemes(basket);
    const hasApplePay = this.applePayService.isAvailableForIOS() || this.applePayService.isAvailableForWEB();
    return getValidBillingSchemes(schemes, hasApplePay);
  }

  /** Runs in the injection context. Null for a container that the app can't pay with. */
  protected createMethod(container: PaymentContainer): PaymentMethod | null {
    return createPaymentMethod(container);
  }

  protected append(create: () => PaymentMethod | null): PaymentMethod | null {
    const method = runInInjectionContext(this.injector, create);
    if (method) this.choice.methods.update((methods) => [...methods, method]);
    return method;
  }

  protected findScheme(type: string, name?: string): BillingScheme | undefined {
    return this.billingSchemes().find((scheme) => scheme.type === type && (!name || scheme.name === name));
  }

  private offer(schemes: BillingScheme[], basket: Basket): void {
    this.billingSchemes.set(schemes);
    for (const container of schemes.flatMap((scheme) =>
      containersOf(scheme, basket, this.choice.location()),
    )) {
      this.append(() => this.createMethod(container));
    }
    this.status.set('ready');
    this.setDefaultPayment();
  }

  private setDefaultPayment(): void {
    for (const method of this.methods()) {
      if (method.billingSchemeAccount?.isdefault && !method.isDisabled()) method.select();
    }
    if (!this.selected().length && !environment.addCreditCardViaButton) this.methods()[0]?.select();
  }
}
