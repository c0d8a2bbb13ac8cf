import { signal } from '@angular/core';
import { failureText } from '../../core/http/failure-text';
import { loggable } from '../../core/http/without-tokens';
import { sameGuest } from '../../state/app/same-guest';
import type { RootStore } from '../../state/root-state';

/** One kind of request of the settings page: whether one is under way, and how the last one ended. */
export class Operation {
  readonly isBusy = signal(false);
  readonly error = signal<string | null>(null);
  readonly success = signal(false);

  constructor(private readonly store: RootStore) {}

  /** Never rejects; resolves true on success. An outcome that arrives after the guest has signed out is dropped. */
  async run(request: () => Promise<unknown>, describe = failureText): Promise<boolean> {
    const isSameGuest = sameGuest(this.store);
    this.clearOutcome();
    this.isBusy.set(true);
    try {
      await request();
      if (isSameGuest()) this.success.set(true);
      return isSameGuest();
    } catch (failure) {
      console.error(loggable(failure));
      if (isSameGuest()) this.error.set(describe(failure));
      return false;
    } finally {
      this.isBusy.set(false);
    }
  }

  clearOutcome(): void {
    this.error.set(null);
    this.success.set(false);
  }
}
