import { Injectable } from '@angular/core';
import type { ZenmurLoyaltyProvider } from '../../core/providers/loyalty-provider';

/** Stands where a brand has no loyalty programme. */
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
