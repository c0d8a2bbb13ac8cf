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

  getWalletRewards() {
    return null;
  }

  checkProfileInstance(value: unknown) {
    return value instanceof DefaultLoyaltyProvider;
  }

  async purchaseReward() {}

  getLoyaltyHistory() {
    return null;
  }
}
