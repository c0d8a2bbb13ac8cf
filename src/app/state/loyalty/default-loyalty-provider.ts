import { Injectable } from '@angular/core';
import type { ZenmurLoyaltyProvider } from '../../core/providers/loyalty-provider';

/** The provider of a brand without a loyalty programme: it sends no request and changes no state. */
@Injectable({ providedIn: 'root' })
export class DefaultLoyaltyProvider implements ZenmurLoyaltyProvider {
  async getLoyaltyProfile() {
    return null;
  }

  getLoyaltyRewards() {
    return null;
  }

  getPurchasableRewards() {
    return null;
  }

  checkProfileInstance(value: unknown) {
    return value instanceof DefaultLoyaltyProvider;
  }

  getLoyaltyHistory() {
    return null;
  }

  // The platform's interface: nothing in this app uses what follows.

  getWalletRewards() {
    return null;
  }

  async purchaseReward() {}
}
