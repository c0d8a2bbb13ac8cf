import { DOCUMENT, Injectable, SecurityContext, inject } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { Platform } from '@ionic/angular/platform';
import { TranslateService } from '@ngx-translate/core';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { environment } from '../../core/settings/environment';
import { DeviceService } from '../../device/device.service';
import { AppStateActions } from '../../state/app/app-state-actions';
import { RootStore } from '../../state/root-state';
import { BasketFitting } from './basket-fitting';
import { BegunOrder } from './begun-order';
import { DeliveryDialogs } from './dialogs/delivery-dialogs';
import { GlobalService } from './global.service';
import { type OrderAttempt, mayTryNext, takesOrder } from './order-attempt';
import { tellStartFailure } from './tell-start-failure';

/** Tries restaurants one after the other until one of them takes the guest's order, and says so when none does. */
@Injectable({ providedIn: 'root' })
export class BeginOrderFlow {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly global = inject(GlobalService);
  private readonly fitting = inject(BasketFitting);
  private readonly begun = inject(BegunOrder);
  private readonly dialogs = inject(DeliveryDialogs);
  private readonly device = inject(DeviceService);
  private readonly platform = inject(Platform);
  private readonly sanitizer = inject(DomSanitizer);
  private readonly window = inject(DOCUMENT).defaultView!;
  private readonly translate = inject(TranslateService);

  /** False when nobody delivers to the address, which the caller shows. */
  async run(attempt: OrderAttempt): Promise<boolean> {
    for (let store = attempt.candidates.shift(); store; store = attempt.candidates.shift()) {
      if (await this.isSettledAt(store, attempt)) return true;
    }
    if (!attempt.address) {
      this.handleBasketAttemptError(attempt.lastFailure);
      return true;
    }
    if (environment.displayDeliveryUnavailableModal) {
      void this.dialogs.alertDeliveryUnavailable(attempt.dialogOptions);
    }
    return false;
  }

  /** False when the next restaurant is to be tried. */
  private async isSettledAt(store: Restaurant, attempt: OrderAttempt): Promise<boolean> {
    if (store.zenmur?.redirect) {
      this.leaveFor(store.zenmur.redirect);
      return true;
    }
    if (!takesOrder(store, attempt)) {
      // The open order stays as it is, for the next one to take over.
      attempt.lastFailure = this.translate.instant('Common.Labels.this_location_not_accepting_online_orders');
      return false;
    }
    try {
      if (await this.fitting.fit(store, attempt)) await this.beginAt(store, attempt);
    } catch (failure) {
      attempt.lastFailure = failure;
      if (mayTryNext(attempt, environment.limitDispatchAttemptStores)) {
        attempt.failures++;
        return false;
      }
      this.handleBasketAttemptError(failure);
    }
    return true;
  }

  private async beginAt(store: Restaurant, attempt: OrderAttempt): Promise<void> {
    const { handoffMode, productSlug } = attempt;
    const address = attempt.address?.toDeliveryAddress();
    await this.global.beginOrderAt(store, { address, handoffMode, productSlug });
    if (environment.isKiosk) return this.begun.redirectToMenu(store);
    const { basket } = this.store.getValue().appState;
    if (handoffMode && basket?.deliverymode !== handoffMode) await this.actions.setDeliveryMode(handoffMode);
    if (!attempt.hasLeft()) await this.begun.handleBeginOrderSuccess(store, attempt);
  }

  private handleBasketAttemptError(failure: unknown) {
    if (failure) tellStartFailure(this.actions, this.translate, failure);
  }

  /** The restaurant takes its orders on a site of its own. */
  private leaveFor(site: string) {
    const address = this.sanitizer.sanitize(SecurityContext.URL, site) ?? '';
    if (environment.isMobileApp || this.platform.is('hybrid')) this.device.launchBrowser(address);
    else this.window.open(address, '_self');
  }
}
