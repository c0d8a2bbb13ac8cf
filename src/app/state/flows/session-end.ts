import { Injectable, inject } from '@angular/core';
import type { AuthenticatedUser } from '../../core/models/account/user';
import { logFailure } from './failure-details';
import { FlowState } from './flow-state';

/**
 * Ends a session that the backend no longer accepts. It signs out through `AppStateActions.clearAuthentication`, which
 * the brand overrides, and is the only way from a flow back up to that index.
 */
@Injectable({ providedIn: 'root' })
export class SessionEnd {
  private readonly state = inject(FlowState);

  private clearAuthentication?: () => Promise<void>;
  /** The guest whose sign-out is under way. */
  private leaving?: AuthenticatedUser;

  /** Called once, by `AppStateActions`. */
  useSignOut(clearAuthentication: () => Promise<void>): void {
    this.clearAuthentication = clearAuthentication;
  }

  async end(): Promise<void> {
    if (!this.clearAuthentication) throw new Error('Flows are used through AppStateActions.');
    await this.clearAuthentication();
  }

  /** Ends the session without making the caller wait. Several failures at once start only one sign-out. */
  endInBackground(): void {
    const { authentication } = this.state.current;
    if (!authentication || authentication === this.leaving) return;
    this.leaving = authentication;
    this.end()
      .catch((failure) => logFailure('The session could not be ended: ', failure))
      .finally(() => (this.leaving = undefined));
  }
}
