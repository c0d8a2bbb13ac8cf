/*
 * Explains the reload terms, lets the guest pick a credit card and sends the choice through
 * `WalletChange`. The list reports a pick into `selectedPayment`, which enables the button, and
 * the button's press combines it with `glimmetsInfo` into one request. `WalletChange` then closes
 * the dialog with the outcome and keeps the busy cover on meanwhile.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { PunchhGiftCard } from '../../core/models/loyalty/loyalty';
import { ButtonComponent } from '../../widgets/button/button.component';
import { injectDismiss } from '../../widgets/sheets/inject-dismiss';
import { WalletChange } from '../dialogs/wallet-change';
import { WalletSheetComponent } from '../dialogs/wallet-sheet.component';
import { type WalletPayment, reloadTerms } from '../payment-rules';
import { PaymentSelectionListComponent } from '../selection/payment-selection-list.component';
import { WalletWrites } from '../wallet-writes';

/** Switches auto-reload on with the card that the guest picks, and closes with the stored-value card or the failure. */
@Component({
  selector: 'app-auto-reload-glimmets',
  template: `
    <app-wallet-sheet
      [heading]="'Payment_Management.Choose_Reload_Card' | translate"
      [busy]="change.isSent()"
      (closed)="dismissModal()"
    >
      <div>
        <p class="lead">{{ 'Payment_Management.reload_card_info_1' | translate: terms() }}</p>
        <p class="soft">{{ 'Payment_Management.reload_card_info_2' | translate }}</p>
      </div>
      <app-payment-selection-list [isCCSelection]="true" (paymentSelected)="selectedPayment.set($event)" />
      <footer class="sheet__foot">
        <app-button
          text="Payment_Management.choose_card"
          [disabled]="!selectedPayment()"
          (clicked)="chooseCardForReload()"
        />
      </footer>
    </app-wallet-sheet>
  `,
  styles: `
    .soft {
      margin-top: var(--space-8);
    }
  `,
  imports: [ButtonComponent, PaymentSelectionListComponent, TranslatePipe, WalletSheetComponent],
  providers: [WalletChange],
})
export class AutoReloadGlimmetsComponent {
  readonly glimmetsInfo = input.required<PunchhGiftCard>();

  private readonly writes = inject(WalletWrites);
  protected readonly change = inject(WalletChange);
  protected readonly dismissModal = injectDismiss();

  /**
   * Fills the placeholders of the translated text, and is worked out again if the input changes.
   */
  protected readonly terms = computed(() => reloadTerms(this.glimmetsInfo()));
  /**
   * Null until the guest picks a card, which keeps the button disabled.
   */
  protected readonly selectedPayment = signal<WalletPayment | null>(null);

  protected chooseCardForReload(): Promise<void> {
    // The non-null assertion rests on that disabled button: a call from elsewhere without a pick
    // would throw inside the request. `send` runs the function at once, so the card is the one
    // selected at the moment of the press, and later presses are ignored.
    return this.change.send(() =>
      this.writes.setAutoReload(this.glimmetsInfo(), this.selectedPayment()!.uuid),
    );
  }
}
