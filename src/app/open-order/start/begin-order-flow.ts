import { DOCUMENT, Injectable, SecurityContext, inject } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { Platform } from '@ionic/angular/platform';
import { TranslateService } from '@ngx-translate/core';
import { extractErrorMessage, isUnanswered, provesNothing } from '../../core/http/failures';
import type { Basket } from '../../core/models/basket/basket';
import type { BasketProduct } from '../../core/models/basket/basket-product';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { environment } from '../../core/settings/environment';
import { atMost } from '../../core/time/at-most';
import { DeviceService } from '../../device/device.service';
import { AppStateActions } from '../../state/app/app-state-actions';
import type { OrderSnapshot } from '../../state/app/order-inputs';
import { ChangeNotice } from '../../state/notices/change-notice';
import { HeadsUp } from '../../state/notices/heads-up';
import { dropStartNote } from '../../state/persistence/start-note';
import { RootStore } from '../../state/root-state';
import { BasketFitting } from './basket-fitting';
import { BegunOrder } from './begun-order';
import { DeliveryDialogs } from './dialogs/delivery-dialogs';
import { GlobalService } from './global.service';
import { knowsLines } from './knows-lines';
import { type OrderAttempt, mayTryNext, takesOrder } from './order-attempt';
import { StartOver } from './start-over';
import { tellStartFailure } from './tell-start-failure';

type Outcome =
  | { end: 'begun'; store: Restaurant }
  | { end: 'elsewhere'; site: string }
  | { end: 'declined' | 'failed' | 'undeliverable' };

/** How long the guest waits for a last look at the order once no restaurant has taken it. */
const readMs = 5000;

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
  private readonly changes = inject(ChangeNotice);
  private readonly notice = inject(HeadsUp);
  private readonly begun = inject(BegunOrder);
  private readonly startOver = inject(StartOver);
  private readonly dialogs = inject(DeliveryDialogs);
  private readonly device = inject(DeviceService);
  private readonly platform = inject(Platform);
  private readonly sanitizer = inject(DomSanitizer);
  private readonly window = inject(DOCUMENT).defaultView!;
  private readonly translate = inject(TranslateService);

  private latestRun: Promise<unknown> = Promise.resolve();

  /** One start at a time: the next finder can begin one while the last is still undoing its own. */
  run(attempt: OrderAttempt): Promise<Outcome['end']> {
    const start = () => this.runAlone(attempt).finally(() => this.changes.endStart(attempt.lastFailure));
    const run = this.latestRun.then(start, start);
    this.latestRun = run;
    return run;
  }

  private async runAlone(attempt: OrderAttempt): Promise<Outcome['end']> {
    if (!(await knowsLines(this.actions, this.store))) {
      tellStartFailure(this.notice, this.translate);
      return 'failed';
    }
    const { basket, selectedLocation } = this.state;
    this.changes.beginStart(basket);
    const outcome = await this.tryCandidates(attempt);
    if (outcome.end === 'begun') await this.finish(outcome.store, attempt, basket);
    else return this.giveUp(outcome, attempt, { basket, selectedLocation });
    return outcome.end;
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
    const { products } = this.state.basket ?? {};
    try {
      attempt.agreedRemovals = [];
      if (!(await this.fitting.fitLines(store, attempt))) return { end: 'declined' };
      await this.beginAt(store, attempt);
      return { end: 'begun', store };
    } catch (failure) {
      attempt.lastFailure = failure;
      attempt.linesRefusedBy = isAboutLines(failure, products) ? store : undefined;
      // Without an answer, the next restaurant would only keep the guest waiting as long again.
      const isOver = isUnanswered(failure) || attempt.openedMenu();
      if (isOver || !mayTryNext(attempt, environment.limitDispatchAttemptStores)) return { end: 'failed' };
      attempt.failures++;
      return undefined;
    }
  }

  private async beginAt(store: Restaurant, attempt: OrderAttempt): Promise<void> {
    const { handoffMode, productSlug } = attempt;
    const address = attempt.address?.toDeliveryAddress();
    await this.global.takeOrderTo(store, { address, handoffMode, productSlug });
    if (!environment.isKiosk && handoffMode && this.state.basket?.deliverymode !== handoffMode)
      await this.actions.startSteps.setDeliveryMode(handoffMode);
    await this.fitting.renewTime(store);
  }

  private async finish(store: Restaurant, attempt: OrderAttempt, before?: Basket | null): Promise<void> {
    const { agreedRemovals, failures } = attempt;
    // After a detour, this restaurant may not be why a line is gone.
    const notSoldAt = failures ? undefined : store;
    this.changes.tellMove(before, { isHandoffAsked: true, agreedRemovals, notSoldAt });
    // The guest may take their time over the next step.
    dropStartNote();
    try {
      if (environment.isKiosk) await this.begun.redirectToMenu(store);
      else if (!attempt.hasLeft()) await this.begun.handleBeginOrderSuccess(store, attempt);
    } catch (failure) {
      // The order stands; only the next page or dialog didn't load.
      tellStartFailure(this.notice, this.translate, failure);
    }
  }

  /** Puts the order back as it was, and says in one alert why none began and what could not be put back. */
  private async giveUp(
    outcome: Outcome,
    attempt: OrderAttempt,
    before: OrderSnapshot,
  ): Promise<Outcome['end']> {
    const leftovers = await this.undo(attempt, before);
    const { linesRefusedBy, lastFailure } = attempt;
    if (linesRefusedBy && !attempt.hasLeft()) {
      if (await this.startOver.isWantedAt(linesRefusedBy))
        return this.beginAnew(linesRefusedBy, attempt, before.basket);
      this.notice.tell(leftovers);
      return 'declined';
    }
    if (outcome.end === 'failed') tellStartFailure(this.notice, this.translate, lastFailure, leftovers);
    else this.notice.tell(leftovers);
    if (outcome.end === 'elsewhere') this.leaveFor(outcome.site);
    if (outcome.end === 'undeliverable' && environment.displayDeliveryUnavailableModal) {
      // If the dialog can't be loaded, the finder's own message says the same.
      this.dialogs.alertDeliveryUnavailable(attempt.dialogOptions).catch(() => {});
    }
    return outcome.end;
  }

  /** The guest has agreed to a new order without the lines of the open one. */
  private async beginAnew(
    store: Restaurant,
    attempt: OrderAttempt,
    before?: Basket | null,
  ): Promise<Outcome['end']> {
    const { address, handoffMode } = attempt;
    const agreedRemovals = this.state.basket?.products ?? [];
    const mode = address ? store.getDeliveryMode() : handoffMode;
    try {
      await this.actions.createBasket(store, null, mode, address?.toDeliveryAddress());
    } catch (failure) {
      const known = { isPlaceAsked: true, agreedRemovals };
      const consequences = this.changes.describeChanges(before, this.state.basket, known);
      tellStartFailure(this.notice, this.translate, failure, consequences);
      return 'failed';
    }
    await this.finish(store, { ...attempt, agreedRemovals }, before);
    return 'begun';
  }

  /** Returns what could not be undone. The order stays with another restaurant's menu that the guest is reading by now. */
  private async undo(attempt: OrderAttempt, before: OrderSnapshot): Promise<string[]> {
    const menu = attempt.openedMenu();
    const isPlaceAsked = !!menu && menu !== before.selectedLocation?.slug;
    // The backend may have carried out a change whose answer was lost, or may have given up the order.
    if (attempt.lastFailure) await atMost(readMs, this.actions.getBasket(true));
    if (!isPlaceAsked) await this.actions.restoreOrder(before);
    return this.changes.describeChanges(before.basket, this.state.basket, { isPlaceAsked });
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

/** Whether a restaurant refuses the order because of a line, and not because it takes no orders at all. */
function isAboutLines(failure: unknown, lines: BasketProduct[] = []): boolean {
  const reason = (!provesNothing(failure) && extractErrorMessage(failure)) || '';
  if (reason.includes('Please make a selection')) return true;
  return reason.includes('currently unavailable') && lines.some(({ name }) => name && reason.includes(name));
}
