/*
 * Arranges the payment list for the page: the stored-value card, the saved methods and the new
 * ones each get their own signal, derived from the same list. It also decides whether a gift card
 * can be added, and works out how much of the total the selected gift cards leave open. Since its
 * buttons can vanish when the list changes, it moves the keyboard focus on itself.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, ElementRef, Injector, afterNextRender, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PaymentType } from '../../../core/models/enums';
import { toUSD } from '../../../core/models/numbers';
import { showKeyboardBar } from '../../../native/screen/keyboard';
import { RetryNoticeComponent } from '../../../widgets/busy/retry-notice.component';
import { IconComponent } from '../../../widgets/icon.component';
import { CustomPaymentList } from '../custom-payment-list';
import { GlimmetsMethod } from '../methods/custom-gift-cards';
import { NewGiftCardMethod } from '../methods/new-gift-card';
import { PaymentChoice } from '../payment-choice';
import { isAurusMode } from '../rules/custom-billing-schemes';
import { giftCardTotal } from '../rules/split';
import { CustomPaymentMethodComponent } from './custom-payment-method.component';

/** The checkout page's "Payment Method". Wallets have their buttons beside "Place Order" instead. */
@Component({
  selector: 'app-payment-section',
  templateUrl: './custom-payment-section.component.html',
  styleUrl: './custom-payment-section.component.css',
  imports: [CurrencyPipe, CustomPaymentMethodComponent, IconComponent, RetryNoticeComponent, TranslatePipe],
})
export class CustomPaymentSectionComponent {
  protected readonly list = inject(CustomPaymentList);
  private readonly choice = inject(PaymentChoice);
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  protected readonly isAurusMode = isAurusMode();

  protected readonly glimmets = computed(() =>
    this.list.methods().find((each) => each instanceof GlimmetsMethod),
  );
  /**
   * The stored-value card is left out even if it has an account, as it would otherwise appear
   * twice.
   */
  protected readonly savedMethods = computed(() =>
    this.list.methods().filter((each) => each.billingSchemeAccount && each !== this.glimmets()),
  );
  protected readonly hasSavedCC = computed(
    () =>
      !!this.choice.authentication() &&
      this.savedMethods().some(({ type }) => type === PaymentType.CreditCard),
  );
  /**
   * Without an account and of these two types only: wallets and paying in the store are not drawn
   * here.
   */
  protected readonly newMethods = computed(() =>
    this.list
      .methods()
      .filter(({ billingSchemeAccount }) => !billingSchemeAccount)
      .filter(({ type }) => type === PaymentType.CreditCard || type === PaymentType.GiftCard),
  );

  /** Members add gift cards to their stored-value card instead. The page has room for one typed gift card. */
  protected readonly offersGiftCard = computed(() => {
    // A stored-value card rules out the offer in both modes. Without one, Aurus mode always offers
    // a gift card, while the other mode needs support for it and no card being typed.
    if (this.list.glimmetsCard()) return false;
    const isTyping = this.list.methods().some((each) => each instanceof NewGiftCardMethod);
    return this.isAurusMode || (!!this.list.supportsGiftCard() && !isTyping);
  });

  /** How far the selected gift cards reach; null without any. */
  protected readonly split = computed(() => {
    const covered = giftCardTotal(this.list.selected());
    // Also null while the selected cards have no known balance, or add up to 0.
    if (!covered) return null;
    // A total of 30 with cards worth 12 leaves 18. With cards worth 50 the difference is -20 and
    // the rest 0, while `covered` stays 50.
    const rest = Math.max(0, toUSD(this.choice.total() - covered));
    return {
      covered,
      rest,
      hasCard: this.list.selected().some(({ type }) => type === PaymentType.CreditCard),
    };
  });

  protected readonly readAgain = () => {
    // The focus moves before the reading starts, while the control that asked for it may still be
    // there.
    this.element.querySelector<HTMLElement>('#payment-heading')?.focus();
    return this.list.initBillingSchemes();
  };

  constructor() {
    showKeyboardBar();
  }

  protected async addGiftCard(): Promise<void> {
    await this.list.addPaymentMethod(PaymentType.GiftCard);
    // The number field exists only after the method has been added and rendered, hence the wait
    // above and the delayed focus.
    if (!this.isAurusMode) this.focusNext('#gift-card-number');
  }

  /** Hands the focus on when the control that held it leaves the page. */
  protected focusNext(selector: string): void {
    afterNextRender(() => this.element.querySelector<HTMLElement>(selector)?.focus(), {
      injector: this.injector,
    });
  }
}
