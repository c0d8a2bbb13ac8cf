/*
 * Three ways to pay with stored value, all working from a number and a PIN. A checked card holds
 * its card in a signal, from which both the balance request and the payment entry are made. The
 * member's stored-value card builds on it and replaces that signal whenever the store brings a
 * newer copy. The typed card of a member can be merged on the server, and the merged card is put
 * in the store before it is returned as the accepted one.
 */
import { inject, signal } from '@angular/core';
import { provesNothing } from '../../../core/http/failures';
import type { PunchhGiftCard } from '../../../core/models/loyalty/loyalty';
import type { PaymentEntry } from '../../../core/models/payment/payment';
import type { PaymentContainer } from '../../../core/models/payment/payment-parts';
import { LocalAppStateActions } from '../../../state/local/local-app-state-actions';
import { LocalAppStateSelectors } from '../../../state/local/local-app-state-selectors';
import { PaymentsService } from '../../../wallet/payments.service';
import { WalletWrites } from '../../../wallet/wallet-writes';
import { type GiftCardCredentials, giftCardEntry } from '../rules/gift-card-entry';
import { type AcceptedGiftCard, NewGiftCardMethod } from './new-gift-card';
import { SavedGiftCardMethod } from './saved-accounts';

const credentialsOf = (card: PunchhGiftCard): GiftCardCredentials => ({
  number: card.card_number,
  pin: card.epin,
});

/** A gift card that a guest has checked in the gift-card dialog. It is charged by number and PIN. */
export class CheckedGiftCardMethod extends SavedGiftCardMethod {
  /**
   * A signal, because GlimmetsMethod replaces the card later and the next entry must use the new
   * number and PIN.
   */
  readonly card;

  constructor(container: PaymentContainer, card: PunchhGiftCard) {
    super(container);
    this.card = signal(card);
  }

  /** An empty card leaves the list, and may be entered again once it has been filled. */
  override async readBalance(): Promise<void> {
    const { card_number, epin } = this.card();
    const basket = this.requireBasket();
    const reply = await this.ordering.giftCardBalance(basket, card_number, epin, this.billingScheme);
    if (reply.balance > 0) this.setBalance(reply.balance);
    else this.remove();
  }

  protected override buildEntry(): PaymentEntry {
    const entry = giftCardEntry(credentialsOf(this.card()), this.share(), this.billingScheme);
    const { uuid } = this.card();
    // Object.assign ignores a missing uuid, so such a card's entry is left unchanged.
    return Object.assign(entry, uuid && { billingaccountid: uuid });
  }
}

/** A member's stored-value card, whose balance may change while the page is open. */
export class GlimmetsMethod extends CheckedGiftCardMethod {
  private readonly localActions = inject(LocalAppStateActions);

  /**
   * The constructor calls inject, so it must run in an injection context. The subscription comes
   * after super because a store that emits on subscribing calls update at once, which needs the
   * card signal.
   */
  constructor(container: PaymentContainer, card: PunchhGiftCard) {
    super(container, card);
    this.subscriptions.add(
      inject(LocalAppStateSelectors).glimmetsInfo.subscribe((stored) => {
        // Compared with the uuid given at construction, so news of another card is ignored.
        if (stored?.uuid === card.uuid) this.update(stored);
      }),
    );
  }

  /**
   * Reads the wallet past its cache but sets no balance here. That is left to update, which the
   * subscription calls when the store emits this card.
   */
  override async readBalance(): Promise<void> {
    await this.localActions.getPaymentMethods({ skipCache: true });
  }

  glimmetsFunded(card: PunchhGiftCard): void {
    this.update(card);
    this.select();
  }

  /**
   * Card and balance change together, so the amount belongs to the card that is charged.
   */
  private update(card: PunchhGiftCard): void {
    this.card.set(card);
    this.setBalance(card.last_fetched_amount);
  }
}

/** A gift card that a member types. Its balance moves onto their stored-value card, which then pays. */
export class MemberGiftCardMethod extends NewGiftCardMethod {
  private readonly writes = inject(WalletWrites);
  private readonly localActions = inject(LocalAppStateActions);
  private readonly payments = inject(PaymentsService);

  override async readBalance(): Promise<void> {
    await this.localActions.getPaymentMethods({ skipCache: true });
    await super.readBalance();
  }

  protected override async lookUp(): Promise<AcceptedGiftCard> {
    const { number, pin } = this.typedCard();
    this.forms.dirtyForm(this.form);
    // Both fields are checked before rejecting, so a guest who left both empty sees both marked.
    // No merge is requested in that case.
    if (!number || !pin) {
      if (!number) this.form.controls.cardNumber.setErrors({ required: true });
      if (!pin) this.form.controls.pin.setErrors({ required: true });
      return Promise.reject('Missing required fields');
    }
    const card = this.payments.glimmets() ?? (await this.merge(number, pin));
    // The answer carries the stored-value card's number and PIN, not the typed ones.
    return { ...credentialsOf(card), balance: card.last_fetched_amount };
  }

  private async merge(number: string, pin: string): Promise<PunchhGiftCard> {
    try {
      const card = await this.writes.mergeGiftCard(number, pin);
      this.localActions.setGlimmetsInfo(card);
      return card;
    } catch (failure) {
      // A failure that provesNothing accepts is shown as an outage, not as a fault of the card.
      // Others take their messages from the reply.
      return this.refuse(provesNothing(failure) ? { outage: true } : errorsOfRefusedMerge(failure), failure);
    }
  }
}

/**
 * Each message gets a space in front before they are joined, so "A" and "B" become " A B". An
 * empty list or a reply of another shape marks the card as invalid.
 */
function errorsOfRefusedMerge(failure: unknown) {
  const messages = (failure as { error?: { errors?: { base?: unknown } } })?.error?.errors?.base;
  return Array.isArray(messages) && messages.length
    ? { punchhError: messages.map((message) => ` ${message}`).join('') }
    : { invalid: true };
}
