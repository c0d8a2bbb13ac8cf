/*
 * Shows the credit cards from PaymentsService, followed by the stored-value card, and marks the
 * one whose uuid matches the current selection. On start it requests the payment methods. A press
 * on a card sets the local selection and then emits the same payment, so the mark moves even if
 * the parent doesn't pass the pick back in.
 */
import { Component, type OnInit, computed, inject, input, linkedSignal, output } from '@angular/core';
import { PaymentCardDisplayMode } from '../../core/models/payment/wallet';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import { PaymentMethodCardComponent } from '../payment-card/payment-method-card.component';
import { type WalletPayment, balanceOf } from '../payment-rules';
import { PaymentsService } from '../payments.service';

/** The guest's saved cards and the stored-value card, of which one can be picked. */
@Component({
  selector: 'app-payment-selection-list',
  template: `
    @for (entry of entries(); track entry.payment.uuid) {
      <app-payment-method-card
        [payment]="entry.payment"
        [displayMode]="selection"
        [isSelected]="entry.payment.uuid === selected()?.uuid"
        [disabled]="entry.isEmpty"
        [hideLowBalance]="true"
        (paymentSelected)="paymentSelectedFromList(entry.payment)"
      />
    }
  `,
  imports: [PaymentMethodCardComponent],
  host: { class: 'choices' },
})
export class PaymentSelectionListComponent implements OnInit {
  /** Leaves the stored-value card out. */
  readonly isCCSelection = input(false);
  readonly selectedPayment = input<WalletPayment | null>();
  readonly paymentSelected = output<WalletPayment>();

  private readonly payments = inject(PaymentsService);
  private readonly localActions = inject(LocalAppStateActions);

  protected readonly selection = PaymentCardDisplayMode.selection;
  /**
   * Writable, so a press can change it locally; a new value of the input replaces the guest's
   * pick.
   */
  protected readonly selected = linkedSignal(this.selectedPayment);
  protected readonly entries = computed<{ payment: WalletPayment; isEmpty: boolean }[]>(() => {
    const cards = this.payments.creditCards().map((payment) => ({ payment, isEmpty: false }));
    // False for a card-only selection. That case and a guest without a stored-value card both end
    // in the plain list of cards below.
    const glimmets = !this.isCCSelection() && this.payments.glimmets();
    // With a balance of 0 the stored-value card stays in the list but is disabled.
    return glimmets ? [...cards, { payment: glimmets, isEmpty: !balanceOf(glimmets) }] : cards;
  });

  ngOnInit(): void {
    void this.localActions.getPaymentMethods();
  }

  protected paymentSelectedFromList(payment: WalletPayment): void {
    this.selected.set(payment);
    this.paymentSelected.emit(payment);
  }
}
