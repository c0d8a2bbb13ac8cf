import { DOCUMENT, Injectable, SecurityContext, inject } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { Platform } from '@ionic/angular/platform';
import { TranslateService } from '@ngx-translate/core';
import type { Basket } from '../../core/models/basket/basket';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { environment } from '../../core/settings/environment';
import { DeviceService } from '../../device/device.service';
import { isTooLate } from '../../menu/availability/opening';
import { AppStateActions } from '../../state/app/app-state-actions';
import { ask } from '../../state/app/ask';
import { dropStartNote, keepStartNote } from '../../state/persistence/start-note';
import { RootStore } from '../../state/root-state';
import { BasketFitting } from './basket-fitting';
import { BegunOrder } from './begun-order';
import { ChangeNotice } from './change-notice';
import { DeliveryDialogs } from './dialogs/delivery-dialogs';
import { GlobalService } from './global.service';
import { type OrderAttempt, mayTryNext, takesOrder } from './order-attempt';
import { OrderRollback, type OrderSnapshot } from './order-rollback';
import { hasSameWantedTime } from './rules/order-changes';
import { tellStartFailure } from './tell-start-failure';

type Outcome =
  | { end: 'begun'; store: Restaurant }
  | { end: 'elsewhere'; site: string }
  | { end: 'declined' | 'noTime' | 'failed' | 'undeliverable' };

/**
 * Tries restaurants one after the other until one of them takes the guest's order. When none does, the order is put
 * back as it was. The guest is told the changes once, at the end; the caller shows an undeliverable address.
 */
@Injectable({ providedIn: 'root' })
export class BeginOrderFlow {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly global = inject(GlobalService);
  private readonly fitting = inject(BasketFitting);
  private readonly rollback = inject(OrderRollback);
  private readonly notice = inject(ChangeNotice);
  private readonly begun = inject(BegunOrder);
  private readonly dialogs = inject(DeliveryDialogs);
  private readonly device = inject(DeviceService);
  private readonly platform = inject(Platform);
  private readonly sanitizer = inject(DomSanitizer);
  private readonly window = inject(DOCUMENT).defaultView!;
  private readonly translate = inject(TranslateService);

  private latestRun: Promise<unknown> = Promise.resolve();

  /** One start at a time: the next finder can begin one while the last is still undoing its own. */
  run(attempt: OrderAttempt): Promise<Outcome['end']> {
    const start = () => this.runAlone(attempt).finally(dropStartNote);
    const run = this.latestRun.then(start, start);
    this.latestRun = run;
    return run;
  }

  private async runAlone(attempt: OrderAttempt): Promise<Outcome['end']> {
    if (!(await this.knowsLines())) {
      tellStartFailure(this.actions, this.translate);
      return 'failed';
    }
    const { basket, selectedLocation } = this.state;
    keepStartNote(basket);
    const outcome = await this.tryCandidates(attempt);
    if (outcome.end === 'begun') await this.finish(outcome.store, attempt, basket);
    else if (outcome.end === 'noTime') await this.wipeBasketAndStartOver(basket);
    else await this.giveUp(outcome, attempt, { basket, selectedLocation });
    return outcome.end;
  }

  /** A basket from storage comes without its lines. Unread, it would pass for an empty one and be replaced. */
  private async knowsLines(): Promise<boolean> {
    const isUnread = () => !!this.state.basket && !this.state.basket.products;
    return !isUnread() || !!(await this.actions.getBasket(true)) || !isUnread();
  }

  private async tryCandidates(attempt: OrderAttempt): Promise<Outcome> {
    for (let store = attempt.candidates.shift(); store; store = attempt.candidates.shift()) {
      const outcome = await this.tryAt(store, attempt);
      if (outcome) return outcome;
    }
    if (attempt.address) return { end: 'undeliverable' };
    return { end: attempt.lastFailure ? 'failed' : 'declined' };
  }

  /** Undefined when the next restaurant is to be tried. */
  private async tryAt(store: Restaurant, attempt: OrderAttempt): Promise<Outcome | undefined> {
    if (store.zenmur?.redirect) return { end: 'elsewhere', site: store.zenmur.redirect };
    if (!takesOrder(store, attempt)) {
      // The open order stays as it is, for the next one to take over.
      attempt.lastFailure = this.translate.instant('Common.Labels.this_location_not_accepting_online_orders');
      return undefined;
    }
    try {
      attempt.agreedRemovals = [];
      const fit = await this.fitting.fit(store, attempt);
      if (fit !== 'fits') return { end: fit };
      await this.beginAt(store, attempt);
      return { end: 'begun', store };
    } catch (failure) {
      attempt.lastFailure = failure;
      if (attempt.openedMenu() || !mayTryNext(attempt, environment.limitDispatchAttemptStores))
        return { end: 'failed' };
      attempt.failures++;
      return undefined;
    }
  }

  private async beginAt(store: Restaurant, attempt: OrderAttempt): Promise<void> {
    const { handoffMode, productSlug } = attempt;
    const address = attempt.address?.toDeliveryAddress();
    await this.global.takeOrderTo(store, { address, handoffMode, productSlug });
    if (environment.isKiosk || !handoffMode) return;
    if (this.state.basket?.deliverymode !== handoffMode) await this.actions.setDeliveryMode(handoffMode);
  }

  private async finish(store: Restaurant, attempt: OrderAttempt, before?: Basket | null): Promise<void> {
    if (attempt.keepsWantedTime && before) await this.carryOverWantedTime(before);
    const { agreedRemovals, failures } = attempt;
    this.notice.tellChanges(store, before, { agreedRemovals, hasMadeDetour: failures > 0 });
    // The guest may take their time over the next step.
    dropStartNote();
    try {
      if (environment.isKiosk) await this.begun.redirectToMenu(store);
      else if (!attempt.hasLeft()) await this.begun.handleBeginOrderSuccess(store, attempt);
    } catch (failure) {
      // The order stands; only the next page or dialog didn't load.
      tellStartFailure(this.actions, this.translate, failure);
    }
  }

  private async carryOverWantedTime(before: Basket): Promise<void> {
    const { basket } = this.state;
    // An order at a closed restaurant is in later mode too, but has no wanted time yet.
    const time = before.inLaterMode() && before.timewanted;
    if (environment.alwaysRequireTimeSelection || !time || isTooLate(before)) return;
    if (!basket || hasSameWantedTime(before, basket)) return;
    // A refusal is recorded, and told with the other changes. Without an answer, the time may have been set.
    await this.actions.setTimeWanted(time).catch(() => this.actions.getBasket(true));
  }

  /** Puts the order back as it was, and says in one alert why none began and what could not be put back. */
  private async giveUp(outcome: Outcome, attempt: OrderAttempt, before: OrderSnapshot): Promise<void> {
    // The backend may have carried out a change whose answer was lost.
    if (attempt.lastFailure) await this.actions.getBasket(true);
    const leftovers = await this.undo(attempt, before);
    if (outcome.end === 'failed')
      tellStartFailure(this.actions, this.translate, attempt.lastFailure, leftovers);
    else this.notice.tell(leftovers);
    if (outcome.end === 'elsewhere') this.leaveFor(outcome.site);
    if (outcome.end === 'undeliverable' && environment.displayDeliveryUnavailableModal) {
      // If the dialog can't be loaded, the finder's own message says the same.
      this.dialogs.alertDeliveryUnavailable(attempt.dialogOptions).catch(() => {});
    }
  }

  /** Returns what could not be undone. The order stays with another restaurant's menu that the guest is reading by now. */
  private async undo(attempt: OrderAttempt, before: OrderSnapshot): Promise<string[]> {
    const menu = attempt.openedMenu();
    if (menu && menu !== before.selectedLocation?.slug) return this.notice.describeLosses(before.basket);
    await this.rollback.restore(before);
    return this.notice.describeLeftovers(before.basket);
  }

  private async wipeBasketAndStartOver(before?: Basket | null): Promise<void> {
    const reason = this.translate.instant('Error.something_wrong_transferring_basket');
    const lost = this.notice.describeLostLines(before?.products);
    await ask(this.store, {
      title: this.translate.instant('Error.something_wrong'),
      description: lost ? [reason, lost] : [reason],
      button: this.translate.instant('Common.Labels.Okay'),
    });
    this.actions.clearBasket();
  }

  /** The restaurant takes its orders on a site of its own. */
  private leaveFor(site: string) {
    const address = this.sanitizer.sanitize(SecurityContext.URL, site) ?? '';
    if (environment.isMobileApp || this.platform.is('hybrid')) this.device.launchBrowser(address);
    else this.window.open(address, '_self');
  }

  private get state() {
    return this.store.getValue().appState;
  }
}
