import { Injectable, Injector, inject, runInInjectionContext, signal } from '@angular/core';
import { Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { loggable } from '../../core/http/without-tokens';
import { GenericTrackingEvent } from '../../core/models/events/events';
import type { Order } from '../../core/models/order/order';
import type { PaymentData } from '../../core/models/payment/payment';
import { environment } from '../../core/settings/environment';
import { EventStateActions } from '../../state/events/event-state-actions';
import { RootStore } from '../../state/root-state';
import { platformLook } from './card-field-look';
import { CardPaymentComponent } from './card-payment-component';
import type {
  CardFields,
  CardFormValues,
  CardPaymentFields,
  CardProvider,
  ProviderName,
} from './card-provider';
import { chooseProvider } from './choose-provider';
import { HostedFrame } from './hosted-frame';
import { VaultFields } from './vault-fields';

/** Makes the card entry of each new card on the checkout page. */
@Injectable({ providedIn: 'root' })
export class CardEntries {
  private readonly injector = inject(Injector);

  create(): CardEntry {
    return runInInjectionContext(this.injector, () => new CardEntry());
  }
}

/** The number and CVV of one new card: chooses who takes them, and falls back when the hosted frame fails. */
export class CardEntry {
  private readonly store = inject(RootStore);
  private readonly router = inject(Router);
  private readonly events = inject(EventStateActions);
  private readonly translate = inject(TranslateService);
  private readonly vault = new VaultFields();
  private readonly frame = new HostedFrame();
  private readonly cardPayment = new CardPaymentComponent();
  private readonly lifetime = new AbortController();
  private settingUp?: Promise<void>;

  readonly currentPCI = signal<ProviderName | null>(null);
  /** True while the fields are being set up. */
  readonly busy = signal(false);
  /** Tells the guest why there are no fields; `setUp` may then be called again. */
  readonly failure = signal<string | null>(null);
  /** Whether the card-payment component takes the card. */
  readonly oloPay = !!environment.olopay;
  readonly tokenizedTransaction = this.vault.tokenizedTransaction.asReadonly();
  readonly transactionData = this.vault.transactionData.asReadonly();

  /** Has the fields drawn into their hosts, which must be in the document. Works once, and never rejects. */
  setUp({
    look = platformLook(screen.height),
    ...hosts
  }: Omit<CardFields, 'look'> & Partial<CardFields>): Promise<void> {
    if (this.failure()) this.settingUp = undefined;
    return (this.settingUp ??= this.startProvider({ ...hosts, look }));
  }

  /** To be called whenever the guest selects the new card. */
  select(): void {
    if (this.oloPay) this.cardPayment.start().catch((failure) => log('failed to init olo pay ', failure));
  }

  /**
   * Checks the card and gives what stands for it in the payment: nothing for the hosted frame, or without a provider.
   * Rejects with `InvalidCardFields`, with `false` for an invalid form, or with the failure.
   */
  async tokenize(form: CardFormValues): Promise<CardPaymentFields> {
    await this.settingUp;
    if (this.failure()) throw this.failure();
    return (await this.provider?.tokenize(form)) ?? {};
  }

  /** Lets the hosted frame place the order; only while `currentPCI` is "OLO_CHECKOUT_JS". */
  submitOrder(paymentData: PaymentData): Promise<Order> {
    return this.frame.submitOrder(paymentData);
  }

  /** Ends a set-up that is under way. An order that is under way is still reported. */
  dispose(): void {
    this.lifetime.abort();
  }

  getPCIProvider(): ProviderName | null {
    return chooseProvider(
      this.router.routerState.snapshot.root.queryParamMap.get('pci_payment_override'),
      this.store.getValue().appState.selectedLocation?.zenmur?.primary_pci_provider,
    );
  }

  private get provider(): CardProvider | undefined {
    const name = this.currentPCI();
    if (name) return name === 'PCI_PROXY' ? this.vault : this.frame;
    return this.oloPay ? this.cardPayment : undefined;
  }

  private async startProvider(fields: CardFields): Promise<void> {
    const name = this.getPCIProvider();
    if (!name) return;
    this.failure.set(null);
    this.busy.set(true);
    try {
      await (name === 'PCI_PROXY' ? this.initializePciProxy(fields) : this.initializeOloCheckoutJs(fields));
    } catch (failure) {
      if (!this.lifetime.signal.aborted) log('failed to set up the card fields ', failure);
      this.failure.set(this.translate.instant('Payment_Management.card_fields_failed'));
    } finally {
      this.busy.set(false);
    }
  }

  private initializePciProxy(fields: CardFields): Promise<void> {
    this.currentPCI.set('PCI_PROXY');
    return this.vault.setUp(fields, this.lifetime.signal);
  }

  private async initializeOloCheckoutJs(fields: CardFields): Promise<void> {
    this.currentPCI.set('OLO_CHECKOUT_JS');
    try {
      await this.frame.authorize();
    } catch (failure) {
      log('error with olo pci init... ', failure);
      await this.fallBack(fields, failure);
      const event = { event: 'event', category: 'Checkout', action: 'OLO-Fail', label: 'Failsafe' };
      this.events.genericEvent(new GenericTrackingEvent(event));
      return;
    }
    this.lifetime.signal.throwIfAborted();
    try {
      await this.frame.setUp(fields);
    } catch (failure) {
      log('failed to init olo ', failure);
      await this.fallBack(fields, failure);
    }
  }

  private fallBack(fields: CardFields, failure: unknown): Promise<void> {
    if (environment.fallbackPciCheckoutProduct !== 'PCI_PROXY') throw failure;
    return this.initializePciProxy(fields);
  }
}

function log(label: string, failure: unknown): void {
  if (!environment.production) console.error(label, loggable(failure));
}
