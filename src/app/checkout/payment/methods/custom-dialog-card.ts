/*
 * Lets the guest enter a card in a dialog and pays with the result. The dialog answers either with
 * a saved card or with a one-time token and a few card details; promptNewCardModal brings both to
 * one card signal for display. The token is kept apart from the card, and whether it is set
 * decides how buildEntry charges.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { inject, signal } from '@angular/core';
import { PaymentType } from '../../../core/models/enums';
import { PaymentEntry } from '../../../core/models/payment/payment';
import { PaymentCard } from '../../../core/models/payment/wallet';
import type { VaultAnswer } from '../../../wallet/add-card/vault-messages';
import { PaymentsService } from '../../../wallet/payments.service';
import { SingleRequest } from '../../../widgets/busy/single-request';
import { PaymentMethod } from './payment-method';

/** A card as the card widget shows it; `expiration` is month and year, two digits each. */
export function toPaymentCard(card: {
  uuid?: unknown;
  type?: string | null;
  lastFour?: string | null;
  expiration?: string | null;
}): PaymentCard {
  // An expiration of "0427" gives month "04" and year "27".
  return new PaymentCard({
    uuid: card.uuid,
    card_details: {
      cc_4: card.lastFour,
      card_type: card.type,
      expiry_month: card.expiration?.slice(0, 2),
      expiry_year: card.expiration?.slice(2, 4),
    },
  });
}

/** A new card that the guest enters in the card vault's dialog: for this order only, or saved to the wallet. */
export class DialogCardMethod extends PaymentMethod {
  readonly type = PaymentType.CreditCard;

  private readonly payments = inject(PaymentsService);
  private readonly dialog = new SingleRequest();

  readonly card = signal<PaymentCard | null>(null);
  /** Pays in place of the card's `uuid` when the card wasn't saved. */
  private oneTimeToken?: string;

  async promptNewCardModal(): Promise<void> {
    const data = await this.dialog
      .run(() => this.payments.creditDebitModal())
      .then(
        (closing) => closing?.data as PaymentCard | VaultAnswer | HttpErrorResponse | undefined,
        (failure) => this.payments.handleErrorResponse(failure),
      );
    // A dialog closed without data leaves the earlier card and token as they were.
    if (!data) return;
    // A failure can also arrive as the data of a dialog that closed normally, not just as a
    // rejection.
    if (data instanceof HttpErrorResponse) return this.payments.handleErrorResponse(data);
    if (data instanceof PaymentCard) {
      // A token left from an earlier one-time card would otherwise win over this card's uuid in
      // buildEntry.
      this.oneTimeToken = undefined;
      this.card.set(data);
    } else {
      this.oneTimeToken = data.one_time_token;
      const { card_type: type, masked_card_num: number, card_expiry_date: expiration } = data;
      // Only the last four characters of the masked number are kept, so "************4242" becomes
      // "4242".
      this.card.set(toPaymentCard({ type, lastFour: number?.slice(-4), expiration }));
    }
    // Comes after the card is set, so that the method is already complete when it is selected.
    this.select();
  }

  override isComplete(): boolean {
    return !!this.card();
  }

  protected buildEntry(): PaymentEntry | null {
    const card = this.card();
    if (!card) return null;
    // A one-time token is charged as a credit card, a saved card as a billing account under its
    // uuid.
    return new PaymentEntry({
      ...this.share(),
      billingaccountid: this.oneTimeToken || card.uuid,
      billingschemeid: this.billingScheme.id,
      billingmethod: this.oneTimeToken ? 'creditcard' : 'billingaccount',
    });
  }
}
