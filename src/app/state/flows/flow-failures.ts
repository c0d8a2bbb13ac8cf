import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { provesNothing } from '../../core/http/failures';
import { OvertakenSignIn } from '../app/sign-in-attempts';
import type { ActionType, AppAction, PayloadOf } from '../store-actions';
import { asBackendFailure, bodyOf, logFailure } from './failure-details';
import { FlowState } from './flow-state';
import { SessionEnd } from './session-end';
import { UnconfirmedChange } from './basket-change';

/** The backend's error number for a token that it no longer accepts. */
const sessionExpired = 101;

function reportsExpiredSession(error: unknown): boolean {
  const failure = asBackendFailure(error);
  return Number(failure.error?.num ?? failure.num) === sessionExpired;
}

/** Records failures in the state, where `openModalWithErrors` finds them. */
@Injectable({ providedIn: 'root' })
export class FlowFailures {
  private readonly state = inject(FlowState);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly translate = inject(TranslateService);

  /** Everything recorded since `clearErrors`. */
  get list(): unknown[] {
    const { errors } = this.state.current;
    return errors ? [errors].flat() : [];
  }

  /** Replaces the recorded failures. One that reports an expired session also signs the guest out. */
  errors(error: unknown): void {
    if (reportsExpiredSession(error)) this.sessionEnd.endInBackground();
    this.state.dispatch('SET_ERRORS', error);
  }

  clearErrors(): void {
    this.errors(null);
  }

  appendErrors(errors: unknown[]): void {
    this.errors([...this.list, ...errors]);
  }

  /**
   * Records a failure and returns what to throw: the response body, if there is one. `isSameGuest` is the check from
   * `FlowState.watchGuest`, made before the request. A list of refused lines passes unrecorded, since only the caller
   * can explain it, and so does a change that may yet turn out to be done, or a sign-in that has been overtaken.
   */
  record(failure: unknown, isSameGuest: () => boolean): unknown {
    if (isForCaller(failure)) return failure;
    const body = bodyOf(failure);
    const error = isSameGuest() && reportsExpiredSession(body) ? this.createSessionEnded() : body;
    return withServerStatus(this.recordUnchanged(error, isSameGuest), failure);
  }

  /** Runs `step`; when it fails, throws what `record` returns. With `label` the failure is also logged. */
  async recordOnFailure<T>(step: () => Promise<T>, label?: string): Promise<T> {
    const isSameGuest = this.state.watchGuest();
    try {
      return await step();
    } catch (failure) {
      if (label && !isForCaller(failure)) logFailure(label, failure);
      throw this.record(failure, isSameGuest);
    }
  }

  /** Runs `step`; when it fails, records and throws the failure itself. */
  async recordUnchangedOnFailure<T>(step: () => Promise<T>): Promise<T> {
    const isSameGuest = this.state.watchGuest();
    try {
      return await step();
    } catch (failure) {
      throw this.recordUnchanged(failure, isSameGuest);
    }
  }

  /** `FlowState.storeForGuest`, with its failure recorded. */
  loadForGuest<T extends ActionType>(type: T, read: () => Promise<PayloadOf<T>>): Promise<AppAction<T>> {
    return this.recordOnFailure(() => this.state.storeForGuest(type, read));
  }

  /** In the words of the notice that follows, which is left out when the guest has read them with the failure. */
  private createSessionEnded() {
    return { error: { num: sessionExpired, message: this.translate.instant('Account.session_ended') } };
  }

  /** A former guest's expired session must not sign the present guest out. */
  private recordUnchanged(error: unknown, isSameGuest: () => boolean): unknown {
    if (isSameGuest() || !reportsExpiredSession(error)) this.errors(error);
    return error;
  }

  // The platform's interface: nothing in this app uses what follows.

  appendError(error: unknown): void {
    this.appendErrors([error]);
  }
}

const isForCaller = (failure: unknown) =>
  Array.isArray(failure) || failure instanceof UnconfirmedChange || failure instanceof OvertakenSignIn;

/** The body of an outage may read like a refusal, or be a gateway's page: its status lets callers tell them apart. */
function withServerStatus(body: unknown, failure: unknown): unknown {
  const { status } = asBackendFailure(failure);
  return status && provesNothing(failure) && body !== failure
    ? { ...(typeof body === 'object' && body), status }
    : body;
}
