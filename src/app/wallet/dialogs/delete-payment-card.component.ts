/*
 * Shows the card that the opener passes in and, on confirmation, sends its removal through
 * `WalletChange`. That service guards against a second request, drives the busy cover and closes
 * the dialog with the outcome, so nothing here handles the result.
 */
import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type PaymentCard, PaymentCardDisplayMode } from '../../core/models/payment/wallet';
import { ButtonComponent } from '../../widgets/button/button.component';
import { injectDismiss } from '../../widgets/sheets/inject-dismiss';
import { PaymentMethodCardComponent } from '../payment-card/payment-method-card.component';
import { WalletWrites } from '../wallet-writes';
import { WalletChange } from './wallet-change';
import { WalletSheetComponent } from './wallet-sheet.component';

/** Asks before a saved card is removed, and closes with the backend's answer or the failure. */
@Component({
  selector: 'app-delete-payment-card',
  template: `
    <app-wallet-sheet
      name="Remove a Card"
      [heading]="'Payment_Management.Remove_A_Card' | translate"
      [busy]="change.isSent()"
      (closed)="dismissModal()"
    >
      <app-payment-method-card [payment]="cardToDelete()" [displayMode]="selection" [isSelected]="true" />
      <footer class="sheet__foot">
        <app-button text="Payment_Management.Remove_Card" (clicked)="confirmDelete()" />
      </footer>
    </app-wallet-sheet>
  `,
  imports: [ButtonComponent, PaymentMethodCardComponent, TranslatePipe, WalletSheetComponent],
  providers: [WalletChange],
})
export class DeletePaymentCardComponent {
  readonly cardToDelete = input.required<PaymentCard>();

  private readonly writes = inject(WalletWrites);
  /**
   * Provided by this component, so its single request belongs to this dialog alone and a new
   * dialog can send again.
   */
  protected readonly change = inject(WalletChange);
  protected readonly dismissModal = injectDismiss();
  /**
   * A template reaches only members of its class, hence this copy of the enum's value.
   */
  protected readonly selection = PaymentCardDisplayMode.selection;

  protected confirmDelete(): Promise<void> {
    // The removal is passed as a function, so a second press never starts it. Without failure
    // options, a refusal closes the dialog as well.
    return this.change.send(() => this.writes.removeCard(this.cardToDelete()));
  }
}
