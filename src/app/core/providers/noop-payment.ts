import type { WalletType } from '../models/enums';

/** Stands where a build without its own card entry has none. */
export class NoopPaymentProvider {
  static initialize(_options?: any): Promise<boolean> {
    return Promise.resolve(false);
  }
  static getPaymentMethod(_card?: any): Promise<any> {
    return Promise.reject();
  }
}

/** Stands where a build without a prepaid wallet has none. */
export class NoopWalletPaymentService {
  async initialize(_page?: any): Promise<void> {}
  setPaymentComponent(_component?: any): void {}
  triggerPrepaid(_wallet?: WalletType): void {}
  isAvailable(_basket?: any): boolean {
    return false;
  }
  async checkout(_basket?: any, _component?: any, _submit?: any): Promise<void> {}
}

/** Stands where a build without Google Pay has none. */
export class NoopGooglePayService {
  setUpGooglePay(_holders?: any, _onClick?: any, _options?: any): void {}
  async checkout(_basket?: any, _component?: any, _submit?: any): Promise<void> {}
}
