import type { Basket } from '../models/basket/basket';
import type { WalletType } from '../models/enums';
import type {
  ButtonHolders,
  TypedCard,
  CardPaymentMethod,
  GooglePayService,
  PaymentComponent,
  PaymentSubmitHandler,
  WalletPaymentService,
} from './payment-provider';

/** The card tokenizer of a build that has none: it never starts and never gives a payment method. */
export class NoopPaymentProvider {
  static initialize(_options?: { env?: string | null }): Promise<boolean> {
    return Promise.resolve(false);
  }
  static getPaymentMethod(_card?: TypedCard): Promise<CardPaymentMethod> {
    return Promise.reject();
  }
}

/** The prepaid wallet of a build that has none: it is never available. */
export class NoopWalletPaymentService implements WalletPaymentService {
  async initialize(_page?: object): Promise<void> {}
  triggerPrepaid(_wallet?: WalletType): void {}
  async checkout(
    _basket?: Basket,
    _component?: PaymentComponent,
    _submit?: PaymentSubmitHandler,
  ): Promise<void> {}

  // The platform's interface: nothing in this app uses what follows.

  setPaymentComponent(_component?: PaymentComponent): void {}

  isAvailable(_basket?: Basket): boolean {
    return false;
  }
}

/** The Google Pay service of a build that has none: it draws no button. */
export class NoopGooglePayService implements GooglePayService {
  setUpGooglePay(_holders?: ButtonHolders, _onClick?: () => void, _options?: object): void {}

  // The platform's interface: nothing in this app uses what follows.

  async checkout(
    _basket?: Basket,
    _component?: PaymentComponent,
    _submit?: PaymentSubmitHandler,
  ): Promise<void> {}
}
