/*
 * Wraps the payment list in a sheet and holds the guest's pick until the sheet is closed. The pick
 * starts as the payment passed in, follows each press in the list, and is handed to the opener
 * only by "Continue". A link leads to the account's payments page instead and closes the sheet
 * without a result.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '../../widgets/button/button.component';
import { IconComponent } from '../../widgets/icon.component';
import { injectDismiss } from '../../widgets/sheets/inject-dismiss';
import { WalletSheetComponent } from '../dialogs/wallet-sheet.component';
import type { WalletPayment } from '../payment-rules';
import { PaymentSelectionListComponent } from './payment-selection-list.component';

/** Lets the guest pick the payment to use. "Continue" closes with it, the close button with null. */
@Component({
  selector: 'app-select-payment-component',
  template: `
    <app-wallet-sheet
      closeLabel="Close dialog"
      [heading]="'Common.Labels.Payment.select_payment_method' | translate"
      (closed)="dismissModal(null)"
    >
      <div class="options">
        <h3 class="title">{{ 'Common.Labels.Payment.payment_options' | translate }}</h3>
        <app-payment-selection-list
          [selectedPayment]="selectedPayment()"
          (paymentSelected)="picked.set($event)"
        />
        <a
          class="btn btn--text"
          href="/account/payments"
          (click)="$event.preventDefault(); navToPaymentsPage()"
        >
          {{ 'Scan_To_Pay.manage_your_payment_methods' | translate }}
          <svg class="icon--20" type="arrow-right-24"></svg>
        </a>
      </div>
      <footer class="sheet__foot">
        <app-button text="Common.Labels.Continue" (clicked)="dismissModal(picked())" />
      </footer>
    </app-wallet-sheet>
  `,
  styles: `
    .options {
      display: grid;
      gap: var(--space-8);
    }
    a {
      justify-self: start;
    }
  `,
  imports: [
    ButtonComponent,
    IconComponent,
    PaymentSelectionListComponent,
    TranslatePipe,
    WalletSheetComponent,
  ],
})
export class SelectPaymentComponent {
  readonly selectedPayment = input<WalletPayment | null>();

  private readonly router = inject(Router);
  protected readonly dismissModal = injectDismiss();
  /**
   * Kept apart from the input, so that closing with null discards the pick. If nothing was passed
   * in and nothing pressed, "Continue" closes with null or undefined, which the opener has to
   * expect.
   */
  protected readonly picked = linkedSignal(this.selectedPayment);

  protected async navToPaymentsPage(): Promise<void> {
    // The link's own page load is prevented in the template, so the router does the move. The
    // sheet closes only after the navigation has settled; if that rejects, it stays open.
    await this.router.navigateByUrl('/account/payments');
    this.dismissModal();
  }
}
