import { type Signal, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { LoyaltyAccountBalance } from '../../core/models/loyalty/loyalty';
import { AppStateSelectors } from '../../state/app/app-state-selectors';

/** The member's points, banked dollars and level; undefined until they have been read. */
export function injectAccountBalance(): Signal<LoyaltyAccountBalance | undefined> {
  const member = toSignal(inject(AppStateSelectors).punchhUser);
  return computed(() => member()?.balance?.account_balance);
}
