/*
 * Sorts one payment method into its kind, so that the template can choose what to draw. Each kind
 * has a computed signal that holds the method if it is of that class and null otherwise. The
 * wallet's card widget gets its data from walletCard, which brings saved cards, stored-value cards
 * and dialog cards to one form.
 */
import { Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PaymentCardDisplayMode } from '../../../core/models/payment/wallet';
import { PaymentMethodCardComponent } from '../../../wallet/payment-card/payment-method-card.component';
import { IconComponent } from '../../../widgets/icon.component';
import { DialogCardMethod, toPaymentCard } from '../methods/custom-dialog-card';
import { CheckedGiftCardMethod, GlimmetsMethod } from '../methods/custom-gift-cards';
import { NewCardMethod } from '../methods/new-card';
import { NewGiftCardMethod } from '../methods/new-gift-card';
import type { PaymentMethod } from '../methods/payment-method';
import { SavedCardMethod } from '../methods/saved-accounts';
import { CustomGiftCardSummaryComponent } from './custom-gift-card-summary.component';
import { CustomNewCardComponent } from './custom-new-card.component';
import { CustomNewGiftCardComponent } from './custom-new-gift-card.component';
import { CustomPaymentChoiceComponent } from './custom-payment-choice.component';

/** Draws one card or gift card of the payment list, by its kind. */
@Component({
  selector: 'app-custom-payment-method',
  templateUrl: './custom-payment-method.component.html',
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--space-12);
    }
  `,
  imports: [
    CustomGiftCardSummaryComponent,
    CustomNewCardComponent,
    CustomNewGiftCardComponent,
    CustomPaymentChoiceComponent,
    IconComponent,
    PaymentMethodCardComponent,
    TranslatePipe,
  ],
})
export class CustomPaymentMethodComponent {
  readonly method = input.required<PaymentMethod>();
  /** A typed gift card has been removed. */
  readonly giftCardToggled = output();

  protected readonly selection = PaymentCardDisplayMode.selection;
  protected readonly glimmets = this.methodAs(GlimmetsMethod);
  protected readonly checkedGiftCard = this.methodAs(CheckedGiftCardMethod);
  protected readonly newGiftCard = this.methodAs(NewGiftCardMethod);
  protected readonly newCard = this.methodAs(NewCardMethod);
  protected readonly dialogCard = this.methodAs(DialogCardMethod);
  private readonly savedCard = this.methodAs(SavedCardMethod);

  /** What the wallet's card widget shows, for the kinds that it draws. */
  protected readonly walletCard = computed(() => {
    // A saved card is converted from its account. The other two kinds bring their own card, and
    // any further kind gives undefined.
    const account = this.savedCard()?.billingSchemeAccount;
    if (!account) return (this.glimmets() ?? this.dialogCard())?.card();
    const { accountid: uuid, cardtype: type, cardsuffix: lastFour, expiration } = account;
    return toPaymentCard({ uuid, type, lastFour, expiration });
  });

  protected removeGiftCard(): void {
    // Listeners run at once, while the method is still in the list. An output can no longer emit
    // after its component is destroyed.
    this.giftCardToggled.emit();
    this.method().remove();
  }

  /**
   * Runs in field initializers, where a required input has no value yet; the computed puts off the
   * reading until the signal is used. The constructor type with `never[]` accepts any class,
   * abstract ones included, whatever its arguments.
   */
  private methodAs<T>(kind: abstract new (...args: never[]) => T) {
    return computed(() => {
      const method = this.method();
      // instanceof also accepts subclasses, so a method may match more than one kind.
      return method instanceof kind ? method : null;
    });
  }
}
