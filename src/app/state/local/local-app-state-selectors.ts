import { Injectable, inject } from '@angular/core';
import type { LocalAppState } from './local-app-state';
import { RootStore } from '../root-state';

/** One value stream per field of the brand's own slice. */
@Injectable({ providedIn: 'root' })
export class LocalAppStateSelectors {
  private readonly store = inject(RootStore);

  readonly parCreditCards = this.field('parCreditCards');
  readonly glimmetsInfo = this.field('glimmetsInfo');
  readonly basketLastModifiedTimestamp = this.field('basketLastModifiedTimestamp');

  private field<F extends keyof LocalAppState>(name: F) {
    return this.store.select(({ localAppState }) => localAppState[name]);
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly navbarAnimate = this.field('navbarAnimate');
  readonly openLocationDrawer = this.field('openLocationDrawer');
  readonly scanCode = this.field('scanCode');
}
