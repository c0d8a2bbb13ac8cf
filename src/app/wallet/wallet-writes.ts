import { Injectable, inject } from '@angular/core';
import { provesNothing } from '../core/http/failures';
import { findLateChange } from '../core/http/find-late-change';
import type { PunchhGiftCard } from '../core/models/loyalty/loyalty';
import type { PaymentCard, PaymentMethods } from '../core/models/payment/wallet';
import { guestIdentity } from '../state/app/guest-identity';
import { sameGuest } from '../state/app/same-guest';
import { LocalAppStateActions } from '../state/local/local-app-state-actions';
import { RootStore } from '../state/root-state';
import { LocalApiHelperService } from '../state/wallet/local-api-helper.service';
import { walletNote } from '../state/wallet/wallet-note';
import { WalletRecheck } from './dialogs/wallet-recheck';
import { balanceOf } from './payment-rules';

/** Gives the result of a change from a wallet that has it. */
type FindResult<T> = (wallet: PaymentMethods) => T | null | undefined | false;

/** Changes the guest's wallet. A change whose answer is lost is looked up in the wallet before it counts as failed. */
@Injectable({ providedIn: 'root' })
export class WalletWrites {
  private readonly api = inject(LocalApiHelperService);
  private readonly localActions = inject(LocalAppStateActions);
  private readonly store = inject(RootStore);
  private readonly recheck = inject(WalletRecheck);

  /** The last gift card whose money may have moved unseen, and the stored value before. */
  private unconfirmedMerge?: { attempt: string; balance: number };

  /** Saves the card behind the vault's one-time token. */
  addCard(oneTimeToken: string, holder: string, preferred: boolean): Promise<PaymentCard> {
    const known = this.wallet.parCreditCards?.map(({ uuid }) => uuid);
    return this.send(
      () => this.api.addNewCreditCard(oneTimeToken, holder, preferred),
      ({ cards }) => known && cards?.find(({ uuid }) => !known.includes(uuid)),
    );
  }

  removeCard(card: PaymentCard): Promise<unknown> {
    return this.send(
      () => this.api.deleteCreditCard(card.uuid),
      ({ cards }) => !cards?.some(({ uuid }) => uuid === card.uuid),
    );
  }

  /** Charges a saved card for the stored-value card; a guest who has none gets one. */
  fund(payingCard: Pick<PaymentCard, 'uuid'>, amount: string, storedValueCard?: string | null) {
    return this.send(
      () => this.api.fundGlimmets(payingCard, amount, storedValueCard),
      findMoneyAbove(this.knownBalance()),
    );
  }

  /** Moves a gift card's money to the stored-value card. */
  async mergeGiftCard(number: string, pin: string, storedValueCard?: string | null): Promise<PunchhGiftCard> {
    const attempt = `${this.guest} ${number}`;
    const isRepeated = this.unconfirmedMerge?.attempt === attempt;
    const balance = isRepeated ? this.unconfirmedMerge!.balance : this.knownBalance();
    const merge = () => this.api.mergeGiftCardBalance(number, pin, storedValueCard);
    try {
      // Once the first attempt has emptied the card after all, the next one is refused.
      const card = await this.send(merge, findMoneyAbove(balance), isRepeated);
      this.unconfirmedMerge = undefined;
      return card;
    } catch (failure) {
      this.unconfirmedMerge = provesNothing(failure) ? { attempt, balance } : undefined;
      throw failure;
    }
  }

  /** Turns auto-reload on with the given saved card, or off without one. */
  setAutoReload(card: PunchhGiftCard, payingCard: string | null): Promise<PunchhGiftCard> {
    return this.send(
      () => this.api.toggleAutoReload(card, payingCard),
      ({ giftCard }) => {
        const { auto_reload_enabled, gc_user_auto_reload_preferred_payment } = giftCard ?? {};
        const charged = auto_reload_enabled ? gc_user_auto_reload_preferred_payment : null;
        return charged === payingCard && giftCard;
      },
    );
  }

  /** While the outcome is unknown, the wallet is read again and again, also by a start that finds the note. */
  private async send<T>(
    request: () => Promise<T>,
    findResult: FindResult<T>,
    isRepeated = false,
  ): Promise<T> {
    const isSameGuest = sameGuest(this.store);
    const look = async () => {
      const wallet = isSameGuest() && (await this.localActions.getPaymentMethods({ skipCache: true }));
      return (wallet && findResult(wallet)) || undefined;
    };
    walletNote.keep({ guest: this.guest, sentAt: Date.now() });
    try {
      const result = await request().catch(async (failure) => {
        const found = (isRepeated || provesNothing(failure)) && (await findLateChange(look));
        if (!found) throw failure;
        return found;
      });
      walletNote.drop();
      return result;
    } catch (failure) {
      if (provesNothing(failure)) this.recheck.start();
      else walletNote.drop();
      throw failure;
    }
  }

  /** In dollars; not a number before the wallet has been read, so that no balance counts as higher. */
  private knownBalance(): number {
    const { parCreditCards, glimmetsInfo } = this.wallet;
    return parCreditCards ? balanceOf(glimmetsInfo) : NaN;
  }

  private get wallet() {
    return this.store.getValue().localAppState;
  }

  private get guest() {
    return guestIdentity(this.store.getValue().appState.authentication);
  }
}

const findMoneyAbove =
  (balance: number): FindResult<PunchhGiftCard> =>
  ({ giftCard }) =>
    balanceOf(giftCard) > balance && giftCard;
