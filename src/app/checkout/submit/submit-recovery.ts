import { Injectable, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { AppStateActions } from '../../state/app/app-state-actions';
import { mayStillArrive } from '../../state/app/pending-submit';
import { RootStore } from '../../state/root-state';
import { Alerts } from '../../widgets/alerts/alerts';
import { Sheets } from '../../widgets/sheets/sheets';
import { OrderCompletion } from './order-completion';

/** Tells the guest what became of a submit that no checkout page waits for any more. */
@Injectable({ providedIn: 'root' })
export class SubmitRecovery {
  private readonly store = inject(RootStore);
  private readonly alerts = inject(Alerts);
  private readonly actions = inject(AppStateActions);
  private readonly router = inject(Router);
  private readonly translate = inject(TranslateService);
  private readonly completion = inject(OrderCompletion);
  private readonly sheets = inject(Sheets);

  /** From the start of a submit until it has failed, or the confirmation has opened: the checkout page tells of it itself. */
  readonly submitted = signal(false);
  private running?: Promise<boolean>;

  private get state() {
    return this.store.getValue().appState;
  }

  /** True when a pending submit has taken the guest elsewhere: to its confirmation, or to the start with a warning. */
  resume(): Promise<boolean> {
    this.running ??= this.followOutcome().finally(() => (this.running = undefined));
    return this.running;
  }

  /** The submitted basket is closed and no order was found: it leaves the bag, and the guest is warned. */
  async giveUp(): Promise<void> {
    const holdsOtherOrder = this.state.basket && !this.actions.holdsSubmittedBasket();
    this.actions.forgetPendingSubmit();
    if (!holdsOtherOrder) {
      this.actions.clearBasket();
      await this.sheets.closeAll();
      await this.router.navigateByUrl('/order', { replaceUrl: true }).catch(console.error);
    }
    this.alert(this.translate.instant('Checkout.order_unconfirmed'));
  }

  alert(message: string): void {
    this.alerts.tellError(message);
  }

  private async followOutcome(): Promise<boolean> {
    const { pendingSubmit: pending } = this.state;
    if (!pending || this.submitted()) return false;
    const outcome = await this.actions.findSubmitOutcome();
    if (this.submitted()) return false;
    if (outcome === 'placed') await this.completion.complete();
    else if (outcome === 'gone') await this.giveUp();
    else if (!outcome || mayStillArrive(pending)) return false;
    else if (outcome === 'unknown') {
      // The bag still has what can be read later.
      if (pending.basket.id === this.state.basket?.id) return false;
      await this.giveUp();
    } else {
      this.actions.forgetPendingSubmit();
      this.alert(this.translate.instant('Checkout.order_failed'));
      return false;
    }
    return true;
  }
}
