import { computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { PunchhUser } from '../../core/models/loyalty/loyalty';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { StoreConfigLoader } from '../../state/persistence/store-config-loader';
import { type GuestList, injectGuestList } from './guest-list';

/** The member's loyalty profile, as a list of one: after a start it may be on its way, or have failed to come. */
export function injectMemberProfile(): GuestList<PunchhUser> {
  const configLoader = inject(StoreConfigLoader);
  const profile = toSignal(inject(AppStateSelectors).punchhUser);
  return injectGuestList(
    computed(() => [profile()].filter((user) => !!user)),
    () => configLoader.readProfile(),
  );
}
