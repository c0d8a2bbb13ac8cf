import { Injectable, inject } from '@angular/core';
import { injectPart } from '../../core/load-part';
import type { PunchhGiftCard } from '../../core/models/loyalty/loyalty';
import type { PaymentCard, PaymentMethods, ScanToken } from '../../core/models/payment/wallet';
import { environment } from '../../core/settings/environment';
import { RootStore } from '../root-state';
import { sameGuest } from '../app/same-guest';

/** Changes what only the brand's own screens use. */
@Injectable({ providedIn: 'root' })
export class LocalAppStateActions {
  private readonly store = inject(RootStore);
  private readonly wallet = injectPart(
    () => import('../wallet/local-api-helper.service'),
    (part) => part.LocalApiHelperService,
  );

  /** Numbers the wallet's reads and changes, so that a slow read doesn't bring an older balance back. */
  private lastTurn = 0;
  private readonly storedAtTurn = { cards: 0, glimmets: 0 };

  setParCreditCards(cards: PaymentCard[] | null) {
    this.store.dispatch('SET_PAR_CREDIT_CARDS', cards);
  }

  setGlimmetsInfo(card: PunchhGiftCard | null) {
    if (card) this.storedAtTurn.glimmets = ++this.lastTurn;
    this.store.dispatch('SET_GLIMMETS_INFO', card);
  }

  setScanCode(code: ScanToken | null) {
    this.store.dispatch('SET_SCAN_CODE', code);
  }

  /** Loads the guest's cards. Never fails: without an answer it gives null and leaves the state as it was. */
  async getPaymentMethods({ skipCache = false } = {}): Promise<PaymentMethods | null> {
    const isSameGuest = sameGuest(this.store);
    const turn = ++this.lastTurn;
    try {
      const wallet = await this.wallet();
      const payments = await wallet.retrievePayments({ skipCache });
      if (isSameGuest()) this.storeUnlessOutdated(payments, turn);
      return payments;
    } catch {
      if (!environment.production) console.error('unable to retrieve / set payments');
      return null;
    }
  }

  clearPunchhPaymentMethods() {
    this.setGlimmetsInfo(null);
    this.setParCreditCards(null);
  }

  /** In milliseconds since 1970. */
  setBasketLastModifiedTimestamp(time: number | null) {
    this.store.dispatch('SET_BASKET_LAST_MODIFIED_TIMESTAMP', time);
  }

  private storeUnlessOutdated({ cards, giftCard }: PaymentMethods, turn: number) {
    if (turn > this.storedAtTurn.cards) {
      this.storedAtTurn.cards = turn;
      this.setParCreditCards(cards ?? null);
    }
    if (turn > this.storedAtTurn.glimmets) {
      this.storedAtTurn.glimmets = turn;
      this.store.dispatch('SET_GLIMMETS_INFO', giftCard ?? null);
    }
  }

  // The platform's interface: nothing in this app uses what follows.

  navbarAnimation(animate: boolean) {
    this.store.dispatch('SET_NAVBAR_ANIMATION', animate);
  }

  setLocationDrawerState(open: boolean) {
    this.store.dispatch('SET_LOCATION_DRAWER_STATE', open);
  }
}
