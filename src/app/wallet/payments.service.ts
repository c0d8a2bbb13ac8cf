import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslateService } from '@ngx-translate/core';
import { map } from 'rxjs';
import type { PunchhGiftCard } from '../core/models/loyalty/loyalty';
import { BillingAccount } from '../core/models/payment/payment';
import type { PaymentCard, PaymentMethods } from '../core/models/payment/wallet';
import { LocalAppStateSelectors } from '../state/local/local-app-state-selectors';
import { Alerts } from '../widgets/alerts/alerts';
import { type Closing, Sheets, sheetOf } from '../widgets/sheets/sheets';
import type { VaultAnswer } from './add-card/vault-messages';
import { type WalletPayment, balanceOf, firstError } from './payment-rules';
import { type WalletDialog, walletDialogs } from './wallet-dialogs';

/** How a funding dialog ends: with the funded card, with a card that was saved first, or with a failure. */
export type FundingResult = WalletPayment | HttpErrorResponse;

/**
 * The one way into the wallet's dialogs, and the rules that wallet, checkout and scan to pay share. A dialog hands back
 * its failure as `data`, for `handleErrorResponse`; an opener rejects only when its dialog can't be shown.
 */
@Injectable({ providedIn: 'root' })
export class PaymentsService {
  private readonly sheets = inject(Sheets);
  private readonly alerts = inject(Alerts);
  private readonly selectors = inject(LocalAppStateSelectors);
  private readonly translate = inject(TranslateService);

  /** The guest's saved cards. */
  readonly creditCards = toSignal(this.selectors.parCreditCards.pipe(map((cards) => cards ?? [])), {
    requireSync: true,
  });
  /** The guest's stored-value card; a record without a `uuid` is none. */
  readonly glimmets = toSignal(this.selectors.glimmetsInfo.pipe(map((card) => (card?.uuid ? card : null))), {
    requireSync: true,
  });

  /**
   * With `saveToPUnchh` a gift card's money moves to the stored-value card. Without, the dialog only reads the balance
   * for the open basket, and refuses the cards in `enteredNumbers`.
   */
  giftCardModal(giftUUID?: string | null, saveToPUnchh = false, enteredNumbers: string[] = []) {
    return this.open<PunchhGiftCard>(walletDialogs.giftCard, { giftUUID, saveToPUnchh, enteredNumbers });
  }

  /** Ends with the vault's approval for a card used once, a saved `PaymentCard`, or the failure of saving it. */
  creditDebitModal(saveToPunchh = false, setToPreferred = true) {
    return this.open<VaultAnswer | PaymentCard | HttpErrorResponse>(walletDialogs.addCard, {
      saveToPunchh,
      setToPreferred,
    });
  }

  deletePaymentCardModal(cardToDelete: PaymentCard) {
    return this.open(walletDialogs.deleteCard, { cardToDelete });
  }

  /** Its `data` is the promise of the dialog that follows. */
  addScanPayMethodModal(glimmetsUUID?: string | null) {
    return this.open<Promise<Closing<FundingResult>>>(walletDialogs.fundingMethod, { glimmetsUUID });
  }

  paymentSelectionModal(selectedPayment?: WalletPayment | null) {
    return this.open<WalletPayment | null>(walletDialogs.selectPayment, { selectedPayment });
  }

  /** Without a `glimmetsUUID` the funding buys a stored-value card; without a `fundPayment` the guest picks the card. */
  fundGlimmetsWithCreditDebitModal(glimmetsUUID?: string | null, fundPayment?: PaymentCard) {
    return this.open<PunchhGiftCard | HttpErrorResponse>(walletDialogs.fund, { glimmetsUUID, fundPayment });
  }

  selectReloadGlimmetsCard(glimmetsInfo: PunchhGiftCard) {
    return this.open<PunchhGiftCard | HttpErrorResponse>(walletDialogs.autoReload, { glimmetsInfo });
  }

  /** Loads the dialogs ahead of the first tap. What fails here is loaded again when it opens. */
  preloadDialogs(): void {
    void Promise.allSettled(Object.values(walletDialogs).map(({ loadView }) => loadView()));
  }

  /** The stored-value card as the checkout shows it. */
  punchhGC2BillingSchemeAccount(card: PunchhGiftCard): BillingAccount {
    return new BillingAccount({
      accountid: card.uuid,
      accounttype: 'Glimmets',
      description: 'Glimmets Card',
      removable: false,
      isdefault: card.preferred ?? false,
      balance: {
        success: true,
        balance: card.last_fetched_amount && balanceOf(card),
        message: 'Treat yourself with your Glimmets!',
      },
      accountidstring: card.uuid,
    });
  }

  /** Chooses the payment to preselect and marks the shared record as preferred. Other marks stay. */
  getUserPrefferedCard(methods?: PaymentMethods | null): WalletPayment | undefined {
    const storedValue = methods?.giftCard ?? this.glimmets();
    const cards = methods?.cards ?? this.creditCards();
    const funded = balanceOf(storedValue) ? storedValue : null;
    const chosen = funded ?? cards.find(({ preferred }) => preferred) ?? this.glimmets() ?? cards.at(0);
    if (chosen) chosen.preferred = true;
    return chosen;
  }

  /** Shows a failed wallet call, or a text, in the global alert. */
  handleErrorResponse(failure: unknown): void {
    void this.alerts.ask({
      title: 'Error.something_wrong',
      description: this.messageOf(failure),
      button: 'Common.Labels.close',
    });
  }

  private messageOf(failure: unknown): string | undefined {
    if (typeof failure === 'string') return failure;
    const body = failure instanceof HttpErrorResponse ? failure.error : null;
    return body?.errors ? firstError(body) : this.translate.instant('Payment_Management.errors.try_later');
  }

  private async open<T = unknown>(dialog: WalletDialog, componentProps: object): Promise<Closing<T>> {
    const { loadView, cssClass, height } = dialog;
    return this.sheets.open<T>(await loadView(), { cssClass, componentProps }, sheetOf(height));
  }
}
