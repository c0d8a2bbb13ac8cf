import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../../widgets/icon.component';
import { injectDismiss } from '../../widgets/sheets/inject-dismiss';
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
      (closed)="dismissModal()"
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
  protected readonly dismissModal = injectDismiss();
  private isLeaving = false;

  protected addScanCreditDebit(): void {
    const uuid = this.glimmetsUUID();
    this.handOver(() =>
      this.payments.creditCards().length
        ? this.payments.fundGlimmetsWithCreditDebitModal(uuid)
        : this.payments.creditDebitModal(true, !uuid),
    );
  }

  protected addGlimmetsWithGift(): void {
    this.handOver(() => this.payments.giftCardModal(this.glimmetsUUID(), true));
  }

  /** The buttons still take a press while the dialog slides out; nobody would wait for a second dialog's result. */
  private handOver(openNext: () => Promise<Closing>): void {
    if (this.isLeaving) return;
    this.isLeaving = true;
    this.dismissModal(openNext());
  }

  ionViewWillLeave(): void {
    this.isLeaving = true;
  }
}
