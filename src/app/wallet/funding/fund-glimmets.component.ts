/*
 * Charges a card with a chosen amount in favour of the stored-value card. The card is either
 * handed in or picked in the dialog, and the choices wait in signals until `addFunds` reads them.
 * That method closes the dialog without data when there is nothing to charge, and otherwise sends
 * the write through a `WalletChange` that belongs to this dialog alone. A failure that leaves the
 * outcome open is exchanged for a warning on the way out.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { provesNothing } from '../../core/http/failures';
import type { PaymentCard } from '../../core/models/payment/wallet';
import { ButtonComponent } from '../../widgets/button/button.component';
import { DishComponent } from '../../widgets/dish.component';
import { IconComponent } from '../../widgets/icon.component';
import { injectDismiss } from '../../widgets/sheets/inject-dismiss';
import { WalletChange } from '../dialogs/wallet-change';
import { WalletSheetComponent } from '../dialogs/wallet-sheet.component';
import type { WalletPayment } from '../payment-rules';
import { PaymentSelectionListComponent } from '../selection/payment-selection-list.component';
import { WalletWrites } from '../wallet-writes';
import { type ValueChoice, ValueSelectionComponent } from '../selection/value-selection.component';

const amounts: ValueChoice[] = ['15', '25', '50', '75'].map((value) => ({ label: `$${value}`, value }));
/**
 * The value is the string '0', which is truthy, so a test for a missing amount doesn't catch it
 * and `addFunds` has to compare with it.
 */
const skip: ValueChoice = { label: 'Skip', value: '0' };

/** Charges a saved card for the stored-value card, and closes with the funded card or the failure. */
@Component({
  selector: 'app-fund-glimmets',
  templateUrl: './fund-glimmets.component.html',
  styles: `
    .title {
      margin-bottom: var(--space-8);
    }
    .saved,
    .fine-print {
      display: flex;
      gap: var(--space-8);
    }
    .saved {
      align-items: center;
    }
    .fine-print {
      font: var(--text-small);
      color: var(--color-text-quiet);
    }
  `,
  imports: [
    ButtonComponent,
    DishComponent,
    IconComponent,
    PaymentSelectionListComponent,
    TranslatePipe,
    ValueSelectionComponent,
    WalletSheetComponent,
  ],
  providers: [WalletChange],
})
export class FundGlimmetsComponent {
  /** A card that has just been saved. With it the guest picks no card, and may skip the funding. */
  readonly fundPayment = input<PaymentCard>();
  /**
   * Goes to the write as it is. It is empty for a guest who has no stored-value card yet.
   */
  readonly glimmetsUUID = input<string | null>();

  private readonly writes = inject(WalletWrites);
  private readonly translate = inject(TranslateService);
  protected readonly change = inject(WalletChange);
  protected readonly dismissModal = injectDismiss();

  /**
   * Five choices for a card that has just been saved, four otherwise.
   */
  protected readonly amountToAddValues = computed(() => (this.fundPayment() ? [skip, ...amounts] : amounts));
  protected readonly selectedPayment = signal<WalletPayment | null>(null);
  protected readonly fundsToAdd = signal<string | null>(null);

  protected async addFunds(): Promise<void> {
    // A card that was handed in wins over a selection.
    const card = this.fundPayment() ?? this.selectedPayment();
    const amount = this.fundsToAdd();
    // Closing without data means that nothing was charged; the funding flow then reads the wallet
    // again and gives null.
    if (!card || !amount || amount === skip.value) return this.dismissModal();
    // Only a failure that doesn't prove whether the card was charged is reworded. A plain refusal
    // keeps the message it came with.
    await this.change.send(() => this.writes.fund(card, amount, this.glimmetsUUID()), {
      explain: (failure) => (provesNothing(failure) ? this.asUncertainCharge(failure) : failure),
    });
  }

  /** The same failure with a warning as its message, which whoever opened the dialog shows like any other. */
  private asUncertainCharge(failure: unknown): HttpErrorResponse {
    // The result has to be an `HttpErrorResponse` again, because the funding flow shows no closing
    // data of another class. The status is kept, so a 502 stays a 502, while the body is replaced
    // by the warning.
    const errors = [this.translate.instant('Payment_Management.errors.charge_uncertain')];
    return new HttpErrorResponse({ status: (failure as HttpErrorResponse).status, error: { errors } });
  }
}
