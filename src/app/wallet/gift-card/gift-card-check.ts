import { Injectable, inject } from '@angular/core';
import { OloOrderingService } from '../../core/clients/ordering-client';
import type { Basket } from '../../core/models/basket/basket';
import { PunchhGiftCard } from '../../core/models/loyalty/loyalty';
import { type GiftCardFailure, describeGiftCardFailure } from './gift-card-failure';

/** Finds out whether a gift card can pay for a basket, and moves no money. */
@Injectable({ providedIn: 'root' })
export class GiftCardCheck {
  private readonly ordering = inject(OloOrderingService);

  /** The card with its balance, or why it is refused. `enteredNumbers` are the cards that pay already. */
  async getBalanceFromOlo(
    basket: Basket,
    { cardNumber, pin }: { cardNumber: string; pin: string },
    enteredNumbers: string[],
  ): Promise<PunchhGiftCard | GiftCardFailure> {
    if (enteredNumbers.includes(cardNumber)) return { key: 'Payment_Management.errors.already_entered' };

    // Schemes that can't be read end like a restaurant that takes no gift cards.
    const schemes = await this.ordering.getBillingSchemes(basket).catch(() => []);
    const scheme = schemes.find(({ type }) => type?.includes('giftcard'));
    if (!scheme) return { key: 'Payment_Management.errors.try_later' };

    try {
      const reply = await this.ordering.giftCardBalance(basket, cardNumber, pin, scheme);
      const balance = Number(reply.balance);
      if (!reply.success) return { key: 'Payment_Management.errors.invalid_card' };
      if (!(balance > 0)) return { key: 'Payment_Management.errors.fully_redeemed' };
      return new PunchhGiftCard({ card_number: cardNumber, epin: pin, last_fetched_amount: balance });
    } catch (failure) {
      return describeGiftCardFailure(failure);
    }
  }
}
