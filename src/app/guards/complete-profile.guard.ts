// The platform's interface: nothing in this app uses what follows.

import { Injectable, inject } from '@angular/core';
import { type CanActivate, Router } from '@angular/router';
import type { TieredLoyaltyUser } from '../core/models/loyalty/tiered-loyalty';
import { environment } from '../core/settings/environment';
import { RootStore } from '../state/root-state';

/** Has a SessionM guest add a favourite restaurant, the terms and a phone before going on. */
@Injectable({ providedIn: 'root' })
export class CompleteProfileGuard implements CanActivate {
  private readonly store = inject(RootStore);
  private readonly router = inject(Router);

  canActivate(): boolean {
    if (environment.ssoProvider !== 'SESSIONM' || !environment.requireCompleteProfile) return true;
    const user = this.store.getValue().appState.sessionmUser as TieredLoyaltyUser | null | undefined;
    if (!user || isComplete(user)) return true;
    void this.router.navigateByUrl('/account/complete-profile');
    return false;
  }
}

const isComplete = ({ user_profile, phone_numbers }: TieredLoyaltyUser) =>
  Boolean(user_profile?.favorite_location_1 && user_profile.accepted_terms && phone_numbers);
