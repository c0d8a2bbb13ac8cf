import { Injectable, type Provider, computed, effect, inject, signal, untracked } from '@angular/core';
import type { Basket } from '../../core/models/basket/basket';
import { PaymentType } from '../../core/models/enums';
import type { PunchhGiftCard } from '../../core/models/loyalty/loyalty';
import type { BillingScheme } from '../../core/models/payment/payment';
import { PaymentContainer } from '../../core/models/payment/payment-parts';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import { balanceOf } from '../../wallet/payment-rules';
import { PaymentsService } from '../../wallet/payments.service';
import { SingleRequest } from '../../widgets/busy/single-request';
import { DialogCardMethod } from './methods/custom-dialog-card';
import { CheckedGiftCardMethod, GlimmetsMethod, MemberGiftCardMethod } from './methods/custom-gift-cards';
import type { PaymentMethod } from './methods/payment-method';
import { PaymentChoice } from './payment-choice';
import { PaymentList } from './payment-list';
import { isAurusMode, withBrandSchemes, withWalletAccounts } from './rules/custom-billing-schemes';

/** The brand splits payments at every restaurant, whatever the backend says of it. */
@Injectable()
class CustomPaymentChoice extends PaymentChoice {
  protected override allowsSplit(): boolean {
    return true;
  }
}

/** Adds the loyalty wallet to the payment list: its saved cards, its stored-value card and its dialogs. */
@Injectable()
export class CustomPaymentList extends PaymentList {
  private readonly payments = inject(PaymentsService);
  private readonly localActions = inject(LocalAppStateActions);
  private readonly adding = new SingleRequest();

  /** The member's stored-value card. */
  readonly glimmetsCard = computed(() => (this.choice.authentication() ? this.payments.glimmets() : null));
  /** The member's saved cards couldn't be read, so the list holds only the other ways to pay. */
  readonly lacksWallet = computed(() => this.status() === 'ready' && this.hasWalletReadFailed());
  private readonly hasWalletReadFailed = signal(false);

  /**
   * Stored value that no method offers: the answer to a gift card's merge was lost, or the member has closed its dialog
   * or removed its entry. The money has moved all the same.
   */
  private readonly unlistedGlimmets = computed(() => {
    const card = this.glimmetsCard();
    if (!card || this.status() !== 'ready' || !balanceOf(card)) return null;
    const isListed = this.methods().some(
      (method) =>
        method instanceof MemberGiftCardMethod ||
        String(method.billingSchemeAccount?.accountid).includes(String(card.uuid)),
    );
    return isListed ? null : card;
  });

  constructor() {
    super();
    effect(() => {
      const card = this.unlistedGlimmets();
      if (card) untracked(() => this.appendGiftCard(PaymentType.GiftCard, card, true));
    });
  }

  override async addPaymentMethod(type: string): Promise<void> {
    await this.adding.run(() =>
      type.includes('gift') && isAurusMode() ? this.addGiftCardByDialog(type) : super.addPaymentMethod(type),
    );
  }

  protected override async loadSchemes(basket: Basket): Promise<BillingScheme[]> {
    const [schemes, wallet] = await Promise.all([
      super.loadSchemes(basket),
      this.choice.authentication() ? this.localActions.getPaymentMethods() : undefined,
    ]);
    this.hasWalletReadFailed.set(wallet === null);
    // Marks a card as preferred, which makes its account the default one.
    if (wallet) this.payments.getUserPrefferedCard(wallet);
    const accounts = {
      storedValue: wallet?.giftCard?.uuid
        ? this.payments.punchhGC2BillingSchemeAccount(wallet.giftCard)
        : null,
      cards: wallet?.cards?.map((card) => card.convertToBillingSchemeAccount()) ?? [],
    };
    return withBrandSchemes(schemes).map((scheme) => withWalletAccounts(scheme, accounts));
  }

  protected override createMethod(container: PaymentContainer): PaymentMethod | null {
    const { type, billingSchemeAccount: account } = container;
    const glimmets = this.glimmetsCard();
    if (glimmets && account?.accountid === glimmets.uuid) return new GlimmetsMethod(container, glimmets);
    // Without the card's number and PIN a stored-value account can't pay.
    if (account?.accounttype?.includes('Glim')) return null;
    if (!account && type === PaymentType.CreditCard && isAurusMode()) return new DialogCardMethod(container);
    if (!account && type === PaymentType.GiftCard && this.choice.authentication())
      return new MemberGiftCardMethod(container);
    return super.createMethod(container);
  }

  private async addGiftCardByDialog(type: string): Promise<void> {
    const isMember = !!this.choice.authentication();
    const enteredNumbers = this.methods()
      .filter((method) => method instanceof CheckedGiftCardMethod)
      .map((method) => method.card().card_number);
    const card = await this.payments.giftCardModal(null, isMember, enteredNumbers).then(
      ({ data }) => data,
      (failure) => this.payments.handleErrorResponse(failure),
    );
    if (!card) return;
    if (isMember) this.localActions.setGlimmetsInfo(card);
    // Signing in or out during the dialog reads the schemes anew.
    await this.loading;
    const listed = this.methods().find((method) => method instanceof GlimmetsMethod);
    (listed ?? this.appendGiftCard(type, card, isMember))?.select();
  }

  private appendGiftCard(type: string, card: PunchhGiftCard, isMember: boolean): PaymentMethod | null {
    const billingScheme = this.findScheme(type);
    if (!billingScheme) return null;
    const billingSchemeAccount = this.payments.punchhGC2BillingSchemeAccount(card);
    if (!isMember) billingSchemeAccount.accounttype = PaymentType.GiftCard;
    const container = new PaymentContainer({
      type,
      billingScheme,
      billingSchemeAccount,
      added: true,
    });
    return this.append(() => new (isMember ? GlimmetsMethod : CheckedGiftCardMethod)(container, card));
  }
}

/** For the checkout page's `providers`, beside `PageVisit` and `ApplePayServiceDIToken`. */
export const paymentProviders: Provider[] = [
  CustomPaymentList,
  { provide: PaymentList, useExisting: CustomPaymentList },
  { provide: PaymentChoice, useClass: CustomPaymentChoice },
];
