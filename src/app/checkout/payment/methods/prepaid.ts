/*
 * Offers a wallet that has its charge made before the order is placed. `setUp` must finish first,
 * since `select` does nothing until then. The provider writes the charge and its name into the
 * method, and the checkout override sends both along with the basket instead of adding an entry to
 * the payment list. Both injection tokens fall back to the noop services.
 */
import { InjectionToken, inject, signal } from '@angular/core';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { PaymentType, WalletType } from '../../../core/models/enums';
import type { PaymentData } from '../../../core/models/payment/payment';
import { NoopGooglePayService, NoopWalletPaymentService } from '../../../core/providers/noop-payment';
import type {
  ButtonHolders,
  GooglePayService,
  WalletPaymentService,
} from '../../../core/providers/payment-provider';
import { environment } from '../../../core/settings/environment';
import { TemplateService } from '../../../device/script-loader';
import { type CheckoutOverride, PaymentMethod } from './payment-method';

export const PrepaidProvider = new InjectionToken<WalletPaymentService>('PrepaidProvider', {
  factory: () => new NoopWalletPaymentService(),
});

export const GooglePayProvider = new InjectionToken<GooglePayService>('GooglePayProvider', {
  factory: () => new NoopGooglePayService(),
});

/** A wallet that charges the guest before the order is placed; the order only names that charge. */
export class PrepaidMethod extends PaymentMethod {
  readonly type = PaymentType.Prepaid;

  readonly prepaidRef = inject(PrepaidProvider);
  private readonly googlePayRef = inject(GooglePayProvider);
  private readonly ordering = inject(OloOrderingService);
  private readonly templates = inject(TemplateService);
  private readonly isSetUp = signal(false);

  /** The charge and its name, which the provider fills in. */
  payment: { transactionId?: string } | null = null;
  prepaiddescription: string | null = null;

  /** A charge can't wait for a later order, so the wallet is offered only for the earliest time. */
  async setUp(googlePayHolders: ButtonHolders = []): Promise<void> {
    const { prepaidProvider } = environment;
    // Without a provider or outside ASAP mode nothing is initialized, so the wallet stays
    // unselectable.
    if (!prepaidProvider || !this.choice.basket()?.inASAPMode()) return;
    await this.prepaidRef.initialize(this);
    await Promise.all(prepaidProvider.scripts.map((script) => this.templates.loadScript(script)));
    // Comes after the awaits: if the provider or a script fails, `setUp` rejects and the wallet
    // can't be selected.
    this.isSetUp.set(true);
    this.googlePayRef.setUpGooglePay(googlePayHolders, () =>
      this.prepaidRef.triggerPrepaid(WalletType.GooglePay),
    );
  }

  override select(): void {
    if (this.isSetUp()) super.select();
  }

  override getName(): string | null {
    return this.prepaiddescription;
  }

  override getCheckoutOverrideFunc(paymentData: PaymentData): CheckoutOverride {
    const member = this.choice.authentication();
    // Built when the override is requested, so `payment` and its name must be filled in by then.
    // The basket is read later, when the override runs.
    const body = {
      ...paymentData,
      ...(member ? { authtoken: member.authtoken, usertype: 'user' } : { usertype: 'guest' }),
      billingmethod: 'prepaid',
      zenmur: { payment: this.payment },
      prepaiddescription: this.prepaiddescription,
      prepaidtransactionid: this.payment?.transactionId,
    };
    return async () => this.ordering.submitBasket(this.requireBasket(), body);
  }

  /**
   * The charge has already been made, so `submit` yields null even while the wallet is selected
   * and has a share.
   */
  protected buildEntry(): null {
    return null;
  }

  // The platform's interface: nothing in this app uses what follows.

  triggerPrepaidApplePay(): void {
    this.prepaidRef.triggerPrepaid(WalletType.ApplePay);
  }
}
