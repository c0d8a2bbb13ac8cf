import { Injectable, inject, signal } from '@angular/core';
import { sameGuest } from '../../state/app/same-guest';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import { RootStore } from '../../state/root-state';
import { injectTryDismiss } from '../../widgets/sheets/inject-dismiss';
import { PaymentsService } from '../payments.service';

/**
 * The one request with which a dialog changes the wallet; list it in the dialog's `providers`. The dialog closes with
 * the answer or the failure. If the guest has closed it meanwhile, the opener gets neither, so the wallet is read again
 * and a failure is shown from here.
 */
@Injectable()
export class WalletChange {
  private readonly store = inject(RootStore);
  private readonly localActions = inject(LocalAppStateActions);
  private readonly payments = inject(PaymentsService);
  private readonly tryDismiss = injectTryDismiss();

  private readonly sent = signal(false);
  /** For the busy cover. It stays on while the dialog slides out, when its button still takes keys. */
  readonly isSent = this.sent.asReadonly();

  /** Does nothing once a request has been sent. */
  async send(request: () => Promise<unknown>, onFailure: OnFailure = {}): Promise<void> {
    if (this.sent()) return;
    this.sent.set(true);
    const isSameGuest = sameGuest(this.store);
    const [outcome] = await Promise.allSettled([request()]);

    if (!isSameGuest()) await this.tryDismiss();
    else if (outcome.status === 'rejected') await this.report(outcome.reason, onFailure);
    else if (!(await this.tryDismiss(outcome.value))) await this.localActions.getPaymentMethods();
  }

  private async report(failure: unknown, { explain, showInDialog }: OnFailure): Promise<void> {
    const explained = explain?.(failure) ?? failure;
    const isTold = showInDialog ? showInDialog(failure) : await this.tryDismiss(explained);
    if (!isTold) {
      this.payments.handleErrorResponse(explained);
      await this.localActions.getPaymentMethods();
    } else if (showInDialog) this.sent.set(false);
  }
}

interface OnFailure {
  /** What is reported in place of the failure. */
  explain?: (failure: unknown) => unknown;
  /** Keeps the dialog open for another try. False when the dialog has been closed. */
  showInDialog?: (failure: unknown) => boolean;
}
