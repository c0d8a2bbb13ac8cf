import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { loggable } from '../../core/http/without-tokens';
import { PunchhGiftCard } from '../../core/models/loyalty/loyalty';
import { PaymentCard } from '../../core/models/payment/wallet';
import { AppStateActions } from '../../state/app/app-state-actions';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import { RootStore } from '../../state/root-state';
import { LocalApiHelperService } from '../../state/wallet/local-api-helper.service';
import { type WalletPayment, canPay } from '../../wallet/payment-rules';
import { PaymentsService } from '../../wallet/payments.service';

/** How the guest pays at the register, and what the scan page changes in their wallet. No operation rejects. */
@Injectable({ providedIn: 'root' })
export class ScanWallet {
  private readonly payments = inject(PaymentsService);
  private readonly localActions = inject(LocalAppStateActions);
  private readonly api = inject(LocalApiHelperService);
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);

  /** Leads through the dialogs that add a first way to pay, and gives it once the wallet has been read again. */
  async addPayment(): Promise<WalletPayment | null> {
    try {
      const { data: nextDialog } = await this.payments.addScanPayMethodModal();
      const result = (await nextDialog)?.data;
      if (result instanceof PaymentCard || result instanceof PunchhGiftCard) {
        await this.localActions.getPaymentMethods();
        return result;
      }
      if (result instanceof HttpErrorResponse) this.payments.handleErrorResponse(result);
    } catch (failure) {
      console.error('Scan to pay could not be set up: ', loggable(failure));
    }
    return null;
  }

  /** The guest's last choice comes first, as long as it can pay; then stored value, before any card. */
  findPreferredPayment(): WalletPayment | undefined {
    const { scanPaymentId } = this.store.getValue().appState;
    const chosen = [...this.payments.creditCards(), this.payments.glimmets()].find(
      (payment) => payment?.uuid === scanPaymentId,
    );
    return chosen && canPay(chosen) ? chosen : this.payments.getUserPrefferedCard();
  }

  /** The code pays with the chosen method whether or not this succeeds, so the guest isn't told of a failure. */
  async markPreferred(payment: WalletPayment): Promise<void> {
    this.actions.setScanPayment(payment.uuid);
    try {
      const updated = await this.api.updatePayment(payment, true);
      const storedValueCard = this.payments.glimmets();
      if (updated instanceof PaymentCard && storedValueCard?.preferred) {
        await this.api.updatePayment(storedValueCard, false);
      }
    } catch (failure) {
      console.error('The preferred payment could not be saved: ', loggable(failure));
    }
    // The next visit pays with the card that is marked in the stored wallet.
    await this.localActions.getPaymentMethods();
  }
}
