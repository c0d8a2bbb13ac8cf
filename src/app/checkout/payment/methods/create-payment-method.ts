import { PaymentType } from '../../../core/models/enums';
import type { PaymentContainer } from '../../../core/models/payment/payment-parts';
import { environment } from '../../../core/settings/environment';
import { isApplePaymentContainer } from '../rules/billing-schemes';
import { ApplePayMethod } from './apple-pay';
import { NewCardMethod } from './new-card';
import { NewGiftCardMethod } from './new-gift-card';
import { PayInStoreMethod } from './pay-in-store';
import type { PaymentMethod } from './payment-method';
import { PrepaidMethod } from './prepaid';
import { SavedCardMethod, SavedGiftCardMethod } from './saved-accounts';

/** The method of the container's kind, or null for a kind that the app can't pay with. Needs an injection context. */
export function createPaymentMethod(container: PaymentContainer): PaymentMethod | null {
  const { type = '', billingSchemeAccount: account } = container;
  if (account && environment.giftCardTypes.includes(type)) return new SavedGiftCardMethod(container);
  switch (type) {
    case PaymentType.CreditCard:
      return account ? new SavedCardMethod(container) : new NewCardMethod(container);
    case PaymentType.GiftCard:
      return account ? null : new NewGiftCardMethod(container);
    case PaymentType.PayInStore:
      return new PayInStoreMethod(container);
    case PaymentType.External:
      return isApplePaymentContainer(container) ? new ApplePayMethod(container) : null;
    case PaymentType.Prepaid: {
      const prepaid = new PrepaidMethod(container);
      // A wallet that can't be set up can't be selected, and the other methods remain.
      prepaid.setUp().catch(() => {});
      return prepaid;
    }
    default:
      return null;
  }
}
