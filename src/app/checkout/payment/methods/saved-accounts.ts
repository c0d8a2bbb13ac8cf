/*
 * Pays with a card or gift card that the member has on file, naming the account instead of sending
 * card details. The gift card also keeps a balance, taken from its container at first and read
 * again from the billing schemes on request.
 */
import { inject } from '@angular/core';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { PaymentType } from '../../../core/models/enums';
import { sameId } from '../../../core/models/ids';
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

  protected readonly ordering = inject(OloOrderingService);

  constructor(container: PaymentContainer) {
    super(container);
    // Needs the container that `super` has stored. An account without a balance counts as 0.
    this.setBalance(this.billingSchemeAccount?.balance?.balance);
  }

  override async readBalance(): Promise<void> {
    const schemes = await this.ordering.getBillingSchemes(this.requireBasket());
    const accounts = schemes.flatMap((scheme) => scheme.accounts ?? []);
    const account = accounts.find(({ accountid }) => sameId(accountid, this.billingSchemeAccount?.accountid));
    // An account that is no longer listed gets 0. If the request fails, this isn't reached and the
    // old balance stands.
    this.setBalance(account?.balance?.balance);
  }

  protected buildEntry(): PaymentEntry {
    return new PaymentEntry({
      ...this.share(),
      billingaccountid: this.billingSchemeAccount?.accountid,
      billingmethod: 'billingaccount',
    });
  }
}
