import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { extractErrorMessage } from '../../core/http/failures';
import { loggable } from '../../core/http/without-tokens';
import { PunchhGiftCard } from '../../core/models/loyalty/loyalty';
import { PaymentCard } from '../../core/models/payment/wallet';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import type { Closing } from '../../widgets/sheets/sheets';
import { PaymentsService } from '../payments.service';

/**
 * Leads through the dialogs that put money on the stored-value card. Each way ends with the store up to date and any
 * failure shown, gives the card if it was funded, and never rejects.
 */
@Injectable({ providedIn: 'root' })
export class FundingFlow {
  private readonly payments = inject(PaymentsService);
  private readonly localActions = inject(LocalAppStateActions);

  /** Asks first where the money is to come from. */
  fundGlimmets(uuid: string): Promise<PunchhGiftCard | null> {
    return this.follow(uuid, async () => {
      const { data: nextDialog } = await this.payments.addScanPayMethodModal(uuid);
      return nextDialog ?? {};
    });
  }

  /** For a guest who has no stored-value card yet. */
  fundGlimmetsWithGift(): Promise<PunchhGiftCard | null> {
    return this.follow(undefined, () => this.payments.giftCardModal(undefined, true));
  }

  /** For a guest who has no stored-value card yet, and perhaps no saved card either. */
  fundGlimmetsWithCreditDebit(): Promise<PunchhGiftCard | null> {
    return this.follow(undefined, () =>
      this.payments.creditCards().length
        ? this.payments.fundGlimmetsWithCreditDebitModal()
        : this.payments.creditDebitModal(true),
    );
  }

  private async follow(
    uuid: string | undefined,
    open: () => Promise<Closing>,
  ): Promise<PunchhGiftCard | null> {
    try {
      return await this.processFundPaymentModalResult(await open(), uuid);
    } catch (failure) {
      console.error(
        'The stored-value card could not be funded: ',
        extractErrorMessage(failure) ?? loggable(failure),
      );
      this.payments.handleErrorResponse(failure);
      return null;
    }
  }

  private async processFundPaymentModalResult(
    { data }: Closing,
    uuid?: string,
  ): Promise<PunchhGiftCard | null> {
    if (data instanceof PunchhGiftCard) {
      this.localActions.setGlimmetsInfo(data);
      return data;
    }
    void this.localActions.getPaymentMethods();
    if (data instanceof PaymentCard)
      return this.follow(uuid, () => this.payments.fundGlimmetsWithCreditDebitModal(uuid, data));
    if (data instanceof HttpErrorResponse) this.payments.handleErrorResponse(data);
    return null;
  }
}
