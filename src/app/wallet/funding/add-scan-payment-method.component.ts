/*
 * Offers a credit or debit card or a gift card as the source of money, and passes the opener on to
 * the dialog that fits. `glimmetsUUID` sets the purpose: with one, funds are added to that card,
 * without one, a payment method is added. Both choices go through `handOver`, which ties the
 * opening of the next dialog to the closing of this one.
 */
import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../../widgets/icon.component';
import { injectTryDismiss } from '../../widgets/sheets/inject-dismiss';
import type { Closing } from '../../widgets/sheets/sheets';
import { WalletSheetComponent } from '../dialogs/wallet-sheet.component';
import { PaymentsService } from '../payments.service';

/** Asks where the money is to come from, and closes at once with the promise of the dialog that follows. */
@Component({
  selector: 'app-add-scan-payment-method',
  template: `
    <app-wallet-sheet
      [heading]="
        (glimmetsUUID() ? 'Payment_Management.Add_Funds' : 'Payment_Management.add_a_payment_method')
          | translate
      "
      [note]="glimmetsUUID() ? null : 'Optional'"
      (closed)="tryDismiss()"
    >
      <div class="choices">
        <button class="choice" type="button" (click)="addScanCreditDebit()">
          <span class="choice__badge"><svg type="credit-card-32"></svg></span>
          <span class="choice__text"
            ><b>{{ 'Payment_Management.Credit_Debit_Card' | translate }}</b></span
          >
          <svg type="arrow-right-24"></svg>
        </button>
        <button class="choice" type="button" (click)="addGlimmetsWithGift()">
          <span class="choice__badge"><svg type="present-24"></svg></span>
          <span class="choice__text"
            ><b>{{ 'Common.Labels.Payment.gift_card' | translate }}</b></span
          >
          <svg type="arrow-right-24"></svg>
        </button>
      </div>
    </app-wallet-sheet>
  `,
  imports: [IconComponent, TranslatePipe, WalletSheetComponent],
})
export class AddScanPaymentMethodComponent {
  readonly glimmetsUUID = input<string | null>();

  private readonly payments = inject(PaymentsService);
  protected readonly tryDismiss = injectTryDismiss();

  protected addScanCreditDebit(): void {
    const uuid = this.glimmetsUUID();
    // A guest with saved credit cards can fund from them. With none, the dialog for a new card
    // opens, and its second argument is true only when there is no uuid to fund.
    this.handOver(() =>
      this.payments.creditCards().length
        ? this.payments.fundGlimmetsWithCreditDebitModal(uuid)
        : this.payments.creditDebitModal(true, !uuid),
    );
  }

  protected addGlimmetsWithGift(): void {
    this.handOver(() => this.payments.giftCardModal(this.glimmetsUUID(), true));
  }

  /** Only the press that closes this dialog opens the next one: nobody would wait for the result of a second. */
  private handOver(openNext: () => Promise<Closing>): void {
    // `next` is handed to the dismissal inside its own definition. The leading
    // `Promise.resolve().then` puts that off until the constant is assigned; used directly, it
    // would throw. The dismissal must not wait for `next`, which settles only after it. When the
    // dialog was already closed, `next` gives an empty result and opens nothing.
    const next: Promise<Closing> = Promise.resolve().then(async () =>
      (await this.tryDismiss(next)) ? openNext() : {},
    );
  }
}
