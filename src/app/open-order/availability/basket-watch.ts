import { DOCUMENT, DestroyRef, Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { environment } from '../../core/settings/environment';
import { AppStateActions } from '../../state/app/app-state-actions';
import { RootStore } from '../../state/root-state';
import { Alerts } from '../../widgets/alerts/alerts';
import { KioskIdle } from './kiosk-idle';
import { isTooLate } from './opening';
import { removeLines } from './remove-lines';

const checkInterval = 3000;

/**
 * Checks the open order every few seconds, removes the lines that its restaurant can't make any more, and says so.
 * It pauses while that notice is open, and stops for good once the order's wanted time has passed.
 */
@Injectable({ providedIn: 'root' })
export class BasketWatch {
  private readonly store = inject(RootStore);
  private readonly alerts = inject(Alerts);
  private readonly actions = inject(AppStateActions);
  private readonly router = inject(Router);
  private readonly kiosk = environment.isKiosk ? new KioskIdle(inject(DOCUMENT)) : undefined;
  private timer?: ReturnType<typeof setTimeout>;
  private isOver = false;
  private startsUnderWay = 0;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.stop());
    this.scheduleCheck();
  }

  /** Removes nothing during an order start, which asks the guest about the lines and may move them elsewhere. */
  async restDuring<T>(orderStart: Promise<T>): Promise<T> {
    this.startsUnderWay++;
    return orderStart.finally(() => this.startsUnderWay--);
  }

  private scheduleCheck() {
    if (!this.isOver) this.timer = setTimeout(() => void this.check(), checkInterval);
  }

  private async check() {
    const { basket } = this.store.getValue().appState;
    if (basket && isTooLate(basket)) this.stop();
    if (this.kiosk?.isIdle()) this.startAfresh();
    if (!this.startsUnderWay) await this.removeUnavailable();
    this.scheduleCheck();
  }

  private async removeUnavailable() {
    const { basket } = this.store.getValue().appState;
    // At the order's own restaurant: while it moves, another one is chosen already.
    const lines = basket?.products?.filter(
      ({ categoryProduct }) => categoryProduct?.isAvailable(basket) === false,
    );
    if (!lines?.length) return;
    const gone = await removeLines(this.actions, lines);
    if (!gone.length) return;
    await this.alerts.ask({
      title: 'Error.item_unavailable.title',
      description: 'Error.item_unavailable.mobile_desc',
      button: 'Ok',
      values: { invalids: gone.join(', ') },
    });
  }

  private startAfresh() {
    this.actions.clearBasket();
    void this.router.navigateByUrl('/');
  }

  private stop() {
    this.isOver = true;
    clearTimeout(this.timer);
    this.kiosk?.stop();
  }
}
