import { CurrencyPipe, NgTemplateOutlet } from '@angular/common';
import { HttpErrorResponse } from '@angular/common/http';
import { Component, ElementRef, computed, inject, input, linkedSignal, output, signal } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { PunchhGiftCard } from '../../core/models/loyalty/loyalty';
import { PaymentCard, PaymentCardDisplayMode } from '../../core/models/payment/wallet';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import { Alerts } from '../../widgets/alerts/alerts';
import { SingleRequest } from '../../widgets/busy/single-request';
import { IconComponent } from '../../widgets/icon.component';
import { injectFocusRestorer } from '../../widgets/page/focus-restorer';
import type { Closing } from '../../widgets/sheets/sheets';
import { FundingFlow } from '../funding/funding-flow';
import { type WalletPayment, balanceOf, isBalanceLow } from '../payment-rules';
import { PaymentsService } from '../payments.service';

/** For each of the vault's codes, the translation key of the card's name. */
const creditCardsNamesMap = new Map([
  ['VIC', 'Common.Payment.credit-card.visa'],
  ['MCC', 'Common.Payment.credit-card.mastercard'],
  ['AXC', 'Common.Payment.credit-card.amex'],
  ['DCC', 'Common.Payment.credit-card.dcc'],
  ['NVC', 'Common.Payment.credit-card.discover'],
  ['JCB Card', 'Common.Payment.credit-card.jcb'],
  ['GCC', 'Common.Payment.credit-card.gift'],
]);

/** What `paymentSelected` emits: the selection dialog's whole closing for a modal control, else the payment. */
type Selected<Mode> = Mode extends PaymentCardDisplayMode.modalControl
  ? Closing<WalletPayment>
  : WalletPayment;

/** A saved card or the stored-value card, with the actions that belong to a single card. */
@Component({
  selector: 'app-payment-method-card',
  templateUrl: './payment-method-card.component.html',
  styleUrl: './payment-method-card.component.css',
  imports: [CurrencyPipe, IconComponent, NgTemplateOutlet, TranslatePipe],
})
export class PaymentMethodCardComponent<Mode extends PaymentCardDisplayMode = PaymentCardDisplayMode> {
  readonly payment = input<WalletPayment | null>();
  readonly displayMode = input(PaymentCardDisplayMode.default as Mode);
  readonly isSelected = input(false);
  readonly hideLowBalance = input(false);
  readonly disabled = input(false);
  /** Whether the keyboard reaches "Remove". */
  readonly isFocusable = input(true);
  readonly paymentSelected = output<Selected<Mode>>();
  /** The stored-value card after a funding that began at the low-balance notice. */
  readonly glimmetsFunded = output<PunchhGiftCard>();

  private readonly payments = inject(PaymentsService);
  private readonly funding = inject(FundingFlow);
  private readonly alerts = inject(Alerts);
  private readonly localActions = inject(LocalAppStateActions);
  private readonly translate = inject(TranslateService);
  private readonly host: HTMLElement = inject(ElementRef).nativeElement;
  private readonly restoreFocus = injectFocusRestorer();
  /** A double press opens one dialog. */
  private readonly dialog = new SingleRequest();

  protected readonly modes = PaymentCardDisplayMode;
  /** The host's payment, until the guest selects another or funds it. */
  protected readonly shown = linkedSignal(this.payment);
  protected readonly savedCard = computed(() => {
    const payment = this.shown();
    return payment instanceof PaymentCard ? payment : null;
  });
  private readonly storedValue = computed(() => {
    const payment = this.shown();
    return payment instanceof PunchhGiftCard ? payment : null;
  });
  protected readonly cardName = computed(() => {
    const key = creditCardsNamesMap.get(this.savedCard()?.card_details?.card_type ?? '');
    return key ? (this.translate.instant(key) as string) : '';
  });
  protected readonly balance = computed(() => balanceOf(this.storedValue()));
  protected readonly glimmetsBalanceLow = computed(() => {
    const card = this.storedValue();
    return !!card && isBalanceLow(card);
  });
  /** A card that was just deselected must not look selected because the pointer still rests on it. */
  protected readonly hideHover = signal(false);

  protected makeCurrentSelection(): void {
    if (this.isSelected()) this.hideHover.set(true);
    if (!this.disabled()) this.paymentSelected.emit(this.shown() as Selected<Mode>);
  }

  protected async openPaymentSelection(): Promise<void> {
    const closing = await this.dialog
      .run(() => this.payments.paymentSelectionModal(this.shown()))
      .catch((failure: unknown) => this.payments.handleErrorResponse(failure));
    if (!closing?.data) return;
    this.shown.set(closing.data);
    this.paymentSelected.emit(closing as Selected<Mode>);
  }

  protected deletePayment(card: PaymentCard): Promise<void> {
    return this.dialog.run(async () => {
      try {
        const { data } = await this.payments.deletePaymentCardModal(card);
        void this.localActions.getPaymentMethods();
        if (data instanceof HttpErrorResponse) this.payments.handleErrorResponse(data);
      } catch {
        // The dialog could not be shown.
        void this.alerts.ask({
          title: 'Common.Labels.Error',
          description: 'Payment_Management.errors.not_processed',
          button: 'Common.Labels.close',
        });
      }
    });
  }

  protected async fundGlimmets(card: WalletPayment): Promise<void> {
    const funded = await this.dialog.run(() => this.funding.fundGlimmets(card.uuid));
    if (!funded) return;
    this.shown.set(funded);
    this.glimmetsFunded.emit(funded);
    // The notice's button, which opened the dialog, goes with the low balance.
    await this.restoreFocus(() => this.host.querySelector('button'));
  }
}
