/*
 * Lets the guest pay at the restaurant: its entry holds the share of this moment, billed as
 * 'cash'.
 */
import { PaymentType } from '../../../core/models/enums';
import { PaymentEntry } from '../../../core/models/payment/payment';
import { PaymentMethod } from './payment-method';

export class PayInStoreMethod extends PaymentMethod {
  readonly type = PaymentType.PayInStore;

  protected buildEntry(): PaymentEntry {
    return new PaymentEntry({ ...this.share(), billingmethod: 'cash' });
  }
}
