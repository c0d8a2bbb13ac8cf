import { PaymentType } from '../../../core/models/enums';
import { PaymentEntry } from '../../../core/models/payment/payment';
import type { PaymentContainer } from '../../../core/models/payment/payment-parts';
import { PaymentMethod } from './payment-method';

export class SavedCardMethod extends PaymentMethod {
  readonly type = PaymentType.CreditCard;

  protected buildEntry(): PaymentEntry {
    return new PaymentEntry({
      ...this.share(),
      billingaccountid: this.billingSchemeAccount?.accountid,
      billingschemeid: this.billingScheme.id,
      billingmethod: 'billingaccount',
    });
  }
}

export class SavedGiftCardMethod extends PaymentMethod {
  readonly type = PaymentType.GiftCard;

  constructor(container: PaymentContainer) {
    super(container);
    this.setBalance(this.billingSchemeAccount?.balance?.balance);
  }

  protected buildEntry(): PaymentEntry {
    return new PaymentEntry({
      ...this.share(),
      billingaccountid: this.billingSchemeAccount?.accountid,
      billingmethod: 'billingaccount',
    });
  }
}
